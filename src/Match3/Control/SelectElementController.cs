namespace SparkVale.MatchGame;

/// <summary>The frame around the selected cell, and what a super chip would hit. For the eye only.</summary>
public sealed class SelectElementController(GameControllerBase game)
{
    CellView? selected;
    Cue? frame, area;

    /// <summary>Whether the cell holds something that can be moved.</summary>
    public bool IsCanSelect(CellView cell) => cell.Element is { } element && !game.BlockerController.IsCellUnderBlocker(cell)
        && (element.CanSelectable || game.BonusController.SwapBonus.IsActive);

    public void Select(CellView cell)
    {
        if (cell == selected || !IsCanSelect(cell)) return;
        Deselect();
        selected = cell;
        CreateSuperArea(cell);
        game.Stage.Play(frame = new(null, "SelectElement") { To = cell });
    }

    public void Deselect()
    {
        if (selected == null) return;
        ClearSuperArea(selected);
        selected = null;
        Stop(ref frame);
    }

    /// <summary>Lights up what the super chip in this cell would hit, and what those that it sets off would.</summary>
    public void CreateSuperArea(CellView cell)
    {
        if (area?.To == cell || cell.ElementView is not SuperElementView chip || game.BlockerController.IsCellUnderBlocker(cell)) return;
        ForceClear();
        game.Stage.Play(area = new(null, "ExplosionArea") { To = cell, Cells = chip.GetExplosionArea(cell) });
    }

    /// <summary>There is one such area at a time, and any super chip ends it.</summary>
    public void ClearSuperArea(CellView cell)
    {
        if (cell.ElementView is SuperElementView) ForceClear();
    }

    /// <summary>Whatever lights up goes dark.</summary>
    public void ForceClear() => Stop(ref area);

    void Stop(ref Cue? cue)
    {
        cue?.Cut(game.Stage);
        cue = null;
    }
}
