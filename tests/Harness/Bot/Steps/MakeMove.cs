/*
 * Makes one action on a ready, unlocked board per call, and lessons come before free play. A
 * booster takes two calls: the first clicks its place in the HUD, and a later one, finding it
 * active, clicks a random cell that the lesson allows. Without either, a GoalPlayer or the Loser
 * chooses among the possible moves, and two clicks carry the move out.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Levels;
using SparkVale.MatchGame;
using Highlight = SparkVale.MatchGame.TutorialGameStepElementHighlightedObjectType;

namespace SparkVale.Harness;

/// <summary>One move on the real board, with an eye on the goals. It follows a level's lessons, and uses a booster only for them.</summary>
public sealed class MakeMove : IBotStep
{
    /// <summary>Below the board, where a lesson's shade is all that takes the click.</summary>
    static readonly Vector2 shade = new(640, 690);

    readonly Levels.Player keen = new GoalPlayer(), loser = new Loser();

    public bool Act(PlayerBot bot)
    {
        if (bot.Game.Screen is not { Game: { IsReady: true } level } screen || !TouchLocker.IsOpen) return false;
        var (lesson, hammer) = (level.TutorialController.CurrentStep, level.BonusController.BombBonus);
        if (lesson is { m_PressToContinue: true }) bot.Game.Click(shade);
        else if (hammer.IsActive) Click(Any(hammer.CanTake));
        else if (level.BonusController.SwapBonus.IsActive) Click(Any(cell => cell.Element is GameElementColor));
        else if (lesson?.m_HighlightedObjects?.Where(part => part is Highlight.BombBonus or Highlight.SwapBonus).ToArray() is [var booster, ..])
        {
            var place = screen.Hud.Place(booster)!.Value;
            bot.Game.Click(new Vector2(place.MidX, place.MidY));
        }
        else
        {
            var moves = Session.Moves(level);
            // Choose gives an index into moves; it draws on the bot's seeded random source.
            var (from, to) = moves[(bot.WantsToLose ? loser : keen).Choose(level, moves, bot.Random)];
            Click(from);
            Click(to);
        }
        return true;

        void Click(CellView cell) => bot.Game.Click(screen.Centre(cell));

        CellView Any(Func<CellView, bool> fits)
        {
            CellView[] cells = [.. level.GameFieldController.Cells.Where(fits).Where(level.TutorialController.IsClickAllowedForCell)];
            return cells[bot.Random.Next(cells.Length)];
        }
    }

    sealed class Loser() : Levels.Player("loser")
    {
        protected override Func<PossibleMove, int> LookAtBoard(GameController game) => move =>
        {
            var (matched, _, blasted, _) = Look(game, move);
            // Each matched or blasted cell costs as much as the whole board has cells, so the row
            // only decides between equal counts. With 64 cells, 3 matched from row 5 give 5 - 192
            // = -187, and 4 matched give 5 - 256 = -251.
            return move.From.Row - game.GameFieldController.Cells.Length * (matched.Length + blasted.Count); // high up, little falls
        };
    }
}
