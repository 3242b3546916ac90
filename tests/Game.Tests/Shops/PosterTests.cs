/*
 * Plays out what happens when a player short of dust, or at the end of a level, watches a poster.
 * One kind of test puts SlowPosters in the place of the adverts port, so the test itself gives the
 * answer through the callback kept from Show; the others let the desktop's posters run and press
 * their keys. LackDust opens the offer at a balance of zero, so the dust read afterwards is what
 * the posters paid. AssertTellsBelow checks the key once the day's posters are used up.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Shops;

/// <summary>A poster that is looked at to its end is paid once, and no other.</summary>
public sealed class PosterTests : ShopTest
{
    const string Watch = "ui_poster_see";

    /// <summary>Answers only when the test tells it to.</summary>
    sealed class SlowPosters : IAdverts
    {
        /// <summary>
        /// Holds the callback of the latest Show and is null until then, so the poster must be
        /// started before a test answers. It stays set afterwards, which lets a story answer the
        /// same poster twice.
        /// </summary>
        public Action<AdvertResult> Answer { get; private set; } = null!;
        public string? Started { get; private set; }

        public void Initialize(string id, bool isTest) => Started = id;
        /// <summary>
        /// Ready only under the id last given to Initialize.
        /// </summary>
        public bool IsReady(string id) => id == Started;
        public void Show(string id, Action<AdvertResult> done) => Answer = done;
    }

    void LackDust(int missing, Action? retry = null)
    {
        // The balance is emptied first, so a poster's 20 shows up as exactly 20.
        Me.GameCurrency = 0;
        PurchaseManager.Lacks(CurrencyType.Game, missing, retry);
    }

    /// <summary>It has turned grey and says why, without hiding the keys above it.</summary>
    UISimpleButton AssertTellsBelow()
    {
        WaitUntil(() => FindKey(Scene, Watch) != null);
        var key = FindKey(Scene, Watch)!;
        Assert.False(key.AttachedButton.interactable);
        // A larger Y lies lower on the screen. Single also fails when two tooltips are open at
        // once.
        Assert.True(Scene.Get(Layer.Tools).Children.Single(node => node.Name == "tooltip").Position.Y > key.Node.WorldPosition.Y);
        return key;
    }

    [Theory]
    [InlineData("Finished", 20)]
    [InlineData("Finished Finished", 20)]
    [InlineData("Skipped Finished", 0)]
    [InlineData("Failed", 0)]
    [InlineData("leave Finished", 20)]
    [InlineData("Finished kill", 20)]
    [InlineData("kill", 0)]
    public void Only_the_first_answer_counts(string story, int paid)
    {
        // The story is a list of steps played in order. "Skipped Finished" pays 0 because the skip
        // came first, and "Finished Finished" pays 20, not 40. The counter must read 2 in each
        // story, whether the poster was paid, failed or cut off.
        var posters = new SlowPosters();
        Use(ports => ports with { Adverts = posters });
        Begin();
        LackDust(100);
        Press(Watch);
        if (story == "Failed") Errors.Expect("The ad failed to be shown.");
        foreach (string step in story.Split(' '))
        {
            if (step == "kill") CutOff();
            else if (step != "leave") posters.Answer(Enum.Parse<AdvertResult>(step));
            else
            {
                // The answer comes after the window has closed and the id has changed to M3, and
                // must still pay.
                Close(NoGameCurrencyWindow.WindowName);
                WaitUntil(() => IsTownAtRest);
                AdsController.Instance.SetID("M3");
            }
        }
        new PlayerBot(this).PlayUntil(() => IsTownAtRest);
        Assert.Equal((paid, 2), (Me.GameCurrency, AdsController.Instance.GetCurrent));
    }

    [Fact]
    public void Posters_bring_the_missing_dust_and_there_are_four_a_day()
    {
        Begin();
        int retries = 0;
        LackDust(35, () => retries++);
        // The first poster is skipped and pays nothing. The next two pay 20 each: 20 is still
        // short of 35, 40 is enough, so the retry runs once, after the third.
        Press(Watch);
        Press("ui_skip");
        Press(Watch);
        WaitUntil(() => Me.GameCurrency == 20);
        Press(Watch);
        WaitUntil(() => IsTownAtRest);
        Assert.Equal((40, 1), (Me.GameCurrency, retries));

        // The fourth poster is skipped too, yet it uses up the day: the key is grey, a restart
        // does not bring it back, and a day's wait does.
        LackDust(35);
        Press(Watch);
        Press("ui_skip");
        AwaitWindow(NoGameCurrencyWindow.WindowName);
        AssertTellsBelow();
        Restart();
        Assert.False(AdsController.Instance.IsReady());
        Skip(TimeSpan.FromDays(1));
        Assert.True(AdsController.Instance.IsReady());
    }

    [Fact]
    public void No_poster_is_shown_twice_running_not_even_after_a_restart()
    {
        Begin();
        List<string> titles = [];
        for (int shown = 0; shown < 5; shown++)
        {
            if (shown == 3)
            {
                Restart();
                DialogsManager.DestroyAllWindows(); // the starter pack greets
            }
            Context.Current.Get<IAdverts>().Show("", _ => { });
            AwaitWindow(nameof(PosterWindow));
            titles.Add(DialogsManager.Get<PosterWindow>().Page.GetInChildren<Label>().First().Text);
            // WaitUntil gives back how long it waited, so this also checks that a poster ends by
            // itself after about three seconds.
            Assert.InRange(WaitUntil(() => !DialogsManager.IsAnyWindowActive()), 2.5, 3.5);
        }
        // Five titles make four neighbouring pairs, and the restart falls between the third and
        // the fourth title.
        Assert.DoesNotContain(titles.Zip(titles.Skip(1)), pair => pair.First == pair.Second);
    }

    [Theory]
    [InlineData(QuestType.PlayLine)]
    [InlineData(QuestType.GameEvent)]
    public void A_level_of_the_story_offers_posters_and_the_way_to_the_town_waits_for_their_end(QuestType type)
    {
        const string GoOn = "ui_tap_to_continue";
        var posters = new SlowPosters();
        Use(ports => ports with { Adverts = posters });
        Begin();
        Levels.InitFromTown(new() { LevelPath = "1", Number = 1, Stars = 1, QuestType = type, ShowExitToTownButton = true });
        Game.Synchronizer.SwitchToMatch3();
        new PlayerBot(this).PlayUntil(() => DialogsManager.IsWindowActive("M3RewardGameWindow"));
        WaitUntil(() => FindButton(GoOn) != null);
        Assert.Equal(type == QuestType.PlayLine, FindButton(Watch) != null);
        if (type != QuestType.PlayLine) return;
        int before = Me.GameCurrency;
        // The sums are running totals over four posters: the skipped one pays 0, the others 10
        // each, up to 30. The skipped one counts towards the four, so the key is grey after the
        // loop.
        foreach (var (end, paid) in new[] { (AdvertResult.Skipped, 0), (AdvertResult.Finished, 10), (AdvertResult.Finished, 20), (AdvertResult.Finished, 30) })
        {
            Press(Watch);
            Assert.Null(FindButton(GoOn));
            posters.Answer(end);
            WaitUntil(() => FindButton(GoOn) != null);
            Assert.Equal(before + paid, Me.GameCurrency);
        }
        var key = AssertTellsBelow();
        // The tooltip is hidden first, so the one seen next can only come from the click.
        ToolTip.Instance.Hide();
        Click(key);
        Assert.True(ToolTip.Instance.IsVisiable, "A click on the grey key gets no reason");
    }
}
