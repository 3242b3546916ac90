/*
 * Joins the houses to the running town: factories by kind go into the map's Buildings, a
 * BuildingTicks node drives their updates, and the windows are registered with DialogsManager. The
 * panel keys come last, as functions that look at a thing and return null where no key fits. A
 * queue key finds its window only through DialogsManager, so that window has to be registered
 * there.
 */
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Hud;
using SparkVale.Quests;
using SparkVale.TownMap.MapObjectBehaviours;
using SparkVale.TownMap.Panels;

namespace SparkVale.TownMap.Buildings;

/// <summary>The buildings that do something: which kind has which behaviour, and their keys in the panel.</summary>
public sealed class HousesFeature : IFeature
{
    public void Install(Main game)
    {
        var town = game.Town;
        // The arms of BehaviourOf are tried from the top, so data goes before names: a kind with a
        // "garden" table becomes a PrizeBuilding whatever its identifier. A kind that gets null is
        // not added.
        foreach (var kind in town.Map.Content.Kinds)
            if (BehaviourOf(kind, town) is { } create) town.Map.Buildings.Add(kind.Identifier, create);
        town.Node.Add(new BuildingTicks(town.Map));
        DialogsManager.Register(SelectElementSkinWindow.WindowName, () => new SelectElementSkinWindow(town.Map));
        DialogsManager.Register<LaboratoryWindow>(nameof(LaboratoryWindow));
        DialogsManager.Register<AcademyWindow>(nameof(AcademyWindow));

        // A sleeping building, at level 0, is caught first and has no key here. Academy has to
        // stand before Laboratory, since QueueKey takes both as a Laboratory and the wider pattern
        // would catch it.
        PanelKey.Add(thing => thing switch
        {
            { CurrentLevel.Level: 0 } => null,
            { Building: MasterHouse house } => new("skins", on =>
                on.ThingKey(0, 0, cap => cap.Put(house.Chip, 0, 0).Width = 46, house.ShowSkins).ToolTipText = "ui_skins_title"),
            { Building: Academy academy } => QueueKey<AcademyWindow>("academy", academy, thing),
            { Building: Laboratory laboratory } => QueueKey<LaboratoryWindow>("laboratory", laboratory, thing),
            _ => null,
        });
        PanelKey.Add(thing => thing.Identifier != QuestObjectsController.Tavern ? null : Key("puzzle", "jigsaw", "ui_puzzle_title", () =>
        {
            game.Hud.StopMapInteractions();
            UguiHud.Open("PuzzleWindow");
        }), duringWork: true);
        PanelKey.Add(thing => thing is { Building: PrizeBuilding garden, CurrentLevel.Level: > 0, Upgrade.Upgrading: false }
            ? new("garden", garden.PutKey) : null, duringWork: true);
    }

    static Func<MapObject, Base>? BehaviourOf(MapObjectKind kind, Town town) => kind.Identifier switch
    {
        _ when kind.Data.Has("garden") => thing => new PrizeBuilding(thing, town),
        _ when kind.Data.Has("masterColor") => thing => new MasterHouse(thing),
        Connectable.MainHouse => thing => new MainHouse(thing),
        TreeOfLife.Identifier => thing => new TreeOfLife(thing),
        Solar.Identifier => thing => new Solar(thing),
        "b_laboratory" => thing => new Laboratory(thing, town),
        "b_academy" => thing => new Academy(thing, town),
        "b_storage" => thing => new Storage(thing, town),
        "b_windPower" => thing => new Windpower(thing),
        "b_wonderTower" => thing => new WonderTower(thing, town),
        "d_runes" => thing => new Runes(thing, town),
        "water" => thing => new Swamp(thing, town),
        "indicator" => thing => new CoordinatesIndicator(thing, town),
        _ => null,
    };

    static PanelKey Key(string name, string icon, string toolTip, Action action) =>
        new(name, on => on.ThingKey(0, 0, icon, action).ToolTipText = toolTip);

    static PanelKey QueueKey<T>(string name, Laboratory house, MapObject thing) where T : CraftingWindow => Key(name, "bag", thing.NameTerm, () =>
    {
        // The queue is handed over before Show, because OnOpening builds the rows from it.
        DialogsManager.Get<T>().Queue = house.Queue;
        DialogsManager.Show<T>();
    });
}
