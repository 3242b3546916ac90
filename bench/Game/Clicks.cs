using SparkVale.Engine;

namespace SparkVale.Bench.Game;

/// <summary>Storms of random clicks over the town, the board and all windows, all along the story.</summary>
public sealed class Clicks : Measurement
{
    public override string Name => "clicks";
    public override string About => "[GAMES] [FIRST SEED]: random clicks, 100 storms in each game; lists where a player would be stuck";

    public override int Run(string[] arguments)
    {
        int games = arguments.Length > 0 ? int.Parse(arguments[0]) : 39, faults = 0;
        ulong first = arguments.Length > 1 ? ulong.Parse(arguments[1]) : 1;
        var seen = new SortedDictionary<string, int>();
        for (ulong seed = first; seed < first + (ulong)games; seed++)
        {
            using var clicker = new Clicker(seed, seed % 2 == 0 ? new LocalServer() : null);
            try
            {
                for (int storm = 0; storm < 100; storm++)
                {
                    clicker.Storm(clicks: 30);
                    if (storm % 2 == 0) clicker.PlayOn();
                }
            }
            catch (Exception fault)
            {
                faults++;
                Console.WriteLine($"seed {seed}, frame {clicker.Scene.Clock.Frame}: {fault}");
            }
            foreach (var (window, times) in clicker.Seen) seen[window] = seen.GetValueOrDefault(window) + times;
        }
        foreach (var (window, times) in seen) Console.WriteLine($"{times,6} {window}");
        string[] missed = [.. DialogsManager.Names.Except(seen.Keys)];
        Console.WriteLine(missed.Length > 0 ? $"never opened: {string.Join(", ", missed)}" : "every window was opened");
        Console.WriteLine($"{Name}: {games} games, {faults} faults");
        return faults == 0 ? 0 : 1;
    }
}
