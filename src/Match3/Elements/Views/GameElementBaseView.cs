namespace SparkVale.MatchGame;

/// <summary>An element as it stands in a cell, and how it takes hits and touches.</summary>
public abstract class GameElementBaseView(GameControllerBase game, GameElementBase model) : BoardView
{
    protected readonly GameControllerBase game = game;

    public GameElementBase ElementModel => model;

    public override Look Look => new(Color: model.GetColorForMatch());

    /// <summary>What it has under or inside it. Its picture goes wherever this one goes, until a cue reveals it.</summary>
    public virtual GameElementBaseView? Inner => null;

    /// <summary>How it bursts, and what is heard of it.</summary>
    public virtual string DestroyPreset => "DestroyObjectEffect";
    public virtual string? DestroySound => "DestroyMatchOrOneElement";

    /// <summary>How it flies to a goal, and what is heard there.</summary>
    protected virtual (string Preset, string Sound) Flight => ("FlyEffect-Element", "FlyToTargetSound");

    /// <summary>A lamp has thrown a light star at it; no other lamp will.</summary>
    public bool IsHighlighted { get; set; }

    /// <summary>The task that shows its end, for whoever wants to show something else.</summary>
    public TaskBase? KillTask { get; private set; }

    /// <summary>
    /// True: the hit removes it; the caller takes it out of its cell and calls <see cref="Kill"/>. False: it stays, or has done
    /// everything itself.
    /// </summary>
    public virtual bool TryKill(KillEnemyParams hit) => model.TryKill();

    /// <summary>Its end, after it has left its cell. What an open goal asks for flies there.</summary>
    public virtual void Kill(KillEnemyParams hit)
    {
        LoseLightStar(hit);
        game.GameFieldControllerStats.Destroy(model.StatisticKey);
        KillTask = CreateKillTask(hit.Cell);
        Show(hit, KillTask);
    }

    /// <summary>The light star under it flies to the goal that asks for it.</summary>
    protected void LoseLightStar(KillEnemyParams hit)
    {
        if (IsHighlighted && game.TargetController.FindOpenTarget(nameof(TargetBase.Type.LightStar)) is { } target)
            Show(hit, new FlyToTargetTask(game, null, hit.Cell, "FlyEffect-Element.LightStar", "FlyToTargetSound") { Target = target });
        IsHighlighted = false;
    }

    protected virtual TaskBase CreateKillTask(CellView cell) => game.TargetController.FindOpenTarget(model.StatisticKey) is { } target
        ? new FlyToTargetTask(game, this, cell, Flight.Preset, Flight.Sound) { Target = target }
        : new KillGameElementTask(game, this, cell);

    /// <summary>It cannot be moved this way, and shows it.</summary>
    public void NoPossibilityOfSwap(Direction direction) =>
        game.Stage.Play(new(null, "NoPossibilityOfSwap") { View = this, Way = direction });

    /// <summary>Something happened next to it: a match, a bonus star, the hammer.</summary>
    public virtual void Touch(TouchParams touch) { }

    /// <summary>Ice or sand has covered it.</summary>
    public virtual void OnObjectAcquired() { }

    /// <summary>What covered it is gone.</summary>
    public virtual void OnObjectReleased() { }

    /// <summary>A hit from the side; nothing reaches the carpet.</summary>
    protected void TakeHit(CellView cell)
    {
        var hit = new KillEnemyParams(cell, null);
        if (TryKill(hit)) LeaveCell(hit);
    }

    /// <summary>Ends it without asking.</summary>
    public void LeaveCell(KillEnemyParams hit)
    {
        hit.Cell.ElementView = null;
        Kill(hit);
    }

    /// <summary>Collects a task that shows what a hit has done. When a wave has still to come, it waits for it.</summary>
    protected void Show(KillEnemyParams hit, TaskBase task)
    {
        game.TaskManager.AddTask(task);
        (hit.VisualState ?? hit.Cell.NewestVisualState)?.Add(task);
    }
}
