using SparkVale.Engine;
using SparkVale.Game.Board;
using SparkVale.MatchGame;

namespace SparkVale.Quests;

/// <summary>Makes pictograms: the shape of a level's board, very small.</summary>
public static class FieldPictographManager
{
    /// <summary>Null for a level that can't be read or has only holes.</summary>
    /// <param name="size">The room of a whole board. A smaller one is centred in it.</param>
    public static FieldPictograph? GetPictographSprite(string levelName, SKColor cell, SKSize size) =>
        CheckHols(GetFieldMass(TryReadLevel(levelName))) is { Length: > 0 } cells
            ? new(cells, cell, Math.Min(size.Width / GameFieldDescription.Columns, size.Height / GameFieldDescription.Rows)) : null;

    public static GameFieldDescription? TryReadLevel(string levelName) => LevelSource.Peek(levelName);

    /// <summary>The cells that are no holes, by their places in the list. Rows count upward.</summary>
    public static (int Row, int Column)[] GetFieldMass(GameFieldDescription? level) =>
    [
        .. (level?.m_Cells ?? []).Index().Where(cell => !cell.Item.IsHole)
            .Select(cell => (Row: cell.Index / GameFieldDescription.Columns, Column: cell.Index % GameFieldDescription.Columns))
            .Where(place => GameFieldDescription.IsOnBoard(place.Row, place.Column)),
    ];

    /// <summary>Leaves out the empty rows and columns below and to the left.</summary>
    public static (int Row, int Column)[] CheckHols((int Row, int Column)[] cells)
    {
        if (cells.Length == 0) return cells;
        var (row, column) = (cells.Min(cell => cell.Row), cells.Min(cell => cell.Column));
        return Array.ConvertAll(cells, cell => (cell.Row - row, cell.Column - column));
    }
}

/// <summary>A board's cells as small squares in its frame, centred on its node.</summary>
/// <param name="pitch">Points from cell to cell.</param>
public sealed class FieldPictograph((int Row, int Column)[] cells, SKColor color, float pitch) : Component, IDrawn
{
    /// <summary>Points of the squares' frame and its outline.</summary>
    const float Rim = 2.5f, Outline = 1.2f;

    /// <summary>The opacity of every other square, as on a chessboard.</summary>
    const float Paler = 0.72f;

    static readonly SKColor frame = new(0xF2, 0xC6, 0x80), edge = new(0x7A, 0x42, 0x30);

    public int Rows { get; } = cells.Max(cell => cell.Row) + 1;
    public int Columns { get; } = cells.Max(cell => cell.Column) + 1;
    public SKRect Box => SKRect.Create(-Columns * pitch / 2, -Rows * pitch / 2, Columns * pitch, Rows * pitch);

    public void Draw(Painter painter)
    {
        var square = painter.Pictures["ui/square"];
        var rounded = SKRect.Create(square.Width, square.Width);
        var sharp = SKRect.Inflate(rounded, -square.Width / 3, -square.Width / 3);
        foreach (var cell in cells) painter.Slice(square, rounded, Around(cell, Rim + Outline), edge);
        foreach (var cell in cells) painter.Slice(square, rounded, Around(cell, Rim), frame);
        foreach (var cell in cells) painter.Slice(square, sharp, Around(cell, 0), (cell.Row + cell.Column) % 2 == 0 ? color : color.Faded(Paler));
    }

    SKRect Around((int Row, int Column) cell, float beyond) =>
        SKRect.Inflate(SKRect.Create(Box.Left + cell.Column * pitch, Box.Bottom - (cell.Row + 1) * pitch, pitch, pitch), beyond, beyond);
}
