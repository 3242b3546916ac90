using System.Diagnostics;

namespace SparkVale.Bench.Story;

/// <summary>The whole game, cut off again and again. Each game is played to its end, so there are some more cuts than were asked for.</summary>
sealed class KillStory : Measurement
{
    /// <summary>At least so many cuts fall into a game at the highest eagerness.</summary>
    const float MostCuts = 280, MostEager = 0.8f;

    const int MostFaults = 3;

    public override string Name => "kill-story";
    public override string About => "[HOW OFTEN] [FIRST SEED]: plays the whole game, cuts it off at random frames, and checks every reward";

    public override int Run(string[] arguments)
    {
        int wanted = Number(arguments, 0, 1000), games = 0, faults = 0;
        ulong seed = Number(arguments, 1, 1UL);
        var (cuts, watch) = (new SortedDictionary<string, int>(), Stopwatch.StartNew());
        for (; cuts.Values.Sum() < wanted && faults < MostFaults; seed++, games++)
        {
            using var player = new CutStoryPlayer(seed, MostEager * Math.Min(1, wanted / MostCuts),
                seed % 2 == 0 ? new LocalServer() : null);
            if (!Stories.Follow(player, _ => { })) faults++;
            foreach (var (situation, times) in player.Cuts) cuts[situation] = cuts.GetValueOrDefault(situation) + times;
        }
        foreach (var (situation, times) in cuts) Console.WriteLine($"{times,6} {situation}");
        Console.WriteLine($"{Name}: {cuts.Values.Sum()} cuts in {games} games, {faults} faults, {watch.Elapsed.TotalSeconds:0} s");
        return faults == 0 ? 0 : 1;
    }
}
