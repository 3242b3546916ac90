using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>Arrows around the thing in the player's hand, and the cells on which it would stand: green where it may, red where not.</summary>
sealed class MovingMarks(MapObjectsController objects)
{
    const float ArrowTime = 0.1f, CellTime = 0.25f;

    /// <summary>Through the cells the ground is seen. What lies flat below them must keep its colours, where it may stay.</summary>
    const float CellAlpha = 0.7f, FlatAlpha = 0.1f;

    static readonly string[] marks = ["arrow_left", "arrow_right", "arrow_up", "arrow_down", "cell"];
    static readonly string[] green = [.. marks.Select(mark => mark + "-green")], red = [.. marks.Select(mark => mark + "-red")];

    MapObject? marked;
    float arrows, cells;

    public void Advance(float seconds)
    {
        if (objects.MovingObject != marked) (marked, arrows, cells) = (objects.MovingObject, 0, 0);
        if (marked == null) return;
        arrows = Math.Min(1, arrows + seconds / ArrowTime);
        // The cells show with its first step away.
        if (marked.NewCreated || (marked.Move.X, marked.Move.Y) != (marked.X, marked.Y)) cells = Math.Min(1, cells + seconds / CellTime);
    }

    public void Draw(Painter painter, float time)
    {
        if (marked is not { IsAlive: true } thing) return;
        var (kind, x, y, world) = (thing.Kind, thing.Move.X, thing.Move.Y, painter.Place);
        string[] names = thing.Move.Placeable ? green : red;
        float cell = cells * (kind.IsFlat && thing.Move.Placeable ? FlatAlpha : CellAlpha);
        foreach (var step in kind.Footprint) Put(4, x + step.X, y + step.Y, cell, 1);
        float breath = 1.06f - 0.06f * MathF.Cos(time * 5.2f), middleX = x + (kind.Columns - 1) / 2f, middleY = y + (kind.Rows - 1) / 2f;
        Put(0, x - 1, middleY, arrows, breath);
        Put(1, x + kind.Columns, middleY, arrows, breath);
        Put(2, middleX, y + kind.Rows, arrows, breath);
        Put(3, middleX, y - 1, arrows, breath);
        painter.Place = world;

        void Put(int mark, float cellX, float cellY, float alpha, float size)
        {
            painter.Place = Ground.Put(Ground.OfCell(cellX, cellY), size) * world;
            painter.Put(names[mark], SKColors.White.Faded(alpha));
        }
    }
}
