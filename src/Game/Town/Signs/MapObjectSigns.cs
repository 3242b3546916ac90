/*
 * Sets up the board of signs for a town: each sign has a name, a way to make it for a map object
 * and, for the first ones, a condition on that object. The private methods either test such a
 * condition or make a plain sign. What a sign shows is read from the map object through functions
 * and watches, so it can change while the sign hangs.
 */
using SparkVale.Engine;
using SparkVale.TownMap.MapObjectBehaviours;

namespace SparkVale.TownMap.Signs;

/// <summary>The kinds of sign that every town has. The first follow from how a map object stands; buildings and tutorials hang the rest.</summary>
static class MapObjectSigns
{
    public static SignBoard NewBoard()
    {
        var board = new SignBoard();
        board.Add("Upgrade", thing => Work("Upgrade", "amber", thing.Upgrade), thing => thing.Upgrade.Upgrading);
        board.Add("Destroy", thing => Work("Destroy", "rose", thing.Destroy), thing => thing.Destroy.Destroying);
        // The condition includes that of "Info", so a level is told only along with a name. A
        // broken kind with three levels has this sign from level 1 on, one with two levels not at
        // all.
        board.Add("Level", Level, thing => IsNamed(thing) && HasLevels(thing));
        board.Add("Info", Info, IsNamed);
        board.Add("InformerConnection", _ => new InformerConnection(), LacksStreet);
        // NewCreated keeps this sign and the next apart: a new object gets the keys, one that
        // already stood and is being moved gets only the tick or cross.
        board.Add("Build", thing => new BuildKeys(thing), thing => thing.NewCreated);
        board.Add("Fits", Fits, thing => thing is { NewCreated: false, Move.Moving: true });

        board.Add("ProgressBar", _ => new ProgressBar());
        board.Add("InformerGarden", thing => new InformerGarden(thing));
        board.Add("InformerMaster", thing => new InformerMaster(thing));
        board.Add("InformerCollection", thing => new Informer("InformerCollection", thing, "icon/mail", "map_informer_collectioner"));
        board.Add("InformerUpgrade", thing => new Informer("InformerUpgrade", thing, "icon/mallet"));
        board.Add("InformerRestore", thing => new Informer("InformerRestore", thing, "icon/star"));
        board.Add("HelperArrow", _ => new HelperArrow());
        return board;
    }

    static bool IsNamed(MapObject thing) => thing.Select.Selected && thing.Identifier != "goddess";

    /// <summary>Its grade is told, and can rise.</summary>
    internal static bool HasLevels(MapObject thing) => thing.Kind is { ShowLevel: true, Upgradeable: true, IsDecoration: false, Levels.Length: > 1 }
        && !(thing.Kind.Broken && (thing.CurrentLevel.Level == 0 || thing.Kind.Levels.Length <= 2));

    /// <summary>
    /// An object at level 0 or not yet put down is not reproached for a missing street, nor is one
    /// in a closed location. For the others, either a connection that does not work or a building
    /// that is cut off is enough.
    /// </summary>
    static bool LacksStreet(MapObject thing) => thing is { CurrentLevel.Level: > 0, NewCreated: false }
        && (!thing.Connect.IsWork || thing.Building.IsCutOff) && !thing.IsInClosedLocation;

    static PlainSign Work(string name, string colour, TimedWork work) =>
        new(name, ProgressBar.Room, SignOrder.Bar, node => node.Countdown(ProgressBar.Box, work, colour));

    static PlainSign Level(MapObject thing)
    {
        // The level is passed as a function, not as a number, so that the text need not stay at
        // the level the sign was made with.
        var text = NumberText.Of(() => thing.CurrentLevel.Level, level => Terms.Text("building_level", level, thing.Kind.TopLevel));
        return new("Level", new(100, 22), SignOrder.Level, node => node.Edged(new(text), 0, 0, 19, 200, Kit.Plum));
    }

    /// <summary>Over what is carried: a tick where it could be put down, else a cross, for those who can't tell the colours of its cells.</summary>
    static PlainSign Fits(MapObject thing) => new("Fits", new(44, 44), SignOrder.Keys, node =>
    {
        var (yes, no) = (Mark("ui/badge-green", "tick"), Mark("ui/badge", "close"));
        // Called once at the start, or tick and cross could both show until the watch first runs.
        Update();
        node.Add(new Watch(Update));

        void Update() => (yes.IsActive, no.IsActive) = (thing.Move.Placeable, !thing.Move.Placeable);

        Node Mark(string ground, string sign)
        {
            // The ground of 28 becomes 42 at this scale, which fits the sign's 44.
            var mark = node.Add(new Node(sign) { Scale = new(1.5f) });
            mark.Fill(ground, Kit.Around(28, 28));
            mark.Put($"sign/{sign}-24", 0, 0, size: 0.8f);
            return mark;
        }
    })
    { Layer = SignLayer.Tended };

    static PlainSign Info(MapObject thing)
    {
        // Only the main house of a visited town gets the other words; at home it bears its own
        // name.
        bool isNeighbours = thing.Connect.IsMainHouse && thing.Map.Owner.IsVisited;
        var name = NumberText.Of(() => thing.CurrentLevel.Level, _ => Terms.Text(isNeighbours ? "ui_visit_house" : thing.NameTerm));
        return new("Info", new(160, 34), SignOrder.Name, Build) { Layer = SignLayer.Tended, IsInScenes = true };

        void Build(Node node)
        {
            var tag = node.Tag(new(name), 0, 0, 300);
            var mark = tag.Add(new Uncovered(default));
            // Bubbles fade where they meet an uncovered area, so the name stays readable. The area
            // follows the panel's box, since the name can change in width.
            tag.Add(new Watch(() => mark.Area = tag.Get<Panel>()!.Box));
        }
    }
}
