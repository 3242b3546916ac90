/*
 * Creates the town's people and ties them to the map. Story people and passers-by walk by the same
 * Walkways, which therefore has to exist before them. Map events let story people in, clear
 * everybody out or set off phrases, while a Watch recounts the houses when the map's version
 * changes and so sets how many passers-by may walk.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

/// <summary>The town's people: those of the story with their scenes and phrases, and the passers-by.</summary>
public sealed class CitizensFeature : IFeature
{
    /// <summary>Its houses bring the story's first people, and no passers-by.</summary>
    const int FeastSquare = 20;

    public void Install(Main game)
    {
        var town = game.Town;
        var map = town.Map;
        var context = Context.Current;
        var templates = new CitizenTemplates();
        var random = new RandomSource(Entropy.NewSeed());
        var ways = context.Add(new Walkways(map, random));
        var story = context.Get<GameQuestsManager>();
        var named = context.Add(town.Node.Add(
            new SpecialCitizensController(town, story, templates, ways, () => game.Synchronizer.IsSynchronizeStarted)));
        var passers = context.Add(town.Node.Add(new CitizensManager(templates, ways, town)));
        var phrases = context.Add(town.Node.Add(new CharacterPhrasesManager(town, story, random)));
        town.Node.Add(new Vigil(town, story, named, ways));
        GameQuestsSingleton.Instance.QuestObjects.Citizens = named;
        context.Add(new ButtonClicks(phrases.ForceShutUp));

        int counted = -1;
        map.CitizensEnter += named.LetIn;
        map.Destroyed += _ =>
        {
            named.ClearCitizens();
            passers.Clear();
            // Clear has set the limit of passers-by to zero, so a recount is forced even if the
            // version stays the same.
            counted = -1;
        };
        map.Happened += (news, thing) =>
        {
            if (news == TownNews.Touched) phrases.OnMapObjectClick(thing);
            if (news is TownNews.Placed or TownNews.Built) phrases.OnAwake(thing, () => game.Features.IsTownQuiet);
        };

        town.Node.Add(new Watch(() =>
        {
            if (counted != map.Version) (counted, passers.HouseCount) = (map.Version, map.Objects.MapObjects.Count(IsWokenHouse));
        }));
    }

    /// <summary>
    /// The location must lie above the square's number: a house at 20 doesn't count, one at 21 does
    /// if it also has a door, a level of at least 1 and an open location.
    /// </summary>
    static bool IsWokenHouse(MapObject thing) =>
        thing is { HasDoor: true, CurrentLevel.Level: > 0, IsInClosedLocation: false, LocationId: > FeastSquare };
}
