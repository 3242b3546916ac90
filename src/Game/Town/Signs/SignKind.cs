using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;

namespace SparkVale.TownMap.Signs;

/// <summary>A sign that things have under a condition.</summary>
/// <param name="Height">The room that it takes among the signs of a thing.</param>
/// <param name="Build">Puts it around the place of a node.</param>
sealed record SignKind(string Name, float Height, Func<MapObject, bool> IsWanted, Action<Node, MapObject> Build)
{
    static readonly SKRect bar = new(-82, -14, 82, 14);

    /// <summary>From below to above.</summary>
    public static readonly SignKind[] All =
    [
        new("Upgrade", 32, thing => thing.Upgrade.Upgrading,
            (sign, thing) => sign.Countdown(bar, () => thing.Upgrade.Work, () => thing.Upgrade.TimeLeft, "amber")),
        new("Destroy", 32, thing => thing.Destroy.Destroying,
            (sign, thing) => sign.Countdown(bar, () => thing.Destroy.Work, () => thing.Destroy.TimeLeft, "rose")),
        new("Level", 22, thing => IsNamed(thing) && HasLevels(thing), Level),
        new("Info", 34, IsNamed, (sign, thing) => sign.Tag(new(() => Terms.Text(thing.NameTerm)), 0, 0, 300)),
        new("InformerConnection", 66, LacksStreet, StreetBubble),
        new("Quest", 118, thing => QuestOf(thing) != null, QuestBubble),
        new("Build", 68, thing => thing.NewCreated, PlacingKeys),
    ];

    static bool IsNamed(MapObject thing) => thing.Select.Selected && thing.Identifier != "goddess";

    static bool HasLevels(MapObject thing) => thing.Kind is { ShowLevel: true, Upgradeable: true, IsDecoration: false, Levels.Length: > 1 }
        && !(thing.Kind.Broken && (thing.CurrentLevel.Level == 0 || thing.Kind.Levels.Length <= 2));

    static bool LacksStreet(MapObject thing) => thing is { Kind.IsNeedRoadConnect: true, CurrentLevel.Level: > 0, NewCreated: false }
        && thing is { Connect.IsWork: false, Select.Selected: false, IsInClosedLocation: false };

    static void Level(Node sign, MapObject thing) =>
        sign.Edged(new(() => Terms.Text("level_x", thing.CurrentLevel.Level)), 0, 0, 19, 200, Kit.Plum);

    /// <summary>A bubble with the street that is missing.</summary>
    static void StreetBubble(Node sign, MapObject thing)
    {
        var bubble = sign.Put("ui/quest", 0, 32, 0.66f).Node;
        var street = bubble.Put("r_0101", 0, -53, 0.62f).Node;
        Context.Current.Get<Motions>().Play("Popup.Idle", [bubble, street]);
    }

    /// <summary>The quest that the player is at, when it is about this building.</summary>
    static PuzzleQuest? QuestOf(MapObject thing) => thing is { Kind.IsDecoration: false, Select.Selected: false }
        && Context.Current.Find<GameQuestsManager>()?.CurrentQuest is { } quest && quest.InitBuilding == thing.Identifier ? quest : null;

    /// <summary>A star, and how many of the quest's levels are won. It leads to the next one.</summary>
    static void QuestBubble(Node sign, MapObject thing)
    {
        var quest = QuestOf(thing)!;
        var bubble = sign.Put("ui/quest", 0, 56).Node;
        var star = bubble.Put("icon/star", 0, -53, 0.7f).Node;
        bubble.Badge($"{quest.DoneLevelsCount}/{quest.Levels.Count}", 24, -82);
        bubble.Add(new Button(new(-42, -96, 42, 0)));
        bubble.Add(new UISimpleButton { NotFsmAction = Context.Current.Get<GameQuestsManager>().StartFirstPossibleMatch3Level });
        Context.Current.Get<Motions>().Play("Popup.Idle", [bubble, star]);
    }

    /// <summary>Here it shall stand, or not at all.</summary>
    static void PlacingKeys(Node sign, MapObject thing)
    {
        var process = thing.Map.BuildingProcess;
        sign.RoundKey(-44, 0, "close", () => process.Cancel(thing), Tone.Rose);
        var yes = sign.RoundKey(44, 0, "tick", () => process.Confirm(thing), Tone.Green).AttachedButton;
        sign.Add(new Watch(() => yes.interactable = thing.Move.Dropable));
    }
}

static class WorkBar
{
    /// <summary>How far a work is, and how long it still takes.</summary>
    public static void Countdown(this Node on, SKRect box, Func<WorkTime?> work, Func<double> left, string colour) =>
        on.Bar(box, () => work() is { Total: > 0 } time ? 1 - (float)(left() / time.Total) : 1, colour,
            new(() => Misc.GetTime((float)Math.Ceiling(left()))));
}
