using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>How a game ended.</summary>
/// <param name="MovesLeft">When the goals were reached.</param>
/// <param name="LongestCascade">The most falls that followed one move.</param>
/// <param name="IsStuck">The board waited for a move, and none was left: the game would hang there.</param>
readonly record struct End(bool IsWon, int MovesMade, int MovesLeft, int Dust, int Shuffles, int LongestCascade, bool IsStuck);

/// <summary>One level played from its first window to its last, with the finger on the board and nothing to look at.</summary>
sealed class Session : IBoardStage
{
    /// <summary>In a level without a limit of moves.</summary>
    const int MostMoves = 500;

    readonly GameController game;
    readonly Unseen owner = new();
    readonly RandomSource random;
    bool wasFall;
    int falls, longestCascade, shuffles;

    public Session(GameFieldDescription level, ulong seed)
    {
        random = new(seed ^ 0xB07);
        game = new(new(), level, this, owner, owner, seed);
        game.Open();
    }

    public GameController Game => game;

    public End Play(Player player, Action<PossibleMove>? onMove = null, int mostMoves = MostMoves)
    {
        bool isStuck = false;
        while (!isStuck && game.IsReady && game.CurrentTurn < mostMoves) isStuck = !Move(player, onMove);
        return new(game.IsLevelWin, game.CurrentTurn, game.TurnsLeftLogic, owner.Result?.GameCurrencyCount ?? 0, shuffles, longestCascade, isStuck);
    }

    /// <summary>False when no move does anything.</summary>
    bool Move(Player player, Action<PossibleMove>? onMove)
    {
        if (game.TutorialController.CurrentStep is { m_PressToContinue: true })
        {
            game.TutorialController.OnFadeClick();
            return true;
        }
        if (game.TutorialController.StepType == TutorialGameStepElementHighlightedObjectType.BombBonus)
        {
            game.BonusController.BombBonus.Activate(); // only to please the lesson
            game.BonusController.Clear();
            return true;
        }
        var moves = Moves(game);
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
                game.SwapElementsController.SelectedCell = move.From;
                game.SwapElementsController.Drag((move.To.Column - move.From.Column) * Far, (move.To.Row - move.From.Row) * Far);
                game.SwapElementsController.SelectedCell = null;
            }
            longestCascade = Math.Max(longestCascade, falls);
            if (game.CurrentTurn == turn) continue;
            onMove?.Invoke(move);
            return true;
        }
        return false;
    }

    /// <summary>Swaps, and super chips that are set off where they are.</summary>
    public static List<PossibleMove> Moves(GameController game)
    {
        var moves = game.PossibleMatchController.Moves();
        foreach (var cell in game.GameFieldController.Cells)
            if (cell.ElementView is SuperElementView && !game.BlockerController.IsCellUnderBlocker(cell)) moves.Add(new(cell, cell));
        var tutorial = game.TutorialController;
        return tutorial.CurrentStep == null ? moves
            : moves.FindAll(move => tutorial.IsClickAllowedForCell(move.From) && tutorial.IsClickAllowedForCell(move.To));
    }

    void IBoardStage.Add(BoardView view, CellView at, bool isHidden) { }
    void IBoardStage.Remove(BoardView view) { }
    void IBoardStage.Stop(Cue cue) { }

    void IBoardStage.Play(Cue cue)
    {
        bool isFall = cue.Preset is "MoveObjectByLineTask" or "Teleport";
        if (isFall && !wasFall && game is { State: GameState.Playing }) falls++;
        wasFall = isFall;
        if (cue.Preset == "HelpTitle") shuffles++;
        InstantStage.Answer(cue);
    }
}
