/*
 * Changes the player's resources, energy, bonuses, coins, offers and timers directly in the game
 * state, without waiting for the town as InTown does. Player and Current are read from State at
 * each use, so a command acts on the profile that is there when it runs. Filling and emptying
 * resources share OpenResources, which picks the types that the town's houses have opened. The
 * clearing commands for ads, starter pack, daily bonus and notifications also serve when another
 * profile is loaded.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Daily;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.TownMap;

namespace SparkVale.Game.DevTools;

/// <summary>What the rows of the console do. A command whose condition is not met does nothing. Here: what the player owns.</summary>
public sealed partial class ConsoleCommands(Main game) : Component
{
    const int PushDelay = 5000, UnlimitedSeconds = 1501, FirstQueueSize = 2;

    static GameState Player => State.Player;
    static GameState Current => State.Current;
    /// <summary>
    /// False as well when Current is null. InTown relies on it to do nothing in a visited town.
    /// </summary>
    static bool IsOwnProfile => Current is { Synchronized: true, IsAlien: false };

    public static void CallPushNotification() => LocalPushNotificationController.Instance.SendLocalPush(id: 0, PushDelay, "tittle", "message");

    public static void CancelAllNotifications() => Notifications.Instance.CancelAll();

    public static void ClearPushSettings()
    {
        var push = Player.GamePush;
        push.IsLifePushOn = false;
        push.IsResourcePushOn = false;
        push.IsEventPushOn = false;
        push.IsGiftPushOn = false;
        push.IsSettingsOn = false;
    }

    public void FillResources()
    {
        if (!Current.Synchronized) return;
        // Stocks are set to the capacity, not raised by it. OpenResources has already read the
        // house levels, so writing during the loop does not change which types count as open.
        foreach (var type in OpenResources()) Current.Resources[type] = Current.Resources.GetResourceStorageCapacity(type);
    }

    public void EmptyResources()
    {
        if (!IsOwnProfile) return;
        foreach (var type in OpenResources()) Player.Resources[type] = 0;
        (Player.PremiumCurrency, Player.GameCurrency) = (0, 0);
        Player.EnergyState.ChangeEnergy(0, forceDropTimer: false);
        foreach (var type in Enum.GetValues<PassiveBonusType>()) Player.PassiveBonuses[type] = 0;
        foreach (var type in Enum.GetValues<BonusType>()) Player.Bonuses[type] = 0;
        foreach (var laboratory in Player.PassiveBonuses.Craftings.Concat(Player.Bonuses.Craftings)) laboratory.QueueSize = FirstQueueSize;
    }

    /// <summary>The master houses are looked up in the saved town, as none stands during a level.</summary>
    IEnumerable<ResourceType> OpenResources()
    {
        // A loaded town is saved first, so that the lookup below sees the houses as they now
        // stand.
        if (game.Town.Map.Loaded) game.Town.Map.Save();
        var levels = (Current.Map.Get<List<object?>?>("objects", null) ?? []).Select(MapObjectRecord.Read).OfType<MapObjectRecord>()
            .ToLookup(record => record.Identifier, record => record.Level);
        // A type is open if its level is no higher than its master houses allow. Of several houses
        // of one kind the highest counts, so levels 2 and 5 give 5; a missing house counts as
        // level 0.
        return ResourceTypeExtension.allResources.Where(type => type.GetLevel() <= type.GetMaxLevel(house => levels[house].DefaultIfEmpty().Max()));
    }

    public static void EmptyMatch3Resources()
    {
        Player.FirstStartingBonusCount = 0;
        Player.SecondStartingBonusCount = 0;
        Player.ThirdStartingBonusCount = 0;
        Player.BombBonusCount = 0;
    }

    public static void FillEnergy()
    {
        // Only the player's own energy is refilled, while unlimited energy is ended on Current in
        // either case.
        if (IsOwnProfile) Player.EnergyState.ChangeEnergy(GameConfig.MaxLifeCount, forceDropTimer: false);
        Current.EnergyState.OffEnergyInfinity();
    }

    public static void InfinityEnergy() => Current.EnergyState.OnEnergyInfinity(UnlimitedSeconds);

    public static void Add1000Coins()
    {
        if (Current.Synchronized) Current.Earn(Stock.Coins, 1000);
    }

    public static void ResetFriendsTimers()
    {
        if (!Player.Synchronized) return;
        // A missing list of friends counts as an empty one.
        foreach (var friend in Friends.Get() ?? []) Player.ResetEventTime($"friend-{friend.gameId}");
    }

    public static void ClearAds() => AdsController.Instance.Clear();

    public static void ClearStarterPack() => StarterPackController.Instance.Clear();

    public static void ResetDailyBonus() => DailyController.Instance.Clear();

    public static void TestRankUpWindow() => (Player.HighestPrestigeRank, Player.PrestigeRank) = (1, 0);

    public static void SwitchLanguage()
    {
        var terms = Context.Current.Get<Terms>();
        // Goes round the list: of three languages, index 2 leads to (2 + 1) % 3 = 0. A language
        // that is not listed has index -1 and so leads to the first.
        terms.Language = terms.Languages[(terms.Languages.ToList().IndexOf(terms.Language) + 1) % terms.Languages.Count];
        Log.Info($"Language Set To: {terms.Language}");
    }

    /// <summary>Keeps the digits, and a point for each point or comma.</summary>
    public static string FixNumberString(string text) => string.Concat(text.Replace(',', '.').Where(sign => char.IsAsciiDigit(sign) || sign == '.'));
}
