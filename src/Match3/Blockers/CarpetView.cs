using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>Lies under a cell and loses a level whenever what stands on it goes.</summary>
public sealed class CarpetView(GameControllerBase game, CarpetModel model) : BoardView
{
    DamageTask? damage;

    public string StatisticKey => GenerateKey(model.Level);
    public override Look Look => new((int)model.Level);

    /// <summary>Leaves the cell by itself when no level is left. Gives the task that shows it, already collected.</summary>
    public TaskBase TryKill(CellView cell)
    {
        string key = StatisticKey;
        game.GameFieldControllerStats.Destroy(key);
        model.DowngradeCarpetLevel();
        bool isGone = model.Level == CarpetLevels.None;
        if (isGone) cell.CarpetView = null;
        else game.GameFieldControllerStats.AddToStatistic(StatisticKey);
        damage?.GiveWay();
        damage = new(game, this, cell, model.Level switch
        {
            CarpetLevels.Level2 => "m_carpet2",
            CarpetLevels.Level1 => "m_carpet1",
            _ => "m_carpetKill",
        }, "CarpetLevelDown")
        { IsGone = isGone, TargetKey = isGone ? key : null };
        game.TaskManager.AddTask(damage);
        return damage;
    }
}
