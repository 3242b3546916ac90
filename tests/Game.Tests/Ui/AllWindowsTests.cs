/*
 * Runs windows through WindowGallery.Check, which returns a list of faults, and fails on whatever
 * it tells. The first theory covers the samples in each language, and the second adds an act of
 * its own to the check by pressing Enter. The fact launches the game and compares the registered
 * windows with the subclasses found by reflection. The last theory turns the checker on itself: it
 * shows windows with a fault built in and expects that fault in the report, since a checker that
 * overlooks faults would let the other tests pass.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Tests.Ui;

/// <summary>Every registered window, with the samples of tests/Harness/Windows. "bench gallery FOLDER NAME" shows what this sees.</summary>
public sealed class AllWindowsTests
{
    /// <summary>
    /// Cases travel as text and are looked up again by that text, so two samples with the same
    /// ToString would make Single throw.
    /// </summary>
    public static TheoryData<string> Samples => [.. WindowGallery.Samples.Select(sample => sample.ToString())];

    [Theory, MemberData(nameof(Samples))]
    public void Opens_fits_its_texts_and_leaves_no_lock_in_each_language(string name)
    {
        var sample = WindowGallery.Samples.Single(sample => sample.ToString() == name);
        // The faults of all languages are gathered before the assertion, so one run tells them
        // together instead of stopping at the first language.
        string[] faults = [.. WindowGallery.Languages.SelectMany(language => WindowGallery.Check(sample, language))];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("BuildingInfoWindow-work"), InlineData("HealthInProgressWindow-none"), InlineData("M3BuyBonusesWindow-hammer")]
    [InlineData("M3GameLostWindow-first"), InlineData("M3UseIntroBonusOnReplayWindow-buy"), InlineData("NoGameCurrencyWindow-plain")]
    [InlineData("StarterPackWindow-basket"), InlineData("StoreSheet-coins")]
    public void Who_steps_through_windows_with_the_enter_key_buys_nothing(string name) =>
        Assert.Empty(WindowGallery.Check(WindowGallery.Samples.Single(sample => sample.ToString() == name), "en", game =>
        {
            // The purse is read before the key and again after Pass(2), which gives a purchase set
            // off by Enter time to show in the balances.
            var before = Purse();
            game.Type(Key.Enter);
            game.Pass(2);
            Assert.Equal(before, Purse());
        }));

    static (int Coins, int Dust, int Lives) Purse() =>
        (State.Player.PremiumCurrency, State.Player.GameCurrency, State.Player.EnergyState.GetCurrentEnergy());

    [Fact]
    public void Every_window_of_the_game_is_known_by_name_before_the_first_frame()
    {
        using var game = new PlayedGame();
        game.Launch();
        // Registered names are turned into window instances and these into types; what Except
        // leaves over are concrete windows without a registration. No frame is advanced after
        // Launch, so registering later than that fails here.
        var known = DialogsManager.Names.Select(name => DialogsManager.GetWindowReference<GameWindow>(name)!.GetType());
        var unknown = typeof(Main).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(GameWindow))).Except(known);
        string names = string.Join(", ", unknown.Select(type => type.Name));
        Assert.True(names == "", $"Register them with DialogsManager in their feature's Install: {names}");
    }

    /// <summary>
    /// The fault text does two jobs: it picks the flaw to build in, and it is the words that the
    /// report must contain. Changing a message of the checker means changing the case here too.
    /// </summary>
    sealed class FaultyWindow(string fault) : GameWindow
    {
        protected override void Build()
        {
            Frame(width: 400, height: 400, "ui_lives");
            // The arms yield different types, so the last one is cast to object to give the switch
            // a common type. It is taken by "give it a sample", whose flaw lies in OnOpening. Two
            // arms put their flaw under an inactive node, because hidden texts and pictures must
            // be checked as well.
            _ = fault switch
            {
                "No term" => Page.Ink("ui_misspelt", Middle, 300, size: 20, Room),
                "ui_hidden" => Page.Add(new Node { IsActive = false }).Ink("ui_hidden", Middle, 300, size: 20, Room),
                "no picture" => Page.Add(new Node { IsActive = false }).Put("icon/misspelt", Middle, 300),
                "too small" => Page.Ink("hud_heart_hint", Middle, 300, size: 20, room: 100),
                "lines" => Page.Ink("hud_heart_hint", Middle, 300, size: 40, room: 150, lines: 2),
                "within the frame" => Page.Ink("ui_lives", Box.Right, 300, size: 20, Room),
                "on the screen" => Node.Ink("ui_lives", 0, 300, size: 20, Room),
                "runs into" => Page.Ink("ui_lives", Middle, 300, size: 20, Room).Node.Parent!.Ink("ui_ok", Middle, 305, size: 20, Room),
                "forgotten" => TouchLocker.Lock("forgotten"),
                _ => (object?)null,
            };
        }

        protected override void OnOpening()
        {
            // Hiding while it opens leaves the check without an open window to look at.
            if (fault == "give it a sample") Hide();
        }
    }

    [Theory]
    [InlineData("No term"), InlineData("no picture"), InlineData("too small"), InlineData("lines"), InlineData("within the frame")]
    [InlineData("on the screen"), InlineData("runs into"), InlineData("forgotten"), InlineData("give it a sample"), InlineData("ui_hidden")]
    public void A_fault_in_a_window_is_told(string fault)
    {
        // The sample registers its window inside the callback, before Show asks for it by type.
        var sample = new WindowSample("Faulty", "", _ =>
        {
            DialogsManager.Register("Faulty", () => new FaultyWindow(fault));
            DialogsManager.Show<FaultyWindow>();
        });
        Assert.Contains(fault, string.Join('\n', WindowGallery.Check(sample, "en")));
    }
}
