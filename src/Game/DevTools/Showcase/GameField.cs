using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;

namespace SparkVale.Game.DevTools;

/// <summary>The showcase's grid of plain items, without any rules. A cell is empty while its next item is on the way.</summary>
/// <param name="area">The parent of the items, in the board's coordinates.</param>
public sealed class GameField(Node area, RandomSource random)
{
    /// <param name="Y">The row, counted upward.</param>
    public readonly record struct Point(int X, int Y)
    {
        public Vector2 Place => new(Grid.X(X), Grid.Y(Y));

        /// <summary>In cells.</summary>
        public float DistanceTo(Point other) => Vector2.Distance(new(X, Y), new(other.X, other.Y));
    }

    public const int Size = 8, MostPods = 5, MostChests = 7;

    /// <summary>The chance of a pod, and then of a chest, in a hundred.</summary>
    const int Rare = 9;

    /// <summary>Column by column.</summary>
    public static readonly Point[] Points = [.. Enumerable.Range(0, Size * Size).Select(i => new Point(i / Size, i % Size))];

    readonly Dictionary<Point, Node> items = [];

    public static bool IsValidPos(int x, int y) => x is >= 0 and < Size && y is >= 0 and < Size;

    public Node? Item(Point point) => items.GetValueOrDefault(point) is { IsAlive: true } item ? item : null;

    public Node[] Items(params IEnumerable<Point> points) => [.. points.Select(Item).OfType<Node>()];

    public DemoKind? KindAt(Point point) => Item(point)?.Get<SpriteRndSelector>()!.Kind;

    public Point[] GetAllItems(DemoKind kind) => Array.FindAll(Points, point => KindAt(point) == kind);

    /// <summary>The cell as such, for a motion.</summary>
    public Spot GetWorldPosition(Point point) => Spot.In(area, point.Place);

    /// <summary>The item, or else the cell.</summary>
    public Spot Standing(Point point) => Item(point) is { } item ? item : GetWorldPosition(point);

    /// <summary>An item that belongs to no cell; a random gem unless it is told what to be.</summary>
    public Node InstantiateObject(Vector2 place, DemoKind? kind = null)
    {
        var item = area.Add(new Node("item", place.X, place.Y));
        item.Add(new SpriteRndSelector(kind ?? (DemoKind)random.Next(SpriteRndSelector.Gems)));
        return item;
    }

    public void Refill()
    {
        int pods = 0, chests = 0;
        foreach (var point in Points)
            FillObject(point, IsDrawn(ref pods, MostPods) ? DemoKind.Pod : IsDrawn(ref chests, MostChests) ? DemoKind.Chest : null);

        bool IsDrawn(ref int placed, int most) => random.Next(100) < Rare && placed++ < most;
    }

    /// <summary>A new item takes the place of the one that is there.</summary>
    public Node FillObject(Point point, DemoKind? kind = null) => SetSingleObject(InstantiateObject(point.Place, kind), point);

    public void FillObjects(IEnumerable<Point> points)
    {
        foreach (var point in points) FillObject(point);
    }

    /// <summary>The item stands in the cell from now on, and whichever stood there is destroyed. Beyond the grid it belongs to no cell.</summary>
    public Node SetSingleObject(Node item, Point point)
    {
        Take(point)?.Destroy();
        Motions.TakeBack(item);
        (item.Name, item.Position) = ($"Cell [{point.X}, {point.Y}]", point.Place);
        if (IsValidPos(point.X, point.Y)) items[point] = item;
        return item;
    }

    /// <summary>Empties the cell, and leaves its item to the caller.</summary>
    public Node? Take(Point point) => items.Remove(point, out var item) && item.IsAlive ? item : null;

    /// <summary>The first three alike side by side, or else one above the other; none when there is no such run.</summary>
    public Point[] FindThreeInARow()
    {
        foreach (var (x, y) in ((int, int)[])[(1, 0), (0, 1)])
            foreach (var first in Points)
            {
                Point[] run = [first, new(first.X + x, first.Y + y), new(first.X + 2 * x, first.Y + 2 * y)];
                if (KindAt(first) is { } kind && Array.TrueForAll(run, point => KindAt(point) == kind)) return run;
            }
        return [];
    }
}
