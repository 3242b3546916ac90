using System.Runtime.InteropServices;

namespace SparkVale.MatchGame;

/// <summary>How many of each kind stand on the board, and how many play has destroyed.</summary>
public sealed class GameFieldControllerStats(GameControllerBase game)
{
    readonly Dictionary<string, int> stats = [], statsDestroy = [];

    public IReadOnlyDictionary<string, int> StatsDestroy => statsDestroy;

    public void AddToStatistic(string key) => Change(stats, key, 1);

    /// <param name="toZero">All of them are gone, not only one.</param>
    public void DeleteFromStatistic(string key, bool toZero = false)
    {
        if (!stats.TryGetValue(key, out int count))
            throw new InvalidOperationException($"{key} - Key not found! NOTE: Before deleting, add something using this key.");
        stats[key] = toZero ? 0 : count - 1;
    }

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

    /// <summary>What has been reported is not reported again.</summary>
    public void ClearStatDestroy() => statsDestroy.Clear();

    static void Change(Dictionary<string, int> counts, string key, int by) => CollectionsMarshal.GetValueRefOrAddDefault(counts, key, out _) += by;
}
