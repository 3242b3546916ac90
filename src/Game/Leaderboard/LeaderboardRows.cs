/*
 * Builds the scroll list's nodes for a ranking, one call of Add per line, in the order of the
 * calls. The type of the line picks its look: a category header, a player's row, or dots where
 * ranks are left out. LeaderboardTab keeps the node returned for the player's own row and scrolls
 * to it, and it clears the list before the next ranking.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using static SparkVale.Game.Server.ServerModels;

namespace SparkVale.Game.Leaderboard;

/// <summary>How the lines of a ranking look.</summary>
/// <param name="icon">Stands beside each score.</param>
sealed class LeaderboardRows(ScrollList list, string icon, Func<LeaderboardItem, int> score, Action<LeaderboardItem> visit)
{
    /// <summary>
    /// LeaderboardTab subtracts this from a row's position when scrolling, so that one row stays in
    /// sight above the player's.
    /// </summary>
    public const float Height = 64;

    const float HeaderHeight = 50, GapHeight = 26, RowMiddle = 30, RankX = 42, NameX = 86, ScoreRoom = 110;

    /// <summary>Gold, silver and bronze.</summary>
    static readonly (string Picture, SKColor Tint)[] medals =
        [("key/amber-round", SKColors.White), ("key/grey-round", SKColors.White), ("key/amber-round", new(0xCC, 0x8C, 0x84))];

    static readonly SKColor playerBackground = new(176, 235, 109);

    float Width => list.Area.Width;

    static Terms Terms => Context.Current.Get<Terms>();

    public Node Add(BoardLine line) => line switch
    {
        BoardLine.Header header => Header(header),
        BoardLine.Row row => Row(row.Item),
        _ => list.Add(new Node("gap"), GapHeight).Ink("· · ·", Width / 2, GapHeight / 2 - 3, size: 26, Width, color: Kit.Heading).Node,
    };

    Node Header(BoardLine.Header header)
    {
        var line = list.Add(new Node("category"), HeaderHeight);
        // A category without a term of its own takes the general one.
        string name = Terms.Find($"leaderboards_prestige_category{header.Category}") ?? Terms.Translate("leaderboards_prestige_category");
        line.Badge(Words.Plain($"{header.Category}"), RankX, HeaderHeight / 2);
        line.Ink(Words.Plain($"{name} {header.StartInterval}+"), NameX, HeaderHeight / 2, size: 22, Width - NameX, SKTextAlign.Left, Kit.Heading)
            .Weight = Weight.Black;
        return line;
    }

    Node Row(LeaderboardItem item)
    {
        bool isPlayer = item.gameid == State.GameID;
        var line = list.Add(new Node($"row {item.gameid}"), Height);
        // The box is 60 high in a line of 64, which leaves a gap of 4 before the next row.
        var box = SKRect.Create(Width, 2 * RowMiddle);
        var back = line.Fill("ui/row", box);
        var button = line.Add(new Button(box));
        button.AddLook(state => back.Picture = state == ButtonState.Normal ? "ui/row" : "ui/row-chosen");
        line.Add(new UISimpleButton { NotFsmAction = () => visit(item) });
        if (isPlayer) back.Tint = playerBackground;

        // Rank 1 takes the medal at index 0. Ranks outside 1 to 3 must not reach the array, and
        // are written as plain numbers.
        if (item.rank is >= 1 and <= 3)
        {
            line.Put(medals[item.rank - 1].Picture, RankX, RowMiddle - 2, size: 0.64f).Tint = medals[item.rank - 1].Tint;
            line.Edged(Number(item.rank), RankX, RowMiddle - 2, size: 23, room: 30, Kit.Dark);
        }
        else line.Ink(Number(item.rank), RankX, RowMiddle, size: 22, room: 64);
        // The player's own name comes from the local profile, and from the server's row only while
        // the local one is empty.
        string name = isPlayer && State.Player.Name != "" ? State.Player.Name : item.name;
        line.Ink(Words.Plain(BoardLine.Clamp(name)), NameX, RowMiddle, size: 23, Width - NameX - ScoreRoom - 80, SKTextAlign.Left);
        line.Ink(Number(score(item)), Width - 66, RowMiddle, size: 23, ScoreRoom, SKTextAlign.Right).Weight = Weight.Black;
        line.Put(icon, Width - 36, RowMiddle, size: 0.62f);
        return line;
    }

    static Words Number(int number) => Words.Plain(Terms.Number(number));
}
