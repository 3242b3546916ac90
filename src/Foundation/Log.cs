namespace SparkVale.Foundation;

public enum LogLevel : byte { Info, Warning, Error }

/// <summary>What the game has to say to its makers. One that listens puts itself into the context.</summary>
public sealed class Log
{
    public event Action<LogLevel, string>? Written;

    public bool IsEnabled { get; set; } = true;

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);
    public static void Error(Exception exception) => Write(LogLevel.Error, exception.ToString());

    /// <summary>Calls each of those who want to be called: one's mistake must not stop the others.</summary>
    public static void Guard(Action? calls)
    {
        foreach (var call in Delegate.EnumerateInvocationList(calls))
        {
            try { call(); }
            catch (Exception exception) { Error(exception); }
        }
    }

    /// <summary>The same, with what they are to hear.</summary>
    public static void Guard<T>(Action<T>? calls, T news)
    {
        foreach (var call in Delegate.EnumerateInvocationList(calls))
        {
            try { call(news); }
            catch (Exception exception) { Error(exception); }
        }
    }

    static void Write(LogLevel level, string text)
    {
        if (Context.IsRunning && Context.Current.Find<Log>() is { IsEnabled: true } log) log.Written?.Invoke(level, text);
    }
}
