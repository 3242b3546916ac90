/*
 * Drives the window with the goals as a player meets it, and reads back its labels, its booster
 * slots and the saved player state. Most tests call Start, then Open, which goes from the town to
 * the level and returns the window once its play button is there. Whatever the window depends on
 * has to be set before Open: the language even before Start, finished tutorials and the stock of
 * boosters after it.
 */
using System.Text.RegularExpressions;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Player;
using SparkVale.Game.Shops.Store;
using SparkVale.MatchGame;
using SparkVale.Tutorials;
using BonusType = SparkVale.MatchGame.BonusActivityModel.BonusType;

namespace SparkVale.Game.Tests.Board;

/// <summary>The window with the goals, before a level begins.</summary>
public sealed class StartWindowTests : PlayedGame
{
    Match3GameTaskWindow Open(int level) => Open(new LoadMatch3Game { LevelPath = $"{level}", Number = level });

    Match3GameTaskWindow Open(LoadMatch3Game level)
    {
        Levels.InitFromTown(level);
        Game.Synchronizer.SwitchToMatch3();
        // The window is fetched only once its button can be found, so the tests get one that is
        // already showing.
        WaitUntil(() => FindButton("ui_play") != null);
        return DialogsManager.Get<Match3GameTaskWindow>();
    }

    /// <summary>
    /// The wish to apply the best booster is set by hand and the window initialized again. At level
    /// 18 there is an introductory tutorial and the wish stays set; at level 19 there is none and
    /// the wish is cleared.
    /// </summary>
    [Theory, InlineData(18, true), InlineData(19, false)]
    public void The_advised_booster_waits_where_the_level_introduces_one(int level, bool waits)
    {
        Start(Profiles.AtLevel(level));
        new PlayerBot(this).PlayUntil(() => DialogsManager.IsWindowActive("M3GameTaskWindow"));
        var window = DialogsManager.Get<Match3GameTaskWindow>();
        window.ApplyMostEffectiveBonus = true;
        window.InitializeWindow(() => { });
        Assert.Equal((waits, waits), (window.IntroductoryBonusTutorial != null, window.ApplyMostEffectiveBonus));
    }

    /// <summary>
    /// Open shows the window once and the loop initializes it four times more, which makes the five
    /// counts. With two tutorials done the first three have advice; with one done none has, yet the
    /// saved counter reaches 5 in both cases.
    /// </summary>
    [Theory, InlineData(1, "0 0 0 0 0"), InlineData(2, "1 1 1 0 0")]
    public void Each_of_the_first_three_levels_of_a_visit_gives_one_piece_of_advice(int tutorials, string given)
    {
        Start();
        Tutorial.CompleteSomeTutorials([.. Enum.GetValues<Tutorial.Type>().Take(tutorials)]);
        var window = Open(level: 1);
        List<int> counts = [Count()];
        while (counts.Count < 5)
        {
            window.InitializeWindow(() => { });
            counts.Add(Count());
        }
        Assert.Equal((given, 5), (string.Join(' ', counts), State.Player.Get("HintsWindow", 0)));

        int Count() => window.RootHints.Children.Count(hint => hint.IsActive);
    }

    /// <summary>
    /// The count is how many different pieces of advice the level allows. For level 1 that is 9: of
    /// 27 draws the first 8 must differ, as Open has already used one, and so must any 7 in a row
    /// later on.
    /// </summary>
    [Theory, InlineData(1, 9), InlineData(22, 43), InlineData(23, 45)]
    public void Advice_comes_back_only_after_all_of_the_other_and_speaks_of_nothing_that_was_not_taught(int level, int count)
    {
        Start();
        Tutorial.CompleteSomeTutorials([.. Enum.GetValues<Tutorial.Type>().Take(2)]);
        var window = Open(level);
        string[] given = [.. Enumerable.Range(0, 3 * count).Select(_ =>
        {
            window.RandomHints(true);
            // Single also demands that the hint before it was put away.
            return window.RootHints.Children.Single(hint => hint.IsActive).Get<Label>()!.Text;
        })];
        Assert.Distinct(given[..(count - 1)]); // one was given before
        int inTurn = count - 2;
        for (int i = 0; i + inTurn <= given.Length; i++) Assert.Distinct(given[i..(i + inTurn)]);
        Assert.Equal((count, level > 1), (given.Distinct().Count(), given.Any(words => words.Contains("super tile"))));
    }

    [Theory, InlineData(3, "ui_m3_boosters_from", true), InlineData(16, "ui_m3_boosters", false), InlineData(89, "ui_m3_boosters", true)]
    public void Early_levels_say_when_boosters_come_and_a_host_explains_them_and_what_has_long_been_away(int level, string heading, bool hasHost)
    {
        Start();
        var said = Open(level).Page.GetInChildren<Label>().Select(label => label.Text).ToArray();
        Assert.Contains(Terms.Text(heading, 16), said);
        // Level 16 has no host's words among its labels, while levels 3 and 89 do.
        Assert.Equal(hasHost, said.Contains(Context.Current.Get<Terms>().Find($"m3_host_{level}")));
    }

    [Fact]
    public void An_event_advises_only_on_what_the_story_has_taught()
    {
        Start(Profiles.AtLevel(22));
        Tutorial.CompleteSomeTutorials([.. Enum.GetValues<Tutorial.Type>().Take(2)]);
        // The event's own number is 1, but the player is at level 22, so the 43 of that level is
        // expected below and not the 9 of level 1. Sixty draws are enough to go through them all.
        var window = Open(new LoadMatch3Game { LevelPath = "jam1", Number = 1, QuestType = QuestType.GameEvent });
        for (int i = 0; i < 60; i++) window.RandomHints(true);
        Assert.Equal(43, Prefs.defaultPrefs.Get("hintsLately", "").Length);
    }

    [Fact]
    public void The_shop_names_the_levels_that_bring_hammers_and_boosters()
    {
        Start();
        Assert.Equal((StoreSheet.HammersFrom, StoreSheet.BoostersFrom), (FirstWith(BonusType.SecondLevelBonus), FirstWith(BonusType.FirstInroductoryBonus)));

        // Looks through the levels in order and throws if none of the 110 has the bonus, so a
        // wrong range cannot pass unnoticed.
        static int FirstWith(BonusType type) =>
            Enumerable.Range(1, 110).First(level => TutorialController.IsBonusAvailable(LevelSource.Peek($"{level}")!, type));
    }

    [Fact]
    public void A_locked_booster_says_when_it_opens()
    {
        Start();
        // The second slot is still locked at level 16 and opens one level later.
        Click(Open(level: 16).Page.GetInChildren<Match3StartingBonusItemView>().ElementAt(1));
        Assert.Equal(Terms.Text("ui_m3_booster_opens", 17), ToolTip.Instance.Text);
    }

    [Theory, InlineData("en"), InlineData("ru")]
    public void What_a_booster_does_is_said_beside_the_goals(string language)
    {
        Language = language;
        Start();
        var window = Open(level: 41);
        var goals = window.Page.Find("goals")!.Get<Uncovered>()!.Box;
        foreach (var slot in window.Page.GetInChildren<Match3StartingBonusItemView>())
        {
            ToolTip.Instance.Show(slot.Node, slot.Node.Get<UISimpleButton>()!.ToolTipText);
            var paper = Scene.Get(Layer.Tools).Find("tooltip")!.GetInChildren<Panel>().First();
            float y = paper.Node.WorldPosition.Y;
            // The paper's box is measured from its own node, hence the added y. The tooltip must
            // fit between the lower edge of the goals and the slot it belongs to, covering
            // neither.
            Assert.True(y + paper.Box.Top >= goals.Bottom && y + paper.Box.Bottom <= slot.Node.WorldPosition.Y);
        }
    }

    [Theory, InlineData("en"), InlineData("ru")]
    public void What_hosts_say_fits_their_bubble(string language)
    {
        Language = language;
        Start();
        var words = Open(level: 3).Page.GetInChildren<Label>().Single(label => label.Text == Terms.Text("m3_host_3"));
        // Only the names of the terms are taken from the English table, so both languages are
        // tried with the same list. Each is said in the one label that held the host's words, and
        // may shrink by 5% at most.
        var terms = File.ReadLines(Path.Combine(ShippedData.Folder("terms"), "en.csv")).Select(line => line.Split(',')[0]);
        Assert.All(terms.Where(term => Regex.IsMatch(term, "^m3_(host|cheer|praise)_")), term =>
        {
            words.Say(term);
            Assert.InRange(words.Layout.Scale, 0.95f, 1);
        });
    }

    [Fact]
    public void The_goals_open_unheard_behind_the_suitcase_and_are_heard_when_it_opens_on_them()
    {
        Start();
        // Forgets what was heard during the start, so that only the opening counts. Other sounds
        // may occur, but window_open exactly once.
        Sound.Asked.Clear();
        Open(level: 1);
        Assert.Single(Sound.Asked, "window_open");
    }

    /// <summary>
    /// With two in stock a click chooses the booster; with none it has to be bought first, for
    /// which the 500 are given. After leaving the level for another try the slot must be back in
    /// stock, not chosen.
    /// </summary>
    [Theory, InlineData(2), InlineData(0)]
    public void A_booster_that_came_along_once_is_not_chosen_for_the_next_try(int stock)
    {
        Start();
        (State.Player.FirstStartingBonusCount, State.Player.PremiumCurrency) = (stock, 500);
        var slot = Open(level: 41).Page.GetInChildren<Match3StartingBonusItemView>().First();
        Click(slot);
        if (stock == 0) Press("ui_buy");
        WaitUntil(() => slot.State == Match3StartingBonusState.Chosen);
        Press("ui_play");
        WaitUntil(() => Levels.Level!.Game.IsReady && TouchLocker.IsOpen);
        Type(Key.Escape);
        Press("ui_exit_replay");
        WaitUntil(() => FindButton("ui_play") != null);
        Assert.Equal(Match3StartingBonusState.InStock, slot.State);
    }

    [Fact]
    public void Enter_begins_the_level()
    {
        Start();
        Open(level: 1);
        Type(Key.Enter);
        // The wait is the whole check: it ends only when the board is ready and no window is left.
        WaitUntil(() => Levels.Level!.Game.IsReady && !DialogsManager.IsAnyWindowActive());
    }

    [Theory]
    [InlineData(1, 2, "Blocked Blocked")]
    [InlineData(41, 2, "Chosen InStock")]
    public void Each_click_on_a_starting_booster_is_told_when_it_has_taken_effect(int level, int stock, string heard)
    {
        Start();
        State.Player.FirstStartingBonusCount = stock;
        var slot = Open(level).Page.GetInChildren<Match3StartingBonusItemView>().First();
        List<Match3StartingBonusState> states = [];
        Tutorial.Instance.Signalled += signal =>
        {
            // The state is read at the moment of the signal, so a signal sent too early would show
            // the old one: at level 41 that would give "InStock Chosen". The second click there
            // takes the choice back, while a blocked slot signals both clicks without changing.
            if (signal == Tutorial.Signal.Match3IntroBonusClicked) states.Add(slot.State);
        };
        slot.OnBonusClicked();
        slot.OnBonusClicked();
        Assert.Equal(heard, string.Join(' ', states));
    }
}
