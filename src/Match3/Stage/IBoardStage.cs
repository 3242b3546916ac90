namespace SparkVale.MatchGame;

/// <summary>Where the board is seen. The board decides, the stage shows, and the board never reads anything back from it.</summary>
public interface IBoardStage
{
    /// <summary>A new thing belongs to this cell. A hidden one comes into sight through <see cref="Cue.Reveals"/>.</summary>
    void Add(BoardView view, CellView at, bool isHidden);

    void Remove(BoardView view);

    /// <summary>
    /// Starts the cue. It may answer inside this call, later, or partly both, and an answer may bring further calls.
    /// </summary>
    void Play(Cue cue);

    /// <summary>Ends the cue's picture. A stopped cue is never answered.</summary>
    void Stop(Cue cue);
}

/// <summary>Answers every cue inside <see cref="Play"/> and shows nothing: for bots, tests and tools.</summary>
public sealed class InstantStage : IBoardStage
{
    public void Add(BoardView view, CellView at, bool isHidden) { }
    public void Remove(BoardView view) { }
    public void Stop(Cue cue) { }

    public void Play(Cue cue) => Answer(cue);

    /// <summary>All that a stage can answer, in the order of things.</summary>
    public static void Answer(Cue cue)
    {
        for (int i = 0; i < cue.Cells.Count; i++) cue.Mark(new(MarkKind.Cell, i));
        for (int i = 0; i < cue.Flying.Count; i++) cue.Mark(new(MarkKind.Arrived, i));
        cue.Done();
    }
}
