using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>For laying out the grid of a map object: one step, as a dot in the colour of its type. The game never shows it.</summary>
public sealed class NavCell : Component
{
    const float Width = 60;

    readonly Sprite sprite = new("fx-glow") { Width = Width };

    public MapObjectNavigationGrid.NavCell Step { get; private set; }

    /// <param name="sheet">Lies on the map object's own cell, and holds all its steps.</param>
    public static NavCell Show(Node sheet, MapObjectNavigationGrid.NavCell step)
    {
        var node = sheet.Add(new Node("step") { Position = Ground.OfCell(step.Column / 2f, step.Row / 2f) - Ground.OfCell(0.25f, 0.25f) });
        var shown = node.Add(new NavCell { Step = step });
        node.Add(shown.sprite);
        shown.SetTypeCell(step.Type);
        return shown;
    }

    public void SetTypeCell(CellType type)
    {
        sprite.Tint = type switch
        {
            CellType.Close => SKColors.Red,
            CellType.Open => SKColors.Green,
            CellType.Door => SKColors.Blue,
            CellType.Spawn => SKColors.Yellow,
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
        Step = Step with { Type = type };
    }

    /// <summary>Opens the steps of the other's row, from this one's column to the other's.</summary>
    public void SetLineRow(NavCell other) => Open(step => step.Row == other.Step.Row && IsBetween(step.Column, Step.Column, other.Step.Column));

    /// <summary>Opens the steps of the other's column, from this one's row to the other's.</summary>
    public void SetLineColumn(NavCell other) => Open(step => step.Column == other.Step.Column && IsBetween(step.Row, Step.Row, other.Step.Row));

    public string GetCellInfo() => $"R={Step.Row} , C={Step.Column}";

    void Open(Func<MapObjectNavigationGrid.NavCell, bool> isOnLine)
    {
        foreach (var sibling in Node.Parent!.GetInChildren<NavCell>().Where(sibling => isOnLine(sibling.Step))) sibling.SetTypeCell(CellType.Open);
    }

    static bool IsBetween(int value, int one, int other) => value >= Math.Min(one, other) && value <= Math.Max(one, other);
}
