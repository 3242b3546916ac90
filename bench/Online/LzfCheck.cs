/*
 * Checks the project's LZF coder against liblzf, on the shipped town file and on generated
 * samples. Each sample is packed by both, unpacked crosswise, and then a damaged packing is
 * unpacked by both, which must give equal bytes. Run returns 1 at the first disagreement;
 * otherwise it prints the packed sizes and times the packing. The random source has a fixed seed,
 * so the number of a reported sample leads back to the same bytes.
 */
using System.Runtime.InteropServices;
using SparkVale.Foundation;

namespace SparkVale.Bench;

sealed class LzfCheck : Measurement
{
    public override string Name => "lzf";
    public override string About => "checks our LZF against the system's liblzf, in both directions and on damaged input [HOW MANY]";

    public override int Run(string[] arguments)
    {
        int count = Number(arguments, 0, 3000);
        var random = new RandomSource(1);
        byte[] town = File.ReadAllBytes(Path.Combine(ShippedData.Folder("content"), "default-state_nice.bytes"));
        for (int i = 0; i < count; i++)
        {
            byte[] plain = i == 0 ? town : Sample(random), ours = Lzf.Compress(plain), theirs = Pack(plain),
                damaged = Mutations.Damage(ours, random);
            string? fault = !TheyUnpack(ours, plain.Length).SequenceEqual(plain) ? "liblzf does not unpack what we pack"
                : !WeUnpack(theirs, plain.Length).SequenceEqual(plain) ? "we do not unpack what liblzf packs"
                : damaged.Length > 0 && !WeUnpack(damaged, plain.Length).SequenceEqual(TheyUnpack(damaged, plain.Length))
                    ? "damaged input is read differently"
                : null;
            if (fault == null) continue;
            Console.WriteLine($"Sample {i}: {fault}");
            return 1;
        }
        Console.WriteLine($"{count} samples agree with liblzf");
        Console.WriteLine($"The awake town: {town.Length} bytes, packed {Lzf.Compress(town).Length}, by liblzf {Pack(town).Length}");
        Time("packing the awake town", () => Lzf.Compress(town));
        return 0;
    }

    /// <summary>Noise, runs, and repeats from near and from beyond the reach of a reference.</summary>
    static byte[] Sample(RandomSource random)
    {
        // One byte to begin with, so that bytes[^1] exists and random.Next(bytes.Count) has
        // something to choose from.
        List<byte> bytes = [0];
        for (int pieces = random.Next(60); pieces > 0; pieces--)
        {
            int length = 1 + random.Next(random.Next(2) == 0 ? 12 : 900), from = random.Next(bytes.Count), kind = random.Next(3);
            // A repeat reads the list while it grows, so it may overlap itself: with 3 bytes, from
            // = 2 and length = 5, the last byte is added five times.
            for (int i = 0; i < length; i++) bytes.Add(kind == 0 ? (byte)random.Next(256) : kind == 1 ? bytes[^1] : bytes[from + i]);
        }
        return [.. bytes];
    }

    static byte[] Pack(byte[] plain)
    {
        // Noise grows a little when packed; lzf_compress returns 0 if the result does not fit, so
        // the room is generous.
        byte[] room = new byte[plain.Length * 2 + 16];
        return room[..lzf_compress(plain, plain.Length, room, room.Length)];
    }

    static byte[] TheyUnpack(byte[] packed, int length)
    {
        byte[] room = new byte[length];
        // lzf_decompress returns 0 on broken input or too little room, which gives an empty array
        // here. WeUnpack must come to the same for damaged input.
        return room[..lzf_decompress(packed, packed.Length, room, length)];
    }

    static byte[] WeUnpack(byte[] packed, int length)
    {
        byte[] room = new byte[length];
        return room[..Lzf.Decompress(packed, room)];
    }

    [DllImport("liblzf.so.1")]
    static extern int lzf_compress(byte[] input, int length, byte[] output, int room);

    [DllImport("liblzf.so.1")]
    static extern int lzf_decompress(byte[] input, int length, byte[] output, int room);
}
