/*
 * Plays one game through the story and prints a row for each aim it reaches, then the totals.
 * Stories.Follow calls back at each aim, and the variables kept outside the callback hold the
 * totals at the aim before, so that a row shows only what was added since. The result is 1 if the
 * game ended in a fault.
 */
using System.Diagnostics;
using SparkVale.Game.Player;

namespace SparkVale.Bench.Story;

/// <summary>The whole game with the pointer, move by move.</summary>
sealed class WholeStory : Measurement
{
    public override string Name => "story";
    public override string About => "[SEED] [en|ru] [server]: plays from an empty folder through the story and all after it, and checks every reward";

    public override int Run(string[] arguments)
    {
        var watch = Stopwatch.StartNew();
        ulong seed = Number(arguments, 0, 1UL);
        using var player = new StoryPlayer(seed, arguments.Contains("server") ? new LocalServer() : null)
        {
            Language = arguments.ElementAtOrDefault(1) ?? "en",
        };
        Console.WriteLine($"{"",-18}levels  tries  minutes   dust  coins  rank");
        int wins = 0, tries = 0;
        var played = TimeSpan.Zero;
        bool isSound = Stories.Follow(player, aim =>
        {
            // Levels, tries and minutes are differences: 10 wins at the last aim and 14 now print
            // 4. Dust, coins and rank are what the player has at this moment.
            Console.WriteLine($"{aim,-18}{player.Wins.Count - wins,6}{player.Tries.Count - tries,7}{(player.Played - played).TotalMinutes,9:0.0}" +
                $"{State.Player.GameCurrency,7}{State.Player.PremiumCurrency,7}{State.Player.PrestigeRank,6}");
            // Moved on only after the row is printed, or each difference would be zero.
            wins = player.Wins.Count;
            tries = player.Tries.Count;
            played = player.Played;
        });
        // Levels, tries and hours are those at the last aim reached; the other figures are read
        // from the player now. After a fault they can therefore be further on.
        Console.WriteLine($"{Name}: {wins} levels in {tries} tries and {played.TotalHours:0.0} hours of play, " +
            $"{player.WaitsForLives} waits for lives, {player.Ledger.Requests} requests, {player.Ledger.Harvests} harvests, " +
            $"{player.Ledger.Presents.Count} presents, {player.Posters} posters");
        Console.WriteLine($"{player.Audits} audits, {(isSound ? "no fault" : "a fault")}, {watch.Elapsed.TotalSeconds:0} s");
        return isSound ? 0 : 1;
    }
}
