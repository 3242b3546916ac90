using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The chip under the pointer rises and its cell lights up, as long as a click on it would do something.</summary>
/// <param name="pointed">That cell, or null.</param>
/// <param name="find">The node that is seen in a cell.</param>
sealed class Hover(Func<CellView?> pointed, Func<CellView, Node?> find) : Component, IFrame
{
    const float Fade = 0.1f;

    Node? raised;
    Playing? playing;

    public void OnFrame(float seconds)
    {
        var cell = pointed();
        var chip = cell == null ? null : find(cell);
        if (chip == raised) return;
        playing?.Stop(Fade);
        (raised, playing) = (chip, null);
        if (chip != null) playing = Motions.Play("Hover", [chip]);
    }

    protected override void OnDisabled() => playing?.Stop(0);
}
