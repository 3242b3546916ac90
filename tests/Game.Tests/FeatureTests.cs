/*
 * Checks that the game tells its features of each moment in a fixed order, and that one which
 * throws does not keep the next from hearing it. Two listeners, a and b, write to one shared list,
 * which Expect compares and then empties for the next step. Setting up runs from a to b, clearing
 * the town from b to a.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Tests;

public sealed class FeatureTests : PlayedGame
{
    readonly List<string> heard = [];

    sealed class Listener(string name, List<string> heard, bool fails = false) : IFeature
    {
        public void Install(Main game) => Hear("installed");
        public void ProfileReady(GameState shown) => Hear("profile");
        public void TownLoaded(TownMap.Town town) => Hear("loaded");
        public void TownCleared() => Hear("cleared");

        public IEnumerable<Wait> Greet(Arrival arrival)
        {
            // Held across the wait, so a greeting that is broken off must still be disposed of to
            // give the lock back. The last line of the test waits for that.
            using var hold = TouchLocker.Lock(name);
            yield return Wait.Seconds(1);
            Hear($"{arrival}");
        }

        void Hear(string moment)
        {
            // Written down before the throw, so the failing listener leaves its entry too.
            heard.Add($"{name} {moment}");
            if (fails) throw new InvalidOperationException("A feature fails");
        }
    }

    protected override IFeature[] Features => [.. base.Features, new Listener("a", heard, fails: true), new Listener("b", heard)];

    void Expect(params string[] moments)
    {
        WaitUntil(() => heard.Count >= moments.Length);
        Assert.Equal(moments, heard);
        heard.Clear();
    }

    [Fact]
    public void Features_hear_of_each_moment_in_order_whichever_of_them_fails()
    {
        Errors.Expect("A feature fails");
        Launch();
        Expect("a installed", "b installed", "a profile", "b profile", "a loaded", "b loaded", "a Synchronized", "b Synchronized");

        State.Reset();
        // The wait ends with the seventh entry, while b is still in the second before its own
        // greeting is heard.
        Expect("b cleared", "a cleared", "a profile", "b profile", "a loaded", "b loaded", "a Synchronized");

        // The town is left in the middle of b's greeting, which is never heard.
        Game.Synchronizer.SwitchToMatch3();
        Expect("b cleared", "a cleared");
        Game.Synchronizer.SwitchToTown();
        Expect("a loaded", "b loaded", "a FromLevel", "b FromLevel");
        WaitUntilNoHolds();
    }
}
