using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>
/// The tray on which the chips lie: its cells, and a border around them that follows every shape. A small hole in its midst is only a pit:
/// with a border it would look like a thing.
/// </summary>
public sealed class Tray : Component, IDrawn
{
    /// <summary>The most cells of a hole that is a pit.</summary>
    const int LargestPit = 4;

    readonly List<(string Name, float X, float Y)> pieces;
    Picture[]? pictures;

    /// <param name="isCell">By row and column; rows count upward.</param>
    public Tray(Func<int, int, bool> isCell)
    {
        bool IsFloor(int row, int column) => isCell(row, column) || IsPit(isCell, row, column);
        pieces = [.. Cells(IsFloor, isCell), .. Joints(IsFloor, "border", 15)];
    }

    public void Draw(Painter painter)
    {
        pictures ??= [.. pieces.Select(piece => painter.Pictures[piece.Name])];
        var place = painter.Place;
        for (int i = 0; i < pictures.Length; i++)
        {
            painter.Place = Matrix3x2.CreateTranslation(pieces[i].X, pieces[i].Y) * place;
            painter.Put(pictures[i]);
        }
    }

    static IEnumerable<(string, float, float)> Cells(Func<int, int, bool> isFloor, Func<int, int, bool> isCell)
    {
        for (int row = 0; row < GameFieldController.Rows; row++)
            for (int column = 0; column < GameFieldController.Columns; column++)
                if (isFloor(row, column))
                    yield return (Name(row, column), Grid.X(column), Grid.Y(row));

        string Name(int row, int column) => !isCell(row, column) ? "cell-pit" : (row + column) % 2 == 0 ? "cell-light" : "cell-dark";
    }

    /// <summary>Whether the hole at that place is small, and has cells all around it.</summary>
    static bool IsPit(Func<int, int, bool> isCell, int row, int column)
    {
        List<(int Row, int Column)> hole = [(row, column)];
        for (int i = 0; i < hole.Count && hole.Count <= LargestPit; i++)
            for (int side = 0; side < 9; side++)
            {
                var next = (Row: hole[i].Row + side / 3 - 1, Column: hole[i].Column + side % 3 - 1);
                if (!Grid.Has(next.Row, next.Column)) return false;
                if (!isCell(next.Row, next.Column) && !hole.Contains(next)) hole.Add(next);
            }
        return hole.Count <= LargestPit;
    }

    /// <summary>
    /// A joint on each corner of the grid that one of these cells touches, named by those around it: 1 above left, 2 above right,
    /// 4 below left, 8 below right.
    /// </summary>
    /// <param name="none">Where these are around it, there is no joint.</param>
    static IEnumerable<(string, float, float)> Joints(Func<int, int, bool> isCell, string name, int none)
    {
        for (int row = 0; row <= GameFieldController.Rows; row++)
            for (int column = 0; column <= GameFieldController.Columns; column++)
                if (Around(isCell, row, column) is var around and > 0 && around != none)
                    yield return ($"{name}-{around:00}", Grid.X(column - 0.5f), Grid.Y(row - 0.5f));
    }

    /// <param name="row">Of the cell above right of the corner.</param>
    public static int Around(Func<int, int, bool> isCell, int row, int column)
    {
        int Is(int row, int column) => Grid.Has(row, column) && isCell(row, column) ? 1 : 0;
        return Is(row, column - 1) | Is(row, column) << 1 | Is(row - 1, column - 1) << 2 | Is(row - 1, column) << 3;
    }
}
