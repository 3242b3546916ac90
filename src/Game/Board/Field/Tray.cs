using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The tray on which the chips lie: its cells, and a border around them that follows every shape.</summary>
public sealed class Tray : Component, IDrawn
{
    /// <summary>Under a cell at the edge lies a copy of this size, so that no backdrop shows in the seam between cell and border.</summary>
    const float Underlay = 1.03f;

    readonly Piece[] pieces;
    Picture[]? pictures;

    /// <param name="isCell">By row and column; rows count upward.</param>
    public Tray(Func<int, int, bool> isCell) => pieces = [.. Holes(isCell), .. Ground(isCell), .. Cells(isCell), .. Joints(isCell, "border", 15)];

    static IEnumerable<(int Row, int Column)> Places =>
        from row in Enumerable.Range(0, GameFieldController.Rows)
        from column in Enumerable.Range(0, GameFieldController.Columns)
        select (row, column);

    public void Draw(Painter painter)
    {
        pictures ??= Array.ConvertAll(pieces, piece => painter.Pictures[piece.Picture]);
        var place = painter.Place;
        for (int i = 0; i < pictures.Length; i++)
        {
            var (_, x, y, size) = pieces[i];
            painter.Place = new Matrix3x2(size, 0, 0, size, x, y) * place;
            painter.Put(pictures[i]);
        }
    }

    /// <summary>Places without a cell in the midst of the board.</summary>
    static IEnumerable<Piece> Holes(Func<int, int, bool> isCell)
    {
        var outside = new HashSet<(int Row, int Column)>();
        var next = new Stack<(int Row, int Column)>([(-1, -1)]);
        while (next.TryPop(out var at))
        {
            bool isNear = at.Row >= -1 && at.Row <= GameFieldController.Rows && at.Column >= -1 && at.Column <= GameFieldController.Columns;
            if (!isNear || Grid.Has(at.Row, at.Column) && isCell(at.Row, at.Column) || !outside.Add(at)) continue;
            foreach (var (up, right) in ((int, int)[])[(1, 0), (-1, 0), (0, 1), (0, -1)]) next.Push((at.Row + up, at.Column + right));
        }
        return Places.Where(at => !isCell(at.Row, at.Column) && !outside.Contains(at))
            .Select(at => new Piece("cell-hole", Grid.X(at.Column), Grid.Y(at.Row)));
    }

    /// <summary>What lies lowest of the cells: the underlay of the cells at the edge.</summary>
    static IEnumerable<Piece> Ground(Func<int, int, bool> isCell)
    {
        foreach (var (row, column) in Places)
        {
            bool isEnclosed = Has(row - 1, column) && Has(row + 1, column) && Has(row, column - 1) && Has(row, column + 1);
            if (isCell(row, column) && !isEnclosed) yield return new("cell-dark", Grid.X(column), Grid.Y(row), Underlay);
        }

        bool Has(int row, int column) => Grid.Has(row, column) && isCell(row, column);
    }

    static IEnumerable<Piece> Cells(Func<int, int, bool> isCell) => Places.Where(at => isCell(at.Row, at.Column))
        .Select(at => new Piece((at.Row + at.Column) % 2 == 0 ? "cell-light" : "cell-dark", Grid.X(at.Column), Grid.Y(at.Row)));

    /// <summary>
    /// A joint on each corner of the grid that one of these cells touches, named by those around it: 1 above left, 2 above right,
    /// 4 below left, 8 below right.
    /// </summary>
    /// <param name="none">Where these are around it, there is no joint.</param>
    static IEnumerable<Piece> Joints(Func<int, int, bool> isCell, string name, int none)
    {
        for (int row = 0; row <= GameFieldController.Rows; row++)
            for (int column = 0; column <= GameFieldController.Columns; column++)
                if (Around(isCell, row, column) is var around and > 0 && around != none)
                    yield return new($"{name}-{around:00}", Grid.X(column - 0.5f), Grid.Y(row - 0.5f));
    }

    /// <param name="row">Of the cell above right of the corner.</param>
    public static int Around(Func<int, int, bool> isCell, int row, int column)
    {
        int Is(int row, int column) => Grid.Has(row, column) && isCell(row, column) ? 1 : 0;
        return Is(row, column - 1) | Is(row, column) << 1 | Is(row - 1, column - 1) << 2 | Is(row - 1, column) << 3;
    }
}
