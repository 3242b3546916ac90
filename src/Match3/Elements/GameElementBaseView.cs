namespace SparkVale.MatchGame;

/// <summary>An element as it stands in a cell, and how it takes hits and touches.</summary>
public abstract class GameElementBaseView(GameControllerBase game, GameElementBase model) : BoardView
{
    protected readonly GameControllerBase game = game;

    public GameElementBase ElementModel => model;

    /// <summary>The task that shows its end, for whoever wants to place or replace it.</summary>
    public TaskBase? KillTask { get; protected set; }

    /// <summary>
    /// True: the hit removes it; the caller takes it out of its cell and calls <see cref="Kill"/>. False: it stays, or has done
    /// everything itself, its tasks in the hit's visual state included.
    /// </summary>
    public virtual bool TryKill(KillEnemyParams hit) => model.TryKill();

    /// <summary>Starts its removal and leaves the task in <see cref="KillTask"/>.</summary>
    public abstract void Kill(KillEnemyParams hit);

    /// <summary>Something happened next to it: a match, a bonus star, the hammer.</summary>
    public virtual void Touch(TouchParams touch) { }

    /// <summary>A container covers it, or lets it out again into this cell.</summary>
    public virtual void OnObjectAcquired() { }
    public virtual void OnObjectReleased(CellView cell) { }
}
