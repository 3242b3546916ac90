using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>One way in which a window can look. A window without samples is simply opened by its name, in a new player's town.</summary>
/// <param name="Window">Its registered name.</param>
/// <param name="Case">Tells the samples of a window apart, in messages and in the names of pictures.</param>
/// <param name="Open">Gets a started game of its own, brings about the situation and opens the window.</param>
public sealed record WindowSample(string Window, string Case, Action<PlayedGame> Open)
{
    /// <summary>Called before the game starts: for ports, settings and content.</summary>
    public Action<PlayedGame>? Prepare { get; init; }

    /// <summary>
    /// For a window that shows one of many texts, such as any quest: opens it with each in turn, and yields a name for that. Each is
    /// checked and closed, but gets no picture.
    /// </summary>
    public Func<PlayedGame, IEnumerable<string>>? Variants { get; init; }

    public static WindowSample Bare(string window) => new(window, "", _ => DialogsManager.GetWindowFSMUI(window).Show());

    public override string ToString() => Case == "" ? Window : $"{Window}-{Case}";
}

/// <summary>The samples of one feature, in a file of its own in the folder Samples. Such a class needs no entry anywhere.</summary>
public interface IWindowSamples
{
    IEnumerable<WindowSample> Samples { get; }
}
