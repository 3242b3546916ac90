namespace SparkVale.Game;

/// <summary>What the game is started with; null where nothing is set. Not a record, so that no secret is printed by accident.</summary>
public sealed class GameSettings
{
    /// <summary>The base address of the game's server.</summary>
    public string? Server { get; init; }

    /// <summary>The server's access key.</summary>
    public string? Key { get; init; }

    /// <summary>The code of the debug console. Without it there are no developer tools.</summary>
    public string? Developer { get; init; }

    /// <summary>The address of the game's own site.</summary>
    public string? Site { get; init; }

    /// <summary>The address of the page on which the game can be rated.</summary>
    public string? StorePage { get; init; }

    /// <summary>The mail address for reports of faults.</summary>
    public string? Reports { get; init; }

    /// <summary>Whether anything is written to the log; SPARK_VALE_LOG=off says no.</summary>
    public bool IsLogEnabled { get; init; } = true;

    /// <param name="variable">Looks up a variable of the environment.</param>
    public static GameSettings Read(Func<string, string?> variable)
    {
        return new()
        {
            Server = Get("SERVER"),
            Key = Get("KEY"),
            Developer = Get("DEVELOPER"),
            Site = Get("SITE"),
            StorePage = Get("STORE_PAGE"),
            Reports = Get("REPORTS"),
            IsLogEnabled = Get("LOG") != "off",
        };

        string? Get(string name) => variable("SPARK_VALE_" + name) is { Length: > 0 } value ? value : null;
    }
}
