/*
 * Times a bot that plays the game from the start, first with quick wins and then move by move.
 * Each way gets a new Pupil with the same seed, so neither goes on from the other's progress.
 */
using System.Diagnostics;
using SparkVale.Game.Player;

namespace SparkVale.Bench.Game;

/// <summary>What the harness costs: ready profiles are made the quick way, and long hunts play move by move.</summary>
sealed class BotPlay : Measurement
{
    public override string Name => "bot";
    public override string About => "plays from an empty folder until so many levels are won, at once and move by move [LEVELS] [SEED]";

    public override int Run(string[] arguments)
    {
        int levels = Number(arguments, 0, ShippedLevels.Count);
        foreach (bool isQuick in (bool[])[true, false])
        {
            using var game = new Pupil { Seed = Number(arguments, 1, 1UL) };
            var watch = Stopwatch.StartNew();
            game.Start();
            // Winning the last level is not enough; the bot plays on until the town is at rest
            // too.
            new PlayerBot(game) { IsQuick = isQuick }.PlayUntil(() => State.Player.Level > levels && game.IsTownAtRest);
            long frames = game.Scene.Clock.Frame;
            // The time includes Start, and is divided by the frames of the game's clock.
            Console.WriteLine($"{levels} levels {(isQuick ? "at once" : "move by move")}: {watch.Elapsed.TotalSeconds:0.0} s, {frames} frames, " +
                $"{watch.Elapsed.TotalMicroseconds / frames:0} µs each with clicks, drawing and loading");
        }
        return 0;
    }
}
