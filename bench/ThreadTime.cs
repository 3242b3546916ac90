using System.Diagnostics;
using System.Runtime.InteropServices;

namespace SparkVale.Bench;

/// <summary>Processor time of this thread: others may use the machine meanwhile. Where the system does not tell it, the clock must do.</summary>
static class ThreadTime
{
    static readonly long[] time = new long[2];

    public static double Milliseconds
    {
        get
        {
            if (OperatingSystem.IsWindows()) return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
            _ = clock_gettime(OperatingSystem.IsMacOS() ? 16 : 3, time);
            return time[0] * 1e3 + time[1] / 1e6;
        }
    }

    /// <param name="time">Seconds and nanoseconds.</param>
    [DllImport("libc")]
    static extern int clock_gettime(int clock, long[] time);
}
