/*
 * Holds the prizes that end a puzzle, and turns them into the settings of the chest that shows
 * them. Describe moves the values between the properties and the puzzle's "reward" table, with the
 * base class handling its share of the same table first. Puzzle.Copy shares this object with the
 * copied puzzle, so a change made to one shows in the other.
 */
namespace SparkVale.Quests;

/// <summary>What is dug up under a jigsaw. A prize place is the prize's slot over the chest.</summary>
public sealed class PuzzleRewardDescription : TownRewardDescription, IRewards
{
    public bool IsCameraFollowingBuilding { get; set; }
    public float ZoomTime { get; set; } = 0.5f;

    public int ScrollPrizePlace { get; set; }
    public int PremiumCurrencyCount { get; set; }
    public int PremiumCurrencyPrizePlace { get; set; }
    public int GameCurrencyCount { get; set; }
    public int GameCurrencyPrizePlace { get; set; }
    public int LifesCount { get; set; }
    public int UnlimitedLifesTime { get; set; }
    /// <summary>
    /// One slot serves both the counted lives and the unlimited time.
    /// </summary>
    public int LifesPrizePlace { get; set; }
    public int IntroFirstBonusCount { get; set; }
    public int IntroFirstBonusPrizePlace { get; set; }
    public int IntroSecondBonusCount { get; set; }
    public int IntroSecondBonusPrizePlace { get; set; }
    public int IntroThirdBonusCount { get; set; }
    public int IntroThirdBonusPrizePlace { get; set; }
    public int InMatchBonusCount { get; set; }
    public int InMatchBonusPrizePlace { get; set; }

    /// <summary>
    /// Builds new settings at each call, so numbers changed here later do not reach a chest already
    /// made. The title comes from the puzzle that is current at the time of the call, not from the
    /// owner of this reward; call it while that puzzle is still current. Without a current puzzle
    /// the title is null.
    /// </summary>
    public ChestRewardSettings GetChestRewards() => new()
    {
        Title = GameQuestsSingleton.Instance.QuestsManager.CurrentPuzzle?.Goal,
        Builds = BuildingInfo.Id,
        ScrollPrizePlace = ScrollPrizePlace,
        PremiumCurrencyCount = PremiumCurrencyCount,
        PremiumCurrencyPrizePlace = PremiumCurrencyPrizePlace,
        GameCurrencyCount = GameCurrencyCount,
        GameCurrencyPrizePlace = GameCurrencyPrizePlace,
        LifesCount = LifesCount,
        UnlimitedLifesTime = UnlimitedLifesTime,
        LifesPrizePlace = LifesPrizePlace,
        IntroFirstBonusCount = IntroFirstBonusCount,
        IntroFirstBonusPrizePlace = IntroFirstBonusPrizePlace,
        IntroSecondBonusCount = IntroSecondBonusCount,
        IntroSecondBonusPrizePlace = IntroSecondBonusPrizePlace,
        IntroThirdBonusCount = IntroThirdBonusCount,
        IntroThirdBonusPrizePlace = IntroThirdBonusPrizePlace,
        InMatchBonusCount = InMatchBonusCount,
        InMatchBonusPrizePlace = InMatchBonusPrizePlace,
    };

    public override string ToString() => $"{BuildingInfo.Id} lvl: {BuildingInfo.Level}, clean territory: {IsCleanTerritory}";

    protected override void Describe(RecordKeys keys)
    {
        base.Describe(keys);
        IsCameraFollowingBuilding = keys.Bool("camFollowBuild", IsCameraFollowingBuilding);
        // A time outside the range is pulled to its nearest end instead of failing the load: -1
        // becomes 0. A value that is not a finite number still raises a FormatException in Float.
        ZoomTime = Math.Clamp(keys.Float("zoomTime", ZoomTime), 0, TownMap.MapPanZoom.MapPanZoomDescription.LongestFlight);
        ScrollPrizePlace = keys.Int("scrollPlace", ScrollPrizePlace);
        // The stored names differ from the properties: premium currency is "coins" and game
        // currency is "dust". Swapping them would exchange the two prizes in existing stories.
        PremiumCurrencyCount = keys.Int("coins", PremiumCurrencyCount);
        PremiumCurrencyPrizePlace = keys.Int("coinsPlace", PremiumCurrencyPrizePlace);
        GameCurrencyCount = keys.Int("dust", GameCurrencyCount);
        GameCurrencyPrizePlace = keys.Int("dustPlace", GameCurrencyPrizePlace);
        LifesCount = keys.Int("lifes", LifesCount);
        UnlimitedLifesTime = keys.Int("infLifesTime", UnlimitedLifesTime);
        LifesPrizePlace = keys.Int("lifesPlace", LifesPrizePlace);
        IntroFirstBonusCount = keys.Int("IntroFirstBonusCount", IntroFirstBonusCount);
        IntroFirstBonusPrizePlace = keys.Int("IntroFirstBonusPrizePlace", IntroFirstBonusPrizePlace);
        IntroSecondBonusCount = keys.Int("IntroSecondBonusCount", IntroSecondBonusCount);
        IntroSecondBonusPrizePlace = keys.Int("IntroSecondBonusPrizePlace", IntroSecondBonusPrizePlace);
        IntroThirdBonusCount = keys.Int("IntroThirdBonusCount", IntroThirdBonusCount);
        IntroThirdBonusPrizePlace = keys.Int("IntroThirdBonusPrizePlace", IntroThirdBonusPrizePlace);
        InMatchBonusCount = keys.Int("InMatchBonusCount", InMatchBonusCount);
        InMatchBonusPrizePlace = keys.Int("InMatchBonusPrizePlace", InMatchBonusPrizePlace);
    }
}
