using System.Text;
using System.Text.RegularExpressions;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Finds levels by their names: one that was downloaded for a trial goes before the one that ships with the game.</summary>
public static partial class LevelSource
{
    /// <summary>Null when there is no such level, or no whole one; the log says why.</summary>
    /// <param name="name">Empty for the level that an editor has saved last.</param>
    public static GameFieldDescription? Load(string name)
    {
        // Names come from configurations that are downloaded, and must not lead anywhere else.
        var level = name == "" ? ReadLastSaved() ?? ReadPlayersFile("temporaryJson.json")
            : !Name().IsMatch(name) ? null
            : ReadPlayersFile($"ab_testing_LEVELs/{name}.json") ?? Read($"Match3Levels/{name}.json", Content.Bytes($"Match3Levels/{name}", ".json"));
        if (level == null) Log.Error($"can't find level with name '{name}'");
        return level;
    }

    /// <summary>Without reading it: so it may still be damaged.</summary>
    public static bool Exists(string name) => Name().IsMatch(name)
        && (Context.Current.Get<IFiles>().Exists($"ab_testing_LEVELs/{name}.json") || Content.Bytes($"Match3Levels/{name}", ".json") != null);

    /// <summary>Its path may lead anywhere, so it is for developers only.</summary>
    static GameFieldDescription? ReadLastSaved()
    {
        if (Context.Current.Find<GameSettings>()?.Developer == null || Prefs.Platform.Get<string>("last_saved_level") is not { } path) return null;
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
        if (LevelFile.TryRead(file, Encoding.UTF8.GetString(contents), out var level, out var fault)) return level;
        Log.Error($"Bad file format: {fault}");
        return null;
    }

    [GeneratedRegex("^[A-Za-z0-9_-]{1,64}$")]
    private static partial Regex Name();
}
