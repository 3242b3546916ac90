using System.Text.RegularExpressions;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.DevTools;

public enum LogType { Error, Assert, Warning, Log, Exception }

/// <summary>Keeps the newest messages of the log for its panel, writes them to a file, and owns the console.</summary>
public sealed partial class CustomDebug(Main game) : Component
{
    /// <summary>Characters: the text begins anew when it would reach the first, and an entry is cut at the second.</summary>
    public const int MaxLogLength = 10_000, LongestEntry = 4000;

    readonly Log log = Context.Current.Get<Log>();
    readonly DebugLogFile file = new(Context.Current.Get<IFiles>() as Folder);
    ConsoleCommands commands = null!;

    public static CustomDebug Instance => Context.Current.Get<CustomDebug>();

    /// <summary>The other types are neither shown nor written. <see cref="LogType.Log"/> stands for any unknown type too.</summary>
    public HashSet<LogType> Shown { get; } = [LogType.Exception, LogType.Error, LogType.Warning];

    public bool WritesToFile { get; set; }
    public bool ShowsTrace { get; set; }
    public bool PopsUpOnLog { get; set; }

    /// <summary>Rich text.</summary>
    public string Text { get; private set; } = "";

    public LogPanel Panel { get; private set; } = null!;

    /// <summary>Null until the code has been entered.</summary>
    public Console? Console { get; private set; }

    protected override void OnCreated()
    {
        commands = Node.Add(new ConsoleCommands(game));
        Panel = Node.Add(new Node("Log")).Add(new LogPanel(this));
        log.Written += Hear;
    }

    protected override void OnQuit() => log.Written -= Hear;

    public void CreateConsole()
    {
        if (Console is not { IsAlive: true }) Console = Node.Add(new Node("Console")).Add(new Console(this, commands));
    }

    public void RemoveConsole() => Console?.Node.DestroyNow();

    public void ActiveLogPanel() => Panel.IsShown = !Panel.IsShown;

    public void Clear() => Text = "";

    /// <summary>The log has no level for exceptions: they are errors that begin with the name of their class.</summary>
    void Hear(LogLevel level, string text)
    {
        var type = level switch
        {
            LogLevel.Info => LogType.Log,
            LogLevel.Warning => LogType.Warning,
            _ => ExceptionName().IsMatch(text) ? LogType.Exception : LogType.Error,
        };
        int trace = text.IndexOf("\n   at ", StringComparison.Ordinal);
        if (trace < 0) AnyLog(text, "", type);
        else AnyLog(text[..trace].TrimEnd(), text[trace..], type);
    }

    /// <summary>It may be called while the scene is drawn, so it touches no node; and it logs nothing itself.</summary>
    public void AnyLog(string message, string stackTrace, LogType type)
    {
        if (!Shown.Contains(Enum.IsDefined(type) ? type : LogType.Log)) return;
        string entry = $"{Scene.Clock.LocalNow}, {type}:\n{message}{(ShowsTrace ? "\nTrace:" + stackTrace : "")}";
        if (entry.Length > LongestEntry) entry = entry[..LongestEntry] + "…";
        WriteToFile(entry);
        Append(entry, type switch
        {
            LogType.Error or LogType.Exception => "red",
            LogType.Assert => "green",
            LogType.Warning => "orange",
            LogType.Log => "grey",
            _ => "magenta",
        });
        if (PopsUpOnLog) Panel.IsShown = true;
    }

    public void WriteToFile(string text)
    {
        if (WritesToFile && file.Write(text) is { } news) Append(news, "white");
    }

    void Append(string entry, string colour)
    {
        string shown = $"\n<color={colour}>{Markup.Escape(entry)}</color>\n";
        Text = Text.Length + shown.Length < MaxLogLength ? Text + shown : shown;
    }

    [GeneratedRegex(@"^[\w.+]+Exception\b")]
    private static partial Regex ExceptionName();
}
