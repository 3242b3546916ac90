using System.Runtime.InteropServices;

namespace SparkVale.Desktop;

/// <summary>
/// Once a large block has been freed, the C library of Linux takes blocks of that size from heaps that it hardly ever shrinks. Each atlas
/// is decoded into such a block, on any worker thread, so the process would keep hundreds of megabytes that nobody uses.
/// </summary>
static partial class NativeHeap
{
    const int TrimThreshold = -1, MapThreshold = -3, Megabyte = 1 << 20;

    /// <summary>From now on a large block goes back to the system when it is freed.</summary>
    public static void GiveBackLargeBlocks()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(MapThreshold, 2 * Megabyte);
            _ = SetOption(TrimThreshold, 4 * Megabyte); // what a frame takes and frees again stays
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, which has no such habit.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
