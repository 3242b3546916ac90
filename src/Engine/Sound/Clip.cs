using NVorbis;

namespace SparkVale.Engine;

/// <summary>
/// The stereo samples of a file, interleaved. A worker thread decodes them on first use, and playback can begin before it has finished.
/// </summary>
sealed class Clip(string file)
{
    short[] samples = [];
    int count;
    volatile bool isWhole;
    Task? reading;

    public Clip(short[] samples) : this("")
    {
        this.samples = samples;
        count = samples.Length / 2;
        isWhole = true;
        reading = Task.CompletedTask;
    }

    /// <summary>Decoding has finished. Read this before <see cref="Count"/>.</summary>
    public bool IsWhole => isWhole;

    /// <summary>The number of sample pairs decoded so far.</summary>
    public int Count => Volatile.Read(ref count);

    public ReadOnlySpan<short> Samples => samples;

    /// <summary>Why decoding failed; null until it has.</summary>
    public Exception? Fault => reading?.Exception?.InnerException;

    /// <param name="after">It is needed sooner.</param>
    public void Read(Clip? after = null) => reading ??= after?.reading is { } earlier
        ? earlier.ContinueWith(_ => Decode(), TaskScheduler.Default) : Task.Run(Decode);

    void Decode()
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
    }
}
