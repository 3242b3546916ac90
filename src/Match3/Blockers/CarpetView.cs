using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>Lies under a cell and loses a level whenever what stands on it goes.</summary>
public sealed class CarpetView(GameControllerBase game, CarpetLevels level) : BoardView
{
    CarpetLevels level = level;

    public string StatisticKey => GenerateKey(level);
    public override Look Look => new((int)level);

    /// <summary>Leaves the cell by itself when no level is left. Gives the task that shows it, already collected.</summary>
    public TaskBase TryKill(CellView cell)
    {
        string key = StatisticKey;
        game.GameFieldControllerStats.Destroy(key);
        bool isGone = --level == CarpetLevels.None;
        if (isGone) cell.CarpetView = null;
        else game.GameFieldControllerStats.AddToStatistic(StatisticKey);
        var task = new DamageTask(game, this, cell, level switch
        {
            CarpetLevels.Level2 => "m_carpet2",
            CarpetLevels.Level1 => "m_carpet1",
            _ => "m_carpetKill",
        }, "CarpetLevelDown")
        { IsGone = isGone, TargetKey = isGone ? key : null };
        game.TaskManager.AddTask(task);
        return task;
    }
}
