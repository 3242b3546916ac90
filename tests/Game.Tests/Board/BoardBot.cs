using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests.Board;

/// <summary>Plays a level to its end as a player would: with the hand, on the real screen. It notes how long it had to wait.</summary>
public sealed class BoardBot(PlayedLevel level)
{
    /// <summary>Seconds after which a wait is told with what was waited for.</summary>
    const double Long = 3;

    readonly GameController game = level.Game;

    /// <summary>Real seconds from each move to the next.</summary>
    public List<double> Waits { get; } = [];

    public List<string> LongWaits { get; } = [];

    /// <summary>Until the level is won or out of moves, and its last window stands there.</summary>
    public void Play()
    {
        while (game.IsReady)
        {
            if (game.TutorialController.CurrentStep is { m_PressToContinue: true })
            {
                level.Scene.Input.Click(new(640, 690));
                level.Pass(PlayedLevel.Frame);
                continue;
            }
            int turn = game.CurrentTurn;
            Move();
            Wait($"move {turn + 1}", () => game.IsReady || game.State == GameState.FinishGame);
            if (game.CurrentTurn == turn && game.IsReady) throw new InvalidOperationException($"Move {turn + 1} has changed nothing");
        }
        if (game.IsLevelWin) Wait("the finale", () => DialogsManager.IsWindowActive("M3RewardGameWindow"), isMove: false);
        else level.PassUntil(() => DialogsManager.IsWindowActive("M3GameLostWindow"));
    }

    void Move()
    {
        var allowed = game.PossibleMatchController.Moves().FindAll(move =>
            game.TutorialController.IsClickAllowedForCell(move.From) && game.TutorialController.IsClickAllowedForCell(move.To));
        var (from, to, _) = allowed.MaxBy(move => move.Priority);
        if (game.CurrentTurn % 2 == 0)
        {
            level.Drag(from, (to.Column - from.Column) * 60, (from.Row - to.Row) * 60);
            level.LetGo();
        }
        else
        {
            level.Click(from);
            level.Click(to);
        }
    }

    void Wait(string what, Func<bool> condition, bool isMove = true)
    {
        var seen = new List<string>();
        void See(Cue cue) => seen.Add(cue.Preset);
        level.Screen.Began += See;
        double seconds = level.PassUntil(condition);
        level.Screen.Began -= See;
        if (isMove) Waits.Add(seconds);
        if (seconds > Long) LongWaits.Add($"{seconds:0.0} s for {what}: {string.Join(", ", seen.CountBy(name => name).Select(pair => $"{pair.Value} {pair.Key}"))}");
    }
}
