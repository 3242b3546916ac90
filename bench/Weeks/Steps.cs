using SparkVale.Engine;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;
using SparkVale.TownMap;
using SparkVale.TownMap.Shop;

namespace SparkVale.Bench.Weeks;

/// <summary>A level takes as long as it takes people: about four minutes, with a look around the town.</summary>
sealed class ThinkAndMove : IBotStep
{
    static readonly TimeSpan thought = TimeSpan.FromSeconds(5), lookAround = TimeSpan.FromMinutes(1);

    readonly MakeMove move = new();

    public bool Act(PlayerBot bot)
    {
        bool isFirst = bot.Game.Screen?.Game is { IsZeroTurn: true };
        if (!move.Act(bot)) return false;
        bot.Game.Skip(isFirst ? lookAround : thought);
        return true;
    }
}

sealed class TakeBasket : IBotStep
{
    public bool Act(PlayerBot bot) =>
        DialogsManager.IsWindowActive(nameof(StarterPackWindow)) && bot.TryPress(DialogsManager.Get<StarterPackWindow>().AcceptButton);
}

/// <summary>Five more moves for coins, once in a level.</summary>
sealed class BuyMoves : IBotStep
{
    const int Price = 90;

    string? rescued;

    public bool Act(PlayerBot bot)
    {
        if (bot.Game.Screen?.Game is not { } level || rescued == level.LevelSessionID) return false;
        if (!Purse.CanRaise(Price) || !bot.TryPress("ui_m3_play_on")) return false;
        rescued = level.LevelSessionID;
        return true;
    }
}

/// <summary>All lives for coins, when there is none.</summary>
sealed class BuyLives : IBotStep
{
    const int Price = 90;

    public static bool IsAffordable => Purse.CanRaise(Price);

    public bool Act(PlayerBot bot)
    {
        if (!State.Player.EnergyState.IsEnergyOver() || bot.Game.Screen != null || !IsAffordable) return false;
        return bot.TryPress("ui_lives_refill") || bot.Game.IsTownAtRest && bot.TryPress(bot.Game.Game.Hud.PlayKey);
    }
}

/// <summary>Out of coins, the player takes a pack that is enough for a rescue, if the shop has any.</summary>
sealed class TakePack : IBotStep
{
    const int Enough = 90;

    public bool Act(PlayerBot bot)
    {
        if (FreeStore.HoursToDelivery > 0) return false;
        if (DialogsManager.IsWindowActive(nameof(StoreSheet))) return bot.TryPress("ui_take");
        if (DialogsManager.IsWindowActive(CoinsUI.WindowName))
            return bot.TryPress(DialogsManager.Get<CoinsUI>().Items.First(item => item.Model is { IsBig: false, productType: ProductType.Consumable }
                && item.Model.GetRewardCount(RewardBase.StoreReward.coin) >= Enough).AcceptButton);
        return DialogsManager.IsWindowActive(NoCoins.WindowName) && bot.TryPress("ui_no_coins_shop");
    }
}

/// <summary>
/// Saves coins until the merry-go-round turns. Beside that, spends dust and coins on whatever the shop has: on something large as soon as there
/// is enough for it, else on something small. In a full town wild growth makes room for what is large, and then what is small.
/// </summary>
sealed class Decorate : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (bot.Game is not Pupil { IsOnboarded: true, IsStoryWaiting: false } game) return false;
        var map = game.Game.Town.Map;
        var grey = map.Objects.FindExistingObjectInOpenLocations("d_merryGoRound_broken");
        if (grey != null && map.Content.FindObject(grey.Kind.PossibleUpgrades[0]) is { } ride
            && State.Player.PremiumCurrency >= ride.GetFirstLevel().Cost.Amount) return map.BuildingProcess.Replace(grey, ride, isFree: false) != null;

        DecorationDescription[] choice = [.. DecorationDescription.Prepare(game.Game.Town)
            .Where(card => card is { IsLocked: false, IsAffordable: true, Count: not 0, Kind.Road: false }
                && (grey == null || card.Cost.Currency == CurrencyType.Game))];
        if (Array.FindAll(choice, card => card.Kind.Upgradeable) is { Length: > 0 } large)
        {
            if (map.CountLargePlaces() == 0) return MakeRoom(map);
            choice = large;
        }
        if (choice.Length == 0) return false;
        if (map.BuildingProcess.StartPurchaseProcess(choice[bot.Random.Next(choice.Length)].Kind) is not { } thing) return MakeRoom(map);
        if (map.BuildingProcess.Confirm(thing)) return true;
        map.BuildingProcess.Cancel(thing);
        return MakeRoom(map);
    }

    static bool MakeRoom(Map map) =>
        map.Objects.MapObjects.Where(thing => !thing.IsInClosedLocation && (IsWild(thing) || IsSmall(thing)))
            .MinBy(thing => (!IsWild(thing), thing.X, thing.Y)) is { } least
        && least.CurrentLevel.DestroyCost.Amount <= State.Player.GameCurrency && map.BuildingProcess.Demolish(least);

    static bool IsWild(MapObject thing) => thing.Identifier.StartsWith("dl_", StringComparison.Ordinal);

    /// <summary>It can be bought again.</summary>
    static bool IsSmall(MapObject thing) =>
        thing.Kind is { Road: false, Upgradeable: false } && thing.Kind.GetFirstLevel().Cost is { ShowInStore: true, Amount: > 0 };
}

static class Purse
{
    /// <summary>The player has the coins, or the shop has a pack.</summary>
    public static bool CanRaise(int price) => State.Player.PremiumCurrency >= price || FreeStore.HoursToDelivery == 0;
}
