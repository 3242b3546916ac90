using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>
/// Arrows around the thing in the player's hand, and the cells on which it would stand: green where it may, red where not, and paler where
/// nothing is in its way. A selected thing that cannot be moved stands on golden cells.
/// </summary>
sealed class MovingMarks(MapObjectsController objects)
{
    const float ArrowTime = 0.1f, CellTime = 0.25f, ColourTime = 1;

    /// <summary>How large the arrows are beside a street.</summary>
    const float Small = 0.8f;

    /// <summary>Points of the land around the middle of an arrow that it paints.</summary>
    const float Grip = 75;

    /// <summary>What a free cell loses of its red.</summary>
    const float Paler = 0.6f;

    static readonly SKColor selected = new(0xFF, 0xD0, 0x4A);

    enum Mark { Left, Right, Up, Down, Cell, Frame }

    static readonly string[] marks = ["arrow_left", "arrow_right", "arrow_up", "arrow_down", "cell", "cell-frame"];
    static readonly string[] green = [.. marks.Select(mark => mark + "-green")], red = [.. marks.Select(mark => mark + "-red")];

    MapObject? marked;
    bool isPlaceable;

    /// <summary>From 0 to 1: how far they have appeared, how red they are, and how much time has passed since that began to change.</summary>
    float arrows, cells, refusal, change;

    public void Advance(float seconds)
    {
        if (objects.MovingObject != marked)
        {
            marked = objects.MovingObject;
            arrows = cells = 0;
            isPlaceable = objects.MovingObject is not { Move.Placeable: false };
            (refusal, change) = (isPlaceable ? 0 : 1, 1);
        }
        if (marked == null) return;
        arrows = Math.Min(1, arrows + seconds / ArrowTime);
        if (marked.Move.Placeable != isPlaceable) (isPlaceable, change) = (!isPlaceable, 0);
        change = Math.Min(1, change + seconds / ColourTime);
        refusal += ((isPlaceable ? 0 : 1) - refusal) * Ease.easeInOutQuad(change); // from where it is by now: so most of it comes soon
        // A new thing stands on its cells from the start, any other shows them with its first step away.
        if (cells > 0 || marked.NewCreated || (marked.Move.X, marked.Move.Y) != (marked.X, marked.Y)) cells = Math.Min(1, cells + seconds / CellTime);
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
        var kind = thing.Kind;
        var (x, y) = (thing.Move.X, thing.Move.Y);
        foreach (var step in kind.Footprint)
        {
            float pale = thing.Move.IsFree(x + step.X, y + step.Y) ? Paler * refusal : 0;
            Put(painter, kind.Road ? Mark.Frame : Mark.Cell, x + step.X, y + step.Y, 1, Ease.easeInOutQuad(cells) * (1 - pale));
        }
        float size = (1.06f - 0.06f * MathF.Cos(time * 5.2f)) * (kind.Road ? Small : 1);
        for (var arrow = Mark.Left; arrow <= Mark.Down; arrow++)
        {
            var (cellX, cellY) = CellOf(arrow, thing);
            Put(painter, arrow, cellX, cellY, size, Ease.easeInOutQuad(arrows));
        }
    }

    /// <summary>Whether one of the arrows around the map object in hand lies at a point of the land.</summary>
    public static bool IsOnArrow(MapObject thing, Vector2 at)
    {
        for (var arrow = Mark.Left; arrow <= Mark.Down; arrow++)
            if (CellOf(arrow, thing) is var (x, y) && Vector2.Distance(Ground.OfCell(x, y), at) < Grip) return true;
        return false;
    }

    /// <summary>Whether a point lies in the room around an arrow that belongs to it where nothing else stands.</summary>
    public static bool IsNearArrow(MapObject thing, Vector2 at)
    {
        float more = (thing.Kind.Rows - 1) / 3f, width = (1 + MathF.Floor(more)) * Ground.Unit, height = (0.6f + 0.6f * more) * Ground.Unit;
        for (var arrow = Mark.Left; arrow <= Mark.Down; arrow++)
        {
            var (x, y) = CellOf(arrow, thing);
            var way = Vector2.Abs(at - Ground.OfCell(x, y));
            if (way.X < width / 2 && way.Y < height / 2) return true;
        }
        return false;
    }

    static (float X, float Y) CellOf(Mark arrow, MapObject thing)
    {
        float left = thing.Move.X, bottom = thing.Move.Y, right = left + thing.Kind.Columns - 1, top = bottom + thing.Kind.Rows - 1;
        return arrow switch
        {
            Mark.Left => (left - 1, (bottom + top) / 2),
            Mark.Right => (right + 1, (bottom + top) / 2),
            Mark.Up => ((left + right) / 2, top + 1),
            _ => ((left + right) / 2, bottom - 1),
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
