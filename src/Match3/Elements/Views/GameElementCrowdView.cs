namespace SparkVale.MatchGame;

/// <summary>Each of the crowd wants to be hit once; then all leave together.</summary>
public sealed class GameElementCrowdView(GameControllerBase game, GameElementCrowd model) : GameElementBaseView(game, model)
{
    DamageTask? spin;

    public bool IsStanding => model.Level == CrowdLevels.Level1;
    public override Look Look => new((int)model.Level);

    bool IsLeaving => model.Level == CrowdLevels.Level_Kill;

    public override bool TryKill(KillEnemyParams hit)
    {
        if (!IsStanding) return false;
        game.GameFieldControllerStats.Destroy(model.StatisticKey);
        model.ChangeCrowdLevel();
        // Counted, not looked for in the cells: one under ice or sand belongs to the crowd too.
        if (game.GameFieldControllerStats.GetCountFromStatistic(GameFieldControllerStatsKeyGenerator.GenerateKey(CrowdLevels.Level1)) > 0)
            Show(hit, spin = new(game, this, hit.Cell, "Crowd.Spin", "changeOk"));
        else
        {
            var crowd = game.GameFieldController.Cells.Where(cell => cell.ElementView is GameElementCrowdView { IsLeaving: false }).ToList();
            foreach (var cell in crowd) ((GameElementCrowdView)cell.ElementView!).Leave();
            Show(hit, new KillCrowdTask(game, crowd));
        }
        return false;
    }

    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);

    /// <summary>Hit with the last of them, it has no time to spin.</summary>
    void Leave()
    {
        model.ChangeCrowdLevel();
        game.GameFieldControllerStats.AddDestroyStat(model.StatisticKey);
        if (spin != null) game.TaskManager.RemoveTask(spin);
    }
}
