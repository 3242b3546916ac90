/*
 * Plays the story once for each seed with a RefusedStoryPlayer, several games at a time, and adds
 * up how the refusals ended. A game with a fault is reported by Stories.Follow and counted, while
 * the others go on; any fault makes the result 1.
 */
using System.Diagnostics;

namespace SparkVale.Bench.Story;

/// <summary>The whole game on a disk that refuses at random.</summary>
sealed class RefusedStory : Measurement
{
    public override string Name => "refusing-disk";
    public override string About => "[GAMES] [FIRST SEED] [THREADS]: plays the whole game on a disk that refuses at random, quits and cuts it off meanwhile";

    public override int Run(string[] arguments)
    {
        var watch = Stopwatch.StartNew();
        int games = Number(arguments, 0, 20), first = Number(arguments, 1, 1), faults = 0;
        var endings = new SortedDictionary<string, int>();
        // The upper end is exclusive: 20 games from seed 1 are the seeds 1 to 20.
        Parallel.For(first, first + games, SideBySide(arguments, 2), seed =>
        {
            using var player = new RefusedStoryPlayer((ulong)seed);
            if (!Stories.Follow(player, _ => { })) Interlocked.Increment(ref faults);
            // SortedDictionary does not bear writing from several threads, so each game adds its
            // counts under the lock.
            lock (endings)
                foreach (var (ending, times) in player.Endings) endings[ending] = endings.GetValueOrDefault(ending) + times;
        });
        foreach (var (ending, times) in endings) Console.WriteLine($"{times,6} {ending}");
        Console.WriteLine($"{Name}: {endings.Values.Sum()} refusals in {games} games, {faults} faults, {watch.Elapsed.TotalSeconds:0} s");
        return faults == 0 ? 0 : 1;
    }
}
