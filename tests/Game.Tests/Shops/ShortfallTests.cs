/*
 * Follows a player who cannot pay, from the click on something too dear, through the windows about
 * missing dust and coins, to the shop and back. Each entry of places starts a game, brings it to
 * the point where something can be bought, and returns a Spending that says how to ask for it,
 * what it costs and how to tell that it was had. The theories then empty the purse and run the
 * same steps on whichever Spending they were given. Dust takes a longer way than coins, because it
 * is itself bought with coins. The remaining tests cover single cases, such as packs that are too
 * small, or windows that vanish while a purchase is pending.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Shop;
using SparkVale.TownMap.Signs;
using GameConfig = SparkVale.Game.Player.GameConfig;

namespace SparkVale.Game.Tests.Shops;

/// <summary>Wherever money is short, the way leads through the shop. It ends at what the player wanted, or where they can ask for it again.</summary>
public sealed class ShortfallTests : ShopTest
{
    /// <summary>
    /// The number in the name is not the number of coins: this pack adds 250, and coins_100 adds
    /// 25.
    /// </summary>
    const string Pack = "coins_2600";
    const int PackCoins = 250;

    /// <param name="Want">Clicks on what costs too much.</param>
    /// <param name="Back">The window to which the player returns when they give up.</param>
    sealed record Spending(CurrencyType Currency, int Price, Action Want, Func<bool> IsHad, string? Back = null)
    {
        /// <summary>What is left to click when the money has come.</summary>
        public Action? Confirm { get; init; }
    }

    /// <summary>
    /// The names serve as test data and are repeated in InlineData below, and one test looks for
    /// "booster" in them, so a renamed entry must be changed there too. The recipes are methods of
    /// the test, which is why each entry takes the running test as its argument.
    /// </summary>
    static readonly Dictionary<string, Func<ShortfallTests, Spending>> places = new()
    {
        ["a decoration for dust"] = test => test.Decoration("d_bench"),
        ["a decoration for coins"] = test => test.Decoration("d_smallFountain"),
        ["placing what is in hand"] = test => test.Placing(),
        ["mending a grey tree"] = test => test.Mending(),
        ["clearing wild growth"] = test => test.Clearing(),
        ["ending a work"] = test => test.SpeedUp(),
        ["ending a work on its page"] = test => test.SpeedUp(isOnPage: true),
        ["a pack of dust"] = test => test.DustPack(),
        ["lives to play"] = test => test.Lives(),
        ["more moves"] = test => test.Moves(),
        ["hammers"] = test => test.Hammers(),
        ["starting boosters"] = test => test.StartingBoosters(),
        ["a booster for the replay"] = test => test.ReplayBooster(),
    };

    public static TheoryData<string> Places => [.. places.Keys];

    Map Map => Game.Town.Map;
    /// <summary>
    /// Usable only while a level is open, since Screen is null in the town.
    /// </summary>
    GameController Rules => Screen!.Game;

    [Theory, MemberData(nameof(Places))]
    public void Giving_up_leads_back_and_buying_leads_on(string place)
    {
        // The recipe must run before the purse is emptied, because it starts the game whose player
        // is changed here.
        var spending = places[place](this);
        bool isDust = spending.Currency == CurrencyType.Game;
        (Me.PremiumCurrency, Me.GameCurrency) = (0, 0);
        // The player gives up twice, first at the notice that coins are missing, then one step
        // further, in the shop itself. Both ways must end in the same place, with nothing had and
        // no purchase left pending.
        foreach (string last in (string[])[NoCoins.WindowName, CoinsUI.WindowName])
        {
            WantIt();
            if (last == CoinsUI.WindowName) Press("ui_no_coins_shop");
            Close(last);
            // The dust window still waits beneath the coin windows, so it has to be closed as
            // well.
            if (isDust) Close(NoGameCurrencyWindow.WindowName);
            if (spending.Back != null) AwaitWindow(spending.Back);
            else WaitUntil(() => IsTownAtRest);
            Assert.False(spending.IsHad() || PurchaseManager.IsBuyingCycleCurrentlySet);
        }

        WantIt();
        Press("ui_no_coins_shop");
        Order(Pack);
        Press("ui_take");
        WaitUntil(() => !DialogsManager.IsWindowActive(CoinsUI.WindowName));
        // Some purchases go through by themselves once the coins are there. Others only bring the
        // player back to where they can ask again, and those carry a Confirm.
        spending.Confirm?.Invoke();
        WaitUntil(spending.IsHad, patience: 10);
        // A dust price is turned into the coins that buy that much dust. The dust balance was
        // zero, so the whole price was missing, and afterwards it must be zero again, with nothing
        // bought in excess.
        int coins = isDust ? GameCurrencyConfig.Instance.GetPriceForDust(spending.Price)!.Value : spending.Price;
        Assert.Equal(PackCoins - coins, Me.PremiumCurrency);
        if (isDust) Assert.Equal(0, Me.GameCurrency);
        // The comparison binds tighter than the and: the event must name the pack, and it must
        // mention BuyPremiumCoinM3 exactly when its name starts with Match3. This tells purchases
        // made in a level from those made in the town.
        Assert.Contains(Events, sent => sent.Contains("AppPurchaseSKU:" + Pack) && sent.Contains("BuyPremiumCoinM3") == sent.StartsWith("Match3"));
        // Holds may stay open only where the play key is on screen.
        WaitUntil(() => !OpenHolds.Any() || FindButton("ui_play") != null);

        void WantIt()
        {
            spending.Want();
            // With no coins either, buying the missing dust leads on to the notice about coins.
            if (isDust) Press("ui_buy");
            AwaitWindow(NoCoins.WindowName);
        }
    }

    [Fact]
    public void Too_small_a_pack_leads_back_to_the_offer()
    {
        // Three hammers cost 120 and the small pack brings 25, so the offer comes back. The coins
        // are kept and no hammer is given.
        var boosters = Hammers();
        Me.PremiumCurrency = 0;
        boosters.Want();
        Press("ui_no_coins_shop");
        Order("coins_100");
        Press("ui_take");
        AwaitWindow(boosters.Back!);
        Assert.Equal((25, 0), (Me.PremiumCurrency, Me.BombBonusCount));
    }

    [Fact]
    public void The_merry_go_round_wakes_for_coins_once_packs_and_savings_are_enough()
    {
        Begin(Profiles.AtLevel(10));
        var grey = Map.Objects.FindExistingObjectInOpenLocations("d_merryGoRound_broken")!;
        var (price, dust, renown) = (Map.Content.FindObject("d_merryGoRound")!.GetFirstLevel().Cost.Amount, Me.GameCurrency, Me.Prestige);
        // One coin less than the pack can make up for: after the purchase the player owns price -
        // 1, and the notice about missing coins must still be there.
        Me.PremiumCurrency = price - PackCoins - 1;
        PressInPanel(grey, "d_merryGoRound");
        AwaitWindow(NoCoins.WindowName);
        Press("ui_no_coins_shop");
        Order(Pack);
        Press("ui_take");
        Close(NoCoins.WindowName); // one is still missing
        WaitUntil(() => IsTownAtRest);
        Assert.Equal((true, price - 1, dust), (grey.IsAlive, Me.PremiumCurrency, Me.GameCurrency));

        Me.PremiumCurrency++;
        // The check at the top of the second round proves that neither Enter nor "no" cost
        // anything in the first. Only the second answer mends.
        foreach (string answer in (string[])["ui_no", "ui_panel_mend"])
        {
            Assert.Equal((true, price), (grey.IsAlive, Me.PremiumCurrency));
            PressInPanel(grey, "d_merryGoRound");
            AwaitWindow(MessageBox.WindowName);
            Pass(1);
            Type(Key.Enter); // pays for nothing
            Press(answer);
            WaitUntil(() => IsTownAtRest);
        }
        WaitUntil(() => !grey.IsAlive);
        Assert.Equal((0, dust), (Me.PremiumCurrency, Me.GameCurrency));
        // The new one must stand on the very cell of the grey one.
        Assert.Equal("d_merryGoRound", Map.Cells[grey.X, grey.Y]!.Identifier);
        Assert.True(Me.Prestige > renown);
    }

    /// <summary>A town from before it stood there grey has it from the shop only.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_shop_sells_no_second_merry_go_round_while_one_sleeps_and_the_first_to_turn_is_welcomed(bool isAsleep)
    {
        Begin(Profiles.AtLevel(10));
        var grey = Map.Objects.FindExistingObjectInOpenLocations("d_merryGoRound_broken")!;
        // Without the grey one the town is like an older one, and the shop must offer the
        // merry-go-round for sale.
        if (!isAsleep) Map.Objects.Remove(grey);
        Me.PremiumCurrency = 5000;
        var card = Card();
        if (isAsleep)
        {
            Assert.Null(card.BuyButton);
            // In place of a buy key, the card's last key leads out of the shop to the sleeping
            // one, which must end up selected and in view.
            Click(card.Node.GetInChildren<UISimpleButton>().Last());
            WaitUntil(() => IsTownAtRest && grey.Select.Selected && Game.Town.IsInSight(grey));
            PressInPanel(grey, "d_merryGoRound");
            Press("ui_panel_mend");
        }
        else
        {
            Click(card.BuyButton!);
            PlaceIt();
            var bought = Map.Objects.FindExistingObject("d_merryGoRound")!;
            Pass(3);
            Assert.False(CutSceneManager.Instance.IsDialogPlaying); // it is not built yet
            bought.Select.Select();
            // Ends the building work at once, so that the welcome can begin.
            PressInPanel(bought, "speed up");
            bought.Select.UnSelect();
        }
        // Waits for exactly one speech box whose text is complete. A click before that might not
        // count as going on.
        WaitUntil(() => CutSceneManager.Instance.View?.Boxes is [{ IsWhole: true }], patience: 10);
        Assert.Equal(Terms.Text("Citizen/13_ride_1"), CutSceneManager.Instance.View!.Boxes[0].Text);
        Pass(1);
        Click(new(300, 100));
        WaitUntil(() => IsTownAtRest);
        // Once one turns, the shop sells the merry-go-round, whichever way the first was come by.
        Assert.NotNull(Card().BuyButton);

        DecorationItem Card()
        {
            // Counts all quests as finished, so that no decoration is held back by one.
            Game.Town.Owner.HasFinishedQuest = _ => true;
            Click(Game.Hud.StoreKey);
            AwaitWindow("DecorShopWindow");
            // The callback tells when the scrolling has arrived, and the card is looked up only
            // then.
            bool isThere = false;
            DialogsManager.Get<DecorationsWindow>().ScrollToDecoration("d_merryGoRound", () => isThere = true);
            WaitUntil(() => isThere);
            return DialogsManager.Get<DecorationsWindow>().Page.GetInChildren<DecorationItem>()
                .Single(item => item.Description.Kind.Identifier == "d_merryGoRound");
        }
    }

    [Fact]
    public void A_question_after_shopping_darkens_the_town_no_further()
    {
        Begin(Profiles.AtLevel(10));
        // With the pack the player has exactly the price, so the question about paying follows
        // straight after the shop.
        Me.PremiumCurrency = Map.Content.FindObject("d_merryGoRound")!.GetFirstLevel().Cost.Amount - PackCoins;
        PressInPanel(Map.Objects.FindExistingObjectInOpenLocations("d_merryGoRound_broken")!, "d_merryGoRound");
        Press("ui_no_coins_shop");
        Order(Pack);
        Press("ui_take");
        AwaitWindow(MessageBox.WindowName);
        Assert.Equal(0, DialogsManager.Get<MessageBox>().Page.Find("dusk")!.Alpha);
    }

    /// <summary>Beside its coins, the chair pack holds three hammers, and three starting boosters of the first and second kind.</summary>
    [Theory]
    [InlineData("hammers", 0, 3)]
    [InlineData("starting boosters", 0, 2)]
    [InlineData("a booster for the replay", 0, 2)]
    [InlineData("more moves", 90, 3)]
    public void What_a_pack_brings_is_not_bought_as_well_and_stays_until_it_is_used(string place, int paid, int starsLeft)
    {
        // The recipes set the boosters to zero, so the counts at the end come from the pack alone.
        // Three hammers, not six, show that the wanted ones were not bought on top. Moves are not
        // in the pack, so those 90 coins are still paid. A starting booster chosen for the level
        // is used up in it, which leaves two of three.
        var spending = places[place](this);
        Me.PremiumCurrency = 0;
        spending.Want();
        Press("ui_no_coins_shop");
        Order("coins_chair");
        Press("ui_take");
        WaitUntil(() => !DialogsManager.IsWindowActive(CoinsUI.WindowName));
        // Both booster places stop at the goals, and the level has yet to be started. The other
        // two are already on the board.
        if (place.Contains("booster")) Press("ui_play");
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
        if (Rules.IsZeroTurn) Rules.MakeTurn();
        Rules.ForceWinMatchGame();
        var pack = GameCoinsConfig.Instance.GetModelBySku("coins_chair")!.storeRewards;
        int coins = pack.Single(line => line.Reward == RewardBase.StoreReward.coin).countS - paid;
        Assert.Equal((coins, 3, starsLeft, 3), (Me.PremiumCurrency, Me.FirstStartingBonusCount, Me.SecondStartingBonusCount, Me.BombBonusCount));
    }

    [Fact]
    public void The_coins_of_the_store_lead_to_the_shop_and_back()
    {
        Begin(Profiles.AtLevel(10));
        Me.PremiumCurrency = 0;
        Click(Game.Hud.StoreKey);
        AwaitWindow("DecorShopWindow");
        Click(DialogsManager.Get<DecorationsWindow>().Node.GetInChildren<CoinsCounter>().Single().Node);
        Order("coins_100");
        Press("ui_take");
        AwaitWindow("DecorShopWindow");
        Assert.Equal(25, Me.PremiumCurrency);
    }

    [Fact]
    public void When_the_last_life_comes_back_meanwhile_no_sign_of_the_window_about_lives_stays_over_the_town()
    {
        Begin();
        Me.PremiumCurrency = 0;
        // One life short of full, so a single restore time fills them up.
        Me.EnergyState.ChangeEnergy(GameConfig.MaxLifeCount - 1, forceDropTimer: false);
        Click(Game.Hud[HudPlace.Lives].Button);
        Press("ui_lives_refill");
        AwaitWindow(NoCoins.WindowName);
        // The life returns while the notice about coins covers the window about lives. Behind it,
        // that window must have given way to the one for full lives.
        Skip(TimeSpan.FromSeconds(GameConfig.LifeRestoreTime));
        Close(NoCoins.WindowName);
        Close("HealthCompleteWindow");
        WaitUntil(() => IsTownAtRest);
        Assert.Empty(Scene.Get(Layer.Windows).GetInChildren<BalanceCounter>());
    }

    [Fact]
    public void A_cycle_whose_windows_are_taken_away_is_forgotten()
    {
        Begin();
        Me.PremiumCurrency = 0;
        // Had the cycle survived its windows, the pack bought next would pay these 50 and run the
        // callback. The full 250 at the end show that it did not.
        PurchaseManager.Buy(50, () => Assert.Fail("Nobody wants it any more"));
        AwaitWindow(NoCoins.WindowName);
        DialogsManager.DestroyAllWindows();
        DialogsManager.Show<CoinsUI>();
        Order(Pack);
        Press("ui_take");
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(PackCoins, Me.PremiumCurrency);
    }

    [Fact]
    public void A_line_of_streets_leads_to_the_shop_with_bought_dust()
    {
        Begin(Profiles.AtLevel(10));
        var road = Map.Content.FindObject("road")!;
        // Enough dust for one piece of road. The first takes it all, and the next one asks for
        // more.
        Me.GameCurrency = road.GetLevel(1)!.Cost.Amount;
        var first = Map.BuildingProcess.StartPurchaseProcess(road)!;
        Assert.True(Map.BuildingProcess.Confirm(first));
        Press("ui_buy");
        AwaitWindow("DecorShopWindow");
        // The bought dust is still unspent, nothing is in hand, and the player chooses again in
        // the store.
        Assert.Equal((null, road.GetLevel(1)!.Cost.Amount), (Map.Objects.MovingObject, Me.GameCurrency));
    }

    [Theory]
    [InlineData("a decoration for dust", 1ul)]
    [InlineData("more moves", 2ul)]
    public void A_careless_player_who_is_always_short_never_gets_stuck(string place, ulong seed)
    {
        var spending = places[place](this);
        // A fixed seed repeats the same clicks, so a failure can be played again.
        var random = new RandomSource(seed);
        (Me.PremiumCurrency, Me.GameCurrency) = (0, 0);
        spending.Want();
        for (int act = 0; act < 150; act++)
        {
            // The purse is emptied at every tenth act, so whatever the player bought in between,
            // they soon run short again.
            if (act % 10 == 0) (Me.PremiumCurrency, Me.GameCurrency) = (0, 0);
            ActAtRandom(random);
            Pass(random.Next(8) * 0.06);
        }
        // Wherever the clicks ended, the bot must find a way back to the town, and no purchase may
        // be left pending.
        new PlayerBot(this).PlayUntil(() => IsTownAtRest);
        Assert.False(PurchaseManager.IsBuyingCycleCurrentlySet);
    }

    Spending Decoration(string name)
    {
        Begin(Profiles.AtLevel(10));
        Game.Town.Owner.HasFinishedQuest = _ => true;
        Click(Game.Hud.StoreKey);
        var shop = DialogsManager.Get<DecorationsWindow>();
        bool isThere = false;
        shop.ScrollToDecoration(name, () => isThere = true);
        WaitUntil(() => isThere);
        var item = shop.Page.GetInChildren<DecorationItem>().Single(card => card.Description.Kind.Identifier == name);
        var cost = item.Description.Cost;
        // Counted beforehand, since the town may already own some of this kind.
        int before = Map.Objects.GetBuildingCount(name);
        // Someone who gives up on coins is back in the store, but someone who gives up on dust is
        // back in the town, so only the first has a window to return to.
        return new(cost.Currency, cost.Amount, Choose, () => Map.Objects.GetBuildingCount(name) > before,
            cost.Currency == CurrencyType.Premium ? "DecorShopWindow" : null)
        {
            Confirm = () =>
            {
                // Bought dust does not pick the decoration up again, so it must be chosen once
                // more. With coins it is already in hand and only needs placing.
                if (cost.Currency == CurrencyType.Game) Choose();
                PlaceIt();
            },
        };

        void Choose()
        {
            if (IsTownAtRest) Click(Game.Hud.StoreKey); // who wanted no dust is back in the town
            AwaitWindow("DecorShopWindow");
            Click(item.BuyButton!);
        }
    }

    void PlaceIt()
    {
        WaitUntil(() => IsTownAtRest && !Game.Town.Camera.IsZooming);
        WaitUntil(() => Yes() != null);
        Click(Yes()!);

        // Looked up anew at each call, and null while nothing is in hand or the build keys are not
        // shown.
        UISimpleButton? Yes() => (Map.Objects.MovingObject?.GetHUD("Build") as BuildKeys)?.YesButton;
    }

    Spending Placing()
    {
        Begin(Profiles.AtLevel(10));
        var bench = Map.BuildingProcess.StartPurchaseProcess(Map.Content.FindObject("d_bench")!)!;
        // The bench stays in hand, still marked as new, when the player gives up, so the same key
        // can ask again. After a purchase it is placed without another click, hence no Confirm.
        return new(CurrencyType.Game, bench.Kind.GetLevel(1)!.Cost.Amount, PlaceIt, () => bench is { IsAlive: true, NewCreated: false });
    }

    Spending Mending()
    {
        Begin(Profiles.AtLevel(10));
        var tree = Map.Objects.MapObjects.First(thing => thing.Identifier == "d_tree_willow_broken");
        // Mending is asked for again after the purchase. It is done when the grey tree is gone
        // from the map.
        return new(CurrencyType.Game, 40, Mend, () => !tree.IsAlive) { Confirm = Mend };

        void Mend() => PressInPanel(tree, "d_tree_gold");
    }

    Spending Clearing()
    {
        Begin(Profiles.AtLevel(10));
        var wild = Map.Objects.MapObjects.First(thing => thing.Identifier.StartsWith("dl_"));
        // Clearing takes time, so work that has begun counts as had.
        return new(CurrencyType.Game, wild.CurrentLevel.DestroyCost.Amount, Clear, () => !wild.IsAlive || wild.Destroy.Destroying)
        {
            Confirm = () =>
            {
                Clear();
                // The second request has the dust it needs and stops at a question, which this
                // answers.
                Press("ui_panel_remove");
            },
        };

        void Clear() => PressInPanel(wild, "remove");
    }

    Spending SpeedUp(bool isOnPage = false)
    {
        const string Page = "BuildingInfoWindow";
        Begin(Profiles.AtLevel(10));
        var corner = Map.BuildingProcess.StartGift(Map.Content.FindObject("d_talkCorner")!)!;
        Map.BuildingProcess.Confirm(corner);
        // On its page the player returns to the page, otherwise to the town. In both cases the
        // work goes on until it is paid for.
        return new(CurrencyType.Premium, corner.Upgrade.SpeedUpPrice, Hurry, () => !corner.Upgrade.Upgrading, isOnPage ? Page : null)
        {
            Confirm = () =>
            {
                Hurry();
                if (isOnPage) Close(Page);
            },
        };

        void Hurry()
        {
            if (!isOnPage) PressInPanel(corner, "speed up");
            else
            {
                // After giving up, the page is still open and must not be asked for a second time.
                if (!DialogsManager.IsWindowActive(Page)) PressInPanel(corner, "info");
                Press("ui_finish_now");
            }
        }
    }

    void PressInPanel(MapObject thing, string key)
    {
        // Selecting brings up the panel with the keys, so it is done only when the thing is not
        // selected yet.
        if (!thing.Select.Selected) thing.Select.Select();
        Click(Game.Hud.BottomPanel.Node.Find(key)!);
    }

    Spending DustPack()
    {
        Begin(Profiles.AtLevel(10));
        Click(Game.Hud[HudPlace.Dust].Button);
        // The pack holds 500 dust. The exact comparison works because the purse is emptied after
        // this recipe has run.
        return new(CurrencyType.Premium, 90, () => ClickNamed("dust_2/key/green-small"), () => Me.GameCurrency == 500, MagicDustUI.WindowName);
    }

    Spending Lives()
    {
        Begin();
        Me.EnergyState.ChangeEnergy(0, forceDropTimer: false);
        Click(Game.Hud.PlayKey);
        // The refill leads on into the level the player wanted, so an open level screen is the
        // sign of success.
        return new(CurrencyType.Premium, 90, () => Press("ui_lives_refill"), () => Screen != null, "HealthInProgressWindow");
    }

    void ToGoals()
    {
        Begin();
        // The level is changed before the play key opens it.
        Clicker.ShortenLevel(Files, turns: 9, quantity: 500);
        Me.BombBonusCount = 0;
        Me.FirstStartingBonusCount = 0;
        Me.SecondStartingBonusCount = 0;
        Me.ThirdStartingBonusCount = 0;
        Click(Game.Hud.PlayKey);
        WaitUntil(() => FindButton("ui_play") != null);
    }

    void ToBoard()
    {
        ToGoals();
        Press("ui_play");
        // Clicks on the board count only once the rules are ready and touch is unlocked.
        WaitUntil(() => Rules.IsReady && TouchLocker.IsOpen);
    }

    Spending Moves()
    {
        ToBoard();
        // One turn is made and the rest are given up, which brings the window of a lost level with
        // its offer to play on.
        Rules.MakeTurn();
        Rules.GiveUpTurns();
        Rules.Continue();
        return new(CurrencyType.Premium, 90, () => Press("ui_m3_play_on"), () => Rules.IsReady && Rules.TurnsLeftLogic == 13, "M3GameLostWindow");
    }

    Spending Hammers()
    {
        ToBoard();
        var hammer = Screen!.Hud.Place(TutorialGameStepElementHighlightedObjectType.BombBonus)!.Value;
        // A click on the hammers with none left opens their offer. The place is known only while
        // the level's own display is up.
        Click(new(hammer.MidX, hammer.MidY));
        return new(CurrencyType.Premium, 120, () => Press("ui_buy"), () => Me.BombBonusCount == 3, "M3BuyBonusesWindow");
    }

    Spending StartingBoosters()
    {
        ToGoals();
        ClickNamed($"boosters/{Match3StartingBonusType.Star}");
        // The play key must be back as well, since the purchase should end at the goals.
        return new(CurrencyType.Premium, 170, () => Press("ui_buy"), () => Me.SecondStartingBonusCount == 3 && FindButton("ui_play") != null,
            "M3BuyBonusesWindow");
    }

    Spending ReplayBooster()
    {
        // Called only for the lost level it leaves behind; its Spending is not used.
        Moves();
        Press("ui_m3_give_up");
        // One life, so that the replay is not stopped by the window about lives.
        Me.EnergyState.ChangeEnergy(1, forceDropTimer: false);
        Press("ui_exit_replay");
        return new(CurrencyType.Premium, 70, () => Press("ui_take"), () => Me.SecondStartingBonusCount == 1 && FindButton("ui_play") != null,
            "M3UseIntroBonusOnReplayWindow");
    }
}
