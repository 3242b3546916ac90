namespace SparkVale.Engine;

/// <summary>Lets only so many bytes of pictures be decoded at the same time. Each takes up to twice its size meanwhile.</summary>
sealed class ReadingRoom(long bytes)
{
    readonly object gate = new();
    long taken;

    /// <summary>Waits until there is room. A picture that is larger than the whole room is read alone.</summary>
    public T Read<T>(long size, Func<T> read)
    {
        lock (gate)
        {
            while (taken > 0 && taken + size > bytes) Monitor.Wait(gate);
            taken += size;
        }
        try
        {
            return read();
        }
        finally
        {
            lock (gate)
            {
                taken -= size;
                Monitor.PulseAll(gate);
            }
        }
    }
}
