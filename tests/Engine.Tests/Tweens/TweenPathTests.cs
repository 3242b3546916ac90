/*
 * Checks TweenPath, which plays a list of steps on a node, and the reuse of pooled tweens. A step
 * holds up the next one until it ends, unless WaitForEnd is false; it may act on another node or
 * run another path there by name. Paths start by themselves after Wait, or through Play when
 * StartOnAwake is false.
 */
using System.Numerics;
using Step = SparkVale.Engine.TweenPath.Step;
using static SparkVale.Engine.TweenPath.Action;

namespace SparkVale.Engine.Tests.Tweens;

public sealed class TweenPathTests : SceneTest
{
    [Fact]
    public void A_path_plays_its_steps_as_often_as_asked_and_completes_once()
    {
        Node node = Add(), lamp = Add("lamp");
        var other = lamp.Add(new TweenPath(new Step(Scale, 0, new(2, 2))) { PathName = "grow", StartOnAwake = false });
        // One play lasts a second: the turn runs beside the move of 0.5, and the wait adds 0.5.
        // The first step puts the node back to the origin, so that the second play has a way to
        // go.
        var path = node.Add(new TweenPath(
            new(Move, 0), new(Rotate, 0.5f, new(90, 0)) { WaitForEnd = false }, new(Move, 0.5f, new(10, 20)), new(TweenPath.Action.Wait, 0.5f),
            new(Run) { Target = lamp, RunName = other.PathName }, new(Activate) { Target = lamp })
        { PlayCount = 2, StartOnAwake = false });
        int completed = 0;
        path.Play(() => completed++);
        // A call during play is ignored together with its callback.
        path.Play(() => Assert.Fail("It plays already"));

        Advance(0.8f);
        Assert.Equal((new Vector2(10, 20), 90, true), (node.Position, node.Turn, lamp.IsActive));
        Advance(0.5f);
        Assert.Equal((new Vector2(2, 2), false, 0), (lamp.Scale, lamp.IsActive, completed));
        // After 1.3 seconds the second play is 0.3 into its move; had the path ended after one, X
        // would still be 10.
        Assert.InRange(node.Position.X, 1, 9); // the second play
        Advance(3);
        Assert.Equal((1, false), (completed, path.IsPlaying));
    }

    [Fact]
    public void An_endless_path_waits_plays_and_stops_with_its_node()
    {
        var node = Add();
        // A PlayCount of 0 means endless. Each play takes 0.2 seconds, as the scaling of 9 is not
        // waited for.
        var path = node.Add(new TweenPath(new(Scale, 9, new(5, 5)) { WaitForEnd = false }, new(TweenPath.Action.Wait, 0.2f))
        { PlayCount = 0, Wait = 1, TweenTag = "swell" });
        Advance(0.9f);
        Assert.False(path.IsPlaying);
        Advance(2);
        Assert.True(Tween.IsRunning("swell"));
        node.IsActive = false;
        Assert.Empty(RunningTweens);
        // An endless path whose steps take no time would go round for ever within one frame, so
        // Play refuses it.
        Assert.Throws<InvalidOperationException>(() => Add().Add(new TweenPath(new Step(Move, 0)) { PlayCount = 0, StartOnAwake = false }).Play());
    }

    [Fact]
    public void A_tween_from_a_pool_has_forgotten_all_but_its_target()
    {
        var node = Add();
        var pool = new Tween.Pool(poolSize: 1);
        var used = Tween.Move(node, 9);
        used.ToX(50).Loop.Tags("old").OnComplete(() => Assert.Fail("Of its last life")).Start().Stop();
        used.Reset();
        Assert.Equal((true, false), (pool.Put(used), pool.Put(Tween.Move(node, 1))));

        Tween.Base[]? chain = null;
        int count = 0;
        // The maker returns null, so ToY works only if the pool hands out the used tween.
        Tween.Base.AddToArray(ref chain, ref count, pool.Get<Tween.TweenMove>(() => null!).ToY(8));
        Tween.Base.AddToArray(ref chain, ref count, Tween.Scale(null!, 9).ToX(3));
        used.Callback(chain, count);
        // The move still arrives at 8, so the tween given first is spared while others of its kind
        // on the node are stopped. With null none is spared, and the scaling of 9 seconds is gone
        // after 0.6.
        Tween.Stop<Tween.TweenMove>(used, node);
        Tween.Stop<Tween.TweenScale>(null, node);
        Advance(0.6f);
        Assert.Equal((new Vector2(0, 8), Vector2.One), (node.Position, node.Scale));
        Assert.Empty(RunningTweens);
    }
}
