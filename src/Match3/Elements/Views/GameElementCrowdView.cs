namespace SparkVale.MatchGame;

/// <summary>Each of the crowd wants to be hit once; then all leave together.</summary>
public sealed class GameElementCrowdView(GameControllerBase game, GameElementCrowd model) : GameElementBaseView(game, model)
{
    public bool IsStanding => model.Level == CrowdLevels.Level1;
    public override Look Look => new((int)model.Level);

    public override bool TryKill(KillEnemyParams hit)
    {
        if (!IsStanding) return false;
        game.GameFieldControllerStats.Destroy(model.StatisticKey);
        model.ChangeCrowdLevel();
        var crowd = game.GameFieldController.Cells.Where(cell => cell.ElementView is GameElementCrowdView).ToList();
        if (crowd.Exists(cell => cell.ElementView is GameElementCrowdView { IsStanding: true }))
            Show(hit, new DamageTask(game, this, hit.Cell, "Crowd.Spin", "changeOk"));
        else Show(hit, new KillCrowdTask(game, crowd));
        return false;
    }

    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);
}
