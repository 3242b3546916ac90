using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.MatchGame;
using GameConfig = SparkVale.Game.Player.GameConfig;

namespace SparkVale.Game;

/// <summary>
/// Plays a copy of the player's game ahead, for nobody to see: from the town to the next level, through it and back, until the town is
/// quiet again. Code is slow the first time that it runs: without this, the first window, suitcase and board would each hold up a frame.
/// </summary>
public static class DressRehearsal
{
    /// <summary>The longest frame in which movement keeps up.</summary>
    const double Frame = 0.1;

    /// <summary>Frames after which it has seen enough, whatever it still waits for, and those between two presses of a key.</summary>
    const int Most = 1000, Pause = 10;

    /// <summary>Moves after which the level is won, however it stands: fewer than any level has.</summary>
    const int Moves = 9;

    /// <summary>For a thread that runs no game. It shares nothing with one, has no window and no sound, and reaches no server.</summary>
    /// <param name="files">With the profile. It is played with, so it must be a copy.</param>
    /// <returns>Whether it came back from a level.</returns>
    public static bool Run(IFiles files, Func<DateTime> wall)
    {
        var game = new Main(new(files, new Terms(Path.Combine(AppContext.BaseDirectory, "terms")), new Log(), wall), new GameSettings());
        bool hasPlayed = false, isBack = false;
        for (int frame = 0; frame < Most; frame++)
        {
            game.Advance(Frame);
            bool mayPress = frame % Pause == 0;
            if (mayPress) game.Scene.Input.Type(Key.Enter); // the green key of a window, and the next words of a dialog
            if (!TouchLocker.IsOpen) continue;
            if (game.Levels.Level is { } level)
            {
                if (isBack) break; // the next one
                hasPlayed = true;
                if (!level.Game.IsReady) continue;
                if (level.Game.CurrentTurn < Moves) Move(level.Game);
                else level.Game.ForceWinMatchGame();
            }
            else if (hasPlayed)
            {
                isBack = true;
                if (game.Features.IsTownQuiet) break;
            }
            else if (mayPress && game.Synchronizer.IsInTown && !DialogsManager.IsAnyWindowActive())
            {
                State.Player.EnergyState.ChangeEnergy(GameConfig.MaxLifeCount, forceDropTimer: false); // the player's own may be used up
                Context.Current.Get<QuestButtonUGUI>().PlayQuests();
            }
        }
        return isBack;
    }

    /// <summary>The first move that there is, and that the level's lesson allows.</summary>
    static void Move(GameController game)
    {
        var lesson = game.TutorialController;
        if (lesson.CurrentStep is { m_PressToContinue: true }) lesson.OnFadeClick();
        foreach (var (from, to) in game.PossibleMatchController.Moves())
        {
            if (!lesson.IsClickAllowedForCell(from) || !lesson.IsClickAllowedForCell(to)) continue;
            game.SwapElementsController.DetectClick(from);
            game.SwapElementsController.DetectClick(to);
            return;
        }
    }
}
