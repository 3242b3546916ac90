using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.MatchGame;
using SparkVale.Quests;
using static SparkVale.Game.Events.EventQuestLevelItem;

namespace SparkVale.Game.Events;

/// <summary>One event: who asks, what the chest holds, and the levels along a path that winds down in two columns.</summary>
public sealed class EventWindow : GameWindow
{
    public const string WindowName = "EventsWindow";

    const float HeadlineLine = 172, TextLine = 246, CountdownLine = 326, ButtonLine = 572, ChestX = 292, ChestFoot = 32;

    /// <summary>Of the path at full size: between its columns and rows, and how far a turn swings out.</summary>
    const float ColumnsApart = 150, RowsApart = 150, Turn = 66;

    static readonly SKRect frame = new(180, 70, 1100, 660), portrait = SKRect.Create(226, 146, 176, 196), texts = new(424, 0, 706, 0);
    static readonly SKRect dish = new(226, 366, 706, 506), path = new(728, 140, 1054, 616);

    GameEventModel shown = new();

    /// <summary>The level that can be played; null when all are won.</summary>
    public EventQuestLevelItem? CurrentLevel { get; private set; }

    /// <summary>Call it before each <see cref="GameWindow.Show"/>.</summary>
    public void Init(GameEventModel model) => shown = model;

    /// <summary>The number of the level in this cell of two columns: the path runs to the right in odd rows, and to the left in even ones.</summary>
    public static int GetIndexBySnake(int index) => index <= 0 ? 1 : (index % 4) switch { 2 => index + 2, 3 => index, _ => index + 1 };

    public static ItemType GetTypeByItemIndex(int index, int count)
    {
        if (index == 0) return ItemType.Right;
        if (count % 2 != 0) Log.Warning("The number of levels can not be odd!");
        bool endsRight = count / 2 % 2 != 0;
        if (index == count - (endsRight ? 1 : 2)) return endsRight ? ItemType.Left : ItemType.Right;
        return (index % 4) switch { 0 => ItemType.RightTop, 1 => ItemType.LeftBottom, 2 => ItemType.RightBottom, _ => ItemType.LeftTop };
    }

    protected override void OnOpening()
    {
        Page.Clear();
        var terms = shown.EventWindowLocalization;
        Frame(frame, terms.TitleText);
        Page.Portrait(portrait, shown.Character);
        Page.Fill("ui/dish", dish);
        Page.Chest(ChestX, dish.MidY + ChestFoot, size: 0.36f, ChestColor.Red);
        Page.RewardRow(new(ChestX + 52, dish.Top, dish.Right - 28, dish.Bottom), shown.EventReward.GetChestRewards().Counted(), isPlain: true);
        InitLevels();
        var (headline, text) = CurrentLevel == null ? ("ui_event_won_headline", "ui_event_won") : (terms.HeadlineText, terms.DescriptionText);
        Page.Ink(headline, texts.Left, HeadlineLine, size: 27, texts.Width, SKTextAlign.Left, Kit.Heading);
        Page.Ink(text, texts.Left, TextLine, size: 21, texts.Width, SKTextAlign.Left, lines: 4);
        if (CurrentLevel == null) Page.Key(dish.MidX, ButtonLine, width: 280, "ui_event_open_chest", FinishEvent);
        else
        {
            Page.Key(dish.MidX, ButtonLine, width: 280, "ui_play", CurrentLevel.OnClick);
            Page.Ink("ui_event_ends", texts.Left, CountdownLine, size: 19, room: 130, SKTextAlign.Left, Kit.Heading);
            var left = EventCounter.Words(shown);
            Page.Ink(left, texts.Right, CountdownLine, size: 23, room: 140, SKTextAlign.Right).Weight = Weight.Black;
        }
    }

    void InitLevels()
    {
        var (levels, progress) = (shown.EventLevels, State.Player.Events);
        int rows = (levels.Count + 1) / 2;
        Page.Fill("ui/card", path);
        var grid = Page.Add(new Node("path", path.MidX, path.MidY) { Scale = new(Math.Min(1, path.Height / (Math.Max(1, rows) * RowsApart))) });
        var ways = grid.Add(new Node("ways")).Add(new WindingWay());
        bool[] won = [.. levels.Select(level => progress.IsCompleteLevel(shown.EventId, level))];
        int current = Enumerable.Range(0, levels.Count).Where(i => !won[i]).Select(GetIndexBySnake).DefaultIfEmpty(0).Min();
        CurrentLevel = null;
        for (int i = 0; i < levels.Count; i++)
        {
            // A level stands below the middle of its row, under its pictogram.
            var place = new Vector2((i % 2 - 0.5f) * ColumnsApart, (i / 2 - (rows - 1) / 2f) * RowsApart + 20);
            int number = GetIndexBySnake(i);
            var setting = new LevelSetting(GetTypeByItemIndex(i, levels.Count), number, won[i] || number == current, levels.Count);
            var item = grid.Add(new Node("level", place.X, place.Y)).Add(new EventQuestLevelItem(shown));
            item.Init(new(levels[i], isDone: number != current), QuestType.GameEvent, setting);
            DrawWays(ways, place, item.Edges);
            if (number == current) CurrentLevel = item;
        }
    }

    /// <summary>Each level draws the ways that lead right and down from it. A turn swings out, around the next row's pictogram.</summary>
    static void DrawWays(WindingWay ways, Vector2 place, Sides edges)
    {
        if (edges.HasFlag(Sides.Right)) ways.Add(place, place + new Vector2(ColumnsApart, 0));
        if (!edges.HasFlag(Sides.Bottom)) return;
        Vector2 aside = new(edges.HasFlag(Sides.Left) ? Turn : -Turn, 0), down = new(0, RowsApart);
        ways.Add(place, place + aside, place + aside + down, place + down);
    }

    void FinishEvent()
    {
        if (!State.Player.Events.IsEventCompleteAllLevel(shown.EventId, shown.EventLevels)) return;
        Hide();
        string id = shown.EventId;
        var chest = DialogsManager.Get<ChestRewardWindow>();
        chest.Init(shown.EventReward, ChestColor.Red, GameEventController.Instance.Init, isDig: false,
            notePaid: () => State.Player.Events.AddFinishEvent(id));
        chest.Show();
    }
}
