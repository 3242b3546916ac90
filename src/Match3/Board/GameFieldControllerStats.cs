using System.Runtime.InteropServices;

namespace SparkVale.MatchGame;

/// <summary>How many of each kind stand on the board, and how many play has destroyed.</summary>
public sealed class GameFieldControllerStats(GameControllerBase game)
{
    readonly Dictionary<string, int> stats = [], statsDestroy = [];

    public IReadOnlyDictionary<string, int> StatsDestroy => statsDestroy;

    public void AddToStatistic(string key) => Change(stats, key, 1);
    public void DeleteFromStatistic(string key) => Change(stats, key, -1);

    /// <summary>Play has taken one of them off the board.</summary>
    public void Destroy(string key)
    {
        DeleteFromStatistic(key);
        AddDestroyStat(key);
    }

    public int GetCountFromStatistic(string key) => stats.GetValueOrDefault(key);

    /// <summary>What goes before the level has begun is not play.</summary>
    public void AddDestroyStat(string key)
    {
        if (game.State != GameState.Inited) Change(statsDestroy, key, 1);
    }

    static void Change(Dictionary<string, int> counts, string key, int by) => CollectionsMarshal.GetValueRefOrAddDefault(counts, key, out _) += by;
}
