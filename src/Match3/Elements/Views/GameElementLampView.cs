using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>Each hit makes it brighter. Full, it waits for the end of the cascade, throws its light stars and begins anew.</summary>
public sealed class GameElementLampView(GameControllerBase game, GameElementLamp model) : GameElementBaseView(game, model)
{
    static readonly int countLevels = Enum.GetValues<LampGrades>().Length;

    /// <summary>Hits that came while it waited; they count after the throw.</summary>
    int savedHits;

    UpgradeLampTask? lastUpgrade;

    public bool IsNeedFlySuns => model.CurrentGrade == GameElementLamp.MaxLampGrade;
    public bool IsNeedUpdate => savedHits > 0;
    public override Look Look => new((int)model.CurrentGrade);

    public override bool TryKill(KillEnemyParams hit)
    {
        if (IsNeedFlySuns)
        {
            savedHits++;
            Show(hit, new DamageTask(game, this, hit.Cell, "m_automatchTouchEffect", sound: null) { IsAwaited = false });
        }
        else Upgrade(hit);
        return false;
    }

    public override void Touch(TouchParams touch) => TakeHit(touch.Cell);

    /// <summary>Throws up to so many stars at elements that no lamp has chosen yet.</summary>
    public void LightUpField(CellView cell, int count)
    {
        var free = game.GameFieldController.Cells.Select(target => target.ElementView).OfType<GameElementBaseView>()
            .Where(view => !view.IsHighlighted && view.ElementModel.CanFlySunToElement).ToList();
        if (free.Count == 0)
        {
            // No fault: on a small board no chip may be left for a lamp.
            Log.Error("There is no place to shoot, it is necessary to give to the game designers");
            Upgrade(new(cell, null));
            return;
        }
        var targets = new List<GameElementBaseView>();
        for (int i = Math.Min(count, free.Count); i > 0; i--)
        {
            var target = free[game.Random.Next(free.Count)];
            free.Remove(target);
            target.IsHighlighted = true;
            targets.Add(target);
        }
        model.ResetModel();
        game.TaskManager.AddTask(new MoveObjectFromLampTask(game, this, cell, targets));
    }

    /// <summary>As many as it has grades. One that finds the lamp full again is saved anew.</summary>
    public void TakeSavedHits(CellView cell)
    {
        for (int i = Math.Min(savedHits, countLevels); i > 0; i--) TryKill(new(cell, null));
    }

    void Upgrade(KillEnemyParams hit)
    {
        model.Upgrade();
        if (IsNeedUpdate && model.CurrentGrade != GameElementLamp.MinLampGrade) savedHits--;
        Show(hit, lastUpgrade = new(game, this, hit.Cell, IsNeedFlySuns ? "Lamp.Lvl3Charge" : "Lamp.LevelUp", lastUpgrade));
    }
}
