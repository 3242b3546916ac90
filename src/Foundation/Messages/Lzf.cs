namespace SparkVale.Foundation;

/// <summary>
/// The LZF format, without a header. A control byte below 32 announces that many plus one bytes as they stand. Any other begins a
/// reference to earlier output: three bits of length (7: one more byte of it follows) and thirteen bits of distance.
/// </summary>
public static class Lzf
{
    const int LongestRun = 32, ShortestMatch = 3, LongestMatch = 264, Farthest = 1 << 13, LongLength = 7, HashBits = 13;

    public static byte[] Compress(ReadOnlySpan<byte> input)
    {
        var output = new List<byte>(input.Length / 2);
        // For each hash of three bytes: where they were last seen, plus one.
        Span<int> seen = stackalloc int[1 << HashBits];
        int run = 0;
        for (int at = 0; at + ShortestMatch <= input.Length;)
        {
            ref int last = ref seen[(int)((uint)(input[at] << 16 | input[at + 1] << 8 | input[at + 2]) * 2654435761 >> (32 - HashBits))];
            int from = last - 1;
            last = at + 1;
            var ahead = input.Slice(at, Math.Min(LongestMatch, input.Length - at));
            int length = from < 0 || at - from > Farthest ? 0 : input[from..].CommonPrefixLength(ahead);
            if (length < ShortestMatch)
            {
                at++;
                continue;
            }
            WriteRuns(output, input[run..at]);
            int distance = at - from - 1, count = length - 2;
            output.Add((byte)(Math.Min(count, LongLength) << 5 | distance >> 8));
            if (count >= LongLength) output.Add((byte)(count - LongLength));
            output.Add((byte)distance);
            run = at += length;
        }
        WriteRuns(output, input[run..]);
        return [.. output];
    }

    /// <returns>How many bytes were written: none when the input is damaged or does not fit into the output.</returns>
    public static int Decompress(ReadOnlySpan<byte> input, Span<byte> output)
    {
        int written = 0;
        for (int at = 0; at < input.Length;)
        {
            int control = input[at++];
            if (control < LongestRun)
            {
                int run = control + 1;
                if (at + run > input.Length || !input.Slice(at, run).TryCopyTo(output[written..])) return 0;
                (at, written) = (at + run, written + run);
                continue;
            }
            int count = control >> 5;
            if (at + (count == LongLength ? 2 : 1) > input.Length) return 0;
            if (count == LongLength) count += input[at++];
            int from = written - ((control & 31) << 8 | input[at++]) - 1, end = written + count + 2;
            if (from < 0 || end > output.Length) return 0;
            // Byte by byte: a reference may reach into what it writes.
            while (written < end) output[written++] = output[from++];
        }
        return written;
    }

    static void WriteRuns(List<byte> output, ReadOnlySpan<byte> bytes)
    {
        for (int at = 0; at < bytes.Length; at += LongestRun)
        {
            var run = bytes.Slice(at, Math.Min(LongestRun, bytes.Length - at));
            output.Add((byte)(run.Length - 1));
            output.AddRange(run);
        }
    }
}
