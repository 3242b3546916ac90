using SparkVale.Engine;

namespace SparkVale.TownMap.Buildings;

/// <summary>A peg for those who lay out a town: it shows the last cell over which it was carried, also when it is back at its place.</summary>
public sealed class CoordinatesIndicator(MapObject thing, Town town) : Adorned(thing, town)
{
    const float TextLine = -260, TextSize = 64, TextRoom = 320;

    public string CoordinatesText { get; private set; } = "";

    public override void OnPick() => OnDrag(MapObject.X, MapObject.Y);
    public override void OnDrag(int x, int y) => CoordinatesText = $"{x},{y}";

    protected override void Adorn(Node foot) => foot.Edged(new(() => CoordinatesText), 0, TextLine, TextSize, TextRoom, Kit.Plum);
}
