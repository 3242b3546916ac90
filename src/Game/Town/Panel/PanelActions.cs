using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Shop;
using SparkVale.Tutorials;

namespace SparkVale.TownMap.Panels;

/// <summary>A key of the panel.</summary>
/// <param name="Put">Puts it around the place of a node.</param>
public sealed record PanelKey(string Name, Action<Node> Put)
{
    sealed class Sources : List<Func<MapObject, PanelKey?>>;

    static Sources OfFeatures => Context.Current.Get(static () => new Sources());

    /// <summary>A feature adds a key of its own: it is asked for each selected map object, and answers null for those that don't get it.</summary>
    public static void Add(Func<MapObject, PanelKey?> keyFor) => OfFeatures.Add(keyFor);

    internal static IEnumerable<PanelKey?> Added(MapObject thing) => OfFeatures.Select(keyFor => keyFor(thing));
}

/// <summary>What a player may do with any thing of the town.</summary>
public sealed class PanelActions(Town town)
{
    /// <summary>Since this quest the player knows how to mend what is grey, and may read about small things too.</summary>
    const string Mending = "loc01q00";

    MapBuildingProcessController Process => town.Map.BuildingProcess;

    /// <summary>In the order in which they stand in the row.</summary>
    public IEnumerable<PanelKey> KeysFor(MapObject thing)
    {
        bool isBusy = thing.Upgrade.Upgrading || thing.Destroy.Destroying;
        PanelKey?[] work = isBusy ? [SpeedUp(thing), Stop(thing)] : [.. PanelKey.Added(thing), .. Choices(thing), Remove(thing)];
        return ((PanelKey?[])[Info(thing), Turn(thing), .. work]).OfType<PanelKey>();
    }

    /// <summary>A location has a page once the story has a puzzle for it.</summary>
    public static IEnumerable<PanelKey> KeysFor(Location location) =>
        IStory.Instance.HasPuzzle(location.DesignName) ? [InfoKey<LocationInfoUUI>()] : [];

    static PanelKey InfoKey<T>() where T : GameWindow => new("info",
        on => on.RoundKey(0, 0, "info", DialogsManager.Show<T>).ToolTipText = "ui_panel_info");

    PanelKey? Info(MapObject thing)
    {
        var kind = thing.Kind;
        bool hasNoPage = kind.Road && kind.Identifier != "road_goddess" || kind.IsAppearing || kind.IsDecoration && !town.Owner.HasFinished(Mending);
        return hasNoPage ? null : InfoKey<BuildInformationUUI>();
    }

    static PanelKey? Turn(MapObject thing) => !thing.CanTurn || thing.Kind.Road ? null : new("turn",
        on => on.RoundKey(0, 0, "turn", thing.RotateSprite).ToolTipText = "ui_panel_turn");

    PanelKey? SpeedUp(MapObject thing) => thing.Upgrade is not { Upgrading: true, SpeedUpPrice: > 0 } ? null : new("speed up", on =>
    {
        on.ThingKey(0, 0, "mallet", () => FinishNow(thing)).ToolTipText = "ui_finish_now";
        on.PriceTag(CurrencyType.Premium, () => thing.Upgrade.SpeedUpPrice);
    });

    PanelKey Stop(MapObject thing) => new("stop",
        on => on.RoundKey(0, 0, "close", () => Process.CancelWork(thing), Tone.Rose).ToolTipText = "ui_panel_stop");

    PanelKey? Remove(MapObject thing) => !thing.Destroy.IsAllowed ? null : new("remove", on =>
    {
        on.RoundKey(0, 0, "remove", () => Demolish(thing), Tone.Rose).ToolTipText = "ui_panel_remove";
        if (thing.CurrentLevel.DestroyCost is { Amount: > 0 and var price, Currency: var currency }) on.PriceTag(currency, () => price);
    });

    /// <summary>Ends the work on a thing for coins.</summary>
    public void FinishNow(MapObject thing)
    {
        bool isPaid = thing.Upgrade.Upgrading;
        if (isPaid && !PurchaseManager.Afford(CurrencyType.Premium, thing.Upgrade.SpeedUpPrice, () => FinishNow(thing))) return;
        if (Process.SpeedUp(thing) && isPaid) Context.Current.Get<ISound>().Play("map_coins_use");
        Tutorial.Trigger(Tutorial.Signal.Speedup);
    }

    /// <summary>Nothing goes by a slip of the hand, and nobody pays without having read the price.</summary>
    void Demolish(MapObject thing)
    {
        var cost = thing.CurrentLevel.DestroyCost;
        int cutOff = thing.Connect.CountCutOff();
        string question = cutOff > 0 ? "way" : thing.Kind.Road ? "road" : thing.Kind.Reconstructable ? "asleep" : cost.Amount > 0 ? "wild" : "text";
        if (PurchaseManager.Afford(cost.Currency, cost.Amount, () => Demolish(thing)))
            MessageBox.Show(thing.NameTerm, new("ui_panel_remove_" + question, cost.Amount, cutOff), "ui_no", "ui_panel_remove", null, ClearAway,
                rightTone: Tone.Rose);

        void ClearAway()
        {
            if (thing.IsAlive && Process.Demolish(thing)) Report(CityEventCategory.Remove, thing, "PremiumCoin", State.Current.PremiumCurrency);
        }
    }

    static void Report(CityEventCategory category, MapObject thing, string currency, int balance) =>
        Analytics.SendCityAnalytic(category, new() { ["Object"] = thing.Identifier, ["Quest"] = Analytics.Quest, [currency] = balance });

    static void ReportSkin(MapObject skin) => Analytics.SendCityAnalytic(CityEventCategory.Restore,
        new() { ["Name"] = skin.Identifier, ["Quest"] = Analytics.Quest, ["Status"] = "Success" });

    public static void ReportUpgrade(MapObject thing) => Analytics.SendCityAnalytic(CityEventCategory.UpdateBuilding,
        new() { [thing.Identifier] = thing.CurrentLevel.Level, ["gameCoin"] = State.Current.GameCurrency, ["Quest"] = Analytics.Quest });

    // What a thing can be made into

    IEnumerable<PanelKey?> Choices(MapObject thing)
    {
        bool canMend = thing.Kind is { Reconstructable: true, IsDecoration: true } && town.Owner.HasFinished(Mending);
        return [.. (canMend ? thing.Kind.PossibleUpgrades : []).Select(name => Choice(thing, name, isFree: false)),
            .. (TutorialKeys.AreSkinsHidden ? [] : thing.Kind.PossibleSkins).Select(name => Choice(thing, name, isFree: true))];
    }

    /// <summary>Null when there is none of that name, or no more of it may stand.</summary>
    PanelKey? Choice(MapObject thing, string name, bool isFree)
    {
        if (town.Map.Content.FindObject(name) is not { } kind || new DecorationDescription(town, kind) is not { Count: not 0 } choice) return null;
        var assemble = isFree ? null : town.Owner.CollectionPrize(kind);
        return new(name, on =>
        {
            var picture = new MapObjectIcon(kind, 1, new(-23, -25, 23, 21)) { IsPale = choice.IsLocked };
            on.ThingKey(0, 0, cap => cap.Add(picture), assemble ?? (() => Replace(thing, choice, isFree))).ToolTipText = kind.NameTerm;
            if (!isFree && assemble == null && choice is { IsLocked: false, Cost.Amount: > 0 })
                on.PriceTag(choice.Cost.Currency, () => choice.Cost.Amount);
        });
    }

    void Replace(MapObject old, DecorationDescription choice, bool isFree)
    {
        if (!isFree) Tutorial.Trigger(Tutorial.Signal.Restorate);
        if (choice.IsLocked)
        {
            if (!isFree && choice.WaitsForUnknownQuest)
                Log.Error($"Decoration {choice.Kind} wanted quest {choice.Cost.RequiredQuestId} to be completed, "
                    + "but it's not presented in config (yet).");
            AlertMessage.Show(choice.Lock);
            return;
        }
        if (!isFree && !PurchaseManager.Afford(choice.Cost.Currency, choice.Cost.Amount, () => Replace(old, choice, isFree))) return;
        int dust = State.Current.GameCurrency;
        if (town.Swap(old, () => Process.Replace(old, choice.Kind, isFree)) is not { } made) return;
        if (isFree) ReportSkin(made);
        else Report(CityEventCategory.Restore, old, "GameCoin", dust);
        town.Scene.Routines.Start(town, Watch(made));
    }

    IEnumerable<Wait> Watch(MapObject made)
    {
        const float FadeTime = 0.6f;
        using var touches = TouchLocker.Lock("replacement");
        town.LookAt(made);
        yield return Wait.Seconds(FadeTime);
    }
}
