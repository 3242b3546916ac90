using System.Security.Cryptography;

namespace SparkVale.Foundation;

/// <summary>
/// Where ids and the seeds of random streams come from: the system's secure source, unless the context holds one with a seed.
/// With that, and a clock of its own, a test plays the same game each time.
/// </summary>
public sealed class Entropy(RandomSource? seeded = null)
{
    public static ulong NewSeed() => BitConverter.ToUInt64(Bytes(sizeof(ulong)));

    /// <summary>A random one, of version 4.</summary>
    public static Guid NewGuid()
    {
        byte[] bytes = Bytes(16);
        bytes[6] = (byte)(bytes[6] & 0x0F | 0x40);
        bytes[8] = (byte)(bytes[8] & 0x3F | 0x80);
        return new(bytes, bigEndian: true);
    }

    public static byte[] Bytes(int count) => Context.Current.Get(static () => new Entropy()).Draw(count);

    byte[] Draw(int count) =>
        seeded == null ? RandomNumberGenerator.GetBytes(count) : [.. Enumerable.Range(0, count).Select(_ => (byte)seeded.Next(256))];
}
