using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The tray on which the chips lie: its cells, and a border around them that follows every shape and hole.</summary>
/// <param name="isCell">By row and column; rows count upward.</param>
public sealed class Tray(Func<int, int, bool> isCell) : Component, IDrawn
{
    readonly List<(string Name, float X, float Y)> pieces = [.. Cells(isCell), .. Joints(isCell, "border", 15)];
    Picture[]? pictures;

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

    static IEnumerable<(string, float, float)> Cells(Func<int, int, bool> isCell)
    {
        for (int row = 0; row < GameFieldController.Rows; row++)
            for (int column = 0; column < GameFieldController.Columns; column++)
                if (isCell(row, column)) yield return ((row + column) % 2 == 0 ? "cell-light" : "cell-dark", Grid.X(column), Grid.Y(row));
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
