/*
 * Times two things on one bare scene with a thousand nodes: starting a tween for every index, and
 * advancing a frame while they run. The order matters, because the frames are measured with the
 * tweens that the last start left behind.
 */
using SparkVale.Engine;

namespace SparkVale.Bench;

/// <summary>A thousand tweens of all kinds at once: more than any screen needs.</summary>
sealed class TweenCrowd : Measurement
{
    const int Crowd = 1000;

    public override string Name => "tweens";
    public override string About => $"a frame with {Crowd} running tweens, and their starts";

    public override int Run(string[] args)
    {
        var scene = BareScene.Begin();
        Node[] things = [.. Enumerable.Range(0, Crowd).Select(_ => scene.Root.Add(new Node()))];
        float sum = 0;
        Time("starting all", () =>
        {
            // Clears the crowd of the pass before; otherwise the tweens would pile up from pass to
            // pass.
            Tween.StopAll();
            scene.Advance(0);
            for (int i = 0; i < Crowd; i++) Make(i).PingPong.Start();
        }, 50);
        Time("a frame", () => scene.Advance(1 / 60.0), 2000);
        return 0;

        // A quarter of the crowd is of each kind; index 5 leaves 1 and is scaled.
        Tween.Base Make(int i) => (i % 4) switch
        {
            0 => Tween.Move(things[i], 1).To(100, 50),
            1 => Tween.Scale(things[i], 1).To(2, 2),
            2 => Tween.Rotate(things[i], 1).To(90),
            _ => Tween.Value(1).OnUpdate(value => sum += value),
        };
    }
}
