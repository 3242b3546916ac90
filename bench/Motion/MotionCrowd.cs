/*
 * Measures three costs of a crowd of flights one after another on the same scene: starting them,
 * moving them and drawing them. All flights go from a grid of chips in the world to one goal in
 * the HUD, and Begin starts them anew.
 */
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Bench.Motion;

/// <summary>A hundred flights at once, with as many sparks as there may be: what a frame of that costs the main thread.</summary>
sealed class MotionCrowd : Measurement
{
    const int Flights = 100;

    public override string Name => "motions";
    public override string About => "a hundred flights at once, with their trails";

    public override int Run(string[] args)
    {
        using var errors = new ErrorLog();
        var scene = BareScene.Begin(errors);
        var motions = Context.Current.Get<Motions>();
        using var recording = new Recording();

        var goal = scene.Get(Layer.Hud).Add(new Node("goal", 60, 60));
        // Twelve in a row, 76 apart: number 13 stands at (276, 136), and the ninth row holds the
        // last four.
        Node[] things = [.. Enumerable.Range(0, Flights)
            .Select(i => scene.Get(Layer.World).Add(new Node("chip", 200 + i % 12 * 76, 60 + i / 12 * 76)))];
        foreach (var thing in things) thing.Add(new Sprite("red_0"));

        Time("starting all", () =>
        {
            Begin();
            scene.Advance(1);
        });
        int frame = 0;
        Time("a frame: moving", () =>
        {
            // 240 steps of 1/480 s are half a second, after which all start again, so that the
            // frames measured keep having flights to move.
            if (frame++ % 240 == 0) Begin();
            scene.Advance(1 / 480.0);
        }, 2000);
        // Time does not move here, so the same picture is drawn each time: 2501 calls with the
        // warm-up leave the flights 101 steps, or 0.21 s, after their last start.
        Time("a frame: drawing", () => recording.Draw(scene));
        return 0;

        void Begin()
        {
            foreach (var thing in things)
            {
                // The last flight may still be under way, so it is taken back first.
                Motions.TakeBack(thing);
                motions.Play("FlyEffect-Element", [thing, goal]);
            }
        }
    }
}
