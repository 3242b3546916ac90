/*
 * Holds the two tied cells and the chain's level, and turns each hit into a lost level, a change
 * in the statistics and a damage task. TryKill does not untie the cells: when it returns true,
 * BlockerController drops the chain and lowers the count on both.
 */
using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>Ties two cells together: what stands in them cannot move, and no hit reaches it.</summary>
public sealed class ChainView(GameControllerBase game, CellView first, CellView second, ChainModel model) : BoardView
{
    /// <summary>
    /// The latest hit's task, kept so that the next hit can make it give way before its own is
    /// queued.
    /// </summary>
    DamageTask? damage;

    public CellView First => first;
    public CellView Second => second;
    public string StatisticKey => GenerateKey(model.Level);
    public override Look Look => new((int)model.Level);

    public CellView GetAnotherCell(CellView cell) => cell == first ? second : first;

    /// <summary>True when the chain breaks.</summary>
    public bool TryKill(KillEnemyParams hit)
    {
        // The key comes from the level, so the old one is struck off before the downgrade and the
        // new one added after it.
        game.GameFieldControllerStats.Destroy(StatisticKey);
        model.DowngradeChainLevel();
        bool isGone = model.Level == ChainLevels.None;
        if (!isGone) game.GameFieldControllerStats.AddToStatistic(StatisticKey);
        damage?.GiveWay();
        damage = isGone
            ? new DamageTask(game, this, hit.Cell, BreakPreset, "DestroyChain") { IsGone = true }
            : new DamageTask(game, this, hit.Cell, "ChainView.Shake", "AnimateChain");
        game.TaskManager.AddTask(damage);
        hit.VisualState?.Add(damage);
        return isGone;
    }

    /// <summary>The player has tried to move what it holds.</summary>
    public void PlayShakeAnimation() => game.Stage.Play(new(null, "ChainView.Shake") { Sound = "AnimateChain", View = this });

    /// <summary>
    /// Rows and columns are compared by sign: from row 2, column 3 to row 3, column 4 gives (1, 1),
    /// equal signs and the right skew; to row 3, column 2 gives (1, -1) and the left.
    /// </summary>
    string BreakPreset => (Math.Sign(second.Row - first.Row), Math.Sign(second.Column - first.Column)) switch
    {
        (_, 0) => "m_chainVerticalBreakEffect",
        (0, _) => "m_chainHorizontalBreakEffect",
        var (up, right) => up == right ? "m_chainSkewRightBreakEffect" : "m_chainSkewLeftBreakEffect",
    };
}
