using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace SparkVale.Foundation;

/// <summary>Packs a text: the length of its UTF-8 bytes, then these bytes compressed.</summary>
public static class CompressData
{
    const int Longest = 16 << 20;

    /// <summary>The library writes nothing at all for no bytes, which other readers would refuse.</summary>
    static ReadOnlySpan<byte> NothingCompressed => [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    public static byte[] Zip(string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        var packed = new MemoryStream();
        packed.Write(stackalloc byte[sizeof(int)]);
        if (bytes.Length == 0) packed.Write(NothingCompressed);
        else using (var gzip = new GZipStream(packed, CompressionLevel.Optimal)) gzip.Write(bytes);
        byte[] whole = packed.ToArray();
        BinaryPrimitives.WriteInt32LittleEndian(whole, bytes.Length);
        return whole;
    }

    /// <summary>Null when the bytes are damaged, or claim a text of more than 16 MB.</summary>
    public static string? UnZip(byte[] packed)
    {
        if (packed.Length < sizeof(int) || BinaryPrimitives.ReadInt32LittleEndian(packed) is not (>= 0 and <= Longest and var length)) return null;
        try
        {
            byte[] bytes = new byte[length];
            using var gzip = new GZipStream(new MemoryStream(packed, sizeof(int), packed.Length - sizeof(int)), CompressionMode.Decompress);
            gzip.ReadExactly(bytes);
            return Encoding.UTF8.GetString(bytes);
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException) { return null; }
    }
}
