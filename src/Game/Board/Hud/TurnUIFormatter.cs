/*
 * Shows the remaining moves through a GainCounter, in red with a warning motion when few are left.
 * Change sorts reports into gains and settings, while OnFrame goes by the number that is shown,
 * which lags behind while a gain flies.
 */
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The moves that are left. The last few are red, and make themselves felt.</summary>
public sealed class TurnUIFormatter(GameController game) : Component, IFrame
{
    const int Few = 5;

    /// <summary>Seconds until the second beat of the heart, which is the last.</summary>
    const float SecondBeat = 1.5f;

    static readonly SKColor warning = new(0xD0, 0x2A, 0x3C);

    readonly GainCounter counter =
        new(new(60, new Ink(Kit.Dark)) { Weight = Weight.Black, Width = 120 }, game.TurnLeftView, "m_TurnPointEffect", gap: 0.05f);
    int oldValue = game.TurnLeftView;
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
        // Compared with the last report, not with what is shown: if 3 stands there, 8 is on its
        // way and 7 comes, 7 is set at once and the flight no longer counts.
        if (moves > oldValue) counter.Gain(moves, flying: $"{moves}");
        else counter.Set(moves);
        oldValue = moves;
    }

    public void OnFrame(float seconds)
    {
        var ink = new Ink(counter.Shown > Few ? Kit.Dark : warning);
        // Assigned only when it differs, as this runs every frame.
        if (counter.Label.Ink != ink) counter.Label.Ink = ink;
        if (isToldFew || counter.Shown > Few || game.IsZeroTurn || !game.IsReady) return;
        isToldFew = true;
        Motions.After(SecondBeat, Motions.Play("Moves-Low", [Node]).PlayOut);
    }
}
