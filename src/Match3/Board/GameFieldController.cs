namespace SparkVale.MatchGame;

/// <summary>The board: 9 rows of 12 cells. Row 0 is the lowest, column 0 the left one.</summary>
public sealed class GameFieldController
{
    public const int Rows = GameFieldDescription.Rows, Columns = GameFieldDescription.Columns;

    /// <summary>Row by row.</summary>
    public CellView[] Cells { get; } = new CellView[Rows * Columns];

    public GameFieldController(GameControllerBase game)
    {
        for (int i = 0; i < Cells.Length; i++) Cells[i] = new(game, i / Columns, i % Columns);
    }

    /// <summary>Null outside the board.</summary>
    public CellView? GetCellView(int row, int column) =>
        (uint)row < Rows && (uint)column < Columns ? Cells[row * Columns + column] : null;

    /// <summary>Builds everything that the level's file describes.</summary>
    public void LoadLevel(GameFieldDescription level) { }

    /// <summary>Exchanges what can be shuffled and collects the tasks that show it.</summary>
    /// <param name="isRedrawn">Chips come back in other colours, as changing places has brought no move.</param>
    public void ShuffleField(bool isRedrawn) { }
}
