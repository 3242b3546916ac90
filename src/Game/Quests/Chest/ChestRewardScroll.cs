using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Quests;

/// <summary>The scroll in a puzzle's chest: the building that it stands for, or else the scroll itself, each over its name.</summary>
public sealed class ChestRewardScroll : RewardParams
{
    const float NameSize = 17, NameLine = 70;

    static readonly SKRect building = new(-50, -62, 50, 46);

    /// <param name="kind">Null for a scroll that stands for no building.</param>
    public void SetParam(PuzzleScroll scroll, MapObjectKind? kind, int level)
    {
        if (kind == null) GetIcon().Picture = scroll.Picture;
        else Node.Add(new Node("building")).Add(new MapObjectIcon(kind, level, building));
        string name = kind?.NameTerm ?? scroll.Name;
        if (name == "") return;
        Amount.Say(name).Style = Amount.Style with { Size = NameSize, Lines = 2 };
        Amount.Node.Position = new(0, NameLine);
    }

    /// <summary>Its name goes with it.</summary>
    public override bool Hide(bool hideAmount) => false;
}
