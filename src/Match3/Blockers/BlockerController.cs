namespace SparkVale.MatchGame;

/// <summary>Sends hits to cells. A chain on the cell takes them first; a cell is under a blocker exactly when it is chained.</summary>
public sealed class BlockerController(GameControllerBase game)
{
    readonly List<ChainView> chains = [];

    public void Init(IEnumerable<ChainDescription> descriptions)
    {
        foreach (var description in descriptions)
        {
            if (description.m_Level == ChainLevels.None) continue;
            var field = game.GameFieldController;
            var chain = new ChainView(game,
                field.GetCellView(description.m_FirstElementRow, description.m_FirstElementColumn)!,
                field.GetCellView(description.m_SecondElementRow, description.m_SecondElementColumn)!,
                new(description.m_Level));
            chains.Add(chain);
            chain.First.Chains++;
            chain.Second.Chains++;
            game.GameFieldControllerStats.AddToStatistic(chain.StatisticKey);
            game.Stage.Add(chain, chain.First, isHidden: false);
        }
    }

    public bool IsCellUnderBlocker(CellView cell) => cell.Chains > 0;

    /// <summary>The first chain on the cell; there may be more.</summary>
    public ChainView? GetChain(CellView cell)
    {
        if (cell.Chains == 0) return null;
        foreach (var chain in chains)
            if (chain.First == cell || chain.Second == cell) return chain;
        return null;
    }

    /// <summary>
    /// A match or a blast hits all these cells. A chain that ties two of them together is hit once, and what it holds in the other one stays.
    /// </summary>
    public void ChangeBlockersLevels(IReadOnlyList<CellView> cells, bool isSaveVisualStates)
    {
        List<CellView> spared = [];
        for (int i = 0; i < cells.Count; i++)
        {
            if (spared.Contains(cells[i])) continue;
            if (GetChain(cells[i]) is { } chain) spared.Add(chain.GetAnotherCell(cells[i]));
            ChangeBlockersLevels(cells[i], isSaveVisualStates);
        }
    }

    /// <summary>A hit from a match or a blast.</summary>
    public void ChangeBlockersLevels(CellView cell, bool isSaveVisualStates)
    {
        if (!cell.IsHole && !TryHitChain(cell, isSaveVisualStates)) cell.EmptyCell(isSaveVisualStates);
    }

    /// <summary>A hit from the hammer.</summary>
    public void ChangeBlockersLevelsByBomb(CellView cell, bool isSaveVisualStates)
    {
        if (!cell.IsHole && !TryHitChain(cell, isSaveVisualStates)) cell.BombEmptyCell(isSaveVisualStates);
    }

    bool TryHitChain(CellView cell, bool isSaveVisualStates)
    {
        if (GetChain(cell) is not { } chain) return false;
        if (!chain.TryKill(new(cell, isSaveVisualStates ? cell.AddVisualState() : null))) return true;
        chains.Remove(chain);
        chain.First.Chains--;
        chain.Second.Chains--;
        return true;
    }
}
