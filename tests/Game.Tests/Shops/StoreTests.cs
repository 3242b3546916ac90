/*
 * Plays purchases through a running game and compares the player's coins, dust and waiting time
 * with what one payment gives. SlowStore stands between the game and the test: the game orders,
 * and the test answers through the listener at the moment it chooses. Disk wraps the real files
 * and can drop or refuse writes, so a purchase can be broken off in the middle and the game cut
 * off and started again. Use replaces a port before Begin starts the game. The later tests take
 * free packs from the desktop shops, where a pack is followed by a wait counted in hours.
 */
using System.Globalization;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Tests.Shops;

/// <summary>A purchase is paid exactly once, whatever the store and the disk do.</summary>
public sealed class StoreTests : ShopTest
{
    const string Pack = "coins_100", Starter = "StarterPackWindow";
    /// <summary>
    /// InPack is what coins_100 brings, and Day is in hours because FreeStore.HoursToDelivery is.
    /// </summary>
    const int Before = GameState.DEFAULT_COINS, InPack = 25, Day = 24;

    /// <summary>Answers only when the test tells it to.</summary>
    sealed class SlowStore : IPurchases
    {
        /// <summary>
        /// Set by Initialize alone, so a test may use it only after the game has started the store.
        /// </summary>
        public IStoreListener Listener { get; private set; } = null!;
        /// <summary>
        /// Read only inside Initialize, so a change shows when the game initializes the store
        /// again.
        /// </summary>
        public bool IsClosed { get; set; }

        public void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products)
        {
            Listener = listener;
            if (IsClosed) listener.OnInitializeFailed(InitializationFailureReason.PurchasingUnavailable);
            else listener.OnInitialized();
        }

        public ProductMetadata? Find(string product) => new("1", IsAvailable: true, HasReceipt: false);
        /// <summary>
        /// An order gets no answer here and stays pending until the test calls the listener.
        /// </summary>
        public void Buy(string product) { }
    }

    /// <summary>After so many more writes of a store nothing reaches the disk, as when the program is killed; or the disk is full.</summary>
    sealed class Disk(IFiles real) : IFiles
    {
        /// <summary>
        /// Counts down in Replace only; reading and deleting go on when it is used up.
        /// </summary>
        public int WritesLeft { get; set; } = int.MaxValue;
        public bool IsFull { get; set; }

        public byte[]? Read(string name) => real.Read(name);
        public bool Exists(string name) => real.Exists(name);
        public string[] Names(string folder) => real.Names(folder);
        /// <summary>
        /// With no backup to fall back on, a half-written profile can't be repaired unnoticed: it
        /// would reach SetAside and fail the test.
        /// </summary>
        public byte[]? ReadBackup(string name) => null;
        public void BackUp(string name, byte[] contents) { }
        public void SetAside(string name) => Assert.Fail($"{name} is damaged");
        public void Delete(string name) => real.Delete(name);
        public void DeleteFolder(string name) => real.DeleteFolder(name);
        public void Settle() => real.Settle();

        public void Replace(string name, byte[] contents)
        {
            // Only the profile is refused, with an exception the game can see. This comes before
            // the countdown, so a refused write uses up none of WritesLeft.
            if (IsFull && name.Contains("gamestate")) throw new IOException("The disk is full");
            // A write beyond the limit vanishes without an exception, since a killed program
            // learns nothing either. With WritesLeft at 2, two writes arrive and the third is
            // dropped.
            if (WritesLeft-- > 0) real.Replace(name, contents);
        }
    }

    readonly SlowStore store = new();

    /// <summary>
    /// Leaves the game with the shop open and one order pending, the state in which a story begins.
    /// </summary>
    void OrderFromSlowStore()
    {
        Use(ports => ports with { Purchases = store });
        Begin();
        Click(Game.Hud[HudPlace.Coins].Button);
        Order(Pack);
    }

    [Fact]
    public void A_store_that_failed_at_the_start_is_tried_again_when_the_shop_opens()
    {
        // The failed start is logged as an error, so it has to be announced before Begin.
        Errors.Expect("IAPManager: Billing");
        store.IsClosed = true;
        Use(ports => ports with { Purchases = store });
        Begin();
        // The store has already answered that it is closed. The order below can only succeed if
        // opening the shop initializes it once more.
        store.IsClosed = false;
        Click(Game.Hud[HudPlace.Coins].Button);
        Order(Pack);
        Assert.True(store.Listener.ProcessPurchase(Pack, "first"));
        Assert.Equal(Before + InPack, Me.PremiumCurrency);
    }

    /// <summary>
    /// A story is a row of steps, and the number is how many packs are paid in the end. Step names
    /// serve as transaction ids: "deliver deliver" repeats one transaction and pays 1, while
    /// "deliver another" is two and pays 2.
    /// </summary>
    [Theory]
    [InlineData("deliver", 1)]
    [InlineData("deliver deliver", 1)]
    [InlineData("deliver restart deliver", 1)]
    [InlineData("deliver another", 2)]
    [InlineData("leave deliver deliver", 1)]
    [InlineData("restart deliver", 1)]
    [InlineData("UserCancelled", 0)]
    [InlineData("PaymentDeclined", 0)]
    [InlineData("Unknown", 0)]
    [InlineData("PaymentDeclined deliver", 1)]
    [InlineData("deliver PaymentDeclined", 1)]
    [InlineData("again deliver", 1)]
    [InlineData("leave", 0)]
    public void Each_transaction_is_paid_once(string story, int packs)
    {
        OrderFromSlowStore();
        foreach (string step in story.Split(' '))
        {
            switch (step)
            {
                // True is expected for a repeated transaction too, although it pays nothing more.
                case "deliver" or "another": Assert.True(store.Listener.ProcessPurchase(Pack, step)); break;
                case "restart": CutOff(); break;
                case "leave": Close(CoinsUI.WindowName); break;
                // A second order while the first is pending must fail with an event of its own,
                // and the first must still be paid when it is delivered afterwards.
                case "again":
                    Close(CoinsUI.WindowName);
                    Click(Game.Hud[HudPlace.Coins].Button);
                    Order("coins_550");
                    Assert.Contains("Reason:ExistingPurchasePending", Events[^1]);
                    break;
                default:
                    var reason = Enum.Parse<PurchaseFailureReason>(step);
                    if (reason != PurchaseFailureReason.UserCancelled) Errors.Expect($"PurchaseFailureReason: {reason}"); // that is no error
                    store.Listener.OnPurchaseFailed(Pack, reason);
                    // After this reason a message is closed by its button before the story goes
                    // on.
                    if (reason == PurchaseFailureReason.Unknown) Press("okey");
                    break;
            }
            Pass(0.5);
        }
        // Coins may still be on their way through windows, so a bot plays on until the town rests.
        // Then "deliver another" must show Before + 2 * 25.
        new PlayerBot(this).PlayUntil(() => IsTownAtRest);
        Assert.Equal(Before + packs * InPack, Me.PremiumCurrency);
    }

    [Fact]
    public void A_game_that_is_killed_at_any_write_has_the_starter_pack_whole_or_can_still_take_it()
    {
        // Filled by the lambda when the ports are put together, hence usable only after Begin.
        Disk disk = null!;
        Use(ports => ports with { Files = disk = new(ports.Files) });
        Begin();
        List<bool> outcomes = [];
        for (int writes = 0; writes <= 4; writes++)
        {
            State.SilentReset();
            Begin();
            // Read anew in each round, as the comparison below needs the amount just before the
            // purchase.
            int dust = Me.GameCurrency;
            DialogsManager.Show<StarterPackWindow>();
            Pass(1);
            // Set after the window is open, so that the count covers the purchase and not the
            // writes of the start.
            disk.WritesLeft = writes;
            Click(DialogsManager.Get<StarterPackWindow>().AcceptButton!);
            Pass(0.1);
            // The second start reads what the first one left, so a repair that holds for one start
            // only would show.
            for (int start = 0; start < 2; start++) CutOff();
            bool isBought = StarterPackWindow.IsBoughtItemPack();
            // Coins, dust and endless energy must agree with the mark that the pack is bought; any
            // mixture of old and new fails.
            Assert.Equal(isBought ? (Before + 50, dust + 100, true) : (Before, dust, false),
                (Me.PremiumCurrency, Me.GameCurrency, Me.EnergyState.IsEnergyInfinity));
            outcomes.Add(isBought);
        }
        // Without a write nothing is bought, and from the first write on all of it is. The
        // purchase must therefore fit into one write.
        Assert.Equal([false, true, true, true, true], outcomes);
    }

    [Fact]
    public void What_a_full_disk_has_refused_is_delivered_again()
    {
        Disk disk = null!;
        Use(ports => ports with { Files = disk = new(ports.Files) });
        Begin();
        DialogsManager.Show<CoinsUI>();
        Order(Pack);
        // Full only now, so the order itself is still recorded and just the taking is lost. The
        // next start must deliver it once: Before + 25, neither lost nor doubled.
        disk.IsFull = true;
        Press("ui_take");
        CutOff();
        Assert.Equal(Before + InPack, Me.PremiumCurrency);
    }

    [Fact]
    public void Cancelling_the_sheet_gives_nothing_and_the_basket_needs_none_and_leaves_the_shop()
    {
        Begin();
        DialogsManager.Show<CoinsUI>();
        Assert.Equal(["starter", "coins_chair", Pack], Listed().Take(3));
        Order(Pack);
        // The shop's page is hidden while the sheet is open and must be back within half a second
        // of cancelling.
        WaitUntil(() => DialogsManager.Get<CoinsUI>().Page.Alpha == 0);
        Press("ui_store_cancel");
        WaitUntil(() => DialogsManager.Get<CoinsUI>().Page.Alpha == 1, patience: 0.5);
        Assert.Equal($"CityEvent{{loc00q01:{{AppPurchaseSKU:{Pack},Status:Fail,Reason:UserCancelled}}}}", Events[^1]);
        // Unlike a pack this one needs no press on ui_take, and it is gone from the list once
        // taken.
        Order("starter");
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(Before + 50, Me.PremiumCurrency);
        DialogsManager.Show<CoinsUI>();
        Assert.DoesNotContain("starter", Listed());
    }

    [Fact]
    public void After_a_pack_all_packs_say_when_the_next_delivery_comes_and_the_basket_waits_for_nothing()
    {
        this.UseDesktopShops(hasWaits: true);
        Begin();
        DialogsManager.Show<CoinsUI>();
        // The prices stand in the order of the list: starter, coins_chair, coins_100 and so on. A
        // pack's price is the wait that follows it, so coins_100 costs 1 day and coins_550 costs
        // 3.
        Assert.Equal(["Free", "Take, then wait 13 days", "Take, then wait 1 day", "Take, then wait 3 days", "Take, then wait 6 days", "Take, then wait 10 days"], Prices());
        Order("coins_550");
        Press("ui_take");
        WaitUntil(() => IsTownAtRest);
        DialogsManager.Show<CoinsUI>();
        Assert.Equal(["Free", .. Enumerable.Repeat("In 3 days", 5)], Prices());
        Assert.True(Clickable.Says(DialogsManager.Get<CoinsUI>().Page, "The last pack is yours already. The next delivery comes in 3 days."));
        // An order during the wait only brings the message. Coins stay at the 75 of coins_550, and
        // no ui_take button appears.
        Order(Pack);
        Assert.Equal("The last pack is yours already. The next delivery comes in 3 days.", Said());
        Pass(1);
        Assert.Equal((Before + 75, null), (Me.PremiumCurrency, FindButton("ui_take")));
        Order("starter");
        WaitUntil(() => IsTownAtRest);
        DialogsManager.Show<CoinsUI>();
        // 3 days less 2.5 leave half a day, which is told in hours. The five entries are what
        // remains without the starter.
        Skip(TimeSpan.FromDays(2.5));
        Assert.Equal(Enumerable.Repeat("In 12 hours", 5), Prices());
        Skip(TimeSpan.FromDays(0.5));
        // With the starter gone, coins_100 has moved from index 2 to index 1.
        Assert.Equal("Take, then wait 1 day", Prices()[1]);
        Order(Pack);
        Press("ui_take");
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(Day, FreeStore.HoursToDelivery);

        // Reads the open window on each call, so CoinsUI must be shown before.
        string[] Prices() => [.. DialogsManager.Get<CoinsUI>().Items.Select(item => item.AcceptButton.Node.GetInChildren<Label>().First().Text)];
        string Said() => AlertMessage.All[^1].GetInChildren<Label>().Single().Text;
    }

    /// <param name="story">Days that the device's clock goes on from one start to the next, and when the pack of three days is taken.</param>
    [Theory]
    [InlineData("take 1", 2 * Day)]
    [InlineData("take 1 1.5 1", 0)]
    [InlineData("take -10", 3 * Day)]
    [InlineData("take 1 -10 1", Day)]
    [InlineData("take 400 -400", 0)]
    [InlineData("400 take -400 2", Day)]
    public void No_clock_makes_the_next_delivery_later(string story, int hoursLeft)
    {
        this.UseDesktopShops(hasWaits: true);
        Begin();
        foreach (string step in story.Split(' '))
        {
            // Only time that goes forward shortens the wait of 72 hours. In "take 1 -10 1" the two
            // single days count and the step back does not: 72 - 24 - 24 = 24. In "take 400 -400"
            // the wait is over and does not come back.
            if (step == "take") Take("coins_550");
            else Restart(TimeSpan.FromDays(double.Parse(step, CultureInfo.InvariantCulture)));
        }
        Assert.Equal(hoursLeft, FreeStore.HoursToDelivery);
    }

    [Fact]
    public void A_wait_that_has_lost_its_beginning_begins_now_and_ends()
    {
        this.UseDesktopShops(hasWaits: true);
        Begin();
        // Only the seconds left are stored, with no moment from which they run: 3600 * 24 is one
        // day, and it must start to run when it is first seen.
        Me.Set("storeDelivery", new Table { ["left"] = 3600.0 * Day });
        Assert.Equal(Day, FreeStore.HoursToDelivery);
        Skip(TimeSpan.FromDays(1));
        Assert.Equal(0, FreeStore.HoursToDelivery);
    }

    [Fact]
    public void The_wait_belongs_to_the_profile()
    {
        this.UseDesktopShops(hasWaits: true);
        Begin();
        Take(Pack);
        Me.SaveGameState("first");
        // The new profile has no wait, and loading the saved one brings its 24 hours back, so the
        // wait can't be kept outside the profile.
        Assert.True(State.Reset());
        WaitUntil(() => Me.Synchronized && IsTownAtRest, patience: 10);
        Assert.Equal(0, FreeStore.HoursToDelivery);
        Assert.True(State.LoadDebugSave("first"));
        WaitUntil(() => Me.Synchronized && IsTownAtRest, patience: 10);
        Assert.Equal(Day, FreeStore.HoursToDelivery);
    }

    [Fact]
    public void A_game_that_is_killed_at_any_write_has_the_pack_and_its_wait_or_neither()
    {
        this.UseDesktopShops(hasWaits: true);
        Disk disk = null!;
        Use(ports => ports with { Files = disk = new(ports.Files) });
        Begin();
        // A set keeps each different end once. Coins without a wait, or a wait without coins,
        // would be a third entry and fail the comparison.
        HashSet<(int, int)> outcomes = [];
        for (int writes = 0; writes <= 4; writes++)
        {
            State.SilentReset();
            Begin();
            DialogsManager.Show<CoinsUI>();
            Order(Pack);
            // The order is finished before the writes are limited, so only those of taking the
            // pack are counted.
            WaitUntil(() => FindButton("ui_take") != null);
            disk.WritesLeft = writes;
            Press("ui_take");
            Pass(0.1);
            for (int start = 0; start < 2; start++) CutOff();
            outcomes.Add((Me.PremiumCurrency, FreeStore.HoursToDelivery));
        }
        Assert.Equal([(Before, 0), (Before + InPack, Day)], outcomes.Order());
    }

    [Fact]
    public void A_pack_that_is_delivered_again_brings_no_second_wait()
    {
        this.UseDesktopShops(hasWaits: true);
        Disk disk = null!;
        Use(ports => ports with { Files = disk = new(ports.Files) });
        Begin();
        disk.IsFull = true;
        // Gives the game a change to save, which the full disk refuses before the pack is taken.
        Me.BombBonusCount++;
        Pass(0.1);
        Take("coins_550"); // the store can't hear yet that this one is safe
        disk.IsFull = false;
        // Ends the wait of coins_550, or the next pack could not be taken.
        Skip(TimeSpan.FromDays(3));
        Take(Pack);
        Restart();
        // The 75 coins are there once and the wait is the 24 hours of coins_100. A second wait for
        // coins_550 would show as 72.
        Assert.Equal((Before + 75 + InPack, Day), (Me.PremiumCurrency, FreeStore.HoursToDelivery));
    }

    /// <summary>
    /// For packs with a ui_take button, and only while no wait is running. Closing all windows
    /// first lets it follow any earlier step.
    /// </summary>
    void Take(string pack)
    {
        DialogsManager.DestroyAllWindows();
        DialogsManager.Show<CoinsUI>();
        Order(pack);
        Press("ui_take");
        WaitUntil(() => IsTownAtRest);
    }

    [Fact]
    public void The_starter_pack_greets_five_times_a_day_until_it_is_taken()
    {
        List<bool> greeted = [];
        List<string> counts = [];
        Errors.Log.Written += (_, text) =>
        {
            // Keeps the last digit only, which is enough as the count stays below ten here.
            if (text.StartsWith("currentStartPack = ", StringComparison.Ordinal)) counts.Add(text[^1..]);
        };
        for (int start = 0; start < 7; start++) greeted.Add(IsGreeted(after: TimeSpan.FromHours(start == 6 ? 25 : 0)));
        // Six starts on one day greet five times, and the seventh comes 25 hours later. The count
        // goes on to 6 on the silent start and begins again at 1.
        Assert.Equal([true, true, true, true, true, false, true], greeted);
        Assert.Equal("1234561", string.Concat(counts));
        Click(DialogsManager.Get<StarterPackWindow>().AcceptButton!);
        WaitUntil(() => IsTownAtRest);
        Assert.False(IsGreeted(after: TimeSpan.FromDays(2)));

        bool IsGreeted(TimeSpan after)
        {
            // The result is added after the call returns, so the list is empty during the first
            // start only.
            if (greeted.Count == 0) Start();
            else Restart(after);
            Pass(1);
            return DialogsManager.IsWindowActive(Starter);
        }
    }

    [Fact]
    public void The_starter_pack_waits_while_the_player_is_busy_with_a_house()
    {
        Start();
        var house = Game.Town.Map.Objects.FindExistingObject("b_playerHouse")!;
        house.Select.Select();
        Pass(3);
        Assert.False(DialogsManager.IsWindowActive(Starter));
        house.Select.UnSelect();
        WaitUntil(() => DialogsManager.IsWindowActive(Starter));
    }

    [Fact]
    public void An_offer_for_a_click_is_given_once_and_a_hidden_one_never()
    {
        // Fields both offers share. The first offer carries its own reward of 7 coins, which
        // replaces the usual 25; the second has view set to false and must not be listed.
        const string common = """ "okp": 0, "cost": "", "dest": "coins_1", "sprite": "coins_1", "fbpid": "", "IsGold": false, "IsSilver": false""";
        OverrideContent($"{GameCoinsConfig.Name}.json", $$"""
            {"data": [{"sku": "coins_100", "isfbl": "True", "Rewards": [{"RewardName": 4, "countS": "7"}], {{common}}},
                {"sku": "coins_550", "isfbl": false, "view": false, {{common}}}]}
            """);
        Begin();
        DialogsManager.Show<CoinsUI>();
        Order(Pack);
        // No store answer and no ui_take come before this, so the reward has to be saved by the
        // order itself.
        CutOff();
        DialogsManager.Show<CoinsUI>();
        Assert.Empty(Listed());
        Assert.Equal((Before + 7, true), (Me.PremiumCurrency, Prefs.defaultPrefs.Get("facebook-liked", false)));
    }

    /// <summary>
    /// Evaluated when it is enumerated, and needs an open CoinsUI at that time.
    /// </summary>
    static IEnumerable<string> Listed() => DialogsManager.Get<CoinsUI>().Items.Select(item => item.Model.inAppPurchaseSKU);
}
