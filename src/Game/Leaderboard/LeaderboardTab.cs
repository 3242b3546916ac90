using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using static SparkVale.Game.Server.ServerModels;

namespace SparkVale.Game.Leaderboard;

/// <summary>A ranking on a card: loads it while three dots pulse, and lists it. It is emptied when its tab is left.</summary>
public abstract class LeaderboardTab : Component
{
    /// <summary>Seconds for which a network is waited for, and between two looks for one.</summary>
    const float NetworkPatience = 5, NetworkPause = 0.2f;

    const float BeforeScrolling = 0.3f, Scrolling = 1, Margin = 14, BarWidth = 14, NoticeApart = 54;

    readonly ScrollList list;
    readonly LeaderboardRows rows;
    readonly Node progress, bar;
    readonly Node letter;
    string? notice;

    /// <param name="visit">Called for the row that is clicked.</param>
    protected LeaderboardTab(Node node, SKRect card, string icon, Func<LeaderboardItem, int> score, Action<LeaderboardItem> visit)
    {
        var area = SKRect.Inflate(card, -Margin, -Margin) with { Right = card.Right - 2 * Margin - BarWidth / 2 };
        list = node.List(area);
        bar = node.ScrollBar(list, SKRect.Create(card.Right - Margin - BarWidth, area.Top, BarWidth, area.Height)).Node;
        rows = new(list, icon, score, visit);
        progress = node.Add(new Node("progress", card.MidX, card.MidY));
        progress.Add(new LeaderboardLoadingAnimation(progress));
        letter = node.Put("icon/mail", card.MidX, card.MidY - NoticeApart, size: 1.8f).Node;
        node.Ink(new(() => notice == null ? "" : Terms.Text(notice)),
            card.MidX, card.MidY + NoticeApart, size: 24, card.Width - 160, color: Kit.Heading, lines: 3);
        Show(term: null);
    }

    /// <summary>Null while there is no such row.</summary>
    public Node? PlayerRow { get; private set; }

    public bool IsLoading => progress.IsActive;

    /// <summary>Brings a row to the second place in sight; without one, the list to its top.</summary>
    public IEnumerable<Wait> ScrollContentToPosition(Node? row)
    {
        float from = list.Position, to = row == null ? 0 : Math.Clamp(row.Position.Y - LeaderboardRows.Height, 0, list.End);
        bool isGrasped = false;
        list.Grasped = () => isGrasped = true;
        for (float part = 0; part < 1 && !isGrasped;)
        {
            yield return Wait.Frame;
            part = Math.Min(1, part + Scene.Clock.RealDelta / Scrolling);
            list.Position = from + (to - from) * (1 - MathF.Cos(part * MathF.PI)) / 2;
        }
    }

    /// <param name="ask">Answers with null when the ranking cannot be had.</param>
    protected void Load(Action<Action<LeaderboardItem[]?>> ask, Func<LeaderboardItem[], IEnumerable<BoardLine>> arrange)
    {
        if (IsLoading) return;
        Show(term: null);
        progress.IsActive = true;
        Scene.Routines.Start(this, Fetch(ask, arrange));
    }

    /// <summary>Empties the card, but for a notice.</summary>
    protected void Show(string? term)
    {
        list.Clear();
        notice = term;
        PlayerRow = null;
        progress.IsActive = false;
        bar.IsActive = false;
        letter.IsActive = term != null;
    }

    protected override void OnDisabled() => Show(term: null);

    IEnumerable<Wait> Fetch(Action<Action<LeaderboardItem[]?>> ask, Func<LeaderboardItem[], IEnumerable<BoardLine>> arrange)
    {
        var server = ServerIO.Instance;
        for (float left = NetworkPatience; left > 0 && server is { IsConfigured: true, IsReachable: false }; left -= NetworkPause)
            yield return Wait.RealSeconds(NetworkPause);
        LeaderboardItem[]? items = null;
        if (server.IsReachable)
            yield return Wait.Answer(done => ask(answer =>
            {
                items = answer;
                done();
            }));
        Show(items == null ? "error_no_internet" : items.Length == 0 ? "ui_leaderboard_empty" : null);
        if (items == null) yield break;

        Log.Info("UpdateBoard1");
        foreach (var line in arrange(items))
            if (rows.Add(line) is var row && line is BoardLine.Row { Item: var item } && item.gameid == State.GameID) PlayerRow = row;
        bar.IsActive = list.End > 0;
        Log.Info("UpdateBoard2");
        if (PlayerRow == null) yield break;
        yield return Wait.RealSeconds(BeforeScrolling);
        yield return Wait.Run(ScrollContentToPosition(PlayerRow));
    }
}
