using System.Text.RegularExpressions;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Finds levels by their names: one that was downloaded for a trial goes before the one that ships with the game.</summary>
public static partial class LevelSource
{
    const string Trials = "ab_testing_LEVELs/", Shipped = "Match3Levels/";

    /// <summary>Null when there is no such level, or no whole one; the log says why.</summary>
    /// <param name="name">Empty for the level that an editor has saved last.</param>
    public static GameFieldDescription? Load(string name)
    {
        var level = name == "" ? LoadLastSaved() : LoadNamed(name);
        if (level == null) Log.Error($"can't find level with name '{name}'");
        return level;
    }

    /// <summary>The same level, only to be looked at: the log tells of damage, and of nothing else.</summary>
    public static GameFieldDescription? Peek(string name) => Name().IsMatch(name) ? ReadTrial(name) ?? ReadShipped(name) : null;

    static GameFieldDescription? LoadNamed(string name)
    {
        // Names come from configurations that are downloaded: they must not lead anywhere else, unless a developer is at work.
        if (Name().IsMatch(name))
        {
            if (ReadTrial(name) is { } trial) return trial;
            Log.Info("Try load level as json in resources");
            if (ReadShipped(name) is { } shipped) return Found(shipped, $"Loaded level from level settings: '{Shipped}{name}'");
        }
        Log.Info("Try load level as file in filesystem");
        return Found(ReadDevelopersFile(name), $"Loaded level from file in filesystem: {name}");
    }

    static GameFieldDescription? LoadLastSaved()
    {
        Log.Info("Try load level from preferences");
        string path = Prefs.Platform.Get("last_saved_level", "");
        if (path != "" && ReadDevelopersFile(path) is { } saved) return Found(saved, $"Loaded level from preferences: {path}");
        const string Draft = "temporaryJson.json";
        Log.Info($"Try load level as file as '{Draft}'");
        return Found(ReadPlayersFile(Draft), $"Loaded level from '{Draft}': {Draft}");
    }

    static GameFieldDescription? Found(GameFieldDescription? level, string news)
    {
        if (level != null) Log.Info(news);
        return level;
    }

    /// <summary>Without reading it: so it may still be damaged.</summary>
    public static bool Exists(string name) => Name().IsMatch(name)
        && (Context.Current.Get<IFiles>().Exists($"{Trials}{name}.json") || Content.Bytes(Shipped + name, ".json") != null);

    static GameFieldDescription? ReadTrial(string name) => ReadPlayersFile($"{Trials}{name}.json");

    static GameFieldDescription? ReadShipped(string name) => Read($"{Shipped}{name}.json", Content.Bytes(Shipped + name, ".json"));

    /// <summary>Its path may lead anywhere, so it is for developers only.</summary>
    static GameFieldDescription? ReadDevelopersFile(string path)
    {
        if (Context.Current.Find<GameSettings>()?.Developer == null) return null;
        try
        {
            return Named(path, Read(path, File.ReadAllBytes(path)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return null;
        }
    }

    static GameFieldDescription? ReadPlayersFile(string file) => Named(file, Read(file, Context.Current.Get<IFiles>().Read(file)));

    static GameFieldDescription? Named(string file, GameFieldDescription? level) =>
        level == null ? null : level with { FileName = Path.GetFileName(file) };

    static GameFieldDescription? Read(string file, byte[]? contents)
    {
        if (contents == null) return null;
        using var text = new StreamReader(new MemoryStream(contents)); // it knows the marks that some editors put before a text
        if (LevelFile.TryRead(file, text.ReadToEnd(), out var level, out var fault)) return level;
        Log.Error($"Bad file format: {fault}");
        return null;
    }

    [GeneratedRegex("^[A-Za-z0-9_-]{1,64}$")]
    private static partial Regex Name();
}
