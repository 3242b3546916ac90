namespace SparkVale.MatchGame;

public enum MarkKind : byte
{
    /// <summary>The preset's progress point: the board may go on while the picture still plays.</summary>
    Progress,

    /// <summary>A wave has reached <see cref="Cue.Cells"/>[index].</summary>
    Cell,

    /// <summary><see cref="Cue.Flying"/>[index] has arrived.</summary>
    Arrived,
}

public readonly record struct Mark(MarkKind Kind, int Index = 0);

/// <summary>Hears the answers to a cue. Answers move pictures on and close batches; they never change the board.</summary>
public interface ICueOwner
{
    void OnMark(Cue cue, Mark mark);
    void OnDone(Cue cue);
}

/// <summary>One wish to the stage: which preset, with whom, where, for how long. Without an owner it is decoration and may be endless.</summary>
public sealed class Cue(ICueOwner? owner, string preset)
{
    public string Preset => preset;
    public string? Sound { get; init; }

    /// <summary>Whom the preset plays with.</summary>
    public BoardView? View { get; init; }

    /// <summary>How <see cref="View"/> looks from now on.</summary>
    public Look? Look { get; init; }

    /// <summary>A picture that comes into sight during this cue, at its end at the latest, wherever it is by then.</summary>
    public BoardView? Reveals { get; init; }

    public CellView? From { get; init; }
    public CellView? To { get; init; }

    /// <summary>From now on <see cref="View"/> stands in the cell <see cref="To"/>.</summary>
    public bool Moves { get; init; }

    public float Delay { get; init; }
    public float Seconds { get; init; }

    /// <summary>Of two that change places, <see cref="View"/> is the one on top.</summary>
    public bool IsOnTop { get; init; }

    /// <summary>Up through a portal, from its exit to its entry.</summary>
    public bool IsBackwards { get; init; }

    /// <summary>Where <see cref="View"/> can't go.</summary>
    public Direction Way { get; init; }

    /// <summary>Which part of <see cref="View"/> was hit.</summary>
    public int Part { get; init; }

    /// <summary>How new sand grows into its cell.</summary>
    public SandAnimationController.AnimationType Growth { get; init; }

    /// <summary>The goal's counter to which something flies.</summary>
    public TargetBase? Target { get; init; }

    /// <summary>Cells that a wave must report, its centre first.</summary>
    public IReadOnlyList<CellView> Cells { get; init; } = [];

    /// <summary>Those of them that light up.</summary>
    public IReadOnlyList<CellView> Lit { get; init; } = [];

    /// <summary>Things that fly; each arrival is a mark.</summary>
    public IReadOnlyList<BoardView> Flying { get; init; } = [];

    public bool IsOver { get; private set; }

    public void Mark(Mark mark)
    {
        if (!IsOver) owner?.OnMark(this, mark);
    }

    /// <summary>Only the first call counts.</summary>
    public void Done()
    {
        if (IsOver) return;
        IsOver = true;
        owner?.OnDone(this);
    }

    /// <summary>Ends it without an answer, with all that is seen of it.</summary>
    internal void Cut(IBoardStage stage)
    {
        IsOver = true;
        stage.Stop(this);
    }
}
