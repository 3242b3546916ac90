/*
 * Lets a bot play the shipped level files on the real screen and sums up how long it waits between
 * moves. Run takes the files in turn, starting again from the first when they run out, and gives
 * each game its own PlayedLevel and BoardBot. Waits, wins and faults gather across all games, and
 * the number of faults is the result.
 */
using SparkVale.Game.Tests.Board;

namespace SparkVale.Bench.Board;

/// <summary>A bot plays the game's levels by hand on the real screen. It looks for what makes a player wait.</summary>
sealed class PlayedLevels : Measurement
{
    public override string Name => "play-levels";
    public override string About => "plays levels on the real screen and tells what the player waits for [how many] [first seed]";

    public override int Run(string[] arguments)
    {
        int count = arguments.Length > 0 ? int.Parse(arguments[0]) : 50;
        ulong seed = arguments.Length > 1 ? ulong.Parse(arguments[1]) : 1;
        // Sorting by length first puts numbered names in number order: 2 comes before 10.
        string[] names = [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", "Match3Levels"), "*.json")
            .Select(file => Path.GetFileNameWithoutExtension(file)!).OrderBy(name => name.Length).ThenBy(name => name)];
        var waits = new List<double>();
        int won = 0, faults = 0;
        for (int i = 0; i < count; i++)
        {
            string name = names[i % names.Length];
            // Grows by one after each full pass over the files, so a repeated level gets another
            // seed: with 100 files, game 250 plays with seed + 2.
            ulong chance = seed + (ulong)(i / names.Length);
            try
            {
                using var level = new PlayedLevel(name, chance);
                var bot = new BoardBot(level);
                bot.Play();
                // Reached only when the bot finishes, so a game that throws adds one fault but no
                // waits and no win.
                waits.AddRange(bot.Waits);
                if (level.Game.IsLevelWin) won++;
                foreach (string wait in bot.LongWaits) Console.WriteLine($"level {name}, seed {chance}: {wait}");
                foreach (string error in level.Errors.Distinct()) Complain(error);
            }
            catch (Exception exception)
            {
                Complain(exception.Message);
            }

            void Complain(string about)
            {
                faults++;
                Console.WriteLine($"level {name}, seed {chance}: FAULT {about}");
            }
        }
        waits.Sort();
        Console.WriteLine($"{count} levels, {won} won, {waits.Count} moves; from move to move median {waits[waits.Count / 2]:0.00} s, 90 % under {waits[waits.Count * 9 / 10]:0.00} s, most {waits[^1]:0.0} s");
        return faults;
    }
}
