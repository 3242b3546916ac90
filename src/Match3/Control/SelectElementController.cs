namespace SparkVale.MatchGame;

/// <summary>The frame around the selected cell, and what a super chip would hit. For the eye only.</summary>
public sealed class SelectElementController(GameControllerBase game)
{
    CellView? selected;
    Cue? frame, area;

    /// <summary>False when the cell holds nothing that can be moved.</summary>
    public bool Select(CellView cell)
    {
        if (cell.Element is not { } element || game.BlockerController.IsCellUnderBlocker(cell)
            || !element.CanSelectable && !game.BonusController.SwapBonus.IsActive) return false;
        if (cell == selected) return true;
        Deselect();
        selected = cell;
        game.Stage.Play(frame = new(null, "SelectElement") { To = cell });
        CreateSuperArea(cell);
        return true;
    }

    public void Deselect()
    {
        selected = null;
        Stop(ref frame);
        ClearSuperArea();
    }

    /// <summary>Lights up what the super chip in this cell would hit, and what those that it sets off would.</summary>
    public void CreateSuperArea(CellView cell)
    {
        ClearSuperArea();
        if (cell.ElementView is SuperElementView chip && !game.BlockerController.IsCellUnderBlocker(cell))
            game.Stage.Play(area = new(null, "ExplosionArea") { To = cell, Cells = chip.GetExplosionArea(cell) });
    }

    public void ClearSuperArea() => Stop(ref area);

    void Stop(ref Cue? cue)
    {
        if (cue == null) return;
        cue.Cut();
        game.Stage.Stop(cue);
        cue = null;
    }
}
