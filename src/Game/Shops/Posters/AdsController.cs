using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>Shows a few posters a day, and pays for those that are looked at to their end.</summary>
public sealed class AdsController() : DailyViews("currentAds")
{
    /// <summary>By which the service knows the game, and the place where its posters are shown.</summary>
    const string AdsID = "rewardedVideo";

    const bool TestMode = true;

    public static AdsController Instance =>
        Context.Current.Get(static () => Context.Current.Get<Scene>().Root.Add(new Node("_AdsController")).Add(new AdsController()));

    /// <summary>What the next poster pays; null until <see cref="SetID"/> has found something.</summary>
    public GameAdsConfig.Item? Reward { get; private set; }

    static IAdverts Service => Context.Current.Get<IAdverts>();

    /// <summary>Selects the last reward of that id. Without one, the selection stays.</summary>
    public void SetID(string adsRewardId) => Reward = GameAdsConfig.Instance.List.LastOrDefault(item => item.ID == adsRewardId) ?? Reward;

    /// <summary>The name of the reward's picture among the prizes.</summary>
    public string GetRewardSetting(out string counts)
    {
        counts = $"{Reward?.countS ?? 0}";
        return Reward?.SpriteID ?? "";
    }

    public override bool IsReady() => Service.IsReady(AdsID) && Today < GameAdsConfig.Instance.AdsPerDay;

    /// <summary>A poster counts when it starts, however it ends. At most one callback comes, once, with this poster's reward selected.</summary>
    public void ShowRewardedAd(Action? complete, Action? failed = null, Action? skipped = null)
    {
        if (!Service.IsReady(AdsID))
        {
            failed?.Invoke();
            return;
        }
        var (promised, isOver) = (Reward, false);
        Service.Show(AdsID, HandleShowResult);
        PlusOneView();

        void HandleShowResult(AdvertResult result)
        {
            if (isOver) return;
            (Reward, isOver) = (promised, true);
            if (result == AdvertResult.Failed) Log.Error("The ad failed to be shown.");
            else Log.Info(result == AdvertResult.Skipped ? "The ad was skipped before reaching the end." : "The ad was successfully shown.");
            Log.Guard(result switch { AdvertResult.Finished => complete, AdvertResult.Skipped => skipped, _ => failed });
        }
    }

    /// <summary>Credits and saves the selected reward. The caller lets it fly, or disposes of the payout.</summary>
    public Payout BonusApply() => Payout.Give(Node, Reward switch
    {
        { CurrencyType: CurrencyType.Premium } => [Award.Coins(Reward.countS)],
        { CurrencyType: CurrencyType.Game } => [Award.Dust(Reward.countS)],
        _ => [],
    });

    protected override void OnCreated()
    {
        if (Service.IsSupported) Service.Initialize(AdsID, TestMode);
        else Log.Error("advertising is not supported by the platform"); // no fault: there are no posters then
        Load();
    }
}
