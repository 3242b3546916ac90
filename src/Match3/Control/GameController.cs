namespace SparkVale.MatchGame;

/// <summary>One level from its file to its result.</summary>
public sealed class GameController(IBoardStage stage, ulong seed) : GameControllerBase(stage, seed)
{
    int turns, bonusTurn;

    public override int TurnsLeftLogic => Math.Max(0, turns + bonusTurn - CurrentTurn);

    public override void AddBonusLogicTurn(int turns) => bonusTurn += turns;

    public void SetupLevelTurns(int turns) => this.turns = turns;
}
