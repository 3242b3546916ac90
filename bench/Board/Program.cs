/*
 * Runs one of three jobs on random levels, chosen by the first argument: search many seeds for
 * faults, measure playing speed, or play a single seed. Compare plays seeds in parallel, while a
 * timer watches the dictionary of running levels and ends the process if one hangs. Measure plays
 * on the main thread, because its garbage counter sees that thread alone. One plays on a thread of
 * its own, so that it can stop waiting.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using SparkVale.Match3.Tests;
using SparkVale.MatchGame;

// The second argument is a number of levels for "same" and "speed", but the seed itself for "one".
int levels = args.Length > 1 ? int.Parse(args[1]) : 1000;
int first = args.Length > 2 ? int.Parse(args[2]) : 0;
switch (args.FirstOrDefault())
{
    case "same": Compare(); break;
    case "speed": Measure(); break;
    case "one": One(levels); break;
    default: Console.WriteLine("same [levels] [first seed] | speed [levels]"); break;
}

// Random levels with everything in them, on two stages. Prints each kind of fault once.
void Compare()
{
    const int MostSeconds = 20;
    var faults = new ConcurrentDictionary<string, (int Count, int Seed, string Text)>();
    var running = new ConcurrentDictionary<int, Stopwatch>();
    using var watchdog = new Timer(_ =>
    {
        // When no level is over the limit, FirstOrDefault gives a pair whose Value is null, the
        // pattern fails and the timer returns.
        if (running.FirstOrDefault(level => level.Value.Elapsed.TotalSeconds > MostSeconds) is not { Value: { } } endless) return;
        Console.WriteLine($"Level {endless.Key} never ends");
        Environment.Exit(1);
    }, null, 1000, 1000);
    Parallel.For(first, first + levels, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, seed =>
    {
        running[seed] = Stopwatch.StartNew();
        string? result = Comparison.Play(seed);
        running.TryRemove(seed, out _);
        if (result is not { } fault) return;
        // Faults are grouped by their first four lines, without those that name Playthrough and
        // without digits, so "cell 3" and "cell 7" fall together. The seed and text of the first
        // one recorded stay as the example.
        string kind = string.Join('\n', fault.Split('\n').Where(line => !line.Contains("Playthrough")).Take(4));
        kind = new string([.. kind.Where(letter => !char.IsDigit(letter))]);
        faults.AddOrUpdate(kind, (1, seed, fault), (_, old) => (old.Count + 1, old.Seed, old.Text));
    });
    Console.WriteLine($"{levels} levels, {faults.Sum(fault => fault.Value.Count)} with faults");
    foreach (var (count, seed, text) in faults.Values.OrderByDescending(fault => fault.Count)) Console.WriteLine($"\n{count} x, level {seed}: {string.Join('\n', text.Split('\n').Take(9))}");
}

void Measure()
{
    foreach (var (name, create) in new (string, Func<int, GameFieldDescription>)[] { ("open 9 x 9", _ => RandomLevel.Open(25)), ("full of blockers", seed => RandomLevel.Create(seed, 35, 25)) })
        for (int round = 0; round < 3; round++)
        {
            var boards = Enumerable.Range(0, levels).Select(create).ToArray();
            long before = GC.GetAllocatedBytesForCurrentThread();
            var watch = Stopwatch.StartNew();
            int turns = 0;
            for (int seed = 0; seed < levels; seed++) turns += new Playthrough(boards[seed], seed, new InstantStage()).Run().Game.CurrentTurn;
            // The first two rounds only warm up. Division binds tighter than the shift, so the
            // bytes are shared among the levels before they become KB.
            if (round == 2)
                Console.WriteLine($"{name}: {levels / watch.Elapsed.TotalSeconds:F0} levels a second, {(double)turns / levels:F1} turns, {(GC.GetAllocatedBytesForCurrentThread() - before) / levels >> 10} KB a level, {GC.GetTotalMemory(true) >> 20} MB held");
        }
}

void One(int seed)
{
    string? where = null;
    var thread = new Thread(() => where = Comparison.Play(seed) ?? "fine");
    // A background thread does not keep the process alive, so an endless level cannot stop the
    // program from exiting.
    thread.IsBackground = true;
    thread.Start();
    if (!thread.Join(5000)) Console.WriteLine("endless");
    Console.WriteLine(where);
}
