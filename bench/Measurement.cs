using System.Diagnostics;

namespace SparkVale.Bench;

/// <summary>One command of the bench. It prints figures and judges nothing, unless it looks for faults.</summary>
public abstract class Measurement
{
    public abstract string Name { get; }

    /// <summary>One line for the list of commands.</summary>
    public abstract string About { get; }

    /// <returns>0, or another number when a fault was found.</returns>
    public abstract int Run(string[] arguments);

    /// <summary>Does something again and again, and prints how long it takes once it is warm, and what garbage it makes.</summary>
    protected static void Time(string what, Action action, int times = 200)
    {
        for (int i = 0; i < times / 4 + 1; i++) action();
        double[] took = new double[times];
        long garbage = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < times; i++)
        {
            long start = Stopwatch.GetTimestamp();
            action();
            took[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        garbage = (GC.GetAllocatedBytesForCurrentThread() - garbage) / times;
        Array.Sort(took);
        Console.WriteLine($"{what,-40} median {took[times / 2]:0.000} ms, 99 % under {took[times * 99 / 100]:0.000} ms, {garbage / 1024.0:0.0} KB of garbage");
    }
}
