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

    public static GameFieldDescription? TryReadLevel(string levelName) => LevelSource.Exists(levelName) ? LevelSource.Load(levelName) : null;

    /// <summary>The cells that are no holes. Rows count upward.</summary>
    public static (int Row, int Column)[] GetFieldMass(GameFieldDescription? level) =>
    [
        .. (level?.m_Cells ?? []).Where(cell => !cell.IsHole && GameFieldDescription.IsOnBoard(cell.m_row, cell.m_column))
            .Select(cell => (cell.m_row, cell.m_column)),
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
public sealed class FieldPictograph((int Row, int Column)[] cells, SKColor color, float pitch) : Component, IDrawn, IPainted
{
    /// <summary>The share of the pitch that stays free on each side of a square, and the points of their frame and its outline.</summary>
    const float Gap = 0.04f, Rim = 2.5f, Outline = 1.2f;

    static readonly SKColor frame = new(0xF2, 0xC6, 0x80), edge = new(0x7A, 0x42, 0x30);

    readonly SKPaint paint = new() { IsAntialias = true };

    public int Rows { get; } = cells.Max(cell => cell.Row) + 1;
    public int Columns { get; } = cells.Max(cell => cell.Column) + 1;
    public SKRect Box => SKRect.Create(-Columns * pitch / 2, -Rows * pitch / 2, Columns * pitch, Rows * pitch);

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        Squares(edge, beyond: Rim + Outline);
        Squares(frame, beyond: Rim);
        Squares(color, beyond: -Gap * pitch);

        void Squares(SKColor tint, float beyond)
        {
            paint.Color = tint.Faded(alpha);
            foreach (var (row, column) in cells)
            {
                var square = SKRect.Create(Box.Left + column * pitch, Box.Bottom - (row + 1) * pitch, pitch, pitch);
                canvas.DrawRoundRect(SKRect.Inflate(square, beyond, beyond), Math.Max(0, beyond), Math.Max(0, beyond), paint);
            }
        }
    }

    protected override void OnDestroyed() => paint.Dispose();
}
