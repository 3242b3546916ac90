using System.Collections.Concurrent;
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Bench;

/// <summary>Whatever the reader of level files lets through can be played on any stage, and drawn.</summary>
sealed class LevelFuzz : Measurement
{
    const int Threads = 3, MostSeconds = 120, Actions = 40, ActionsOnScreen = 8, FramesUnseen = 5;

    /// <summary>One in so many files goes to the real screen too.</summary>
    const int OnScreen = 8;

    List<WrittenLevel> shipped = [];
    int accepted, drawn, moves;

    public override string Name => "level-fuzz";
    public override string About => "damages level files, and plays and draws those that are accepted [FILES] [FIRST SEED]";

    public override int Run(string[] arguments)
    {
        int files = Number(arguments, 0, 5000), first = Number(arguments, 1, 0);
        shipped = LevelFolder.Read([], []); // not in the field: each run makes all measurements, and the collector would walk through the levels in every one
        var faults = new ConcurrentBag<(int Seed, string Text)>();
        var slowest = new ConcurrentBag<(double Seconds, int Seed)>();
        Parallel.For(first, first + files, new() { MaxDegreeOfParallelism = Threads }, seed =>
        {
            using var watchdog = new Timer(_ => Environment.FailFast($"File {seed} never ends"), null, MostSeconds * 1000, Timeout.Infinite);
            double start = ThreadTime.Milliseconds;
            if (Try(seed) is { } fault) faults.Add((seed, fault));
            slowest.Add(((ThreadTime.Milliseconds - start) / 1000, seed));
        });
        Console.WriteLine($"{files} files, {accepted} accepted and played for {moves} moves, {drawn} of them drawn, {faults.Count} faults; "
            + $"file {slowest.Max().Seed} took longest, {slowest.Max().Seconds:0.0} s of its thread");
        foreach (var same in faults.GroupBy(fault => SameLevel.KindOf(fault.Text)))
            Console.WriteLine($"{same.Count()} x, file {same.First().Seed}: {string.Join('\n', same.First().Text.Split('\n').Take(8))}");
        return faults.IsEmpty ? 0 : 1;
    }

    /// <summary>What has gone wrong; null when all is well.</summary>
    string? Try(int seed)
    {
        try
        {
            var whole = seed % 3 == 0 ? RandomLevel.Create(seed) : shipped[seed % shipped.Count].Level;
            if (!LevelFile.TryRead("fuzz.json", DamagedLevel.Write(whole, seed), out var level, out _)) return null;
            Interlocked.Increment(ref accepted);
            string? fault = Comparison.Play(level, seed, Actions, out int played);
            Interlocked.Add(ref moves, played);
            if (fault == null && seed % OnScreen == 0) Draw(level, seed);
            return fault;
        }
        catch (Exception error)
        {
            return error.ToString();
        }
    }

    void Draw(GameFieldDescription level, int seed)
    {
        using var played = new PlayedLevel(level, (ulong)seed, begins: false);
        played.Errors.Allow("Can't init this key"); // a generator may drop what no limit can name
        played.Errors.Allow("There is no place to shoot"); // a small board may have no chip left for a lamp
        var game = played.Game;
        var bot = new Playthrough(game, seed, () =>
        {
            for (int frame = 0; frame < FramesUnseen; frame++) played.Advance();
            played.Look();
        });
        played.Press("ui_play");
        played.WaitUntil(() => game.State != GameState.Inited);
        bot.Play(ActionsOnScreen);
        played.Pass(1); // the window that follows, if the level is over
        played.Look();
        Interlocked.Increment(ref drawn);
    }
}
