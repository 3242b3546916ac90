/*
 * Tests prices, purchases and the windows that sell things, mostly by playing through the
 * interface. A test begins a game, sets the purse or the lives, presses keys and lets time pass,
 * then looks at the purse, the open windows or the logged events. What a test overrides in the
 * content has to be in place before Start, which loads it. Prices and the size of icons are
 * checked by direct calls with worked numbers instead.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap.MapPrizes;
using SparkVale.TownMap.Shop;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Shops;

/// <summary>What is on offer, and for how much.</summary>
public sealed class OfferTests : ShopTest
{
    [Fact]
    public void Dust_costs_what_the_largest_pack_below_it_does()
    {
        var config = new GameCurrencyConfig((Table)Json.Parse("""
            {"data": [{"amount": 100, "cost": 10}, {"amount": 250, "cost": 15}, {"amount": 500, "cost": 40}, {"amount": 1000, "cost": 70}]}
            """)!);
        int[] amounts = [1, 50, 100, 101, 250, 500, 999, 1000, 1001, int.MaxValue];
        // From 100 up, the rate of the largest pack that fits is applied and rounded up: 101 costs
        // 10.1 and so 11, and 999 costs 999 * 40 / 500 = 79.92 and so 80, more than the full pack
        // of 1000. Below the smallest pack the plain share doesn't hold: 50 costs 7, not 5.
        Assert.Equal([1, 7, 10, 11, 15, 40, 80, 70, 71, 150_323_856], amounts.Select(amount => config.GetPriceForDust(amount)!.Value));
    }

    [Theory]
    [InlineData("", "is missing")]
    [InlineData("{\"data\": [", "is left out")]
    [InlineData("{\"data\": [{\"amount\": 5, \"cost\": 0}]}", "is left out")]
    [InlineData("{\"data\": []}", null)]
    public void Without_sound_configurations_the_shops_stay_away_and_a_shortfall_only_tells(string text, string? error)
    {
        string[] names = [GameCoinsConfig.Name, GameCurrencyConfig.Name, GameAdsConfig.Name];
        foreach (string name in names)
        {
            // All three configurations get the same text. An empty list is sound in form, so no
            // error is expected for it, but the warning checked below must come all the same.
            OverrideContent($"{name}.json", text);
            if (error != null) Errors.Expect($"{name} {error}");
        }
        Start();
        Assert.All(names, name => Assert.Contains(Errors.Warnings, line => line.Contains(name)));
        Assert.False(StarterPackController.Instance.IsReady());
        foreach (var currency in Enum.GetValues<CurrencyType>())
        {
            // Afford puts up a message for each currency, which has to be closed before the next
            // turn. It must offer nothing but ui_ok, as there is no shop to lead to.
            Assert.False(PurchaseManager.IsSold(currency) || PurchaseManager.Afford(currency, 1000));
            WaitUntil(() => FindButton("ui_ok") != null);
            Assert.Null(FindButton("ui_poster_see"));
            Press("ui_ok");
            WaitUntil(() => IsTownAtRest);
        }
    }

    [Fact]
    public void Nothing_is_sold_in_a_visited_town()
    {
        new LocalServer().Serve(this);
        Begin();
        State.SwitchToAlien(StandIn.Neighbours.All[0].GameId);
        WaitUntil(() => State.Current.IsAlien && IsTownAtRest);
        // With one life left there would be something to refill, so the window for lives stays
        // shut because of the visit and not for want of a reason.
        Me.EnergyState.ChangeEnergy(1, forceDropTimer: false);
        foreach (int price in (int[])[1, 1000]) PurchaseManager.Buy(price, () => Assert.Fail("It was sold"));
        foreach (string shop in (string[])[CoinsUI.WindowName, MagicDustUI.WindowName, "StarterPackWindow", "HealthInProgressWindow"])
            DialogsManager.GetWindowFSMUI(shop).Show();
        // Gives a window that wrongly opens the time to appear before the town is found at rest.
        Pass(1);
        Assert.True(IsTownAtRest);
    }

    [Fact]
    public void Missing_lives_cost_18_coins_each_and_the_next_tick_says_that_all_are_back()
    {
        Begin();
        Me.EnergyState.ChangeEnergy(2, forceDropTimer: false);
        // Exactly enough for the three lives missing from five: 3 * 18 = 54, so the purse must end
        // at 0.
        Me.PremiumCurrency = 54;
        // The purchase is made from the second window, so this callback would fail the test if it
        // outlived the closing of the first.
        LifesUI.Open(bought: () => Assert.Fail("Whoever has closed the window wants this no more"));
        Close("HealthInProgressWindow");
        LifesUI.Open();
        Press("ui_lives_refill");
        Close("HealthCompleteWindow");
        Assert.Equal((0, 5), (Me.PremiumCurrency, Me.EnergyState.GetCurrentEnergy()));
        // The last four entries trace the second visit: entering with 2 lives, the purchase, then
        // entering and closing the window that reports 5.
        Assert.Equal(["CityEvent{Button:{Health:{loc00q01:enter,Lives:2}}}", "CityEvent{BuyHealth:{quest_id:loc00q01,premiumCoin:0}}",
            "CityEvent{Button:{Health:{loc00q01:enter,Lives:5}}}", "CityEvent{Button:{Health:{loc00q01:close,Lives:5}}}"], Events[^4..]);
    }

    /// <summary>
    /// Five lives are the full number, so the window says that all are there. With three it shows
    /// that some are still to come.
    /// </summary>
    [Theory, InlineData(5, "HealthCompleteWindow"), InlineData(3, "HealthInProgressWindow")]
    public void Who_looks_after_their_lives_in_the_shop_of_decorations_comes_back_to_it(int lives, string window)
    {
        const string Shop = "DecorShopWindow";
        Begin(Profiles.AtLevel(10));
        Me.EnergyState.ChangeEnergy(lives, forceDropTimer: false);
        Click(Game.Hud.StoreKey);
        AwaitWindow(Shop);
        Click(DialogsManager.GetWindowFSMUI(Shop).Node.GetInChildren<EnergyCounter>().Single().Node);
        Close(window);
        AwaitWindow(Shop);
    }

    [Fact]
    public void A_tutorial_can_leave_one_decoration_as_the_only_thing_to_click()
    {
        Begin(Profiles.AtLevel(10));
        List<Tutorial.Signal> signals = [];
        Tutorial.Instance.Signalled += signals.Add;
        Click(Game.Hud.StoreKey);
        var shop = DialogsManager.Get<DecorationsWindow>();
        var (first, second) = (shop.GetDecorationItem(0)!, shop.GetDecorationItem(1)!);
        // The first card is hidden and everything is locked before the second alone is freed
        // again, as a tutorial would do it. The second must then move up into the place of the
        // first.
        first.Node.IsActive = false;
        shop.SwitchScroll(false);
        shop.HideInfo(false);
        shop.DisableButton(false);
        second.IsBuyEnabled = true;
        Pass(1);
        // Neither the wheel nor Escape may have any effect now. If the shop scrolled, the
        // positions would differ, and if it closed, the key could not be reached.
        Wheel(new(640, 500), -3);
        Type(Key.Escape);
        Pass(0.5);
        Assert.Equal(first.Node.WorldPosition, second.Node.WorldPosition);
        Assert.Equal([second.BuyButton!], shop.Node.GetInChildren<UISimpleButton>()
            .Where(key => key.AttachedButton is { IsReachable: true, interactable: true }));
        Click(second.BuyButton!);
        WaitUntil(() => IsTownAtRest);
        Assert.Equal([Tutorial.Signal.DecorationsStoreWindowOpened, Tutorial.Signal.DecorationsStoreWindowClosed],
            signals.Where(signal => $"{signal}".StartsWith("Decorations")));

        int answers = 0;
        // A decoration that isn't there must still be answered, once and at once, so that whoever
        // waits for the scrolling can go on. An index beyond the last card gives null.
        shop.ScrollToDecoration("nothing", () => answers++);
        Assert.Equal((1, null), (answers, shop.GetDecorationItem(999)));
    }

    [Fact]
    public void A_decoration_is_gone_from_its_card_when_half_of_that_has_left_the_strip()
    {
        Begin(Profiles.AtLevel(10));
        Click(Game.Hud.StoreKey);
        var shop = DialogsManager.Get<DecorationsWindow>();
        var item = shop.GetDecorationItem(1)!;
        var (left, width) = (item.Node.Position.X + DecorationItem.Card.Left, DecorationItem.Card.Width);
        // The icon shrinks twice as fast as the card leaves: with a share c cut off, the size is 1
        // - 2c and not below 0, so 0.25 gives 0.5, and 0.5 gives 0.
        foreach (var (cutOff, size) in new[] { (0, 1f), (0.25f, 0.5f), (0.5f, 0), (1.5f, 0) })
        {
            // The first pair shifts the card over the left edge of a strip 1000 wide. The second
            // leaves it in place and ends the strip within it, so that the right side is cut off
            // by the same share.
            foreach (var (strip, x) in new[] { (1000, -left - cutOff * width), (left + width - cutOff * width, 0f) })
            {
                item.ScaleIcon(item.GetShownPartSize(strip, x));
                Assert.Equal(size, item.Node.Find("picture")!.Scale.X, precision: 3);
            }
        }

        bool isAnswered = false;
        shop.ScrollToDecoration(item.Description.Kind.Identifier, () => isAnswered = true);
        // The answer may come only when the scrolling is over, which the test places between 1.5
        // and 2.2 seconds.
        Pass(1.5);
        Assert.False(isAnswered);
        Pass(0.7);
        Assert.True(isAnswered);
    }

    [Fact]
    public void Dust_is_bought_for_coins_alone_and_its_shop_closes_at_once()
    {
        Begin(Profiles.AtLevel(10));
        (Me.PremiumCurrency, Me.GameCurrency) = (89, 0);
        Assert.Throws<NotImplementedException>(() => PurchaseManager.TryBuy(CurrencyType.Game, 0, out _));
        // With one coin too few nothing is taken: the purse stays at 89 and the shortfall comes
        // back as 1.
        Assert.Equal((false, 1, 89), (PurchaseManager.TryBuy(CurrencyType.Premium, 90, out int wantage), wantage, Me.PremiumCurrency));

        Me.PremiumCurrency = 90;
        DialogsManager.Show<MagicDustUI>();
        // Takes the last 90 coins and brings 500 dust, and the window must be gone within the 0.4
        // seconds that follow.
        ClickNamed("dust_2/key/green-small");
        Pass(0.4);
        Assert.Equal((false, 0, 500), (DialogsManager.IsAnyWindowActive(), Me.PremiumCurrency, Me.GameCurrency));
        Assert.EndsWith(",Name:dust_2,premiumCoin:0,gameCoin:500,Status:Success}}", Events[^1]);
    }

    [Fact]
    public void A_quest_grants_its_count_of_a_decoration_once_its_scroll_is_picked_up()
    {
        Begin(Profiles.AtLevel(30));
        var (town, story) = (Game.Town, GameQuestsSingleton.Instance.QuestsManager);
        var corner = new DecorationDescription(town, town.Map.Content.FindObject("d_picnic")!);
        // Changes the loaded reward so that the count of 2 below can only come from the quest that
        // the decoration requires.
        story.Config.GetQuestById(corner.Cost.RequiredQuestId)!.Reward.BuildingInfo.Count = 2;
        Assert.Equal(2, corner.Count);

        // Waiting for the prizes to be gone as well matters, since a scroll still on the ground
        // would spoil the check that none is lying.
        new PlayerBot(this).PlayUntil(() => story.LastCompletedQuest is { } quest && town.Owner.HasFinished(quest.ID) && !town.Prizes.All.Any());
        string last = story.LastCompletedQuest!.ID;
        Assert.False(town.Owner.IsScrollLying(last));
        // Lays a scroll down again by hand. It must count for the quest completed last and not for
        // an earlier one such as loc00q01.
        town.Prizes.Create(new ScrollReward(), town.Map.Objects.FindExistingObject("b_playerHouse")!);
        Assert.Equal((true, false), (town.Owner.IsScrollLying(last), town.Owner.IsScrollLying("loc00q01")));
    }
}
