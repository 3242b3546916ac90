/*
 * Checks how routines wait, stop and fail, and above all that they give back what they hold. Most
 * scripts are built with Holding, which takes a token and writes to told when it is done and when
 * the token is released, so the order in told shows the order of unwinding. Holds.All lists what
 * is still held and must be empty once all has stopped.
 */
namespace SparkVale.Engine.Tests.Scripts;

public sealed class RoutineTests : SceneTest
{
    sealed class Owner : Component;
    sealed class EmptyWindow : GameWindow;

    readonly Owner owner;
    readonly List<string> told = [];
    readonly Hold hold = new("test");

    public RoutineTests() => owner = Add().Add(new Owner());

    Routine Start(IEnumerable<Wait> steps, Action? rescue = null) => Scene.Routines.Start(owner, steps, rescue);

    /// <summary>Holds a token while it waits; tells when it gets past the waits, and when the token is given back.</summary>
    IEnumerable<Wait> Holding(string name, params Wait[] waits)
    {
        // The using block gives the token back when the steps run out, and also when the routine
        // is stopped at a yield. In that second case done is not told.
        using var token = hold.Take(name, released: () => told.Add($"{name} released"));
        foreach (var wait in waits) yield return wait;
        told.Add($"{name} done");
    }

    static Wait Forever => Wait.Until(() => false);
    /// <summary>
    /// Throws when the wait is begun, inside the routine's own step.
    /// </summary>
    static Wait Broken => Wait.Answer(_ => throw new InvalidOperationException("broken"));

    [Fact]
    public void Waits_that_are_over_cost_no_frame()
    {
        // No frame is run here: the waits are over when asked, so parent and child finish within
        // Start.
        var routine = Start(Holding("parent", Wait.Until(() => true), Wait.Answer(done => done()), Wait.Run(Holding("child"))));
        Assert.False(routine.IsRunning);
        Assert.Equal(["child done", "child released", "parent done", "parent released"], told);
    }

    [Fact]
    public void A_routine_waits_for_an_answer_a_tween_and_a_window()
    {
        DialogsManager.Register<EmptyWindow>("EmptyWindow");
        var window = DialogsManager.Get<EmptyWindow>();
        window.Show();
        Action? answer = null;
        var routine = Start(Holding("script", Wait.Answer(done => answer = done), Wait.For(Tween.Value(2).Start()), Wait.Closed(window)));
        // Start has already run the first step, so answer is set when this array is built. The
        // half second before each call shows that the routine is really held by that wait.
        foreach (var next in new[] { answer!, () => Advance(2), window.Hide })
        {
            Advance(0.5f);
            Assert.True(routine.IsRunning);
            next();
        }
        WaitUntil(() => !routine.IsRunning);
        Assert.False(window.IsOpen);
        Assert.Empty(Holds.All);
    }

    [Fact]
    public void Stopping_a_parent_stops_its_children_from_the_inside_out()
    {
        var beside = Start(Holding("beside", Forever));
        var parent = Start(Holding("parent", Wait.Run(Holding("child", Wait.For(beside)))), rescue: () => told.Add("rescued"));
        Advance(0.1f);
        Assert.Equal(["test: beside", "test: parent", "test: child"], Holds.All);
        // The child waits for beside, so beside is stopped too and gives back first, though it was
        // started on its own. A stop is no failure, so the rescue is not called.
        parent.Stop();
        Assert.Equal(["beside released", "child released", "parent released"], told);
        Assert.Empty(Holds.All);
    }

    [Fact]
    public void On_a_disabled_owner_a_routine_takes_one_step()
    {
        owner.IsEnabled = false;
        var routine = Start(Holding("script", Forever));
        Assert.True(routine.IsRunning);
        Advance(0.1f);
        Assert.Equal((false, "script released"), (routine.IsRunning, told.Single()));
    }

    /// <summary>
    /// With 0 frames the stop comes while Start is still running, with 2 in a later frame. The
    /// child then either ends or asks for one more wait, which must not be begun.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(2, false)]
    [InlineData(2, true)]
    public void A_routine_stopped_from_inside_its_own_step_gives_back_also_what_it_takes_afterwards(int frames, bool endsThere)
    {
        var routine = Start(Holding("parent", Wait.Run(Child())));
        Advance(0.1f);
        Assert.False(routine.IsRunning);
        Assert.Equal(["parent released"], told);
        Assert.Empty(Holds.All);

        IEnumerable<Wait> Child()
        {
            using var before = TouchLocker.Lock("before");
            for (int i = 0; i < frames; i++) yield return Wait.Frame;
            // The stop cannot unwind a step that is still running, so before stays locked here.
            // What is taken after it must be given back as well, once the step is over.
            Scene.Routines.StopAll(owner);
            Assert.True(TouchLocker.Locked);
            using var after = Holds.Of(TouchLocker.Lock("after"), Scene.Clock.HoldScale(0, "after"));
            if (!endsThere) yield return Wait.Answer(_ => told.Add("asked after the stop"));
        }
    }

    [Fact]
    public void A_routine_ends_with_its_owner_even_if_that_is_enabled_again_in_the_same_frame()
    {
        Start(Holding("script", Wait.Frame));
        // Turning the node off ends the routine for good; turning it on again before the next
        // frame does not revive it.
        owner.Node.IsActive = false;
        owner.Node.IsActive = true;
        Advance(0.1f);
        Assert.Equal(["script released"], told);
    }

    [Fact]
    public void An_exception_ends_the_calls_up_to_the_nearest_rescue()
    {
        var guarded = Wait.Run(Holding("guarded", Wait.Frame, Broken), rescue: () => told.Add("child rescued"));
        Start(Holding("parent", guarded, Wait.Run(Holding("unguarded", Broken))), rescue: () => told.Add("parent rescued"));
        Advance(0.1f);
        // The rescued child counts as finished, so the parent goes on to the unguarded one. That
        // has no rescue, and its failure ends the parent too.
        Assert.Equal(["guarded released", "child rescued", "unguarded released", "parent released", "parent rescued"], told);
        Assert.Equal(2, TakeErrors().Length);
    }

    [Fact]
    public void A_fault_in_a_finally_block_does_not_keep_the_parent_from_giving_back()
    {
        // Stopping makes the finally block throw. The error is logged, and the parent's token must
        // still come back.
        Start(Holding("parent", Wait.Run(Child()))).Stop();
        Assert.Single(TakeErrors());
        Assert.Empty(Holds.All);

        static IEnumerable<Wait> Child()
        {
            try { yield return Forever; }
            finally { Assert.Fail("broken"); }
        }
    }

    [Fact]
    public void A_loop_that_never_waits_fails_instead_of_freezing_the_game()
    {
        // Each round runs a child that is over at once, so Start would not return. The failure
        // must get past the child's own rescue, or the loop would go on.
        Assert.False(Start(Spin(), rescue: () => told.Add("rescued")).IsRunning);
        Assert.Equal(["rescued"], told);
        Assert.All(TakeErrors(), error => Assert.Contains("never waits", error));

        static IEnumerable<Wait> Spin()
        {
            while (true) yield return Wait.Run([Wait.Until(() => true)], rescue: () => { });
        }
    }

    [Fact]
    public void The_newest_time_scale_holds_whatever_the_order_of_giving_back()
    {
        Scene.Clock.Scale = 1.1f;
        var (fast, paused) = (Scene.Clock.HoldScale(20, "skip"), Scene.Clock.HoldScale(0, "pause"));
        fast.Dispose();
        // A second Dispose must do nothing, and must not lift the pause, which is the newer hold.
        fast.Dispose();
        Advance(Frame);
        Assert.Equal(0, Scene.Clock.Delta);
        Assert.Equal(["time scale: pause"], Holds.All);
        paused.Dispose();
        Assert.Equal(1.1f, Scene.Clock.CurrentScale);
    }
}
