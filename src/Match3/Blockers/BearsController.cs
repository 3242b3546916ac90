namespace SparkVale.MatchGame;

/// <summary>A bear leaves for its goal as soon as no chain holds it.</summary>
public sealed class BearsController(GameControllerBase game)
{
    /// <summary>True when a bear is on its way.</summary>
    public bool CheckFreeBears()
    {
        if (game.GameFieldControllerStats.GetCountFromStatistic(nameof(ElementType.Bear)) == 0) return false;
        bool isFreed = false;
        foreach (var cell in game.GameFieldController.Cells)
        {
            if (cell.Element is not GameElementBear bear || game.BlockerController.IsCellUnderBlocker(cell)) continue;
            bear.Unlock();
            cell.ElementView!.LeaveCell(new(cell, null));
            isFreed = true;
        }
        return isFreed;
    }
}
