using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace SparkVale.Desktop;

/// <summary>The system's own message box, for when the game cannot show one. Where there is none, nothing happens.</summary>
static unsafe partial class SystemBox
{
    /// <summary>Letters in a line: on some systems the box does not wrap its text.</summary>
    const int Width = 70;

    /// <summary>The sign of an error, and before all other windows.</summary>
    const uint ErrorInFront = 0x10010;

    /// <summary>The usual program for boxes on Linux. SDL's own box there has only X11's old fonts.</summary>
    static string? Zenity => !OperatingSystem.IsLinux() ? null : (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':')
        .Where(Path.IsPathRooted).Select(folder => Path.Combine(folder, "zenity")).FirstOrDefault(File.Exists);

    /// <summary>Where it has not, Russian comes out empty or garbled.</summary>
    public static bool HasAllLetters => !OperatingSystem.IsLinux() || Zenity != null;

    public static void Tell(string title, string text)
    {
        if (OperatingSystem.IsWindows())
        {
            _ = MessageBox(0, text, title, ErrorInFront); // SDL itself may be missing
            return;
        }
        if (RunZenity(title, text, "--error") != null) return;
        try { SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, Wrap(text), null); }
        catch (DllNotFoundException) { }
    }

    /// <summary>Whether the player chose <paramref name="yes"/>.</summary>
    public static bool Ask(string title, string text, string yes, string no)
    {
        if (RunZenity(title, text, "--question", $"--ok-label={yes}", $"--cancel-label={no}") is { } answer) return answer;
        nint[] texts = Array.ConvertAll([title, Wrap(text), yes, no], Marshal.StringToCoTaskMemUTF8);
        var buttons = stackalloc SDL_MessageBoxButtonData[]
        {
            new() { buttonID = 1, text = (byte*)texts[2], flags = SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT },
            new() { buttonID = 0, text = (byte*)texts[3] },
        };
        var box = new SDL_MessageBoxData
        {
            flags = SDL_MessageBoxFlags.SDL_MESSAGEBOX_WARNING,
            title = (byte*)texts[0],
            message = (byte*)texts[1],
            numbuttons = 2,
            buttons = buttons,
        };
        int chosen;
        bool isShown = SDL_ShowMessageBox(&box, &chosen);
        Array.ForEach(texts, Marshal.FreeCoTaskMem);
        return isShown && chosen == 1;
    }

    /// <summary>The player's answer; null when the program is not there or has failed.</summary>
    static bool? RunZenity(string title, string text, params string[] kind)
    {
        if (Zenity is not { } program) return null;
        using var box = Process.Start(new ProcessStartInfo(program, [.. kind, "--no-markup", "--no-wrap", $"--title={title}", $"--text={Wrap(text)}"])
        {
            RedirectStandardError = true,
            Environment = { ["LC_ALL"] = "C.UTF-8" }, // under a locale that is not installed it refuses all but ASCII
        })!;
        box.StandardError.ReadToEnd();
        box.WaitForExit();
        return box.ExitCode is 0 or 1 ? box.ExitCode == 0 : null;
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);

    static string Wrap(string text) =>
        text.Split(' ').Aggregate((done, word) => done + (done.Length - done.LastIndexOf('\n') + word.Length > Width ? '\n' : ' ') + word);
}
