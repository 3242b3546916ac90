using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Shop;

namespace SparkVale.TownMap.Panels;

/// <summary>A key of the panel, for all things of which something is true.</summary>
/// <param name="Build">Puts it around the place of a node.</param>
public sealed record PanelKey(string Name, Func<MapObject, bool> IsFor, Action<Node, MapObject> Build);

/// <summary>What a player may do with any thing of the town.</summary>
public sealed class PanelActions(Town town)
{
    /// <summary>Since this quest the player knows how to mend what is grey, and may read about small things too.</summary>
    const string Mending = "loc01q00";

    MapBuildingProcessController Process => town.Map.BuildingProcess;

    /// <summary>In the order in which they stand in the row.</summary>
    public IEnumerable<PanelKey> KeysFor(MapObject thing) =>
        new[] { Info, Turn, SpeedUp, Stop }.Where(key => key.IsFor(thing)).Concat(Choices(thing)).Concat(new[] { Remove }.Where(key => key.IsFor(thing)));

    static bool IsBusy(MapObject thing) => thing.Upgrade.Upgrading || thing.Destroy.Destroying;

    PanelKey Info => new("info",
        thing => !thing.Kind.Road && !thing.Kind.IsAppearing && (!thing.Kind.IsDecoration || town.Owner.HasFinished(Mending)),
        (on, _) => on.RoundKey(0, 0, "info", BuildInformationUUI.Show).ToolTipText = "ui_panel_info");

    static PanelKey Turn => new("turn",
        thing => thing.CanTurn && !thing.Kind.Road && !IsBusy(thing),
        (on, thing) => on.RoundKey(0, 0, "turn", thing.RotateSprite).ToolTipText = "ui_panel_turn");

    PanelKey SpeedUp => new("speed up",
        thing => thing.Upgrade is { Upgrading: true, SpeedUpPrice: > 0 },
        (on, thing) =>
        {
            on.ThingKey(0, 0, "mallet", () => FinishNow(thing)).ToolTipText = "ui_finish_now";
            on.PriceTag(CurrencyType.Premium, () => thing.Upgrade.SpeedUpPrice);
        });

    PanelKey Stop => new("stop", IsBusy, (on, thing) => on.RoundKey(0, 0, "close", () => Process.CancelWork(thing), Tone.Rose).ToolTipText = "ui_panel_stop");

    PanelKey Remove => new("remove",
        thing => thing.Kind.Destroyable && !IsBusy(thing) && !thing.CurrentLevel.DestroyCost.DisableCost,
        (on, thing) =>
        {
            on.RoundKey(0, 0, "remove", () => Demolish(thing), Tone.Rose).ToolTipText = "ui_panel_remove";
            if (thing.CurrentLevel.DestroyCost is { Amount: > 0 and var price, Currency: var currency }) on.PriceTag(currency, () => price);
        });

    /// <summary>Ends the work on a thing for coins.</summary>
    public void FinishNow(MapObject thing)
    {
        if (Process.SpeedUp(thing)) Context.Current.Get<ISound>().Play("map_coins_use");
    }

    /// <summary>What the town is proud of does not go by a slip of the hand.</summary>
    void Demolish(MapObject thing)
    {
        if (thing.Prestige == 0) Process.Demolish(thing);
        else
            MessageBox.Show(new(() => Pieces.Term(thing.NameTerm)), "ui_panel_remove_text", "ui_no", "ui_panel_remove", null, () =>
            {
                if (thing.IsAlive) Process.Demolish(thing);
            });
    }

    // What a thing can be made into

    IEnumerable<PanelKey> Choices(MapObject thing)
    {
        if (IsBusy(thing)) return [];
        bool canMend = thing.Kind is { Reconstructable: true, IsDecoration: true } && town.Owner.HasFinished(Mending);
        return (canMend ? thing.Kind.PossibleUpgrades : []).Select(name => Choice(name, isFree: false)).Concat(thing.Kind.PossibleSkins.Select(name => Choice(name, isFree: true)))
            .OfType<PanelKey>();
    }

    /// <summary>Null when there is none of that name, or no more of it may stand.</summary>
    PanelKey? Choice(string name, bool isFree)
    {
        if (town.Map.Content.FindObject(name) is not { } kind || new DecorationDescription(town, kind) is not { Count: not 0 } choice) return null;
        return new(name, _ => true, (on, thing) =>
        {
            on.ThingKey(0, 0, cap => cap.Add(new MapObjectIcon(kind, 1, new(-23, -25, 23, 21)) { IsPale = choice.IsLocked }), () => Replace(thing, choice, isFree))
                .ToolTipText = $"obj_{name}_name";
            if (!isFree && !choice.IsLocked && choice.Cost.Amount > 0) on.PriceTag(choice.Cost.Currency, () => choice.Cost.Amount);
        });
    }

    void Replace(MapObject old, DecorationDescription choice, bool isFree)
    {
        if (choice.IsLocked)
        {
            AlertMessage.Show(choice.Lock);
            return;
        }
        string look = old.CurrentLevel.Frames.FirstOrDefault("");
        if (Process.Replace(old, choice.Kind, isFree) is not { } made) return;
        town.LookAt(made);

        // The old one fades where the new one comes.
        var before = town.Picture.People.Add(new Node("before") { Position = Ground.OfCell(old.X, old.Y), Scale = new(Ground.PictureSize) });
        before.Add(new Sprite(look));
        Context.Current.Get<Motions>().Play("BuildEffect.HightDust", [before, town.Things.NodeOf(made)]).OnEnd(before.Destroy);
    }
}
