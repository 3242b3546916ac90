/*
 * Feeds randomly damaged messages to three decoders and measures the worst time and memory of a
 * single answer. Read encodes one sample for each format, then has Damage alter a copy of one of
 * them in every round and decodes the result. Everything supplies the sample values, with a
 * smaller set for the property list. A decoder that throws something not allowed for its format
 * ends the run with the message attached.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.IO.Hashing;
using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Harness;

/// <summary>Messages as a bad disk or a bad neighbour would send them: the readers answer each within bounded time and memory.</summary>
public static class Mutations
{
    public sealed class Toy
    {
        public string? Name;
        public object? Inside;
    }

    /// <summary>Reads so many damaged messages of every form.</summary>
    /// <returns>The longest answer in seconds and the most memory that one took, in bytes.</returns>
    public static (double Seconds, long Memory) Read(int count, ulong seed)
    {
        var random = new RandomSource(seed);
        byte[] message = BinMsg.Encode(Everything(isForPlist: false)), list = Plist.Encode(Everything(isForPlist: true));
        byte[] text = CompressData.Zip(new string('a', 5000) + "end");
        (double Seconds, long Memory) worst = default;
        for (int i = 0; i < count; i++)
        {
            // Of every eight rounds one goes to the zipped text, two to the property list and five
            // to the binary message.
            var (whole, read) = (i % 8) switch
            {
                0 => (text, static bytes => CompressData.UnZip(bytes)),
                1 or 2 => (list, static bytes => Plist.Decode(bytes)),
                _ => (message, (Func<byte[], object?>)(static bytes => BinMsg.Decode(bytes, typeof(Toy)))),
            };
            byte[] damaged = Damage(whole, random);
            // The checksum lies in bytes 2 to 5 and covers everything from byte 6 on. One message
            // in twenty keeps its damaged state, so the checksum test itself is tried too.
            if (whole == message && damaged.Length > 6 && random.Next(20) > 0) // with the right checksum, or nothing behind it would be tried
                BinaryPrimitives.WriteUInt32LittleEndian(damaged.AsSpan(2), Adler32.HashToUInt32(damaged.AsSpan(6)));

            // Taken after the damage is done, so that only the reading is measured.
            long start = Stopwatch.GetTimestamp(), memory = GC.GetAllocatedBytesForCurrentThread();
            try { read(damaged); }
            catch (InvalidDataException) when (whole == list) { }
            catch (Exception error)
            {
                throw new InvalidOperationException($"Message {i} of seed {seed} was not refused: {Convert.ToBase64String(damaged)}", error);
            }
            worst.Memory = Math.Max(worst.Memory, GC.GetAllocatedBytesForCurrentThread() - memory);
            if (i >= 100) worst.Seconds = Math.Max(worst.Seconds, Stopwatch.GetElapsedTime(start).TotalSeconds); // the first ones are compiled
        }
        return worst;
    }

    /// <summary>A few wounds of any kind.</summary>
    public static byte[] Damage(byte[] whole, RandomSource random)
    {
        var bytes = new List<byte>(whole);
        // Cutting at position 0 leaves nothing, which ends the loop early, so the result may be
        // empty.
        for (int wounds = 1 + random.Next(4); wounds > 0 && bytes.Count > 0; wounds--)
        {
            // The length is clipped to what is left: with 10 bytes, a start at 8 and a drawn
            // length of 6, it is 2.
            int at = random.Next(bytes.Count), length = Math.Min(1 + random.Next(12), bytes.Count - at);
            // Rolls 5 and 6 both overwrite a byte with a random one. That may be the same value
            // again, so a message can come out unchanged.
            switch (random.Next(7))
            {
                case 0: bytes.RemoveRange(at, bytes.Count - at); break;
                case 1: bytes.RemoveRange(at, length); break;
                case 2: bytes.InsertRange(random.Next(bytes.Count), bytes.GetRange(at, length)); break;
                case 3: bytes[at] = (byte)(0xFF - random.Next(4)); break;
                case 4: bytes[at] ^= (byte)(1 << random.Next(8)); break;
                default: bytes[at] = (byte)random.Next(256); break;
            }
        }
        return [.. bytes];
    }

    /// <summary>One value of every kind.</summary>
    static Table Everything(bool isForPlist)
    {
        // The same instance is listed twice and again inside an array below, so the sample also
        // holds repeated references.
        var toy = new Toy { Name = "top", Inside = new List<object?> { 1 } };
        var table = new Table
        {
            ["text"] = "Vale",
            ["wide"] = "Долина",
            ["long"] = new string('x', 300),
            ["int"] = 70_000,
            ["double"] = 1.5,
            ["yes"] = true,
            ["date"] = DateTime.UnixEpoch,
            ["bytes"] = new byte[] { 1, 2, 3 },
            ["list"] = new List<object?> { 1, "Vale", new Table { ["text"] = new List<object?>(new object?[20]) } },
        };
        // The property list gets only the plain kinds above; the types below go to the binary
        // message alone.
        if (isForPlist) return table;
        // The integers 1, 300 and 70,000 need one, two and three bytes, so different sizes of
        // number occur.
        object?[] others =
        [
            (byte)1, 'x', (short)1, 7u, 70_000u, 5L, 5UL, 1f,
            Vector2.One, Vector3.One, Vector4.One, new FloatColour(1, 0, 1, 0), new ByteColour(1, 2, 3, 4),
            new Rectangle(Vector2.Zero, Vector2.One), new Box(Vector3.Zero, Vector3.One), Quaternion.Identity,
            toy, toy, new[] { 1, 300, 70_000 }, new[] { 1.5f },
            new[] { true }, new[] { Vector3.One }, new[] { "a", "b" }, new int[2, 3], new int[][] { [1], [2] }, new[] { toy }, new long[] { 1 },
            new Queue<object?>([1, 2]), new Stack<object?>([1, 2]), new[] { new FloatColour(0, 0, 0, 1) },
        ];
        table["others"] = others;
        return table;
    }
}
