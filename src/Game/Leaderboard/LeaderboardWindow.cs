/*
 * Shows two ranking tabs on one card and travels to the town of a clicked row. Build makes both
 * tab nodes inactive and ties them to the tab strip, which OnOpening then sets to the first tab.
 * Both tabs share the card and the Visit callback. Visit locks input, hides the window and leaves
 * the journey to a delayed callback, which also gives the locks back.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.Game.Leaderboard;

/// <summary>The rankings, on two tabs. A click on a row visits that player's town.</summary>
public sealed class LeaderboardWindow : GameWindow
{
    const float CardBelowTop = 116, CardAboveBottom = 40, TabWidth = 190;

    /// <summary>Seconds from the click on a row until the clouds come.</summary>
    const float Departure = 0.25f;

    Tabs tabs = null!;

    public LeaderboardPrestigeTab PrestigeTab { get; private set; } = null!;
    public LeaderboardFriendsTab FriendsTab { get; private set; } = null!;

    protected override void Build()
    {
        Frame(new(270, 54, 1010, 690), "ui_leaderboard_title");
        var card = new SKRect(Middle - Room / 2, Box.Top + CardBelowTop, Middle + Room / 2, Box.Bottom - CardAboveBottom);
        Page.Fill("ui/card", card);
        Node prestige = Page.Add(new Node("prestige") { IsActive = false }), friends = Page.Add(new Node("friends") { IsActive = false });
        PrestigeTab = prestige.Add(new LeaderboardPrestigeTab(prestige, card, Visit));
        FriendsTab = friends.Add(new LeaderboardFriendsTab(friends, card, Visit));
        // The index picks the node: 0 gives (true, false) and 1 gives (false, true), so the two
        // are not seen together.
        tabs = Page.Tabs(card.Left + 24, card.Top, TabWidth, ["ui_prestige", "ui_leaderboard_tab_friends"],
            tab => (prestige.IsActive, friends.IsActive) = (tab == 0, tab == 1));
    }

    protected override void OnOpening() => tabs.Open(0);

    protected override void OnCloseClicked()
    {
        Hide();
        Analytics.SendButton("Leaderboard", "close");
        Tutorial.Trigger(Tutorial.Signal.LeaderboardsWindowClosed);
    }

    void Visit(ServerModels.LeaderboardItem row)
    {
        const string Reason = "departure";
        var held = Holds.Of(TouchLocker.Lock(Reason), WindowsLocker.Lock(Reason));
        // The earlier holds go into the new bundle, so the one Dispose below still covers them
        // all.
        if (row.gameid != State.Current.GameId) held = Holds.Of(held, TownHolds.Hud.Take(Reason)); // it stays out until the clouds come
        Hide();
        Tween.Delay(Departure, () =>
        {
            // Until here the locks bridge the quarter second in which a second click could start
            // another visit.
            held.Dispose();
            Analytics.SendButton("Leaderboard", row.gameid == State.GameID ? "home" : "travel");
            // A friend's row carries the friend object to travel by; other rows have only their
            // game id.
            if (row.friend != null) State.SwitchToFriend(row.friend);
            else State.SwitchToAlien(row.gameid);
        }).RealTime.Start();
    }
}
