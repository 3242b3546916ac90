namespace SparkVale.MatchGame;

// Elements on their way. The rules have moved them already; here it is seen.

/// <summary>A fall, a slide, or the way out of a generator: one cell.</summary>
/// <param name="from">None for a new element: the generator above lets it out.</param>
public sealed class MoveObjectByLineTask(GameControllerBase game, GameElementBaseView view, CellView? from, CellView to) : TaskBase(game)
{
    const float SecondsPerCell = 0.058f;

    protected internal override void Run() => Show(new(this, "MoveObjectByLineTask")
    {
        Sound = "CellFall",
        View = view,
        From = from,
        To = to,
        Moves = true,
        Seconds = SecondsPerCell,
        Reveals = from == null ? view : null,
    });
}

/// <summary>Down into the entry and out of the exit above its cell; or up into the exit and out of the entry below its cell.</summary>
public sealed class TeleportObjectTask(GameControllerBase game, GameElementBaseView view, CellView from, CellView to, TeleportDirection direction)
    : TaskBase(game)
{
    protected internal override void Run() => Show(new(this, "Teleport")
    {
        View = view,
        From = from,
        To = to,
        Moves = true,
        IsBackwards = direction == TeleportDirection.FromOutToIn,
        Seconds = 2 * 0.029f,
    });
}

/// <summary>One of two elements that change places, or the only one when the other cell is empty.</summary>
/// <param name="isTop">It passes over the other one.</param>
public sealed class SwapGameElementsTask(GameControllerBase game, GameElementBaseView view, CellView from, CellView to, bool isTop) : TaskBase(game)
{
    protected internal override void Run() => Show(new(this, "SwapEffect")
    {
        Sound = isTop ? "SwapGameElementSound" : null,
        View = view,
        From = from,
        To = to,
        Moves = true,
        IsOnTop = isTop,
    });
}

public enum ShakeType { Default, Inert }

/// <summary>An element leans towards the other cell before a swap, or bumps into it after one that was refused.</summary>
public sealed class ShakeGameElementsTask(GameControllerBase game, GameElementBaseView view, CellView from, CellView to, ShakeType type)
    : TaskBase(game)
{
    string Preset => type == ShakeType.Default ? "SwapEffect.m_startMoveSettings" : "SwapEffect.m_endMoveSettings";

    protected internal override void Run() => Show(new(this, Preset)
    {
        View = view,
        From = from,
        To = to,
    });
}

/// <summary>An element of a shuffled board fades out where it was and in where it now stands.</summary>
public sealed class ShuffleElementTask(GameControllerBase game, CellView cell, float delay) : TaskBase(game)
{
    const float FadeSeconds = 0.73f;

    readonly GameElementBaseView? view = cell.ElementView;

    protected internal override void Run() => Show(new(this, "ShuffleElementTask")
    {
        View = view,
        Reveals = view,
        To = cell,
        Moves = view != null,
        Delay = delay,
        Seconds = 2 * FadeSeconds,
    });
}

/// <summary>The turn takes a breath.</summary>
public sealed class PauseTask(GameControllerBase game, float seconds) : TaskBase(game)
{
    protected internal override void Run() => Show(new(this, "WaitTask") { Seconds = seconds });
}

/// <summary>After a while the moves counter shows so many less than are left.</summary>
public sealed class WaitTask(GameControllerBase game, float seconds, int spentTurns) : TaskBase(game)
{
    protected internal override void Run() => Show(new(this, "WaitTask")
    {
        Sound = seconds > 0 ? "CreateSuperCellSound" : null,
        Seconds = seconds,
    });

    public override void OnDone(Cue cue)
    {
        OnTaskCompleted();
        game.DecTurnsTime(spentTurns);
    }
}
