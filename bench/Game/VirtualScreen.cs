/*
 * Runs Xvfb with its picture kept in a file, so that a pixel is read without asking the server.
 * The constructor starts the server and waits for its display number, Start runs programs on that
 * display, and ColourAt reads the file.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using Microsoft.Win32.SafeHandles;

namespace SparkVale.Bench;

/// <summary>An X server without a monitor, whose pixels can be read at once.</summary>
sealed class VirtualScreen : IDisposable
{
    const int Width = 1280, Height = 720;

    readonly TempFolder folder = new();
    readonly Process server;
    readonly SafeFileHandle pixels;

    public VirtualScreen()
    {
        // The server picks a free display itself and writes its number to standard output;
        // -noreset keeps it as it is when the last program leaves.
        string[] arguments = ["-displayfd", "1", "-noreset", "-screen", "0", $"{Width}x{Height}x24", "-fbdir", folder.Path];
        server = Process.Start(new ProcessStartInfo("Xvfb", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // This waits until the server is ready, so the file of pixels can be opened next.
        Display = ":" + server.StandardOutput.ReadLine();
        pixels = File.OpenHandle(Path.Combine(folder.Path, "Xvfb_screen0"), share: FileShare.ReadWrite);
    }

    public string Display { get; }

    /// <summary>As 0xRRGGBB. The file ends with the pixels, four bytes for each.</summary>
    public int ColourAt(int x, int y)
    {
        Span<byte> pixel = stackalloc byte[4];
        // Counted from the end, the header's length does not matter: pixel (20, 20) lies 4 * (700
        // * 1280 - 20) = 3,583,920 bytes before it.
        RandomAccess.Read(pixels, pixel, RandomAccess.GetLength(pixels) - 4 * ((Height - y) * Width - x));
        return BinaryPrimitives.ReadInt32LittleEndian(pixel) & 0xFFFFFF;
    }

    public Process Start(string program, IEnumerable<string> arguments, params (string Name, string Value)[] environment)
    {
        var start = new ProcessStartInfo(program, arguments) { Environment = { ["DISPLAY"] = Display } };
        // These come after DISPLAY, so a caller's value of the same name wins.
        foreach (var (name, value) in environment) start.Environment[name] = value;
        return Process.Start(start)!;
    }

    public void Dispose()
    {
        // The folder goes last, as the server keeps its picture there until it has ended.
        pixels.Dispose();
        server.Kill();
        server.WaitForExit();
        server.Dispose();
        folder.Dispose();
    }
}
