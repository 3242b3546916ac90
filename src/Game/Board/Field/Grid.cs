using System.Numerics;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Where cells lie on the board. Their rows count upward, points downward: they are turned here alone.</summary>
public static class Grid
{
    /// <summary>The distance from cell to cell.</summary>
    public const float Pitch = 76;

    public static readonly Vector2 Middle = new Vector2(GameFieldController.Columns, GameFieldController.Rows) * Pitch / 2;

    public static float X(float column) => (column + 0.5f) * Pitch;
    public static float Y(float row) => (GameFieldController.Rows - row - 0.5f) * Pitch;

    public static Vector2 Of(CellView cell) => new(X(cell.Column), Y(cell.Row));

    public static bool Has(int row, int column) => row is >= 0 and < GameFieldController.Rows && column is >= 0 and < GameFieldController.Columns;

    /// <summary>The row and column at a point; they may lie outside the board.</summary>
    public static (int Row, int Column) At(Vector2 point) =>
        (GameFieldController.Rows - 1 - (int)MathF.Floor(point.Y / Pitch), (int)MathF.Floor(point.X / Pitch));
}
