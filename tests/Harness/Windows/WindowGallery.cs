using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>Opens every registered window in the whole game, draws it, closes it, and tells what is wrong.</summary>
public static class WindowGallery
{
    /// <summary>Long frames, enough of them for any window to come to rest.</summary>
    const int SettlingFrames = 14;

    /// <summary>For a button that comes late. Not more, or the cheer for a won level would be fading by then.</summary>
    const int LateFrames = 9;

    const float LongFrame = 0.1f, Patience = 10;

    static readonly Lazy<WindowSample[]> all = new(Collect);

    public static IReadOnlyList<string> Languages { get; } = ["en", "ru"];

    /// <summary>The samples of all features, and a bare one for each registered window that has none.</summary>
    public static IReadOnlyList<WindowSample> Samples => all.Value;

    /// <summary>Returns the faults; none, if all is well.</summary>
    /// <param name="opened">Called while the window stands open, to take a picture.</param>
    public static List<string> Check(WindowSample sample, string language, Action<PlayedGame>? opened = null)
    {
        List<string> faults = [];
        string where = $"{sample} ({language})";
        try
        {
            using var game = new PlayedGame { Language = language };
            sample.Prepare?.Invoke(game);
            game.Start();
            sample.Open(game);
            Inspect(game, opened);
            foreach (string variant in sample.Variants?.Invoke(game) ?? [])
            {
                where = $"{sample}, {variant} ({language})";
                Inspect(game, null);
            }
        }
        catch (Exception exception)
        {
            faults.Add($"{where}: {exception}");
            if (sample.Case == "")
                faults.Add($"If {sample} needs data or a situation, give it a sample: an {nameof(IWindowSamples)} in tests/Harness/Windows/Samples.");
        }
        return faults;

        void Inspect(PlayedGame game, Action<PlayedGame>? look)
        {
            var window = AwaitOpen(game, sample.Window);
            look?.Invoke(game);
            faults.AddRange(WindowFaults.Of(window).Select(fault => $"{where}: {fault}"));
            CloseAll(game);
        }
    }

    static GameWindow AwaitOpen(PlayedGame game, string name)
    {
        game.WaitUntil(() => DialogsManager.IsWindowActive(name), () => "the window did not open", Patience);
        var window = DialogsManager.GetWindowReference<GameWindow>(name)!;
        Settle(game);
        game.WaitUntil(() => window.Node.GetInChildren<TouchArea>().Any(area => area.Clicked != null && Clickable.Of(game.Scene, area) != null),
            () => "nothing in the window could be clicked", Patience);
        Settle(game, LateFrames);
        return window;
    }

    static void CloseAll(PlayedGame game)
    {
        foreach (string name in DialogsManager.Names.Where(DialogsManager.IsWindowActive).ToArray()) DialogsManager.GetWindowFSMUI(name).Hide();
        Settle(game);
        game.WaitUntilNoHolds();
    }

    static void Settle(PlayedGame game, int frames = SettlingFrames)
    {
        for (int i = 0; i < frames; i++) game.Advance(LongFrame);
    }

    static WindowSample[] Collect()
    {
        var given = typeof(WindowGallery).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IWindowSamples)))
            .SelectMany(type => ((IWindowSamples)Activator.CreateInstance(type)!).Samples).ToArray();
        using var game = new PlayedGame();
        game.Launch();
        var bare = DialogsManager.Names.Except(given.Select(sample => sample.Window)).Select(WindowSample.Bare);
        return [.. given.Concat(bare).OrderBy(sample => sample.ToString(), StringComparer.Ordinal)];
    }
}
