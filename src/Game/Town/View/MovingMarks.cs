using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>
/// Arrows around the thing in the player's hand, and the cells on which it would stand: green where it may, red where not. A selected
/// thing that cannot be moved stands on golden cells.
/// </summary>
sealed class MovingMarks(MapObjectsController objects)
{
    const float ArrowTime = 0.1f, CellTime = 0.25f, ColourTime = 0.15f;

    /// <summary>Cells from the outermost ones to the arrows, and how large these are beside a street.</summary>
    const float Apart = 1.2f, Small = 0.8f;

    /// <summary>Points of the land around the middle of an arrow in which it takes a press.</summary>
    const float Grip = 75;

    static readonly SKColor selected = new(0xFF, 0xD0, 0x4A);

    enum Mark { Left, Right, Up, Down, Cell, Frame }

    static readonly string[] marks = ["arrow_left", "arrow_right", "arrow_up", "arrow_down", "cell", "cell-frame"];
    static readonly string[] green = [.. marks.Select(mark => mark + "-green")], red = [.. marks.Select(mark => mark + "-red")];

    MapObject? marked;
    float arrows, cells, refusal;

    public void Advance(float seconds)
    {
        if (objects.MovingObject != marked) (marked, arrows, cells, refusal) = (objects.MovingObject, 0, 0, 0);
        if (marked == null) return;
        arrows = Math.Min(1, arrows + seconds / ArrowTime);
        refusal = Math.Clamp(refusal + (marked.Move.Placeable ? -seconds : seconds) / ColourTime, 0, 1);
        if (marked.Move.Moving) cells = Math.Min(1, cells + seconds / CellTime);
    }

    /// <summary>Below all that stands.</summary>
    public void DrawSelection(Painter painter)
    {
        if (objects.SelectedObject is not { Kind.IsDecoration: true } thing || thing == marked) return;
        foreach (var step in thing.Kind.Footprint)
        {
            Put(painter, marks[(int)Mark.Cell], thing.X + step.X, thing.Y + step.Y, 1, selected);
            Put(painter, marks[(int)Mark.Frame], thing.X + step.X, thing.Y + step.Y, 1, SKColors.White);
        }
    }

    /// <summary>Over all that stands, but for the thing in hand.</summary>
    public void Draw(Painter painter, float time)
    {
        if (marked is not { IsAlive: true } thing) return;
        var (kind, x, y) = (thing.Kind, thing.Move.X, thing.Move.Y);
        foreach (var step in kind.Footprint) Put(painter, kind.Road ? Mark.Frame : Mark.Cell, x + step.X, y + step.Y, 1, cells);
        float size = (1.06f - 0.06f * MathF.Cos(time * 5.2f)) * (kind.Road ? Small : 1);
        for (var arrow = Mark.Left; arrow <= Mark.Down; arrow++)
        {
            var (cellX, cellY) = CellOf(arrow, thing);
            Put(painter, arrow, cellX, cellY, size, arrows);
        }
    }

    /// <summary>Whether one of the arrows around the map object in hand lies at a point of the land.</summary>
    public static bool IsOnArrow(MapObject thing, Vector2 at)
    {
        for (var arrow = Mark.Left; arrow <= Mark.Down; arrow++)
            if (CellOf(arrow, thing) is var (x, y) && Vector2.Distance(Ground.OfCell(x, y), at) < Grip) return true;
        return false;
    }

    static (float X, float Y) CellOf(Mark arrow, MapObject thing)
    {
        float left = thing.Move.X, bottom = thing.Move.Y, right = left + thing.Kind.Columns - 1, top = bottom + thing.Kind.Rows - 1;
        return arrow switch
        {
            Mark.Left => (left - Apart, (bottom + top) / 2),
            Mark.Right => (right + Apart, (bottom + top) / 2),
            Mark.Up => ((left + right) / 2, top + Apart),
            _ => ((left + right) / 2, bottom - Apart),
        };
    }

    void Put(Painter painter, Mark mark, float x, float y, float size, float alpha)
    {
        if (refusal < 1) Put(painter, green[(int)mark], x, y, size, SKColors.White.Faded(alpha));
        if (refusal > 0) Put(painter, red[(int)mark], x, y, size, SKColors.White.Faded(alpha * refusal));
    }

    static void Put(Painter painter, string mark, float x, float y, float size, SKColor tint)
    {
        var world = painter.Place;
        painter.Place = Ground.Put(Ground.OfCell(x, y), size) * world;
        painter.Put(mark, tint);
        painter.Place = world;
    }
}
