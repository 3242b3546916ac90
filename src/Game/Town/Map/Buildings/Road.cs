namespace SparkVale.TownMap.Buildings;

/// <summary>
/// Streets join by themselves: what a piece shows follows from the pieces and stubs around it, wherever they stand now. A piece in
/// the player's hand joins the others as if it had been put down already.
/// </summary>
public static class Road
{
    const string Prefix = "r_";

    /// <summary>The picture of a piece that joins nothing.</summary>
    public const string Alone = Prefix + "0000";

    /// <summary>The sides of a cell that a street can leave by, and the corners between them; the first counts most.</summary>
    static readonly (int X, int Y)[] sides = [(1, 0), (0, -1), (-1, 0), (0, 1)], corners = [(1, 1), (1, -1), (-1, -1), (-1, 1)];

    static readonly (int X, int Y)[] onwards = [(0, 1), (0, -1), (1, 0), (-1, 0)];

    /// <summary>By the mask of the sides: a corner shows only between two sides that join.</summary>
    static readonly int[] cornersOf = [0, 0, 0, 1, 0, 0, 2, 3, 0, 8, 0, 9, 4, 12, 6, 15];

    static readonly string[,] names = Names();

    /// <summary>The picture of a piece on a cell.</summary>
    public static string PictureAt(Map map, int x, int y)
    {
        int side = Mask(map, x, y, sides);
        return names[side, Mask(map, x, y, corners) & cornersOf[side]];
    }

    static int Mask(Map map, int x, int y, (int X, int Y)[] steps)
    {
        int mask = 0;
        foreach (var step in steps) mask = mask << 1 | (Joins(map, x + step.X, y + step.Y) ? 1 : 0);
        return mask;
    }

    /// <summary>The picture of a stub whose street lies this way.</summary>
    public static string StubTowards((int X, int Y) way) => names[8 >> Array.IndexOf(sides, way), 0];

    /// <summary>A street lies on this cell, or a building has a stub there.</summary>
    static bool Joins(Map map, int x, int y)
    {
        if (LiesOn(map, x, y)) return true;
        if (map.Cells[x, y] is not { IsBrokenNow: false } thing || thing == map.Objects.MovingObject) return false;
        foreach (var stub in thing.Kind.RoadConnections)
            if ((thing.X + stub.X, thing.Y + stub.Y) == (x, y)) return true;
        return false;
    }

    /// <summary>The piece in hand hangs over a cell on which nothing stands.</summary>
    internal static bool HangsFree(MapObject piece)
    {
        var (cells, hand) = (piece.Map.Cells, piece.Move);
        return cells.Plan.Has(hand.X, hand.Y, columns: 1, rows: 1) && (cells[hand.X, hand.Y] is not { } other || other == piece);
    }

    /// <summary>A street lies on this cell, or the one in hand would.</summary>
    internal static bool LiesOn(Map map, int x, int y)
    {
        if (map.Objects.MovingObject is { Kind.Road: true, Move: { Moving: true } hand } carried)
        {
            if ((x, y) == (hand.X, hand.Y) && HangsFree(carried)) return true;
            if (map.Cells[x, y] == carried) return false;
        }
        return map.Cells.IsRoad(x, y);
    }

    static string[,] Names()
    {
        var names = new string[16, 16];
        for (int side = 0; side < 16; side++)
            for (int corner = 0; corner < 16; corner++)
                names[side, corner] = $"{Prefix}{side:b4}{(corner == 0 ? "" : $"_{corner:b4}")}";
        return names;
    }

    /// <summary>
    /// Where the player will want the next piece: straight on from the one before, else from any of its kind, else on any free cell beside it.
    /// </summary>
    public static (int X, int Y)? NextTo(MapObject piece, (int X, int Y)? before = null)
    {
        var cells = piece.Map.Cells;
        foreach (var way in onwards.OrderByDescending(way => before == (piece.X - way.X, piece.Y - way.Y)))
            if (cells[piece.X - way.X, piece.Y - way.Y]?.Identifier == piece.Identifier && IsFree(way)) return (piece.X + way.X, piece.Y + way.Y);
        foreach (var way in onwards)
            if (IsFree((-way.X, -way.Y))) return (piece.X - way.X, piece.Y - way.Y);
        return null;

        bool IsFree((int X, int Y) way) => cells.IsOpen(piece.X + way.X, piece.Y + way.Y) && cells.IsEmpty(piece.X + way.X, piece.Y + way.Y);
    }
}
