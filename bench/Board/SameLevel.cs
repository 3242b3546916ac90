/*
 * Plays random levels in parallel through Comparison and reports the faults by kind, the most
 * frequent first. Each worker notes the start of its seed in a shared dictionary and takes it out
 * when the level is done. A timer reads that dictionary every second and ends the process when a
 * seed has stayed too long. The result is 1 if there was a fault, otherwise 0.
 */
using System.Collections.Concurrent;
using System.Diagnostics;

namespace SparkVale.Bench;

sealed class SameLevel : Measurement
{
    const int MostSeconds = 60;

    public override string Name => "board-same";
    public override string About => "plays wild levels on two stages and looks for faults [LEVELS] [FIRST SEED]";

    public override int Run(string[] arguments)
    {
        int levels = Number(arguments, 0, 10_000), first = Number(arguments, 1, 0), turns = 0;
        var faults = new ConcurrentDictionary<string, (int Count, int Seed, string Text)>();
        var running = new ConcurrentDictionary<int, long>();
        using var watchdog = new Timer(_ =>
        {
            // A ConcurrentDictionary may be walked while workers add and remove seeds, so the
            // timer needs no lock.
            foreach (var (seed, start) in running)
            {
                if (Stopwatch.GetElapsedTime(start).TotalSeconds < MostSeconds) continue;
                Console.WriteLine($"Level {seed} never ends");
                // A level caught in a loop would keep Parallel.For from returning, so the whole
                // process ends here.
                Environment.Exit(1);
            }
        }, null, 1000, 1000);
        Parallel.For(first, first + levels, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, seed =>
        {
            running[seed] = Stopwatch.GetTimestamp();
            string? fault = Comparison.Play(seed, out int played);
            // Workers share this sum, and a plain += could lose turns.
            Interlocked.Add(ref turns, played);
            running.TryRemove(seed, out _);
            // The first fault recorded for a kind keeps its seed and text; later ones only raise
            // the count.
            if (fault != null) faults.AddOrUpdate(KindOf(fault), (1, seed, fault), (_, old) => (old.Count + 1, old.Seed, old.Text));
        });
        Console.WriteLine($"{levels} levels, {turns} turns, {faults.Sum(fault => fault.Value.Count)} faults");
        foreach (var (count, seed, text) in faults.Values.OrderByDescending(fault => fault.Count))
            Console.WriteLine($"{count} x, level {seed}: {string.Join('\n', text.Split('\n').Take(8))}");
        return faults.IsEmpty ? 0 : 1;
    }

    /// <summary>The same for faults that differ only in their cells and counts.</summary>
    public static string KindOf(string fault) => new([.. string.Join('\n', fault.Split('\n').Take(4)).Where(letter => !char.IsDigit(letter))]);
}
