using NVorbis;

namespace SparkVale.Engine;

/// <summary>
/// The samples of a file, left and right in turn. A worker reads them once somebody wants to hear them; what is there sounds
/// while the rest is still coming.
/// </summary>
sealed class Clip(string file)
{
    short[] samples = [];
    int count;
    volatile bool isWhole;
    Task? reading;

    public Clip(short[] samples) : this("")
    {
        (this.samples, count, isWhole) = (samples, samples.Length / 2, true);
        reading = Task.CompletedTask;
    }

    /// <summary>No more will come. Ask this first, then <see cref="Count"/>.</summary>
    public bool IsWhole => isWhole;

    /// <summary>How many moments are there, a pair of samples each.</summary>
    public int Count => Volatile.Read(ref count);

    public ReadOnlySpan<short> Samples => samples;

    /// <summary>Why it stays silent: only known once it does.</summary>
    public Exception? Fault => reading?.Exception?.InnerException;

    public void Read() => reading ??= Task.Run(() =>
    {
        try
        {
            using var vorbis = new VorbisReader(file);
            samples = new short[vorbis.TotalSamples * 2];
            var buffer = new float[8192];
            for (int at = 0, read; (read = vorbis.ReadSamples(buffer, 0, Math.Min(buffer.Length, samples.Length - at))) > 0;)
            {
                for (int i = 0; i < read; i++) samples[at++] = (short)(Math.Clamp(buffer[i], -1, 1) * short.MaxValue);
                Volatile.Write(ref count, at / 2);
            }
        }
        finally { isWhole = true; }
    });
}
