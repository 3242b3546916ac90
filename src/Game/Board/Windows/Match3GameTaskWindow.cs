using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Before the first move: the goals of the level, and boosters to take along.</summary>
public sealed class Match3GameTaskWindow : LevelWindow
{
    /// <summary>So often a visit to the board gives advice.</summary>
    const int MostHints = 3;

    /// <summary>For each piece of advice the first level in which it means something.</summary>
    static readonly int[] hints = [1, 1, 3, 1, 3, 1, 3, 4, 11, 14];

    /// <summary>In the profile: the advice that was given last, from 1.</summary>
    const string LastHint = "lastM3Hint";

    readonly Node goals = new("goals"), boosters = new("boosters"), hint = new("hint");
    readonly Match3IntroBonuses lesson = new();
    Match3StartingBonusItemView[] slots = [];
    Label advice = null!;
    Action? onOk;
    int repeatInitialize;

    /// <summary>The player has paid for the booster that helps most here: it is chosen when the window opens next.</summary>
    public bool ApplyMostEffectiveBonus { get; set; }

    protected override void Build()
    {
        Frame(new(375, 84, 905, 644), new(() => Terms.Text("level_x", Game.MatchParams.Number)));
        Page.Ink("ui_m3_goals", Middle, 170, 24, 400, color: Kit.Heading);
        Page.Add(goals);
        Page.Add(boosters).Ink("ui_m3_boosters", Middle, 342, 24, 430, color: Kit.Heading);
        slots = [.. Enum.GetValues<Match3StartingBonusType>().Select(type =>
            boosters.Add(new Node($"{type}", 528 + 112 * (int)type, 416)).Add(new Match3StartingBonusItemView(type, this)))];
        Page.Key(Middle, 540, 260, "ui_play", Start);
        Page.Put("ui/sprig-left", 396, 622);
        Page.Put("ui/sprig-right", 884, 622);
        advice = Page.Add(hint).Ink("m3_hint_1", 0, 0, 17, 380, color: Kit.Heading, lines: 2);

        var signs = Fsm.AddTopPanel();
        signs.Counter(new EnergyCounter());
        signs.CoinSign();
    }

    protected override void OnOpened() => lesson.Show(Page, Game.TutorialController);
    protected override void OnClosing() => lesson.End();

    protected override void OnCloseClicked()
    {
        Hide();
        Game.OnBackToTownClick();
    }

    /// <summary>Before each start of a level.</summary>
    public void Initialize(Action onOk)
    {
        this.onOk = onOk;
        GoalDish.Fill(goals, Dialogs.Level);
        lesson.Begin(Array.Find(slots, slot => Game.TutorialController.IsStartingBonusInTutorial(slot.BonusType.Activity())));
        if (ApplyMostEffectiveBonus) Array.Find(slots, slot => slot.BonusType == Game.IntroductoryBonusesController.MostEffectiveBonus)?.Choose();
        ApplyMostEffectiveBonus = false;
        Player.State.Player.Set("HintsWindow", ++repeatInitialize);

        // In the first levels there is nothing to take along, and so more room for advice.
        boosters.IsActive = slots.Any(slot => slot.IsAllowed);
        hint.Position = new(Middle, boosters.IsActive ? 606 : 400);
        (advice.Size, advice.Lines) = boosters.IsActive ? (17, 1) : (24, 2);
        hint.IsActive = repeatInitialize <= MostHints && !lesson.IsRunning;
        if (hint.IsActive) advice.Say($"m3_hint_{NextHint()}");
    }

    /// <summary>One after another, so that none comes back before its time.</summary>
    int NextHint()
    {
        int next = Player.State.Player.Get(LastHint, 0);
        do next = next % hints.Length + 1;
        while (hints[next - 1] > Math.Max(Game.MatchParams.Number, Player.State.Player.Level));
        Player.State.Player.Set(LastHint, next);
        return next;
    }

    /// <summary>Told of each click on a booster.</summary>
    public void OnBonusClicked() => lesson.End();

    /// <summary>To the shop, and back from there.</summary>
    public void Buy(Match3StartingBonusType type)
    {
        Hide();
        Dialogs.ShowBonusStoreDialog(Match3PurchaseableBonusItem.StartingBonusToPurchaseableBonus(type));
    }

    void Start()
    {
        Game.IntroductoryBonusesController.SetBonuses([.. slots.Select(slot => slot.CheckUsage())]);
        Hide();
        var start = onOk;
        onOk = null;
        start?.Invoke();
    }
}
