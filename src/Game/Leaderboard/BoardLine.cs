using static SparkVale.Game.Server.ServerModels;

namespace SparkVale.Game.Leaderboard;

/// <summary>What a ranking shows, line by line.</summary>
public abstract record BoardLine
{
    /// <summary>So many ranks are shown after the player's.</summary>
    const int PlayerPositionContext = 2;

    public sealed record Header(int Category, int StartInterval) : BoardLine;

    /// <summary>Ranks are left out here.</summary>
    public sealed record Gap : BoardLine;

    public sealed record Row(LeaderboardItem Item) : BoardLine;

    /// <summary>The best category comes first, and each begins with a first place.</summary>
    public static IEnumerable<BoardLine> OfPrestige(IEnumerable<LeaderboardItem> rows, string playerId)
    {
        long? playerRank = null;
        long lastRank = -1;
        foreach (var category in rows.OrderByDescending(row => row.category).ThenBy(row => row.rank).GroupBy(row => row.category))
            foreach (var (place, row) in category.Index())
            {
                if (row.gameid == playerId) playerRank = row.rank;
                if (row.rank > playerRank + PlayerPositionContext) continue;
                if (place == 0) yield return new Header(row.category, row.startInterval);
                else if (row.rank != lastRank + 1) yield return new Gap();
                lastRank = place == 0 ? 1 : row.rank;
                yield return new Row(row with { rank = (int)lastRank });
            }
    }

    /// <summary>In the server's order.</summary>
    public static IEnumerable<BoardLine> OfScores(IReadOnlyList<LeaderboardItem> rows)
    {
        foreach (var (i, row) in rows.Index())
        {
            if (i > 0 && row.rank != rows[i - 1].rank + 1L) yield return new Gap();
            yield return new Row(row);
        }
    }

    /// <summary>Of a long name, the first word.</summary>
    public static string Clamp(string name) => name.Length >= 16 && name.IndexOf(' ') is > 0 and var space ? name[..space] : name;
}
