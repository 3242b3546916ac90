namespace SparkVale.Foundation;

/// <summary>A profile as it travels: Base64 of its packed message, which is followed by the unpacked length in three bytes, lowest first.</summary>
public static class ProfileText
{
    const int LengthBytes = 3, Longest = (1 << 24) - 1;

    /// <exception cref="ArgumentException">The length of the message does not fit into three bytes.</exception>
    public static string Write(Table profile)
    {
        byte[] message = BinMsg.Encode(profile);
        int length = message.Length <= Longest ? message.Length : throw new ArgumentException("The profile is too large to be sent");
        return Convert.ToBase64String([.. Lzf.Compress(message), (byte)length, (byte)(length >> 8), (byte)(length >> 16)]);
    }

    /// <summary>Null when there is no text, or a damaged one.</summary>
    /// <param name="longest">A profile that unpacks to more bytes counts as damaged.</param>
    public static Table? Read(string? text, int longest = Longest)
    {
        if (text == null) return null;
        byte[] bytes = new byte[text.Length];
        // A server that reads the text from a form has made a space of each plus sign.
        if (!Convert.TryFromBase64String(text.Replace(' ', '+'), bytes, out int count) || count < LengthBytes) return null;
        int packed = count - LengthBytes, length = bytes[packed] | bytes[packed + 1] << 8 | bytes[packed + 2] << 16;
        if (length > longest) return null;
        byte[] message = new byte[length];
        Array.Resize(ref message, Lzf.Decompress(bytes.AsSpan(0, packed), message));
        return BinMsg.Decode(message) as Table;
    }
}
