using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>In the sky behind the board, once the level is won: a rocket for all that still goes off.</summary>
public sealed class Fireworks(LevelScreen level) : Component
{
    static readonly string[] colours = ["red", "blue", "yellow", "green", "white"];

    /// <summary>To the left and right of the board in turn.</summary>
    static readonly Vector2[] places = [new(260, 200), new(1120, 370), new(130, 360), new(990, 80), new(380, 90), new(1200, 110)];

    int count;

    /// <summary>So many rockets visit every place once.</summary>
    public static int Round => places.Length;

    /// <summary>Sends up the rocket of that number, on the motion layers of a node.</summary>
    public static void Light(Node on, int number, float delay = 0) =>
        Context.Current.Get<Motions>().Play("Firework", [Spot.In(on, places[number % Round])], delay, colour: colours[number % colours.Length]);

    protected override void OnCreated()
    {
        Node.Add(new MotionLayers().With(Node.Add(new Node("motions")), "top"));
        level.Began += Answer;
    }

    protected override void OnDestroyed() => level.Began -= Answer;

    void Answer(Cue cue)
    {
        if (level.Game.State == GameState.FinishGame && cue.Preset.StartsWith("ExplosionEffect", StringComparison.Ordinal)) Light(Node, count++);
    }
}
