/*
 * Shows the rank-up window for chosen ranks by writing the player's ranks directly.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ranks;

namespace SparkVale.Harness;

sealed class RankSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new("RankUpWindow", "coins", _ => Open(rank: 3)),
        new("RankUpWindow", "flag", _ => Open(rank: 10)) { Variants = AllRanks },
    ];

    static IEnumerable<string> AllRanks(PlayedGame game)
    {
        // The test looks at the rank before, so the last one is still shown: with 12 as the last,
        // rank 12 opens and 13 ends the loop.
        for (int rank = 2; !PrestigeRanksManager.Instance.Config.IsLast(rank - 1); rank++)
        {
            DialogsManager.Get<RankUpWindow>().Hide();
            Open(rank);
            yield return $"rank {rank}";
        }
    }

    /// <summary>
    /// The highest rank is kept one below the current, so the rank counts as newly reached.
    /// </summary>
    static void Open(int rank)
    {
        (State.Player.PrestigeRank, State.Player.HighestPrestigeRank) = (rank, rank - 1);
        RankUpWindow.ShowWindow();
    }
}
