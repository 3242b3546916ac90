using System.Diagnostics;
using System.Runtime.InteropServices;

namespace SparkVale.Bench;

/// <summary>Processor time of this thread: others may use the machine meanwhile. Where the system does not tell it, the clock must do.</summary>
static class ThreadTime
{
    record struct Time(long Seconds, long Nanoseconds);

    public static double Milliseconds
    {
        get
        {
            if (OperatingSystem.IsWindows()) return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
            _ = clock_gettime(OperatingSystem.IsMacOS() ? 16 : 3, out var time);
            return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
        }
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out Time time);
}
