namespace SparkVale.MatchGame;

/// <summary>One step of a fall: nothing moves farther than one cell in it.</summary>
public sealed class FallingStep
{
    readonly bool[] isBlocked = new bool[GameFieldController.Rows * GameFieldController.Columns];

    /// <summary>Where something has arrived in the current wave.</summary>
    public List<CellView> Added { get; } = [];

    /// <summary>What the last straight drops have left empty, from the bottom up.</summary>
    public List<CellView> Open { get; } = [];

    /// <summary>The portal exits below which cells are being closed.</summary>
    public List<CellView> Exits { get; } = [];

    /// <summary>A generator has let something in.</summary>
    public bool HasNew { get; set; }

    public bool IsBlocked(CellView cell) => isBlocked[cell.Index];

    /// <summary>Closes a cell for the rest of the step.</summary>
    public void Block(CellView cell) => isBlocked[cell.Index] = true;

    public void Clear()
    {
        Array.Clear(isBlocked);
        Added.Clear();
        HasNew = false;
    }
}
