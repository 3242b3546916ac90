using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;

namespace SparkVale.Game.Tests.Shops;

/// <summary>A purchase is paid exactly once, whatever the store and the disk do.</summary>
public sealed class StoreTests : ShopTest
{
    const string Pack = "coins_100", Starter = "StarterPackWindow";
    const int Before = GameState.DEFAULT_COINS;

    /// <summary>Answers only when the test tells it to.</summary>
    sealed class SlowStore : IPurchases
    {
        public IStoreListener Listener { get; private set; } = null!;
        public bool IsClosed { get; set; }

        public void Initialize(IStoreListener listener, IReadOnlyList<ProductDefinition> products)
        {
            Listener = listener;
            if (IsClosed) listener.OnInitializeFailed(InitializationFailureReason.PurchasingUnavailable);
            else listener.OnInitialized();
        }

        public ProductMetadata? Find(string product) => new("1", IsAvailable: true, HasReceipt: false);
        public void Buy(string product) { }
    }

    /// <summary>After so many more writes of a store nothing reaches the disk, as when the program is killed; or the disk is full.</summary>
    sealed class Disk(IFiles real) : IFiles
    {
        public int WritesLeft { get; set; } = int.MaxValue;
        public bool IsFull { get; set; }

        public byte[]? Read(string name) => real.Read(name);
        public bool Exists(string name) => real.Exists(name);
        public string[] Names(string folder) => real.Names(folder);
        public byte[]? ReadBackup(string name) => null;
        public void BackUp(string name, byte[] contents) { }
        public void SetAside(string name) => Assert.Fail($"{name} is damaged");
        public void Delete(string name) => real.Delete(name);
        public void DeleteFolder(string name) => real.DeleteFolder(name);
        public void Settle() => real.Settle();

        public void Replace(string name, byte[] contents)
        {
            if (IsFull && name.Contains("gamestate")) throw new IOException("The disk is full");
            if (WritesLeft-- > 0) real.Replace(name, contents);
        }
    }

    readonly SlowStore store = new();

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
        Errors.Expect("IAPManager: Billing");
        store.IsClosed = true;
        Use(ports => ports with { Purchases = store });
        Begin();
        store.IsClosed = false;
        Click(Game.Hud[HudPlace.Coins].Button);
        Order(Pack);
        Assert.True(store.Listener.ProcessPurchase(Pack, "first"));
        Assert.Equal(Before + 100, Me.PremiumCurrency);
    }

    [Theory]
    [InlineData("deliver", 100)]
    [InlineData("deliver deliver", 100)]
    [InlineData("deliver restart deliver", 100)]
    [InlineData("deliver another", 200)]
    [InlineData("leave deliver deliver", 100)]
    [InlineData("restart deliver", 100)]
    [InlineData("UserCancelled", 0)]
    [InlineData("PaymentDeclined", 0)]
    [InlineData("Unknown", 0)]
    [InlineData("PaymentDeclined deliver", 100)]
    [InlineData("deliver PaymentDeclined", 100)]
    [InlineData("again deliver", 100)]
    [InlineData("leave", 0)]
    public void Each_transaction_is_paid_once(string story, int paid)
    {
        OrderFromSlowStore();
        foreach (string step in story.Split(' '))
        {
            switch (step)
            {
                case "deliver" or "another": Assert.True(store.Listener.ProcessPurchase(Pack, step)); break;
                case "restart": CutOff(); break;
                case "leave": Close(CoinsUI.WindowName); break;
                case "again":
                    Close(CoinsUI.WindowName);
                    Click(Game.Hud[HudPlace.Coins].Button);
                    Order("coins_550");
                    Assert.Contains("Reason:ExistingPurchasePending", Events[^1]);
                    break;
                default:
                    var reason = Enum.Parse<PurchaseFailureReason>(step);
                    Errors.Expect($"PurchaseFailureReason: {reason}");
                    store.Listener.OnPurchaseFailed(Pack, reason);
                    if (reason == PurchaseFailureReason.Unknown) Press("okey");
                    break;
            }
            Pass(0.5);
        }
        new PlayerBot(this).PlayUntil(() => IsTownAtRest);
        Assert.Equal(Before + paid, Me.PremiumCurrency);
    }

    [Fact]
    public void A_game_that_is_killed_at_any_write_has_the_starter_pack_whole_or_can_still_take_it()
    {
        Disk disk = null!;
        Use(ports => ports with { Files = disk = new(ports.Files) });
        Begin();
        List<bool> outcomes = [];
        for (int writes = 0; writes <= 4; writes++)
        {
            State.SilentReset();
            Begin();
            int dust = Me.GameCurrency;
            DialogsManager.Show<StarterPackWindow>();
            Click(DialogsManager.Get<StarterPackWindow>().AcceptButton!);
            WaitUntil(() => FindButton("ui_take") != null);
            disk.WritesLeft = writes;
            Press("ui_take");
            Pass(0.1);
            for (int start = 0; start < 2; start++) CutOff();
            bool isBought = StarterPackWindow.IsBoughtItemPack();
            Assert.Equal(isBought ? (Before + 300, dust + 100, true) : (Before, dust, false),
                (Me.PremiumCurrency, Me.GameCurrency, Me.EnergyState.IsEnergyInfinity));
            outcomes.Add(isBought);
        }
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
        disk.IsFull = true;
        Press("ui_take");
        CutOff();
        Assert.Equal(Before + 100, Me.PremiumCurrency);
    }

    [Fact]
    public void Cancelling_the_sheet_gives_nothing_and_the_basket_leaves_the_shop_once_it_is_taken()
    {
        Begin();
        DialogsManager.Show<CoinsUI>();
        Assert.Equal(["starter", "coins_chair", Pack], Listed().Take(3));
        Order("starter");
        WaitUntil(() => DialogsManager.Get<CoinsUI>().Page.Alpha == 0);
        Errors.Expect("Product: 'starter', PurchaseFailureReason: UserCancelled");
        Press("ui_store_cancel");
        Assert.Equal(1, DialogsManager.Get<CoinsUI>().Page.Alpha);
        Assert.Equal("CityEvent{loc00q01:{AppPurchaseSKU:starter,Status:Fail,Reason:UserCancelled}}", Events[^1]);
        Order("starter");
        Press("ui_take");
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(Before + 300, Me.PremiumCurrency);
        DialogsManager.Show<CoinsUI>();
        Assert.DoesNotContain("starter", Listed());
    }

    [Fact]
    public void The_starter_pack_greets_five_times_a_day_until_it_is_taken()
    {
        List<bool> greeted = [];
        List<string> counts = [];
        Errors.Log.Written += (_, text) =>
        {
            if (text.StartsWith("currentStartPack = ", StringComparison.Ordinal)) counts.Add(text[^1..]);
        };
        for (int start = 0; start < 7; start++) greeted.Add(IsGreeted(after: TimeSpan.FromHours(start == 6 ? 25 : 0)));
        Assert.Equal([true, true, true, true, true, false, true], greeted);
        Assert.Equal("1234561", string.Concat(counts));
        Click(DialogsManager.Get<StarterPackWindow>().AcceptButton!);
        Press("ui_take");
        WaitUntil(() => IsTownAtRest);
        Assert.False(IsGreeted(after: TimeSpan.FromDays(2)));

        bool IsGreeted(TimeSpan after)
        {
            if (greeted.Count == 0) Start();
            else Restart(after);
            Pass(1);
            return DialogsManager.IsWindowActive(Starter);
        }
    }

    [Fact]
    public void An_offer_for_a_click_is_given_once_and_a_hidden_one_never()
    {
        const string common = """ "okp": 0, "cost": "", "dest": "coins_1", "sprite": "coins_1", "fbpid": "", "IsGold": false, "IsSilver": false""";
        OverrideContent($"{GameCoinsConfig.Name}.json", $$"""
            {"data": [{"sku": "coins_100", "isfbl": "True", "Rewards": [{"RewardName": 4, "countS": "7"}], {{common}}},
                {"sku": "coins_550", "isfbl": false, "view": false, {{common}}}]}
            """);
        Begin();
        DialogsManager.Show<CoinsUI>();
        Order(Pack);
        CutOff();
        DialogsManager.Show<CoinsUI>();
        Assert.Empty(Listed());
        Assert.Equal((Before + 7, true), (Me.PremiumCurrency, Prefs.defaultPrefs.Get("facebook-liked", false)));
    }

    static IEnumerable<string> Listed() => DialogsManager.Get<CoinsUI>().Items.Select(item => item.Model.inAppPurchaseSKU);
}
