/*
 * Lays out one card per day whenever the window opens, and pays out today's present through the
 * DailyController, which owns the calendar's state. The take button and the close click both lead
 * to Take, which credits the present first and only then starts the routine that flies it and
 * hides the window. TakeButton doubles as the state: while it is set there is still something to
 * take here.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.Game.Daily;

/// <summary>The calendar: the days that are taken, today's present, and those to come.</summary>
public sealed class DailyBonusWindow : GameWindow
{
    public const string WindowName = "DailyBonusWindow";

    const int InRow = 4;
    const float Gap = 12, ButtonLine = 602;

    /// <summary>Seconds in which a card or a tick pops up, between two cards, and for which the tick is seen.</summary>
    const float Pop = 0.28f, CardsApart = 0.05f, Afterglow = 0.35f;

    static readonly SKRect frame = new(254, 88, 1026, 688), calendar = new(302, 168, 978, 524);
    static readonly SKSize card = new(160, 172);

    DayParam[] days = [];

    /// <summary>Null once the present is taken.</summary>
    public UISimpleButton? TakeButton { get; private set; }

    static DailyController Daily => DailyController.Instance;

    public void Take()
    {
        // Read before TakeReward, which moves CurrentDay on to the next present; read afterwards,
        // it would make the icons fly from the wrong card.
        int today = Daily.CurrentDay;
        if (TakeButton is not { } button || Daily.TakeReward(Fsm.Window) is not { } payout) return;
        TakeButton = null;
        button.AttachedButton.interactable = false;
        Scene.Routines.Start(this, Fly(payout, days[today]), rescue: Hide);
    }

    protected override void Build() => Fsm.AddLivesCoinsAndDust();

    protected override void OnOpening()
    {
        Page.Clear();
        Frame(frame, "ui_daily_title");
        // Rounds up to whole rows: 7 days give (7 + 3) / 4 = 2 rows, which are 2 * 184 - 12 = 356
        // high and just fill the calendar at scale 1. Three rows would be 540 high and shrink to
        // about 0.66.
        int count = Daily.Days.Length, rows = (count + InRow - 1) / InRow;
        float height = rows * (card.Height + Gap) - Gap;
        var grid = Page.Add(new Node("days", calendar.MidX, calendar.MidY) { Scale = new(Math.Min(1, calendar.Height / height)) });
        days = [.. Daily.Days.Select((day, i) =>
        {
            // The last day fills its row.
            var size = card with { Width = i < count - 1 ? card.Width : calendar.Width - i % InRow * (card.Width + Gap) };
            // Nodes sit at the middle of their card and count from the middle of the grid. With 7
            // days the first lies at (-258, -92); the last is 332 wide and lies at x = 344 + (332
            // - 676) / 2 = 172.
            var node = grid.Add(new Node("day", i % InRow * (card.Width + Gap) + (size.Width - calendar.Width) / 2,
                i / InRow * (card.Height + Gap) + (card.Height - height) / 2));
            var when = i < Daily.CurrentDay ? DayParam.When.Past : i == Daily.CurrentDay ? DayParam.When.Today : DayParam.When.Coming;
            var shown = node.Add(new DayParam(node, size, i, day, when));
            if (when == DayParam.When.Past) shown.Close();
            PopUp(node, i * CardsApart);
            return shown;
        })];
        TakeButton = Daily.IsTake ? null : Page.Key(Middle, ButtonLine, width: 240, "ui_take", Take);
        if (TakeButton != null) PopUp(TakeButton.Node, count * CardsApart);
    }

    /// <summary>A present that has been seen is not left behind: closing the window takes it.</summary>
    protected override void OnCloseClicked()
    {
        // Take clears TakeButton at once, so another click while the present still flies hides the
        // window without waiting.
        if (TakeButton != null) Take();
        else Hide();
    }

    protected override void OnClosed() => Tutorial.Trigger(Tutorial.Signal.DailyCompleted);

    IEnumerable<Wait> Fly(Payout payout, DayParam day)
    {
        PopUp(day.Close(), delay: 0);
        yield return Wait.Answer(done => payout.Fly(line => day.Icons[line].WorldPosition, done));
        yield return Wait.Seconds(Afterglow);
        Hide();
    }

    static void PopUp(Node node, float delay)
    {
        // Starting from nothing keeps the node unseen until its delay is over, which makes the
        // cards appear one after another.
        node.Scale = default;
        Tween.Scale(node, Pop, delay).To(1, 1).Ease(EaseType.easeOutBack).RealTime.Start();
    }
}
