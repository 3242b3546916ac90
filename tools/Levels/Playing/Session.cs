using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>One level played from its first window to its last, with the finger on the board and nothing to look at.</summary>
sealed class Session : IBoardStage
{
    /// <summary>In a level without a limit of moves.</summary>
    const int MostMoves = 500;

    readonly GameController game;
    readonly Unseen owner = new();
    readonly RandomSource random;
    bool wasFall;
    int falls;

    public Session(GameFieldDescription level, ulong seed)
    {
        random = new(seed ^ 0xB07);
        game = new(new(), level, this, owner, owner, seed);
        game.Open();
    }

    public GameController Game => game;
    public bool IsWon => game.IsLevelWin;

    public int MovesLeft => game.TurnsLeftLogic;
    public int MovesMade => game.CurrentTurn;
    public int Dust => owner.Result?.GameCurrencyCount ?? 0;
    public int Shuffles { get; private set; }

    /// <summary>The most falls that followed one move.</summary>
    public int LongestCascade { get; private set; }

    /// <summary>The board waits for a move, and none is left: the game would hang there.</summary>
    public bool IsStuck { get; private set; }

    public void Play(Player player, Action<PossibleMatch>? onMove = null)
    {
        while (game.IsReady && game.CurrentTurn < MostMoves)
            if (!Move(player, onMove))
            {
                IsStuck = true;
                return;
            }
    }

    /// <summary>False when no move does anything.</summary>
    bool Move(Player player, Action<PossibleMatch>? onMove)
    {
        if (game.TutorialController.CurrentStep is { m_PressToContinue: true })
        {
            game.TutorialController.OnFadeClick();
            return true;
        }
        var moves = Moves();
        while (moves.Count > 0)
        {
            int best = player.Choose(game, moves, random);
            var move = moves[best];
            moves.RemoveAt(best);
            int turn = game.CurrentTurn;
            falls = 0;
            if (move.From == move.To)
            {
                game.SwapElementsController.DetectClick(move.From);
                game.SwapElementsController.DetectClick(move.From);
            }
            else
            {
                const float Far = 76;
                game.SwapElementsController.Press(move.From);
                game.SwapElementsController.Drag((move.To.Column - move.From.Column) * Far, (move.To.Row - move.From.Row) * Far);
                game.SwapElementsController.Release();
            }
            LongestCascade = Math.Max(LongestCascade, falls);
            if (game.CurrentTurn == turn) continue;
            onMove?.Invoke(move);
            return true;
        }
        return false;
    }

    /// <summary>Swaps, and super chips that are set off where they are.</summary>
    List<PossibleMatch> Moves()
    {
        var moves = game.PossibleMatchController.Moves();
        foreach (var cell in game.GameFieldController.Cells)
            if (cell.ElementView is SuperElementView && !game.BlockerController.IsCellUnderBlocker(cell)) moves.Add(new(cell, cell, 0));
        if (game.TutorialController.CurrentStep == null) return moves;
        return moves.FindAll(move => game.TutorialController.IsClickAllowedForCell(move.From) && game.TutorialController.IsClickAllowedForCell(move.To));
    }

    void IBoardStage.Add(BoardView view, CellView at, bool isHidden) { }
    void IBoardStage.Remove(BoardView view) { }
    void IBoardStage.Stop(Cue cue) { }

    void IBoardStage.Play(Cue cue)
    {
        bool isFall = cue.Preset == "MoveObjectByLineTask";
        if (isFall && !wasFall && game is { State: GameState.Playing }) falls++;
        wasFall = isFall;
        if (cue.Preset == "HelpTitle") Shuffles++;
        InstantStage.Answer(cue);
    }
}
