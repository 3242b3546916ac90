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
    sealed class Sources : List<(Func<MapObject, PanelKey?> KeyFor, bool DuringWork)>;

    static Sources OfFeatures => Context.Current.Get(static () => new Sources());

    /// <summary>A feature adds a key of its own: it is asked for each selected map object, and answers null for those that don't get it.</summary>
    /// <param name="duringWork">It is there too while the map object is built, raised or cleared away.</param>
    public static void Add(Func<MapObject, PanelKey?> keyFor, bool duringWork = false) => OfFeatures.Add((keyFor, duringWork));

    internal static IEnumerable<PanelKey?> Added(MapObject thing, bool isBusy) =>
        OfFeatures.Where(source => source.DuringWork || !isBusy).Select(source => source.KeyFor(thing));
}

/// <summary>What a player may do with any thing of the town.</summary>
public sealed class PanelActions(Town town)
{
    /// <summary>Since this quest the player knows how to mend what is grey, and may read about small things too.</summary>
    const string Mending = "loc01q00";

    /// <summary>The camera flies to what is replaced out of sight: quickly to what is mended, unless the player comes from the coin shop.</summary>
    const float Zoom = 3, MendingFlight = 0.35f, LongFlight = 0.7f;

    const float LockedAlpha = 100 / 255f;

    /// <summary>Seconds after which the name of a choice comes to the pointer: the pictures are small.</summary>
    const float NameDelay = 0.4f;

    /// <summary>Behind what a thing can be made into: a dark lamp post would be lost on the dark key.</summary>
    const float LightWidth = 96;

    static readonly SKColor lightColour = new(0xFF, 0xF0, 0xC8);

    /// <summary>What is replaced fades, and is looked at for a moment.</summary>
    const float FadeTime = 0.6f, Afterglow = 0.3f;

    MapBuildingProcessController Process => town.Map.BuildingProcess;

    bool CanMend => town.Owner.HasFinished(Mending);

    static bool IsBusy(MapObject thing) => thing.Upgrade.Upgrading || thing.Destroy.Destroying;

    static bool IsAsleep(MapObject thing) => thing.Kind is { Reconstructable: true, IsDecoration: true };

    /// <summary>In the order in which they stand in the row.</summary>
    public IEnumerable<PanelKey> KeysFor(MapObject thing)
    {
        bool isBusy = IsBusy(thing);
        PanelKey?[] work = isBusy ? [SpeedUp(thing), Stop(thing)] : [.. Choices(thing), Remove(thing)];
        return ((PanelKey?[])[Info(thing), Turn(thing), .. PanelKey.Added(thing, isBusy), .. work]).OfType<PanelKey>();
    }

    /// <summary>A location has a page once the story has a puzzle for it.</summary>
    public static IEnumerable<PanelKey> KeysFor(Location location) =>
        IStory.Instance.HasPuzzle(location.DesignName) ? [InfoKey<LocationInfoUUI>()] : [];

    static PanelKey InfoKey<T>() where T : GameWindow => new("info",
        on => on.RoundKey(0, 0, "info", DialogsManager.Show<T>).ToolTipText = "ui_panel_info");

    PanelKey? Info(MapObject thing)
    {
        var kind = thing.Kind;
        bool hasNoPage = kind.Road && kind.Identifier != "road_goddess" || kind.IsAppearing || kind.IsDecoration && !CanMend;
        return hasNoPage ? null : InfoKey<BuildInformationUUI>();
    }

    static PanelKey? Turn(MapObject thing) => !thing.CanTurn || thing.Kind.Road ? null : new("turn",
        on => on.RoundKey(0, 0, "turn", thing.RotateSprite).ToolTipText = "ui_panel_turn");

    PanelKey? SpeedUp(MapObject thing) => thing.Upgrade is not { Upgrading: true, SpeedUpPrice: > 0 } ? null : new("speed up", on =>
    {
        on.ThingKey(0, 0, "mallet", () => FinishNow(thing)).ToolTipText = "ui_finish_now";
        on.PriceTag(CurrencyType.Premium, () => thing.Upgrade.SpeedUpPrice, price => $"{price}");
    });

    PanelKey Stop(MapObject thing) => new("stop", on => on.RoundKey(0, 0, "stop", () =>
        MessageBox.Show(thing.NameTerm, "ui_panel_stop_text", "ui_no", "ui_panel_stop", null, () => Process.CancelWork(thing), rightTone: Tone.Rose,
            isDue: () => IsBusy(thing)), Tone.Rose).ToolTipText = "ui_panel_stop");

    /// <summary>A new player clears away no street, nor what only sleeps: they don't know yet that it can be woken.</summary>
    PanelKey? Remove(MapObject thing) => !thing.Destroy.IsAllowed || !CanMend && (IsAsleep(thing) || thing.Kind.Road) ? null : new("remove", on =>
    {
        on.RoundKey(0, 0, "remove", () => Demolish(thing), Tone.Rose).ToolTipText = "ui_panel_remove";
        if (thing.CurrentLevel.DestroyCost is { Amount: >= 0, PriceOfWork: var price, Currency: var currency }) on.PriceTag(currency, () => price);
    });

    /// <summary>Ends the work on a thing: building for coins, clearing away for nothing.</summary>
    /// <param name="page">The window in which the player wants that, if any: it steps aside for the coin shop.</param>
    public void FinishNow(MapObject thing, WindowAnimationController? page = null)
    {
        bool isPaid = thing.Upgrade.Upgrading;
        if (isPaid && !PurchaseManager.Afford(CurrencyType.Premium, thing.Upgrade.SpeedUpPrice, back: page)) return;
        if (Process.SpeedUp(thing) && isPaid) Context.Current.Get<ISound>().Play("map_coins_use");
        Tutorial.Trigger(Tutorial.Signal.Speedup);
    }

    /// <summary>
    /// Nothing goes by a slip of the hand, and nobody pays without having read the price. Only a piece of street that no house needs goes
    /// at once: it costs next to nothing, and there are many.
    /// </summary>
    void Demolish(MapObject thing)
    {
        var cost = thing.CurrentLevel.DestroyCost;
        int cutOff = thing.Connect.CountCutOff();
        string question = cutOff > 0 ? "way" : thing.Kind.Reconstructable ? "asleep" : cost.Amount > 0 ? "wild"
            : town.Owner.GrantedCount(thing.Kind) > 0 ? "prize" : "text";
        if (thing.Kind.Road && cutOff == 0 && cost.PriceOfWork <= 0) ClearAway();
        else if (IsSold(cost) && Afford(cost, () => Demolish(thing)))
            MessageBox.Show(thing.NameTerm, new("ui_panel_remove_" + question, cost.PriceOfWork, cutOff), "ui_no", "ui_panel_remove", null, ClearAway,
                rightTone: Tone.Rose);

        void ClearAway()
        {
            if (thing.IsAlive)
                Process.Demolish(thing, paid: () => Report(CityEventCategory.Remove, thing, "PremiumCoin", State.Current.PremiumCurrency));
        }
    }

    /// <summary>Whoever gets coins for it goes on at once; whoever gets dust asks again.</summary>
    static bool Afford(Cost cost, Action goOn)
    {
        if (PurchaseManager.Afford(cost.Currency, cost.PriceOfWork, cost.Currency == CurrencyType.Premium ? goOn : null)) return true;
        Context.Current.Get<ISound>().Play("not_enought_resources");
        return false;
    }

    /// <summary>Tells the player when something else than money is missing.</summary>
    bool IsSold(Cost cost)
    {
        if (town.Map.Objects.IsAffordable(cost)) return true;
        AlertMessage.Show(State.Current.Level < cost.RequiredUserLevel ? Terms.Text("map_level_required", cost.RequiredUserLevel)
            : Terms.Text("alert_decoration_required_levels_to_appear_soon"));
        return false;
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
        return [.. (IsAsleep(thing) && CanMend ? thing.Kind.PossibleUpgrades : []).Select(name => Choice(thing, name, isFree: false)),
            .. (TownHolds.Key("skins").IsHeld ? [] : thing.Kind.PossibleSkins).Select(name => Choice(thing, name, isFree: true))];
    }

    /// <summary>Null when there is none of that name, or no more of it may stand.</summary>
    PanelKey? Choice(MapObject thing, string name, bool isFree)
    {
        if (town.Map.Content.FindObject(name) is not { } kind || new DecorationDescription(town, kind) is not { Count: not 0 } choice) return null;
        var assemble = isFree ? null : town.Owner.CollectionPrize(kind);
        return new(name, on =>
        {
            var picture = new MapObjectIcon(kind, 1, new(-23, -25, 23, 21)) { Alpha = choice.IsAvailableByQuest ? 1 : LockedAlpha };
            var key = on.ThingKey(0, 0, Show, assemble ?? (() => Replace(thing, choice, isFree)));
            (key.ToolTipText, key.ToolTipDelay) = (kind.NameTerm, NameDelay);
            if (!isFree && assemble == null && choice is { IsAvailableByQuest: true, Cost.Amount: > 0 })
                on.PriceTag(choice.Cost.Currency, () => choice.Cost.PriceOfWork);

            void Show(Node cap)
            {
                var light = cap.Put("fx-core", 0, 0);
                (light.Width, light.Tint) = (LightWidth, lightColour);
                cap.Add(new Node("picture")).Add(picture);
            }
        });
    }

    void Replace(MapObject old, DecorationDescription choice, bool isFree)
    {
        if (!isFree) Tutorial.Trigger(Tutorial.Signal.Restorate);
        if (!choice.IsAvailableByQuest)
        {
            AlertMessage.Show(choice.Lock);
            if (!isFree && choice.WaitsForUnknownQuest)
                Log.Error($"Decoration {choice.Kind} wanted quest {choice.Cost.RequiredQuestId} to be completed, "
                    + "but it's not presented in config (yet).");
            return;
        }
        old.Select.UnSelect();
        if (isFree) Play(old, choice.Kind, isFree, LongFlight);
        else Mend(old, choice, MendingFlight);
    }

    /// <summary>Dust is there to be strewn. Coins are few, so nobody pays them without having read the price.</summary>
    void Mend(MapObject old, DecorationDescription choice, float flight)
    {
        var cost = choice.Cost;
        if (!IsSold(cost) || !Afford(cost, () => Mend(old, choice, LongFlight))) return;
        if (cost.Currency == CurrencyType.Game) Pay();
        else MessageBox.Show(choice.Kind.NameTerm, new("ui_panel_mend_text", cost.PriceOfWork), "ui_no", "ui_panel_mend", null, Pay, costs: true);

        void Pay()
        {
            if (!old.IsAlive) return;
            Report(CityEventCategory.Restore, old, "GameCoin", State.Current.GameCurrency);
            Play(old, choice.Kind, isFree: false, flight);
        }
    }

    void Play(MapObject old, MapObjectKind kind, bool isFree, float flight) => town.Scene.Routines.Start(town, Swap(old, kind, isFree, flight));

    /// <summary>
    /// Pays and replaces in one frame, once the camera is there. What is in sight needs no flight: the next thing would no longer be where the
    /// player is about to click.
    /// </summary>
    IEnumerable<Wait> Swap(MapObject old, MapObjectKind kind, bool isFree, float flight)
    {
        using var touches = TouchLocker.Lock("replacement");
        if (!town.IsInSight(old)) yield return Wait.For(town.Camera.ZoomTo(Zoom, Map.Cell2WorldPosition(old.X + 1, old.Y + 1), flight));
        yield return Wait.Until(() => town.Picture.IsReady(kind.Levels.SelectMany(level => level.Frames)));
        if (!old.IsAlive || town.Swap(old, () => Process.Replace(old, kind, isFree)) is not { } made) yield break;
        if (isFree) ReportSkin(made);
        yield return Wait.Seconds(FadeTime + Afterglow);
    }
}
