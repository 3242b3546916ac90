using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using GameState = SparkVale.MatchGame.GameState;

namespace SparkVale.Bench;

/// <summary>
/// A player's round through town and levels, for measurements that look at every frame. Clicks happen inside a frame, as on the
/// desktop, and nothing is drawn or shaped between the frames.
/// </summary>
abstract class Tour : PlayedGame
{
    /// <summary>Seconds that the player thinks before a move.</summary>
    const double Thinking = 0.6;

    static readonly Vector2 middle = new(640, 360);

    Action? input;

    /// <summary>Where the player is.</summary>
    protected string Leg { get; private set; } = "start";

    /// <summary>What a frame of the game is, before it is drawn.</summary>
    protected override void Step(double seconds)
    {
        input?.Invoke();
        input = null;
        base.Step(seconds);
    }

    public void Play(int[] levels)
    {
        Launch();
        Await(() => Game.Hud.IsShown && TouchLocker.IsOpen);
        Leg = "town";
        Pass(10);
        Do(() => Hands.Press(middle));
        for (int frame = 0; frame < 300; frame++) Do(() => Hands.Move(middle + 300 * new Vector2(MathF.Sin(frame / 25f), MathF.Sin(frame / 40f))));
        Do(LetGo);
        foreach (int level in levels)
        {
            (Leg, State.Player.Level) = ("town", level);
            Pass(2);
            Leg = "to the board";
            Do(() => Hands.Click(Game.Hud.PlayKey.Node.WorldPosition));
            Choose("ui_play");
            Leg = "board";
            PlayLevel();
            Leg = "to the town";
            Await(() => Screen == null && TouchLocker.IsOpen);
        }
    }

    void PlayLevel()
    {
        var rules = Screen!.Game;
        for (Await(() => rules.IsReady); rules.IsReady; Await(() => rules.IsReady || rules.State == GameState.FinishGame))
        {
            Pass(Thinking);
            if (rules.TutorialController.CurrentStep is { m_PressToContinue: true })
            {
                Do(() => Hands.Click(middle));
                continue;
            }
            var (from, to, _) = rules.PossibleMatchController.Moves().First(move =>
                rules.TutorialController.IsClickAllowedForCell(move.From) && rules.TutorialController.IsClickAllowedForCell(move.To));
            Do(() => Hands.Click(Screen.Centre(from)));
            Do(() => Hands.Click(Screen.Centre(to)));
        }
        if (!rules.IsLevelWin) Choose("ui_m3_give_up");
        Choose("ui_m3_to_town");
    }

    void Choose(string term)
    {
        Await(() => FindButton(term) != null);
        var at = FindButton(term)!.At;
        Do(() => Hands.Click(at));
    }

    void Do(Action hands)
    {
        input = hands;
        Advance();
    }

    void Await(Func<bool> condition)
    {
        for (double end = Scene.Clock.Now + Patience; !condition(); Advance())
            if (Scene.Clock.Now > end) throw new TimeoutException($"Stuck on the leg \"{Leg}\". {Situation}");
    }
}
