/*
 * Draws its page from the orders of Queue, and draws it anew whenever their total of units
 * changes. OnFrame compares that total with shownUnits and calls OnOpening, which does the first
 * drawing as well as the later ones. The time and the bar of a row need no redrawing, as they read
 * their order through functions. Queue has to be set before the window opens.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.Buildings;

/// <summary>The queue of a laboratory: how far each order is, and a button that cancels one unit of it.</summary>
/// <param name="wares">The icons of what is made here, shown while the queue is empty.</param>
public abstract class CraftingWindow(string title, params string[] wares) : GameWindow, IFrame
{
    /// <summary>Within a row, from its upper left.</summary>
    const float RowHeight = 76, RowsApart = 82, IconX = 44, CountX = 84, CountRoom = 76, CancelX = 474;

    const float WaresLine = 320, WaresApart = 156, WareSide = 136, WareSize = 1.6f, IdleLine = 464;

    static readonly SKRect frame = new(320, 130, 960, 590), rows = new(366, 200, 886, 544), scrollBar = new(898, 206, 912, 538);
    static readonly SKRect bar = new(170, 24, 424, 52);

    int shownUnits;

    /// <summary>Set by whoever opens the window. Null for a building without a queue.</summary>
    public BonusesCrafting? Queue { get; set; }

    IReadOnlyList<BonusesCrafting.Craft> Orders => Queue?.Craftings ?? [];

    public void OnFrame(float seconds)
    {
        // Units are summed, not orders counted: an order that falls from 3 to 2 keeps its row but
        // needs a new number.
        if (CountUnits() != shownUnits) OnOpening();
    }

    protected override void OnOpening()
    {
        // Noted at each drawing, else OnFrame would find the same difference and draw again in
        // every frame.
        shownUnits = CountUnits();
        Page.Clear();
        Frame(frame, title);
        var list = Page.List(rows);
        Page.ScrollBar(list, scrollBar);
        foreach (var order in Orders) Row(list.Add(new Node("order"), RowsApart), order);
        if (Orders.Count == 0) PutIdle();
    }

    void PutIdle()
    {
        foreach (var (i, ware) in wares.Index())
        {
            // Centred on Middle: three wares stand at -156, 0 and 156 from it, two at -78 and 78.
            var place = Page.Add(new Node("ware", Middle + (i - (wares.Length - 1) / 2f) * WaresApart, WaresLine));
            place.Fill("ui/dish", Kit.Around(WareSide, WareSide));
            place.Put(ware, 0, 0, WareSize);
        }
        Page.Ink("ui_laboratory_idle", Middle, IdleLine, size: 24, Room, color: Kit.Heading, lines: 2);
    }

    void Row(Node row, BonusesCrafting.Craft order)
    {
        const float Line = RowHeight / 2;
        row.Fill("ui/row", 0, 0, rows.Width, RowHeight);
        row.Put("icon/bag", IconX, Line, size: 0.8f);
        row.Ink(Words.Plain(RewardParams.Times(order.Count)), CountX, Line, size: 26, CountRoom, SKTextAlign.Left).Weight = Weight.Black;
        // Rounded up, so 0.2 seconds left still count as 1.
        var left = NumberText.Of(() => (int)Math.Ceiling(order.CurentLeftTime), time => Misc.GetTime(time));
        // The share that is done: with 15 of 60 seconds left it is 0.75. Max keeps a craft time of
        // 0 from dividing by zero.
        row.Bar(bar, () => 1 - (float)order.CurentLeftTime / Math.Max(1, order.CraftTime), words: new(left));
        row.DotKey(CancelX, Line, "close", () => Queue!.Cancel(order.BonusType), Tone.Rose).ToolTipText = "ui_panel_stop";
    }

    int CountUnits()
    {
        int units = 0;
        for (int i = 0; i < Orders.Count; i++) units += Orders[i].Count;
        return units;
    }
}

/// <summary>
/// Laboratory and academy have a type each, because DialogsManager is asked for the window by type;
/// so each window holds a Queue of its own.
/// </summary>
public sealed class LaboratoryWindow() : CraftingWindow("ui_laboratory_title", "icon/mallet", "icon/swap");

public sealed class AcademyWindow() : CraftingWindow("ui_academy_title", "booster_first", "booster_second", "booster_third");
