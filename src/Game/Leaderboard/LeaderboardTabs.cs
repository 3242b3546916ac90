using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.Tutorials;

namespace SparkVale.Game.Leaderboard;

/// <summary>The players of each category of prestige. It is loaded each time it is opened.</summary>
public sealed class LeaderboardPrestigeTab(Node node, SKRect card, Action<ServerModels.LeaderboardItem> visit)
    : LeaderboardTab(node, card, "prestige_icon", row => row.prestige, visit)
{
    protected override void OnEnabled()
    {
        Load(ServerIO.Instance.ServerPrestigeController.GetPrestigeboard, rows => BoardLine.OfPrestige(rows, State.GameID));
        Tutorial.Trigger(Tutorial.Signal.LeaderboardsWindowOpened);
        Analytics.SendButton("Leaderboard", "enter");
    }
}

/// <summary>Says that friends are still to come, until somebody asks it for their scores.</summary>
public sealed class LeaderboardFriendsTab(Node node, SKRect card, Action<ServerModels.LeaderboardItem> visit)
    : LeaderboardTab(node, card, "icon/star", row => row.score, visit)
{
    protected override void OnEnabled() => Show("ui_leaderboard_friends");

    public void TryLoadBoard(ServerModels.TimeInterval timeInterval, bool friendsOnly) =>
        Load(done => ServerIO.Instance.ServerPrestigeController.GetLeaderboard("puzzle", timeInterval, friendsOnly, done), BoardLine.OfScores);
}
