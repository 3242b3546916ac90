using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.Board;

/// <summary>
/// Before the first move: the goals of the level, and boosters to take along. Its host says what to do while there are none, and reminds of
/// what has long been away.
/// </summary>
public sealed class Match3GameTaskWindow : LevelWindow
{
    /// <summary>In the profile: how often this visit to the board has begun a level.</summary>
    const string Showings = "HintsWindow";

    /// <summary>In the settings of this computer, a sign for each piece of advice that was given; the latest is the last.</summary>
    const string LateHints = "hintsLately", Signs = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>A visit gives advice until then, and only to who has been through so many tutorials.</summary>
    const int LastShowing = 3, LeastTutorials = 2;

    /// <summary>The next piece of advice is any of so many: of those that were never given, or else were given longest ago.</summary>
    const int HintChoice = 3;

    /// <summary>
    /// The level from which on each piece of advice can be understood: the first explains super tiles, the 13th the hammer, and the 22nd the
    /// rainbow star. What is understood first is said first.
    /// </summary>
    static readonly int[] hintsFrom =
    [
        1, 1, 2, 1, 23, 1, 1, 2, 2, 2, 1, 1, 6, 7, 14, 5,
        1, 1, 2, 2, 3, 3, 4, 5, 5, 7, 7, 8, 8, 8, 9, 9, 10, 11, 12, 12, 14, 15, 16, 16, 17, 17, 19, 20, 23, 26, 32, 35, 38,
    ];

    const float GoalsY = 250, BoostersY = 416, BoostersApart = 112, StartY = 550;

    /// <summary>Below the window, clear of who stands beside it: it holds advice.</summary>
    static readonly SKRect strip = SKRect.Create(310, 660, 660, 48);

    readonly Node goals = new("goals"), task = new("task"), backGround = new("hint");
    Match3StartingBonusItemView[] slots = [];
    Label goalsHeading = null!, boostersHeading = null!;
    Node start = null!;
    bool isRepeatedWindow;
    Action? onOk;
    int repeatInitialize;

    /// <summary>The player has paid for the booster that helps most here: it is chosen at the next opening without a tutorial.</summary>
    public bool ApplyMostEffectiveBonus { get; set; }

    /// <summary>Each child is a piece of advice, and one at most is seen.</summary>
    public Node RootHints { get; } = new("hints");

    /// <summary>The booster that the level introduces, if any.</summary>
    public Match3StartingBonusItemView? IntroductoryBonusTutorial { get; private set; }

    /// <summary>It has opened, and has not begun to close.</summary>
    public bool IsStanding { get; private set; }

    static bool IsIntroducing => Tutorial.Instance.InMatch3 != Tutorial.Type.None;

    protected override void Build()
    {
        Frame(new(375, 84, 905, 644), new(() => Game.MatchParams.Name()));
        goalsHeading = Page.Ink("ui_m3_goals", Middle, 170, 24, 400, color: Kit.Heading);
        Page.Add(goals).Add(new Uncovered(GoalDish.PicturesAt(GoalsY)));
        boostersHeading = Page.Ink("ui_m3_boosters", Middle, 342, 24, 430, color: Kit.Heading);
        var boosters = Page.Add(new Node("boosters"));
        slots = [.. Enum.GetValues<Match3StartingBonusType>().Select(type =>
            boosters.Add(new Node($"{type}", Middle + BoostersApart * ((int)type - 1), BoostersY)).Add(new Match3StartingBonusItemView(type, this)))];
        Page.Add(task);
        start = Page.Add(new Node("start", Middle, StartY));
        start.Key(0, 0, 260, "ui_play", Start);
        Page.Put("ui/sprig-left", 396, 622);
        Page.Put("ui/sprig-right", 884, 622);
        Page.Add(backGround).Fill("ui/tooltip", strip);
        Page.Add(RootHints);
        for (int i = 1; i <= hintsFrom.Length; i++)
            RootHints.Ink($"m3_hint_{i}", Middle, strip.MidY, 21, strip.Width - 40, color: SKColors.White).Node.IsActive = false;
        backGround.IsActive = false;
        Player.State.Player.Set(Showings, 0);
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
        repeatInitialize++;
        GoalDish.Fill(goals, Dialogs.Level, GoalsY);
        goalsHeading.Say(Game.HasTurnsLimit ? "ui_m3_goals_moves" : "ui_m3_goals", Game.TurnLeftView);
        bool hasBoosters = slots.Any(slot => slot.IsAloudByTutorial);
        task.Clear();
        if (hasBoosters) boostersHeading.Say("ui_m3_boosters");
        else
        {
            int later = FindNextWith(Enum.GetValues<Match3StartingBonusType>());
            boostersHeading.Say(later > 0 ? "ui_m3_boosters_from" : "ui_m3_boosters_none", later);
        }
        if (!hasBoosters || OwnWords != null) TutorialDialogBox.SayAside(task, Dialogs.Level.Setting.Host, new(() => OwnWords ?? Goals()));

        var introduced = Array.Find(slots, slot => Game.TutorialController.IsStartingBonusInTutorial(slot.BonusType.Activity()));
        if (IntroductoryBonusTutorial is { } earlier && earlier != introduced) Tutorial.CancelMatch3Tutorial(); // nobody has clicked in that level
        IntroductoryBonusTutorial = introduced;
        if (IntroductoryBonusTutorial != null) Tutorial.StartMatch3Tutorial(Tutorial.Type.Match3IntroBonus);
        else if (ApplyMostEffectiveBonus)
        {
            Array.Find(slots, slot => slot.BonusType == Game.IntroductoryBonusesController.MostEffectiveBonus)?.ClickBonus();
            ApplyMostEffectiveBonus = false;
        }
        if (HowManyTimesShowWindow()) RandomHints(true);
    }

    /// <summary>The number of the next level of the story to which one of these boosters may come along; 0 if there is none.</summary>
    public int FindNextWith(params Match3StartingBonusType[] types)
    {
        if (Game.MatchParams.QuestType != QuestType.PlayLine) return 0;
        var levels = Context.Current.Find<GameQuestsConfig>()?.Levels ?? [];
        return 1 + levels.FindIndex(Math.Min(Game.MatchParams.Number, levels.Count), level => LevelSource.Peek(level.ID) is { } later
            && types.Any(type => TutorialController.IsBonusAvailable(later, type.Activity())));
    }

    /// <summary>What the host has to say about this level; null about most.</summary>
    string? OwnWords =>
        Game.MatchParams.QuestType == QuestType.PlayLine ? Context.Current.Get<Terms>().Find($"m3_host_{Game.MatchParams.LevelPath}") : null;

    string Goals() => string.Join('\n', Game.TargetController.Targets.Select(goal => Terms.Text(GoalDish.Description(goal)) + ".").Distinct());

    /// <summary>Notes it in the profile and takes the advice away. Returns whether it is time for another.</summary>
    bool HowManyTimesShowWindow()
    {
        Player.State.Player.Set(Showings, repeatInitialize);
        RandomHints(false);
        return repeatInitialize <= LastShowing;
    }

    /// <summary>Gives a piece of advice that has not been given lately, or takes it away.</summary>
    public void RandomHints(bool enable)
    {
        if (Tutorial.PlayedCount < LeastTutorials) return;
        backGround.IsActive = enable;
        foreach (var hint in RootHints.Children) hint.IsActive = false;
        if (enable) DrawHint().IsActive = true;
    }

    Node DrawHint()
    {
        string lately = Prefs.defaultPrefs.Get(LateHints, "");
        int level = Game.MatchParams.QuestType == QuestType.PlayLine ? Game.MatchParams.Number : Player.State.Player.Level;
        int[] known = [.. Enumerable.Range(0, hintsFrom.Length).Where(hint => level >= hintsFrom[hint])
            .OrderBy(hint => lately.IndexOf(Signs[hint])).ThenBy(hint => hintsFrom[hint])];
        int fresh = known.Count(hint => !lately.Contains(Signs[hint]));
        int drawn = Misc.GetRandom(known[..Math.Min(HintChoice, fresh > 0 ? fresh : known.Length)]);
        Prefs.defaultPrefs.Set(LateHints, lately.Replace($"{Signs[drawn]}", "") + Signs[drawn]);
        return RootHints.Children[drawn];
    }

    /// <summary>Linnea stands beside the window and says what the booster does, until the token is given back.</summary>
    public IDisposable ShowDialog(Match3StartingBonusType about)
    {
        var speech = Page.Add(new Node("lesson"));
        speech.Appear();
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

    /// <summary>Who comes back to this window after the event's end is told so, and keeps the life.</summary>
    void Start()
    {
        if (Game.IsTooLate)
        {
            AlertMessage.Show(Terms.Text("ui_event_over"));
            OnCloseClicked();
            return;
        }
        Game.IntroductoryBonusesController.SetBonuses([.. slots.Select(slot => slot.CheckUsage())]);
        Hide();
        var begin = onOk;
        onOk = null;
        begin?.Invoke();
    }
}
