/*
 * Shows the remaining moves through a GainCounter and plays a warning motion when few are left.
 * Change takes each number the game reports: a higher one flies in, any other is set at once.
 * OnFrame then watches the shown number.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The moves that are left. The last few make themselves felt.</summary>
public sealed class MovesCounter(GameController game) : Component, IFrame
{
    const int Few = 5;

    /// <summary>Seconds for two beats of the heart.</summary>
    const float Beating = 2.4f;

    readonly GainCounter counter =
        new(new(60, new Ink(Kit.Dark)) { Weight = Weight.Black, Width = 120 }, game.TurnLeftView, "m_TurnPointEffect", gap: 0.05f);
    bool isToldFew;

    protected override void OnCreated()
    {
        Node.Add(counter);
        game.OnTurnAction += Change;
    }

    protected override void OnDestroyed() => game.OnTurnAction -= Change;

    void Change(int moves)
    {
        isToldFew = false;
        if (moves > counter.Shown) counter.Gain(moves, moves.ToString());
        else counter.Set(moves);
    }

    public void OnFrame(float seconds)
    {
        // Each report of moves clears isToldFew, so 5, 4 and 3 each beat once, not on every frame.
        if (isToldFew || counter.Shown > Few || game.IsZeroTurn || !game.IsReady) return;
        isToldFew = true;
        var motions = Context.Current.Get<Motions>();
        var beat = motions.Play("Moves-Low", [Node]);
        // The closure holds its own beat, so a later one isn't stopped early.
        motions.After(Beating, () => beat.Stop(0.1f));
    }
}
