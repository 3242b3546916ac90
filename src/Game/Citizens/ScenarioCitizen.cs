using System.Numerics;
using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Citizens;

/// <summary>One of the story's people. They talk when clicked, and carry the bubbles of their quest and their wishes.</summary>
public sealed class ScenarioCitizen : Citizen
{
    /// <summary>Points of the land to either side of their feet, and below them, that take a click.</summary>
    const float HalfWidth = 55, Below = 20;

    readonly Town town;

    public CitizenName CharName => Model.Template.Name;
    public ScenarioCitizenTalk Talk { get; }
    public TouchArea Touch { get; }

    /// <summary>The post over their head. It is hidden while they are in a house.</summary>
    public SignPost Popups => town.Signs.Over(Model.Sprite.Node, Height);

    public bool HasDesire => false;
    public bool HasQuestOrDesirePopup => false;

    float Height => Model.Template.PopupsHeight * Ground.Unit;

    public ScenarioCitizen(CitizenTemplate template, Walkways ways, Town town) : base(template, ways)
    {
        this.town = town;
        Talk = Model.Node.Add(new ScenarioCitizenTalk(town, this));
        Touch = Model.Sprite.Node.Add(new CitizenTouch(town, new(-HalfWidth, -Height, HalfWidth, Below)) { Clicked = _ => Talk.OnClick() });
    }

    /// <summary>Leaves the click to a house that hides them, and to a map object that is being placed.</summary>
    sealed class CitizenTouch(Town town, SKRect area) : TouchArea(area)
    {
        public override bool Hits(Vector2 at)
        {
            if (!base.Hits(at)) return false;
            if (town.Touch.ObjectAt(Node.ToWorld(at)) is not { } thing) return true;
            return thing != town.Map.Objects.MovingObject && !(thing.HasDoor && thing.Depth < town.Picture.DepthAt(Node.Parent!.Position));
        }
    }
}
