/*
 * Registers the ranking window under the name that opens it.
 */
using SparkVale.Engine;

namespace SparkVale.Game.Leaderboard;

public sealed class LeaderboardFeature : IFeature
{
    public void Install(Main game) => DialogsManager.Register<LeaderboardWindow>("LeaderboardWindow");
}
