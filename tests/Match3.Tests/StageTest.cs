using SparkVale.Adapters;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

/// <summary>A test that is the board's stage itself, and answers when it likes.</summary>
public abstract class StageTest : IBoardStage
{
    /// <summary>What the board has asked for and not stopped.</summary>
    protected List<Cue> Cues { get; } = [];

    void IBoardStage.Add(BoardView view, CellView at, bool isHidden) { }
    void IBoardStage.Remove(BoardView view) { }
    void IBoardStage.Play(Cue cue) => Cues.Add(cue);
    void IBoardStage.Stop(Cue cue) => Cues.Remove(cue);

    /// <param name="board">One row.</param>
    /// <param name="settings">Further lines of the level: goals and letters.</param>
    protected GameController Open(string board, string settings = "goals: 99 blue") => new(new(),
        LevelText.Read($"moves: 20\ncolours: blue\n{settings}\nboard:\n  {board}"), this, new Unseen(), new Unseen(), seed: 1);
}
