using System.Text.RegularExpressions;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Finds levels by their names: one that was downloaded for a trial goes before the one that ships with the game.</summary>
public static partial class LevelSource
{
    const string Trials = "ab_testing_LEVELs/", Shipped = "Match3Levels/";

    /// <summary>What was found, before anybody knows whether it is sound.</summary>
    /// <param name="News">For the log, once it has been read.</param>
    sealed record Source(string File, byte[] Contents, string? FileName = null, string News = "");

    /// <summary>Null when there is no such level, or no whole one; the log says why.</summary>
    /// <param name="name">Empty for the level that an editor has saved last.</param>
    public static GameFieldDescription? Load(string name)
    {
        if (ReadTrial(name) is { } trial) return trial;
        if ((name == "" ? FindLastSaved() : FindNamed(name)) is not { } found)
        {
            Log.Error($"can't find level with name '{name}'");
            return null;
        }
        var level = Read(found);
        if (level != null) Log.Info(found.News);
        return level;
    }

    /// <summary>The same level, only to be looked at: the log tells of damage, and of nothing else.</summary>
    public static GameFieldDescription? Peek(string name) => ReadTrial(name) ?? Read(FindShipped(name));

    /// <summary>Without reading it: so it may still be damaged.</summary>
    public static bool Exists(string name) => Name().IsMatch(name)
        && (Context.Current.Get<IFiles>().Exists($"{Trials}{name}.json") || FindShipped(name) != null);

    static Source? FindNamed(string name)
    {
        Log.Info("Try load level as json in resources");
        if (FindShipped(name) is { } shipped) return shipped with { News = $"Loaded level from level settings: '{Shipped}{name}'" };
        Log.Info("Try load level as file in filesystem");
        return FindDevelopersFile(name) is { } file ? file with { News = $"Loaded level from file in filesystem: {name}" } : null;
    }

    static Source? FindLastSaved()
    {
        Log.Info("Try load level from preferences");
        string path = Prefs.Platform.Get("last_saved_level", "");
        if (FindDevelopersFile(path) is { } saved) return saved with { News = $"Loaded level from preferences: {path}" };
        const string Draft = "temporaryJson.json";
        Log.Info($"Try load level as file as '{Draft}'");
        return FindPlayersFile(Draft) is { } draft ? draft with { News = $"Loaded level from '{Draft}': {Draft}" } : null;
    }

    // Names come from configurations that are downloaded: they must not lead anywhere else, unless a developer is at work.
    static Source? FindTrial(string name) => Name().IsMatch(name) ? FindPlayersFile($"{Trials}{name}.json") : null;

    static Source? FindShipped(string name) =>
        Name().IsMatch(name) && Content.Bytes(Shipped + name, ".json") is { } contents ? new($"{Shipped}{name}.json", contents) : null;

    static Source? FindPlayersFile(string file) =>
        Context.Current.Get<IFiles>().Read(file) is { } contents ? new(file, contents, Path.GetFileName(file)) : null;

    /// <summary>Its path may lead anywhere, so it is for developers only.</summary>
    static Source? FindDevelopersFile(string path)
    {
        if (path == "" || Context.Current.Find<GameSettings>()?.Developer == null) return null;
        try
        {
            return new(path, File.ReadAllBytes(path), Path.GetFileName(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return null;
        }
    }

    static GameFieldDescription? ReadTrial(string name) => Read(FindTrial(name));

    static GameFieldDescription? Read(Source? source)
    {
        if (source == null) return null;
        using var text = new StreamReader(new MemoryStream(source.Contents)); // it knows the marks that some editors put before a text
        if (LevelFile.TryRead(source.File, text.ReadToEnd(), out var level, out var fault)) return level with { FileName = source.FileName };
        Log.Error($"Bad file format: {fault}");
        return null;
    }

    [GeneratedRegex("^[A-Za-z0-9_-]{1,64}$")]
    private static partial Regex Name();
}
