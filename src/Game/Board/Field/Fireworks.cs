using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>In the sky behind the board, once the level is won: a few for the victory, and more for what still goes off.</summary>
public sealed class Fireworks(LevelScreen level) : Component
{
    const int First = 6;
    const float Apart = 0.4f;

    static readonly string[] colours = ["red", "blue", "yellow", "green", "white"];

    /// <summary>To the left and right of the board in turn.</summary>
    static readonly Vector2[] places = [new(120, 300), new(1150, 220), new(200, 150), new(1090, 330), new(60, 220), new(1220, 150)];

    int count;

    protected override void OnCreated()
    {
        Node.Add(new MotionLayers().With(Node.Add(new Node("motions")), "top"));
        level.Began += Answer;
    }

    protected override void OnDestroyed() => level.Began -= Answer;

    void Answer(Cue cue)
    {
        if (cue.Preset == "VictoryInM3")
            for (int i = 0; i < First; i++) Light(i * Apart);
        else if (level.Game.State == GameState.FinishGame && cue.Preset.StartsWith("ExplosionEffect", StringComparison.Ordinal)) Light();
    }

    void Light(float delay = 0)
    {
        var place = Spot.In(Node, places[count % places.Length]);
        Context.Current.Get<Motions>().Play("Firework", [place], delay, colour: colours[count % colours.Length]);
        count++;
    }
}
