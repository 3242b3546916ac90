/*
 * Plays the story for each seed in two languages, with and without a LocalServer, several games at
 * a time. Stories.Follow catches what a game throws and returns false, so one fault does not stop
 * the others; Run counts the faults and returns 1 if there were any.
 */
using System.Diagnostics;

namespace SparkVale.Bench.Story;

/// <summary>The whole game in all the ways in which it can be played, side by side.</summary>
sealed class EveryStory : Measurement
{
    public override string Name => "stories";
    public override string About => "[SEEDS] [THREADS]: the same as story for each seed, in both languages, with and without a server";

    public override int Run(string[] arguments)
    {
        var watch = Stopwatch.StartNew();
        int seeds = Number(arguments, 0, 10), faults = 0, audits = 0;
        var options = SideBySide(arguments, 1);
        // Four games for each seed: 10 seeds make 40.
        var games = (from seed in Enumerable.Range(1, seeds)
                     from language in (string[])["en", "ru"]
                     from hasServer in (bool[])[false, true]
                     select (seed, language, hasServer)).ToArray();
        Parallel.ForEach(games, options, game =>
        {
            using var player = new StoryPlayer((ulong)game.seed, game.hasServer ? new LocalServer() : null) { Language = game.language };
            // The threads share these counters, hence Interlocked. Audits of a game with a fault
            // count too.
            if (!Stories.Follow(player, _ => { })) Interlocked.Increment(ref faults);
            Interlocked.Add(ref audits, player.Audits);
        });
        Console.WriteLine($"{Name}: {games.Length} games, {audits} audits, {faults} faults, {watch.Elapsed.TotalSeconds:0} s");
        return faults == 0 ? 0 : 1;
    }
}
