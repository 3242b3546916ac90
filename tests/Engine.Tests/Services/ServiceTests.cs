/*
 * Checks the services that scripts share: singletons, routines under a key, the pool of nodes and
 * the guess at a machine's year. The routine tests go through CoroutineManager.Instance and move
 * time on by hand, so they can compare each value told with the frames that have run.
 */
namespace SparkVale.Engine.Tests.Services;

public sealed class Purse : Singleton<Purse>;
public sealed class Wallet : Singleton<Wallet>;
public sealed class Diary : Singleton<Diary>;
public sealed class Postman : MonoSingleton<Postman>;

public sealed class ServiceTests : SceneTest
{
    [Fact]
    public void An_instance_is_that_of_the_scene_or_a_new_one()
    {
        var own = Add().Add(new Purse());
        Assert.Same(own, Purse.Instance);
        Assert.Equal("Singleton", Diary.Instance.Node.Name);
        Assert.Equal("_Postman", Postman.Instance.Node.Name);

        own.Node.DestroyNow();
        Postman.Instance.Node.DestroyNow();
        // Once destroyed, a Singleton stays null, whereas a MonoSingleton is made anew when next
        // asked for.
        Assert.Null(Purse.Instance);
        Assert.True(Postman.Instance.IsAlive);

        Add().Add(new Wallet()).Node.DestroyNow();
        Assert.Null(Wallet.Instance); // though nobody had asked for it before
    }

    [Fact]
    public void A_new_routine_under_a_key_stops_the_old_one()
    {
        var routines = CoroutineManager.Instance;
        List<float> seen = [];
        int answers = 0;
        var first = routines.SetProgression("glow", 0, 1, 0.5f, seen.Add, () => answers++);
        Assert.Equal([0], seen);
        Advance(0.1f);
        // The first routine is stopped without its answer, so answers ends at 1. The 0.5 is not
        // the time for this short way: 0.9 to 1 is over within 0.2 s.
        routines.SetProgression("glow", 0.9f, 1, 0.5f, seen.Add, () => answers++);
        Assert.False(first.IsRunning);
        Advance(0.2f);
        Assert.Equal((1, 1), (seen[^1], answers));
        Assert.True(routines.HasCoroutine("glow"));

        seen.Clear();
        routines.SetProgression("glow", 0, 1, 1, seen.Add, () => answers++);
        foreach (float frame in new[] { 0.1f, 0.05f, 0.05f }) Scene.Advance(frame);
        // The start adds the last frame run, 1/60, so the first new frame tells 0.02 and then adds
        // its own 0.1.
        Assert.Equal(["0.00", "0.02", "0.12", "0.17"], seen.Select(value => value.ToString("0.00"))); // each adds the frame in which it was told
    }

    [Fact]
    public void A_routine_that_begins_anew_in_its_first_step_leaves_only_the_last_under_its_key()
    {
        var routines = CoroutineManager.Instance;
        int steps = 0;
        // Going from 1 to 1 is over in the first step, so the answer sets Endless under the key
        // while the outer call is still at work. That call must not put its own ended routine over
        // it, or StopCoroutine would miss Endless.
        routines.SetProgression("glow", 1, 1, 1, _ => { }, () => routines.SetCoroutine("glow", Endless()));
        Advance(0.1f);
        routines.StopCoroutine("glow");
        int before = steps;
        Advance(0.1f);
        Assert.Equal(before, steps);

        IEnumerable<Wait> Endless()
        {
            for (; ; steps++) yield return Wait.Frame;
        }
    }

    [Fact]
    public void The_keys_of_nodes_that_are_gone_do_not_pile_up()
    {
        var routines = CoroutineManager.Instance;
        var (ended, running) = (Add(), Add());
        var routine = routines.SetCoroutine(running, [Wait.Seconds(9)]);
        routines.SetCoroutine(ended, []);
        ended.DestroyNow();
        running.DestroyNow();
        // The many new keys give the manager cause to clear up. Only the key whose routine has
        // ended may go; a running one stays, even though its node is gone.
        for (int key = 0; key < 100; key++) routines.SetCoroutine(key, []);
        Assert.Equal((null, routine, true), (routines.GetCoroutine(ended), routines.GetCoroutine(running), routine.IsRunning));
    }

    [Fact]
    public void A_delay_answers_once_in_the_games_own_time_unless_all_is_stopped()
    {
        int answers = 0;
        // Delays have no key, so three can wait side by side. At double speed 0.2 s counts as 0.4,
        // and 0.3 s as 0.6, which is past the 0.5.
        for (int i = 0; i < 3; i++) CoroutineManager.Instance.SetDelay(0.5f, () => answers++);
        Scene.Clock.Scale = 2;
        Advance(0.2f);
        Assert.Equal(0, answers);
        Advance(0.1f);
        Assert.Equal(3, answers);
        CoroutineManager.Instance.SetDelay(0.5f, () => answers++);
        CoroutineManager.Instance.StopAllCoroutines();
        Advance(1);
        Assert.Equal(3, answers);
    }

    [Fact]
    public void A_pool_lends_each_thing_to_one_at_a_time()
    {
        int made = 0;
        Templates.Add("Effects/Puff", () => new Node($"puff {made++}"));
        var pools = PrefabPoolManager.Instance;
        Node[] lent = [.. Enumerable.Range(0, 6).Select(_ => pools.GetFree("Effects/Puff"))];
        // The pool makes more than it is asked for, 15 for 6, and hands them out inactive.
        Assert.Equal((6, 15), (lent.Distinct().Count(), made));
        Assert.All(lent, node => Assert.False(node.IsActive));

        Assert.True(pools.RemoveInstance(lent[0]));
        Assert.False(pools.RemoveInstance(lent[0])); // or two would get it
        lent[1].DestroyNow();
        Assert.True(pools.RemoveInstance(lent[1]));
        // Nine were left and lent[0] came back, which makes ten, so the eleventh must be newly
        // made. The destroyed node is accepted on return but must not be lent again.
        Assert.Equal(11, Enumerable.Range(0, 11).Select(_ => pools.GetFree("Effects/Puff")).Distinct().Count(node => node.IsAlive));
        Assert.Throws<ArgumentException>(() => pools.GetFree("Effects/Nothing"));
    }

    /// <summary>
    /// Limits belong to the lower year: 5120 gives 2015 and 5121 gives 2016. With a memory of 0 or
    /// -1, cores and clock decide alone.
    /// </summary>
    [Theory]
    [InlineData(768, 1, 0, 2009), InlineData(768, 2, 0, 2010), InlineData(769, 4, 1300, 2012), InlineData(1536, 4, 1799, 2012)]
    [InlineData(2048, 4, 0, 2013), InlineData(5120, 4, 0, 2015), InlineData(5121, 4, 0, 2016)]
    [InlineData(0, 4, 1500, 2012), InlineData(0, 0, 0, 2008), InlineData(-1, 1, 700, 2009), InlineData(0, 2, 2021, 2012), InlineData(0, 0, 529, 2009)]
    public void A_machine_has_the_year_of_its_memory(int memory, int cores, int clock, int year) =>
        Assert.Equal(year, YearClass.categorizeByYear2016Method(memory, cores, clock));
}
