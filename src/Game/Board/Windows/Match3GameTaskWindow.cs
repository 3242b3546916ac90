using SparkVale.Engine;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.Board;

/// <summary>Before the first move: the goals of the level, and boosters to take along. Without boosters its host says what to do.</summary>
public sealed class Match3GameTaskWindow : LevelWindow
{
    /// <summary>So often a visit to the board gives advice.</summary>
    const int MostHints = 3;

    /// <summary>For each piece of advice the first level in which it means something.</summary>
    static readonly int[] hints = [1, 1, 3, 1, 3, 1, 3, 4, 11, 14];

    /// <summary>In the profile: the advice that was given last, from 1.</summary>
    const string LastHint = "lastM3Hint";

    const float GoalsY = 250, BoostersY = 416, BoostersApart = 112, StartY = 550;

    /// <summary>The card on which the host speaks, and the strip below the window that holds advice.</summary>
    static readonly SKRect card = SKRect.Create(425, 328, 430, 150), strip = SKRect.Create(270, 660, 740, 48);

    readonly Node goals = new("goals"), boosters = new("boosters"), task = new("task"), hint = new("hint");
    Match3StartingBonusItemView[] slots = [];
    Label advice = null!, goalsHeading = null!, boostersHeading = null!;
    Node start = null!;
    bool isRepeatedWindow;
    Action? onOk;
    int repeatInitialize;

    /// <summary>The player has paid for the booster that helps most here: it is chosen at the next opening without a tutorial.</summary>
    public bool ApplyMostEffectiveBonus { get; set; }

    /// <summary>The booster that the level introduces, if any.</summary>
    public Match3StartingBonusItemView? IntroductoryBonusTutorial { get; private set; }

    /// <summary>It has opened, and has not begun to close.</summary>
    public bool IsStanding { get; private set; }

    static bool IsIntroducing => Tutorial.IsTutorialActive(Tutorial.Type.Match3IntroBonus);

    protected override void Build()
    {
        Frame(new(375, 84, 905, 644), new(() => Game.MatchParams.Name()));
        goalsHeading = Page.Ink("ui_m3_goals", Middle, 170, 24, 400, color: Kit.Heading);
        Page.Add(goals);
        boostersHeading = Page.Add(boosters).Ink("ui_m3_boosters", Middle, 342, 24, 430, color: Kit.Heading);
        slots = [.. Enum.GetValues<Match3StartingBonusType>().Select(type =>
            boosters.Add(new Node($"{type}", Middle + BoostersApart * ((int)type - 1), BoostersY)).Add(new Match3StartingBonusItemView(type, this)))];
        Page.Add(task);
        start = Page.Add(new Node("start", Middle, StartY));
        start.Key(0, 0, 260, "ui_play", Start);
        Page.Put("ui/sprig-left", 396, 622);
        Page.Put("ui/sprig-right", 884, 622);
        Page.Add(hint).Fill("ui/tooltip", strip);
        advice = hint.Ink("m3_hint_1", Middle, strip.MidY, 21, strip.Width - 40, color: SKColors.White);
        Fsm.AddLivesAndCoins();
    }

    protected override void OnOpening() => start.IsActive = false;

    protected override void OnOpened()
    {
        start.IsActive = true;
        Motions.Play(isRepeatedWindow ? "StartButton.ShowQuick" : "StartButton.ShowSlow", [start]);
        isRepeatedWindow = true;
        if (!IsIntroducing) Invite(start);
        IsStanding = true;
    }

    protected override void OnClosing()
    {
        Motions.Play("StartButton.Hide", [start]);
        IsStanding = false;
    }

    protected override void OnCloseClicked()
    {
        Hide();
        Game.OnBackToTownClick();
    }

    /// <summary>Before each start of a level.</summary>
    public void InitializeWindow(Action onOk)
    {
        (this.onOk, isRepeatedWindow) = (onOk, false);
        GoalDish.Fill(goals, Dialogs.Level, GoalsY);
        IntroductoryBonusTutorial = Array.Find(slots, slot => Game.TutorialController.IsStartingBonusInTutorial(slot.BonusType.Activity()));
        if (IntroductoryBonusTutorial != null) Tutorial.StartMatch3Tutorial(Tutorial.Type.Match3IntroBonus);
        else if (ApplyMostEffectiveBonus)
        {
            Array.Find(slots, slot => slot.BonusType == Game.IntroductoryBonusesController.MostEffectiveBonus)?.Choose();
            ApplyMostEffectiveBonus = false;
        }
        Player.State.Player.Set("HintsWindow", ++repeatInitialize);

        boosters.IsActive = slots.Any(slot => slot.IsAllowed);
        task.Clear();
        if (!boosters.IsActive) SayTask();
        hint.IsActive = repeatInitialize <= MostHints && !IsIntroducing;
        // Without boosters the host tells the moves.
        goalsHeading.Say(boosters.IsActive && Game.HasTurnsLimit ? "ui_m3_goals_moves" : "ui_m3_goals", Game.TurnLeftView);
        if (hint.IsActive) advice.Say($"m3_hint_{NextHint()}");
    }

    void SayTask()
    {
        const float Face = 126, Gap = 12, Line = 52;
        task.Fill("ui/card", card);
        task.Portrait(SKRect.Create(card.Left + Gap, card.Top + Gap, Face, Face), Dialogs.Level.Setting.Host);
        List<Words> lines = [.. Game.TargetController.Targets.Select(GoalDish.Description).Distinct().Select(term => new Words(term))];
        float room = card.Width - Face - 4 * Gap, x = card.Right - 1.5f * Gap - room / 2;
        int moves = Game.HasTurnsLimit ? 1 : 0;
        for (int i = 0; i < lines.Count; i++) task.Ink(lines[i], x, card.MidY + (i - (lines.Count - 1) / 2f) * Line - 18 * moves, 21, room, lines: 2);
        if (Game.HasTurnsLimit)
            task.Ink(new("ui_m3_moves_given", Game.TurnLeftView), x, card.MidY + lines.Count * Line / 2, 21, room, color: Kit.Heading);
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

    /// <summary>Linnea stands beside the window and says what the booster does, until the token is given back.</summary>
    public IDisposable ShowDialog(Match3StartingBonusType about)
    {
        var speech = Page.Add(new Node("lesson"));
        speech.Add(new Appearing());
        TutorialDialogBox.SayAside(speech, Game.TutorialController.GetStartingBonusTutorialTerm(about.Activity()) ?? "");
        boostersHeading.Node.IsActive = false; // the tutorial's arrow stands there
        return new Hold("booster hint").Take($"{about}", released: () =>
        {
            speech.Destroy();
            boostersHeading.Node.IsActive = true;
        });
    }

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
        var begin = onOk;
        onOk = null;
        begin?.Invoke();
    }
}
