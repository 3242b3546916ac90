/*
 * Brings the town into the situations in which the gallery draws the decoration shop, the building
 * page and the location page. WindowGallery finds the class by reflection and creates it without
 * arguments, then gives each sample a game of its own. The variant methods are lazy iterators: a
 * step opens a page and yields its name, and the gallery checks and closes that page before it
 * asks for the next.
 */
using SparkVale.Engine;
using SparkVale.TownMap;
using SparkVale.TownMap.Panels;
using SparkVale.TownMap.Shop;

namespace SparkVale.Harness;

sealed class TownSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new("DecorShopWindow", "start", _ => DialogsManager.Show<DecorationsWindow>()),
        new("DecorShopWindow", "slow", game =>
        {
            game.Game.Town.Owner.HasFinishedQuest = quest => quest.StartsWith("loc", StringComparison.Ordinal);
            DialogsManager.Show<DecorationsWindow>();
            DialogsManager.Get<DecorationsWindow>().ScrollToDecoration("d_talkCorner");
        }),
        new("DecorShopWindow", "end", game =>
        {
            game.Game.Town.Owner.Grants.Add(_ => 2);
            Game.Player.State.Player.PrestigeRank = 3;
            var shop = DialogsManager.Get<DecorationsWindow>();
            shop.Show();
            // Single throws unless the page has exactly one list, and the gallery reports that as
            // a fault of the sample.
            var list = shop.Page.GetInChildren<ScrollList>().Single();
            list.Position = list.End;
        }),
        new("BuildingInfoWindow", "house", game => TellOf(Kinds(game).First(thing => thing.HasDoor)))
        {
            Variants = game => Kinds(game).SelectMany(AtEachLevel),
        },
        new("BuildingInfoWindow", "work", game =>
        {
            var map = game.Game.Town.Map;
            var corner = map.BuildingProcess.StartGift(map.Content.FindObject("d_talkCorner")!)!;
            map.BuildingProcess.Confirm(corner);
            TellOf(corner);
        }),
        new("LocationInfoWindow", "closed", game => _ = Locations(game).First()) { Variants = Locations },
    ];

    /// <summary>One map object of each kind that has a page.</summary>
    static MapObject[] Kinds(PlayedGame game) =>
        [.. game.Game.Town.Map.Objects.MapObjects.Where(thing => !thing.Kind.Road && !thing.Kind.IsAppearing).DistinctBy(thing => thing.NameTerm)];

    static IEnumerable<string> AtEachLevel(MapObject thing)
    {
        yield return TellOf(thing);
        if (thing.HasDoor)
            foreach (var level in thing.Kind.Levels.Where(level => level.Level != thing.CurrentLevel.Level))
            {
                // The filter above is as lazy as this loop: it compares each level with the one
                // the thing has at that moment.
                thing.Upgrade.SetActiveLevel(level.Level);
                yield return $"{TellOf(thing)} at level {level.Level}";
            }
    }

    static string TellOf(MapObject thing)
    {
        // Show gets no argument, so the selection has to be made before the page opens.
        thing.Map.Objects.SelectedObject = thing;
        DialogsManager.Show<BuildInformationUUI>();
        return thing.Identifier;
    }

    /// <summary>
    /// Takes locations whose Id is above OpenLocation: with 2 open, those from 3 on. First() runs
    /// this just to its first yield, and so opens one window.
    /// </summary>
    static IEnumerable<string> Locations(PlayedGame game)
    {
        var town = game.Game.Town;
        foreach (var location in town.Map.Content.Plan.Locations.Where(location => location.Id > town.Owner.OpenLocation))
        {
            town.Darkness.SelectLocation(location);
            DialogsManager.Show<LocationInfoUUI>();
            yield return location.NameTerm;
        }
    }
}
