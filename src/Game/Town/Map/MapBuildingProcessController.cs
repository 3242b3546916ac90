using SparkVale.Game.Player;

namespace SparkVale.TownMap;

/// <summary>
/// What the player buys, and what work on it costs. Money is taken in the same step in which something is given for it.
/// </summary>
public sealed class MapBuildingProcessController(Map map)
{
    /// <summary>The kind that has been chosen in the shop; its pieces are paid for as they are placed. Gifts cost nothing.</summary>
    MapObjectKind? purchased;

    /// <summary>Where the last piece of a street was put down.</summary>
    (int X, int Y)? lastPiece;

    /// <summary>A new thing waits in the player's hand for its first place, or stands there already.</summary>
    public event Action<MapObject>? OnBuildingProcessStarted;

    public event Action<MapObject>? OnBuildingProcessCanceled;
    public event Action<MapObject>? OnBuildingProcessCompleted;

    /// <summary>So much of a currency is missing for what the player wants. The action, if any, tries the same again.</summary>
    public event Action<CurrencyType, int, Action?>? MoneyIsMissing;

    /// <summary>So much of a currency is missing for the next piece of a street.</summary>
    public event Action<CurrencyType, int>? StreetEnds;

    /// <summary>Puts something from the shop into the player's hand.</summary>
    public MapObject? StartPurchaseProcess(MapObjectKind kind) => Start(map.AddObject(kind), kind);

    /// <summary>Puts a gift into the player's hand.</summary>
    public MapObject? StartGift(MapObjectKind kind) => Start(map.AddObject(kind), null);

    MapObject? Start(MapObject? thing, MapObjectKind? payFor)
    {
        if (thing == null) return null;
        purchased = payFor;
        BuildingProcessStarted(thing);
        return thing;
    }

    internal void BuildingProcessStarted(MapObject thing) => OnBuildingProcessStarted?.Invoke(thing);

    /// <summary>The player wants it here. False while it does not fit, or cannot be paid.</summary>
    public bool Confirm(MapObject thing)
    {
        if (!thing.NewCreated || !thing.IsAlive || !thing.Move.Dropable) return false;
        bool isPurchase = thing.Kind == purchased;
        var cost = FirstCost(thing.Kind);
        int price = isPurchase ? NextPrice(thing.Kind) : 0;
        if (isPurchase && !Pay(cost, price, retry: () => Confirm(thing))) return false;

        thing.Move.Drop();
        if (thing.Kind.Upgradeable) thing.Upgrade.Build();
        thing.Upgrade.Work = thing.Upgrade.Work is { } work ? work with { Paid = price } : null;
        map.Arrive(thing, isNewCitizen: false, bonus: thing.Kind.Upgradeable ? 0 : BonusOf(thing));
        purchased = null;
        OnBuildingProcessCompleted?.Invoke(thing);
        if (isPurchase && thing.Kind.Road) CreateNewNeighborRoad(thing);
        return true;
    }

    /// <summary>Streets are bought piece by piece: the next one is in the player's hand at once, as long as there is money for it.</summary>
    void CreateNewNeighborRoad(MapObject piece)
    {
        var cost = FirstCost(piece.Kind);
        int missing = NextPrice(piece.Kind) - map.Owner.GetBalance(cost.Currency);
        if (missing > 0) StreetEnds?.Invoke(cost.Currency, missing);
        else if (map.Objects.IsAffordable(cost) && Buildings.Road.NextTo(piece, lastPiece) is { } next)
            Start(map.Objects.AddObject(piece.Kind, next.X, next.Y), piece.Kind);
        lastPiece = (piece.X, piece.Y);
    }

    /// <summary>The player does not want it after all.</summary>
    public void Cancel(MapObject thing)
    {
        if (!thing.NewCreated || !thing.IsAlive) return;
        purchased = null;
        map.Objects.Remove(thing);
        map.Tell(TownNews.SentBack, thing);
        OnBuildingProcessCanceled?.Invoke(thing);
    }

    /// <summary>Takes a thing away, and pays the player what another one like it costs.</summary>
    internal void PayBack(MapObject thing)
    {
        map.Objects.Remove(thing);
        map.Owner.Earn(FirstCost(thing.Kind).Currency, NextPrice(thing.Kind));
    }

    /// <summary>Ends the work on a thing: building for coins, clearing away for nothing.</summary>
    public bool SpeedUp(MapObject thing)
    {
        if (thing.Upgrade.Upgrading)
        {
            if (!Take(CurrencyType.Premium, thing.Upgrade.SpeedUpPrice)) return false;
            thing.Upgrade.FinishNow();
        }
        else thing.Destroy.FinishNow();
        return true;
    }

    /// <summary>Gives the work on a thing up, and the player their money back.</summary>
    public void CancelWork(MapObject thing)
    {
        if ((thing.Upgrade.Work ?? thing.Destroy.Work) is not { } work) return;
        var currency = (thing.Upgrade.Upgrading ? FirstCost(thing.Kind) : thing.CurrentLevel.DestroyCost).Currency;
        thing.Upgrade.Cancel();
        thing.Destroy.Cancel();
        map.Owner.Earn(currency, work.Paid);
    }

    /// <summary>Clears a thing away for what that costs.</summary>
    /// <param name="paid">Called between the payment and the first blow.</param>
    public bool Demolish(MapObject thing, Action? paid = null)
    {
        var cost = thing.CurrentLevel.DestroyCost;
        if (!thing.Destroy.IsAllowed || thing.Destroy.Destroying || thing.Upgrade.Upgrading || !Pay(cost, cost.PriceOfWork)) return false;
        paid?.Invoke();
        thing.Destroy.DestroyObject();
        thing.Destroy.Work = thing.Destroy.Work is { } work ? work with { Paid = cost.PriceOfWork } : null;
        return true;
    }

    /// <summary>Puts another thing in the place of one that stands: a grey tree blossoms again for its price, and a new look is free.</summary>
    public MapObject? Replace(MapObject old, MapObjectKind kind, bool isFree)
    {
        var cost = FirstCost(kind);
        if (!old.IsAlive || !isFree && !Pay(cost, cost.PriceOfWork)) return null;
        bool isSkin = old.Kind.PossibleSkins.Contains(kind.Identifier);
        int kept = isSkin ? old.CountedPrestige : 0; // a skin takes over what is counted
        old.CountedPrestige -= kept;
        map.Objects.Remove(old);
        var thing = map.Objects.Build(kind, old.X, old.Y, level: 1);
        thing.CountedPrestige = kept;
        map.Arrive(thing, isNewCitizen: false, bonus: isFree ? 0 : BonusOf(thing));
        return thing;
    }

    static int BonusOf(MapObject thing) => thing.Kind.IsDecoration ? thing.CurrentLevel.Cost.BonusCoins : 0;

    static Cost FirstCost(MapObjectKind kind) => kind.GetFirstLevel().Cost;

    /// <summary>What one more of the kind costs. Some get dearer.</summary>
    public int NextPrice(MapObjectKind kind) => FirstCost(kind).GetCoinsCost(map.Objects.GetBuildingCount(kind.Identifier));

    bool Pay(Cost cost, int amount, Action? retry = null) => map.Objects.IsAffordable(cost) && Take(cost.Currency, amount, retry);

    bool Take(CurrencyType currency, int amount, Action? retry = null)
    {
        if (amount <= 0 || map.Owner.TrySpend(currency, amount)) return true;
        MoneyIsMissing?.Invoke(currency, amount - map.Owner.GetBalance(currency), retry);
        return false;
    }
}
