using System.Globalization;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Player;

// What stands under which key. Saves of players and the server rely on these names and kinds; some numbers are kept as text.
public sealed partial class GameState
{
    public const int DEFAULT_COINS = 300, DEFAULT_GAMECURRENCY = 400, MIN_CATEGORY_RANK = 1;
    public const byte DEFAULT_LOCATION = 80;

    // Money and prestige

    /// <summary>Dust, for which the town is woken.</summary>
    public int GameCurrency
    {
        get => Balance("gameCurrencySafe", Get("gameCurrency", DEFAULT_GAMECURRENCY));
        set => SetBalance("gameCurrencySafe", GameCurrency, value);
    }

    /// <summary>Coins.</summary>
    public int PremiumCurrency
    {
        get => Balance("premiumCurrencySafe", Get("premiumCurrency", DEFAULT_COINS));
        set => SetBalance("premiumCurrencySafe", PremiumCurrency, value);
    }

    public int Prestige
    {
        get => Balance("safePrest", Get("prestige", 0));
        set => SetBalance("safePrest", Prestige, value);
    }

    /// <summary>The part of the prestige that was given as a reward and belongs to no building.</summary>
    public int BonusPrestige { get => Math.Max(0, Get("bonus_prestige", 0)); set => Set("bonus_prestige", Math.Max(0, value)); }

    public int PrestigeRank { get => Get("prestige_rank", MIN_CATEGORY_RANK); set => Change("prestige_rank", PrestigeRank, value); }

    public int HighestPrestigeRank
    {
        get => Get("highest_prestige_rank_ever", MIN_CATEGORY_RANK);
        set => Set("highest_prestige_rank_ever", value);
    }

    public Table UsedPrestigeRanks { get => Nested("usedRanks"); set => Set("usedRanks", value); }

    public int GlobalScore
    {
        get => Number("safeglobalscore", Get("globalscore", 0));
        set => Set("safeglobalscore", value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>What the player has lost by closing the game in the middle of a level, until the next start has said so.</summary>
    public LevelLoss LostByQuitting { get => (LevelLoss)Get("lost_by_quitting", 0); set => Change("lost_by_quitting", (int)LostByQuitting, (int)value); }

    // Boosters

    /// <summary>Hammers.</summary>
    public int BombBonusCount { get => Balance("bombBonusCount"); set => SetBalance("bombBonusCount", BombBonusCount, value); }

    public int FirstStartingBonusCount
    {
        get => Balance("firstStartingBonusCount");
        set => SetBalance("firstStartingBonusCount", FirstStartingBonusCount, value);
    }

    public int SecondStartingBonusCount
    {
        get => Balance("secondStartingBonusCount");
        set => SetBalance("secondStartingBonusCount", SecondStartingBonusCount, value);
    }

    public int ThirdStartingBonusCount
    {
        get => Balance("thirdStartingBonusCount");
        set => SetBalance("thirdStartingBonusCount", ThirdStartingBonusCount, value);
    }

    public int FirstStartingBonusTutorialShownCount
    {
        get => Number("firstStartingBonusTutorialShownCount");
        set => SetNumber("firstStartingBonusTutorialShownCount", FirstStartingBonusTutorialShownCount, value);
    }

    public int SecondStartingBonusTutorialShownCount
    {
        get => Number("secondStartingBonusTutorialShownCount");
        set => SetNumber("secondStartingBonusTutorialShownCount", SecondStartingBonusTutorialShownCount, value);
    }

    public int ThirdStartingBonusTutorialShownCount
    {
        get => Number("thirdStartingBonusTutorialShownCount");
        set => SetNumber("thirdStartingBonusTutorialShownCount", ThirdStartingBonusTutorialShownCount, value);
    }

    // Who the player is

    public int Level { get => Get("level", 1); set => Set("level", value); }
    public string Name { get => Get("name", ""); set => Change("name", Name, value); }
    public string EnteredName { get => Get("entered_name", ""); set => Set("entered_name", value); }

    /// <summary>Until the player names it, the town is called as the game is, in the language of that day.</summary>
    public bool IsUnnamed => EnteredName == "" && Context.Current.Find<Terms>()?.IsTextOf("spark_vale", Name) == true;

    public bool IsSynchronizedWithFb { get => Get("sync_with_fb", false); set => Set("sync_with_fb", value); }
    public bool RatedApp { get => Get("rated_app", false); set => Set("rated_app", value); }
    public int PurchasesCount { get => Get("purchases", 0); set => Set("purchases", value); }
    public int HelpGiven { get => Get("helpgiven", 0); set => Set("helpgiven", value); }
    public int HelpReceived { get => Get("helpreceived", 0); set => Set("helpreceived", value); }

    public int RewardVideosShown
    {
        get => Get("interstitial_videos_watched", 0);
        set => Set("interstitial_videos_watched", value);
    }

    // The story

    /// <summary>Stars, for which quests are completed.</summary>
    public int QuestStars { get => Balance("safeQuestStars"); set => SetBalance("safeQuestStars", QuestStars, value); }

    public bool WasCurrentQuestRewarded
    {
        get => Get("wasCurrentQuestRewarded", false);
        set => Set("wasCurrentQuestRewarded", value);
    }

    public bool SeenCinematic { get => Get("seen_cinematic", false); set => Set("seen_cinematic", value); }

    public byte LastOpenLocationId
    {
        get => Get("lastOpenLocation", DEFAULT_LOCATION);
        set => Change("lastOpenLocation", LastOpenLocationId, value);
    }

    /// <summary>The tasks of the quests, by quest.</summary>
    public Table UsedQuests { get => Nested("citizenTasks"); set => Set("citizenTasks", value); }

    /// <summary>Null before the first achievement.</summary>
    public Table? UsedGameAchivments { get => Get<Table?>("usedGameAchivments", null); set => Set("usedGameAchivments", value); }

    public Table UsedDesires { get => Nested("usedDesires"); set => Set("usedDesires", value); }
    public Table UsedLocationDesires { get => Nested("usedLocationDesires"); set => Set("usedLocationDesires", value); }
    public Table HelpDesires { get => Nested("helpDesires"); set => Set("helpDesires", value); }
    public Table UsedSingleItemsCollections { get => Nested("usedCollections"); set => Set("usedCollections", value); }
    public Table UsedCompositeItemsCollections { get => Nested("usedCompositeCollections"); set => Set("usedCompositeCollections", value); }

    // The town

    /// <summary>The town's record. A new profile begins with the town that ships with the game.</summary>
    public Table Map
    {
        get
        {
            if (Get<Table?>("map", null) is { Count: > 0 } map) return map;
            if (BinMsg.Decode(Content.Bytes("default-state_broken")) is not Table first) return new Table();
            Set("map", first);
            return first;
        }
        set => Set("map", value);
    }

    public string MapVersion { get => Get("mapVersion", ""); set => Change("mapVersion", MapVersion, value); }
    public bool IsTreeAvailable { get => Get("tree_is_available", false); set => Set("tree_is_available", value); }
    public bool IsTreeActive { get => Get("tree_is_active", false); set => Set("tree_is_active", value); }
    public bool AreHelpersActive { get => Get("helpers_are_active", false); set => Set("helpers_are_active", value); }
    public bool IsScientistCreature { get => Get("isScientistCreature", false); set => Set("isScientistCreature", value); }

    public bool AreHelpersAvailable
    {
        get => Get("helpers_are_available", false);
        set => Set("helpers_are_available", value);
    }

    /// <summary>What the tree of life gives at its present level. It is not stored.</summary>
    public TreeItemInfo CurrentTreeBonus { get; set; } = TreeItemInfo.None;

    // Flags by name

    /// <summary>Null before the first flag.</summary>
    public Table? PrefsFlagsValues { get => Get<Table?>("PrefsFlagsValues", null); set => Set("PrefsFlagsValues", value); }

    public List<object?> ArrayFlags
    {
        get => PrefsFlagsValues?.Get<List<object?>?>("flagList", null) ?? [];
        set => SetFlag("flagList", value);
    }

    public bool GetFlagValues(string key) => PrefsFlagsValues?.GetBool(key) ?? false;

    public void SetFlagValue(bool value, string key) => SetFlag(key, value);

    void SetFlag(string key, object value)
    {
        var flags = PrefsFlagsValues ?? new Table();
        flags[key] = value;
        PrefsFlagsValues = flags;
    }

    /// <summary>A table that is kept once it is set: an empty one at first.</summary>
    Table Nested(string key) => Get<Table?>(key, null) ?? new Table();

    /// <summary>A table that stands in the profile from now on. Whoever changes something in it says so with <see cref="MarkAsDirty"/>.</summary>
    internal Table Keep(string key)
    {
        if (Get<Table?>(key, null) is not { } table) Set(key, table = []);
        return table;
    }

    void Change<T>(string key, T before, T value)
    {
        if (!Equals(before, value)) Set(key, value);
    }

    int Number(string key, int otherwise = 0) =>
        int.TryParse(Get(key, ""), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : otherwise;

    /// <summary>A number that is never below zero, whatever the store says.</summary>
    int Balance(string key, int otherwise = 0) => Math.Max(0, Number(key, otherwise));

    void SetBalance(string key, int before, int value) => SetNumber(key, before, Math.Max(0, value));

    void SetNumber(string key, int before, int value)
    {
        if (before != value) Set(key, value.ToString(CultureInfo.InvariantCulture));
    }
}
