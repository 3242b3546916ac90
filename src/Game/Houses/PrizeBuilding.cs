using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.TownMap.MapPrizes;
using SparkVale.TownMap.Signs;
using SparkVale.Tutorials;
using static SparkVale.Tutorials.Tutorial.Type;

namespace SparkVale.TownMap.Buildings;

/// <summary>A garden: it grows dust or coins by the game's time, so also while the game is closed.</summary>
public sealed class PrizeBuilding(MapObject thing, Town town) : Base(thing)
{
    /// <summary>Its bubble would distract from these, so it comes after them.</summary>
    static readonly Tutorial.Type[] onboarding = [MapIntro, MapFlashback, FirstQuestNew, Puzzle, SecondQuestNew, ToDoList, Decoration];

    readonly GardenPlan plan = new(thing.Kind.Data.Get<Table>("garden")!);

    /// <summary>Null until its first prize has begun to grow.</summary>
    Crop? crop;

    public CurrencyType CraftResourceType => crop?.Currency ?? default;
    public bool IsReadyToDrop => crop != null && Grows && TimeLeft <= 0;

    /// <summary>Seconds.</summary>
    public double TimeLeft => crop?.Time.Left(Owner.Now) ?? plan.InitialCraftDelay;

    public string TimerText => (int)TimeLeft is var t && t >= 3600 ? $"{t / 3600:D2}:{t / 60 % 60:D2}:{t % 60:D2}" : $"{t / 60:D2}:{t % 60:D2}";

    int Level => MapObject.CurrentLevel.Level;

    /// <summary>Nothing grows in a visited town, nor in the one that the story's flashback shows.</summary>
    bool Grows => !Owner.IsVisited && Owner.IsTownBroken && !MapObject.NewCreated && plan.GrowsAt(Level);

    public static int GetBonusValue(int level) => level is >= 1 and <= 3 ? level : 0;

    public override void OnStart()
    {
        crop = Crop.Load(MapObject, plan);
        if (crop == null) DropTimer(isInitial: true);
        ShowInformer();
    }

    /// <summary>Only the very first prize comes quickly: else lifting a piece of street and putting it back would bring one each time.</summary>
    public override void OnStartWork()
    {
        if (crop == null && MapObject.Map.Loaded) DropTimer(isInitial: true);
    }

    public override void UpdateBuilding()
    {
        if (!Grows) return;
        if (crop == null) DropTimer(isInitial: true);
        else if (crop.Time.Start > Owner.Now) Plant(crop with { Time = crop.Time.Resumed(Owner.Now) }); // the clock was set back
        ShowInformer();
    }

    public override void ShowInformer()
    {
        if (MapObject.Select.Selected) return;
        if (Owner.IsVisited || Level <= 0) base.ShowInformer();
        else if (Array.TrueForAll(onboarding, Tutorial.IsTutorialOver) && Grows && MapObject is { Connect.IsWork: true, IsInClosedLocation: false })
        {
            if (!IsReadyToDrop || MapObject.Upgrade.Upgrading) HideInformer();
            else
            {
                var informer = HangInformer<InformerGarden>("InformerGarden");
                (informer.Crop, informer.Shift) = (CraftResourceType, plan.CustomBubblePosition);
            }
        }
    }

    /// <param name="visible">True shows it, whatever the name says.</param>
    public void MakeInformerInvisible(bool visible) => Informer?.IsHidden = !visible;

    public void ShowInformerHelperArrow() => Informer?.ShowArrow(ArrowSide.Left);

    public override void OnInformerClicked()
    {
        if (IsReadyToDrop) DropPrize();
    }

    /// <summary>Harvests, or says how long that will still take. The prize and the next timer reach the disk together.</summary>
    public void DropPrize()
    {
        if (Owner.IsVisited) return;
        if (MapObject.Upgrade.Upgrading) MapObject.Select.Select();
        else if (!MapObject.Connect.IsWork) MapObject.Map.Tell(TownNews.RoadIsMissing, MapObject);
        else if (!IsReadyToDrop) AlertMessage.Show($"{Terms.Text("alert_garden_craft_in_seconds")} {TimerText}");
        else
        {
            HideInformer();
            CreatePrize(crop!.Currency, crop.Count, isTutorial: false, animationFactor: 1);
            DropTimer(isInitial: false);
            MapObject.Map.Save();
            Tutorial.Trigger(Tutorial.Signal.GardenPrizeDropped);
        }
    }

    /// <summary>The prize collects itself, so that no harvest expires on the ground. Only a tutorial's own waits for its click.</summary>
    /// <param name="animationFactor">Stretches its leap.</param>
    public Prize CreatePrize(CurrencyType currencyType, int prizeCount, bool isTutorial, float animationFactor)
    {
        bool isCoins = currencyType == CurrencyType.Premium;
        var report = new Table
        {
            ["Garden"] = MapObject.Identifier,
            ["Quest"] = Analytics.Quest,
            [isCoins ? "premiumCoin" : "gameCoin"] = Owner.GetBalance(currencyType), // without the prize
        };
        Prize prize = isCoins ? new Coins(prizeCount) { IsTutorial = isTutorial } : new MapPrizes.Dust(prizeCount) { IsTutorial = isTutorial };
        if (!isTutorial) prize.AutoCollectTime = Prizes.AutocollectTimeout;
        town.Prizes.Create(prize, MapObject, animationFactor);
        Analytics.SendCityAnalytic(CityEventCategory.MillDust, report);
        return prize;
    }

    /// <summary>One of its level's prizes, by chance; null where the level has none.</summary>
    public DailyPrize? GetPrize() => Array.FindAll(plan.DailyPrizes, prize => prize.BuildingLevel == Level) is { Length: > 0 } prizes
        ? prizes[new RandomSource(Entropy.NewSeed()).Next(prizes.Length)] : null;

    /// <summary>A new prize begins to grow.</summary>
    public void DropTimer(bool isInitial)
    {
        if (!Grows || GetPrize() is not { } prize) return;
        double now = Owner.Now;
        Plant(new(new(now, now + (isInitial ? plan.InitialCraftDelay : plan.CraftTime(Level))), prize.PrizeType, prize.PrizeCount));
    }

    void Plant(Crop next) => (crop = next).Save(MapObject);
}
