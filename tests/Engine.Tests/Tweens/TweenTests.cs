/*
 * Checks tweens frame by frame: their start, delay, values, loops, tags, targets, callbacks and
 * reuse. Frames advances the scene by exactly the lengths given, and this matters because a step
 * shows the time reached before it: the first one shows the start value, and the length of a frame
 * takes effect in the next. Telling builds a tween that writes its events into a shared list, so
 * that tests can compare their order.
 */
using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine.Tests.Tweens;

public sealed class TweenTests : SceneTest
{
    readonly List<string> told = [];

    /// <summary>A tween that tells all that happens to it.</summary>
    Tween.Base Telling(string name, float time = 0.1f, float delay = 0) =>
        Tween.Value(time, delay).OnUpdate(value => told.Add($"{name} {value:0.##}"))
        .OnStart(() => told.Add(name + " starts")).OnUpdate(() => told.Add(name + " updated"))
        .OnComplete(() => told.Add(name + " complete")).OnFinal(() => told.Add(name + " final"));

    void Frames(params float[] seconds)
    {
        // One step of the scene for each value, so the number of values is the number of times
        // that a tween can be stepped.
        foreach (float frame in seconds) Scene.Advance(frame);
    }

    [Fact]
    public void Another_node_gives_start_or_end_and_an_angle_may_count_against_the_canvas()
    {
        Node from = Scene.Root.Add(new Node("from", 10, 20)), to = Scene.Root.Add(new Node("to") { Turn = 30 }), node = to.Add(new Node("node"));
        var seen = new List<Vector2>();
        Tween.Move(node, 0.1f, delay: 0.1f).From(from).To(to).OnUpdate(seen.Add).Start();
        // The parent is turned by 30, so 90 against the canvas is 60 for the node itself.
        Tween.Rotate(node, 0.1f).Global.To(90).Start();
        Tween.Rotate(from, 0.1f).To(to).Start();
        // This comes after Start but within the delay of the move. The node still ends at (50,
        // 60), so the end is not fixed when To is called.
        to.Position = new(50, 60);
        Advance(0.5f);
        Assert.Equal((from.Position, to.Position, 60, 30), (seen[0], node.Position, node.Turn, from.Turn));
    }

    [Fact]
    public void Each_step_shows_what_was_reached_before_it_and_the_end_comes_in_order()
    {
        Telling("a").Start();
        Assert.Equal(["a starts"], told);
        Frames(0.05f, 0.06f, 0.05f, 0.05f);
        // The second frame shows 0.5 from the 0.05 before it. The third has 0.11 behind it, which
        // is held at 1. Final is told before complete.
        Assert.Equal(["a starts", "a 0", "a updated", "a 0.5", "a updated", "a 1", "a updated", "a final", "a complete"], told);
    }

    [Fact]
    public void After_a_delay_it_takes_its_start_values_and_moves_only_from_the_next_frame_on()
    {
        var node = Add();
        // The delay of 0.09 ends within the second frame, and the start is taken there, at (4, 7).
        // The third frame shows it and the fourth shows half of the way, 4 + 6 / 2 = 7. Were the
        // 0.01 left over from the delay counted, it would be 7.6.
        Tween.Move(node, 0.1f).ToX(10).Ease(EaseType.linear).Start(0.09f);
        Frames(0.05f);
        node.Position = new(4, 7);
        Frames(0.05f);
        Assert.Equal(new(4, 7), node.Position);
        Frames(0.05f, 0.01f);
        Assert.Equal(new(7, 7), node.Position);
    }

    [Fact]
    public void Only_those_present_when_a_frame_begins_are_stepped_in_it()
    {
        var (stopped, child) = (Telling("stopped"), Telling("child"));
        // It starts before "stopped" and is therefore stepped first. "stopped" never shows a
        // value, and "child" has to wait for the next frame.
        Tween.Value(9).OnUpdate(() =>
        {
            stopped.Stop();
            child.Start();
        }).Start();
        stopped.Start();
        Frames(0.1f);
        Assert.Equal(["stopped starts", "stopped final", "child starts"], told);
    }

    [Fact]
    public void A_tag_stops_one_tween_and_a_target_all_of_them()
    {
        var node = Add();
        string[] names = ["a", "b", "c"];
        foreach (string name in names) Telling(name, 9).Tags("fade", name).Start(node);
        Frames(0.1f);
        told.Clear();

        // Each tag stops the first tween that bears it: "fade" finds a, and "c" finds c. b still
        // bears "fade", so that tag goes on running.
        Tween.Stop("fade", "c");
        Assert.Equal(["a final", "c final"], told);
        Assert.True(Tween.IsRunning("fade"));
        Assert.False(Tween.IsRunning("c"));
        // c has already been stopped, so its tag finds nothing and nothing is told.
        Tween.Stop(node, "c");
        Assert.Equal(2, told.Count);

        Tween.Stop(node);
        Assert.Equal(["a final", "b final", "c final"], told[2..]); // those that have stopped in this frame say so again
        Assert.Empty(RunningTweens);
        Frames(0.1f);
        Assert.False(Tween.IsRunning(node));
    }

    /// <summary>
    /// A pass of 0.1 takes three frames of 0.05, since both its start and its end are shown. Going
    /// back and forth therefore shows the turning value twice, once for each pass.
    /// </summary>
    [Theory]
    [InlineData(Tween.LoopType.loop, "0 0.5 1 0 0.5 1 0")]
    [InlineData(Tween.LoopType.pingpong, "0 0.5 1 1 0.5 0 0")]
    public void Loops_complete_after_each_pass_and_are_final_only_when_stopped(Tween.LoopType type, string values)
    {
        List<float> seen = [];
        int passes = 0, finals = 0;
        var tween = Tween.Value(0.1f).OnUpdate(seen.Add).SetLoop(type).OnComplete(() => passes++).OnFinal(() => finals++).Start();
        Frames([.. Enumerable.Repeat(0.05f, 7)]);
        Assert.Equal(values, string.Join(' ', seen));
        Assert.Equal((2, 0), (passes, finals));
        tween.Stop();
        // Stopping tells final but not complete, so the passes stay at 2.
        Assert.Equal((2, 1), (passes, finals));
    }

    [Fact]
    public void Only_real_time_goes_on_while_the_game_stands_still_and_never_by_more_than_a_tenth()
    {
        int real = 0, scaled = 0;
        Tween.Delay(0.3f, () => real++).RealTime.Start();
        Tween.Delay(0.3f, () => scaled++).Start();
        Scene.Clock.Scale = 0;
        // Each frame counts as 0.1 at most, so these make 0.2 and the next two 0.4, past the 0.3
        // of the delay.
        Frames(2, 2);
        Assert.Equal(0, real);
        Frames(2, 2);
        Assert.Equal((1, 0), (real, scaled));
        Scene.Clock.Scale = 4;
        // The limit applies before the scale: 0.1 × 4 = 0.4 is enough to finish, while a limit on
        // the product would leave 0.1.
        Frames(0.1f);
        Assert.Equal((1, 1), (real, scaled));
    }

    [Fact]
    public void A_move_stops_an_earlier_one_only_on_the_same_axis()
    {
        var node = Add();
        Telling("x", 9).Start();
        var x = Tween.Move(node, 9).ToX(5).Start();
        var y = Tween.Move(node, 9).ToY(5).Start();
        var size = Tween.Scale(node, 9).To(2, 2).Start();
        var later = Tween.Move(node, 9, delay: 0.1f).ToX(9).Start();
        // The later move is still in its delay and stops the earlier one only when that is over.
        Assert.True(x.IsRunning);
        Frames(0.1f, 0.1f);
        Assert.Equal([false, true, true, true], new[] { x, y, size, later }.Select(tween => tween.IsRunning));
    }

    /// <summary>
    /// From 350 to 10 the way leads up through 360, which the remainder turns into 0; the long way
    /// would be at 180 by half.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 0)]
    [InlineData(10, 350, 0)]
    [InlineData(0, 90, 45)]
    public void Turns_go_the_shorter_way(float from, float to, float halfway)
    {
        var node = Add();
        Tween.Rotate(node, 0.1f).From(from).To(to).Start();
        Frames(0.05f, 0.05f);
        Assert.Equal(halfway, node.Turn % 360, 0.01f);
    }

    [Fact]
    public void A_node_that_has_often_turned_round_takes_the_shorter_way_too_while_it_goes_around_a_point()
    {
        var node = Add();
        (node.Position, node.Turn) = (new(10, 0), 700); // 20 degrees short of two rounds
        List<float> seen = [];
        // A turn around a point and a plain turn are of different kinds: the plain one does not
        // stop it, though a second plain one stops the first. Its OnUpdate for the angle is not
        // called.
        var around = Tween.Rotate(node, 9).Around(default, 90);
        around.OnUpdate(_ => Assert.Fail("It has no angle of its own")).Start();
        Tween.Rotate(node, 0.1f).To(0).OnUpdate(seen.Add).Start();
        Frames(0.05f);
        // 700 is the same direction as -20, which is the nearest to 0, so the start is moved there
        // and not left two rounds away.
        Assert.Equal([-20], seen);
        Assert.True(around.IsRunning);
        Tween.Rotate(node, 0.1f).To(50).Start();
        Assert.Single(RunningTweens, tween => tween != around);
    }

    [Fact]
    public void A_tween_that_was_stopped_midway_counts_the_time_that_it_had_run()
    {
        var value = Tween.Value(0.4f).From(10).To(20);
        List<float> seen = [];
        value.OnUpdate(() => seen.Add(value.easevalue)).Ease(new Curve(new(0, 0, Ease.linear), new(1, 1, Ease.linear))).Start();
        Frames(0.1f, 0.1f);
        value.Stop();
        // It goes on with the 0.2 already run. The first frame still shows the start value 10, and
        // the next has 0.3 of 0.4 behind it: 10 + 10 × 0.75 = 17.5.
        value.Start();
        Frames(0.1f, 0.1f, 0.1f);
        Assert.Equal([10, 12.5f, 10, 17.5f, 20], seen);
        // Started with 0, it runs from the beginning again: 10, then 12.5.
        value.Start(0);
        Frames(0.1f, 0.1f);
        Assert.Equal([10, 12.5f], seen[5..]);
        // However often tweens are started, one Tween component serves them.
        Assert.Single(Scene.Root.Find("Tween")!.GetAll<Tween>());
    }

    [Theory]
    [InlineData(0.01f)]
    [InlineData(0.07f)]
    public void Around_a_point_it_comes_to_the_same_place_at_every_frame_rate(float frame)
    {
        var node = Add();
        node.Position = new(10, 0);
        Tween.Rotate(node, 0.5f).Around(default, 90).Start();
        // Both rates run past the 0.5 seconds. Steps of 0.07 do not divide it evenly, so the last
        // must be cut short or the node would go beyond 90 degrees.
        Frames([.. Enumerable.Repeat(frame, 60)]);
        Assert.Equal(0, Vector2.Distance(new(0, 10), node.Position), 0.001f);
        Assert.Equal(90, node.Turn, 0.001f);
    }

    [Fact]
    public void Whoever_waits_gets_an_answer_though_the_target_is_gone_time_is_zero_or_a_callback_fails()
    {
        int answers = 0;
        var node = Add();
        // Three ways to fail the one who waits: this target is destroyed, the next tween takes no
        // time, and the third throws from its callback. Complete has to be told for each, or a
        // caller that waits for it would hang.
        Tween.Move(node, 0.1f).ToX(5).OnComplete(() => answers++).Start();
        Tween.Move(Add(), 0).ToX(5).OnComplete(() => answers++).Start();
        Tween.Value(0.1f).OnUpdate(_ => throw new InvalidOperationException("mine")).OnComplete(() => answers++).Start();
        node.DestroyNow();
        Frames(0, 0, 0.1f, 0.1f, 0.1f);
        Assert.Equal(3, answers);
        // Only the callback may leave errors; the destroyed target must not add one of its own.
        Assert.All(TakeErrors(), error => Assert.Contains("mine", error));
    }

    [Fact]
    public void Whatever_callbacks_start_and_stop_each_running_tween_is_stepped_once_a_frame()
    {
        var random = new RandomSource(5);
        var steps = new int[300];
        // Each tween counts its own steps, and the second callback then stops or starts random
        // others, itself included, while the frame is still being stepped.
        Tween.Base[] all = [.. steps.Select((_, i) => Tween.Value(0.2f).OnUpdate(_ => steps[i]++))];
        foreach (var tween in all)
            tween.OnUpdate(() =>
            {
                if (random.Next(4) == 0) all[random.Next(all.Length)].Stop();
                if (random.Next(4) == 0) all[random.Next(all.Length)].Start();
            }).Start();
        for (int frame = 0; frame < 100; frame++)
        {
            // The counts are for one frame only. A tween stopped and started again in the middle
            // of it must not be stepped twice.
            Array.Clear(steps);
            Frames(0.05f);
            Assert.DoesNotContain(steps, count => count > 1);
            // Starts one from outside the callbacks too, so that the list does not run dry once
            // tweens finish.
            all[random.Next(all.Length)].Start();
        }
    }

    [Fact]
    public void Fades_take_the_missing_end_from_what_is_seen()
    {
        var node = Add();
        node.Alpha = 0.6f;
        // No end is given, so the 0.6 that is visible becomes the end. During the delay the node
        // keeps it, and the start value 0 shows only in the next frame.
        TweenUUI.ImageOpacity(node, 0.1f, delay: 0.05f).From(0).Start();
        Frames(0.05f);
        Assert.Equal(0.6f, node.Alpha);
        Frames(0.05f);
        Assert.Equal(0, node.Alpha);
        Frames(0.05f, 0.05f);
        Assert.Equal(0.6f, node.Alpha, 0.001f);
        TweenUUI.ImageOpacity(node, 0.2f).To(0).Start();
        Frames(0.05f, 0.05f);
        Assert.Equal(0.45f, node.Alpha, 0.001f); // a quarter of the time, a quarter of the way
    }

    [Fact]
    public void A_tween_that_is_reset_forgets_what_it_was_told()
    {
        var node = Add();
        var turn = Tween.Rotate(node, 0.1f).From(10).Around(new(50, 0), 90);
        var value = Tween.Value(0.1f).From(5).To(9);
        turn.OnUpdate(_ => told.Add("turned"));
        // Forgets the start, the way around the point and the callback. The turn below therefore
        // ends at 30, with the node still at the origin and nothing told.
        turn.Reset();
        value.Reset();
        float last = -1;
        // With its 5 and 9 forgotten, the value runs from 0 to 1 again.
        value.OnUpdate(now => last = now).Time(0.1f).Start();
        turn.To(30).Time(0.1f).Start(node, delay: 0.1f);
        Advance(0.5f);
        Assert.Equal((1, 30, Vector2.Zero, 0), (last, node.Turn, node.Position, told.Count));

        var fade = TweenUUI.ImageOpacity(node, 0.1f).From(0).To(0);
        fade.Reset();
        // With neither end given, the fade leaves the node as visible as it was.
        fade.Start();
        Advance(1);
        Assert.Equal(1, node.Alpha);
    }

    [Fact]
    public void A_snapped_move_swings_on_whole_points_until_all_tweens_are_stopped()
    {
        var node = Add();
        List<float> seen = [];
        // X must be whole in each step, and the zero after the first 7 shows the way back. Back
        // and forth has no end, so only StopAll finishes it.
        Tween.Move(node, 0.2f).Snap.From(0, 3.4f).ToX(7).PingPong.OnUpdate(() => seen.Add(node.Position.X)).Start();
        Advance(0.5f);
        Tween.StopAll();
        Assert.Empty(RunningTweens);
        Assert.All(seen, x => Assert.Equal(MathF.Round(x), x));
        Assert.Contains(0, seen.SkipWhile(x => x < 7));
    }

    [Fact]
    public void A_pool_keeps_as_many_as_it_has_room_for()
    {
        var pool = new Tween.Pool<string>(capacity: 1, () => "new");
        // The second is turned away, as there is room for one. The first Get empties the pool, and
        // the next has to make a new string.
        Assert.Equal((true, false, "first", "new"), (pool.Put("first"), pool.Put("second"), pool.Get(), pool.Get()));
    }
}
