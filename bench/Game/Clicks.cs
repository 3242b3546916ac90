/*
 * Plays many games in parallel with random clicks and tells which windows were opened, how often,
 * and which games failed. Each seed has its own Clicker, and Survives turns an exception into a
 * printed fault. The counts of all games meet in one concurrent dictionary, also those of a game
 * that failed.
 */
using System.Collections.Concurrent;
using SparkVale.Engine;

namespace SparkVale.Bench.Game;

/// <summary>Storms of random clicks over the town, the board and all windows, all along the story.</summary>
public sealed class Clicks : Measurement
{
    public override string Name => "clicks";
    public override string About => "[GAMES] [FIRST SEED] [THREADS]: random clicks, 100 storms in each game; lists where a player would be stuck";

    public override int Run(string[] arguments)
    {
        int games = Number(arguments, 0, 60), first = Number(arguments, 1, 1), faults = 0;
        var options = SideBySide(arguments, 2);
        var seen = new ConcurrentDictionary<string, int>();
        Parallel.For(first, first + games, options, seed =>
        {
            // Even seeds play with a local server, odd ones without, so a run of two or more games
            // covers both.
            using var clicker = new Clicker((ulong)seed, seed % 2 == 0 ? new LocalServer() : null);
            if (!Survives(clicker)) Interlocked.Increment(ref faults);
            // Enters each window with a count of zero, so that one never opened still shows in the
            // list. TryAdd leaves counts from other games alone.
            foreach (string window in DialogsManager.Names) seen.TryAdd(window, 0);
            foreach (var (what, times) in clicker.Seen) seen.AddOrUpdate(what, times, (_, before) => before + times);
        });
        foreach (var (what, times) in seen.OrderBy(entry => entry.Key, StringComparer.Ordinal)) Console.WriteLine($"{times,6} {what}");
        Console.WriteLine($"{Name}: {games} games, {faults} faults, {seen.Count(entry => entry.Value == 0)} windows never opened");
        return faults == 0 ? 0 : 1;
    }

    static bool Survives(Clicker clicker)
    {
        try
        {
            // A game that lasts gets 3,000 clicks, and PlayOn after every second storm, 50 times
            // in all.
            for (int storm = 0; storm < 100; storm++)
            {
                clicker.Storm(clicks: 30);
                if (storm % 2 == 0) clicker.PlayOn();
            }
            return true;
        }
        catch (Exception fault)
        {
            Console.WriteLine($"seed {clicker.Seed}, frame {clicker.Scene.Clock.Frame}: {fault}");
            return false;
        }
    }
}
