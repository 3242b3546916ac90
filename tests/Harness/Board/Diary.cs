namespace SparkVale.Harness;

/// <summary>What a player does on the way through the levels.</summary>
public enum Deed
{
    LeaveTown, Win, Lose, BuyMoves, GiveUp, TryAgain, TakeAdvice, GoToNextLevel, GoToTown, RefillLives,
    Swipe, SwapByClicks, SetOffSuperChip, UseHammer, BuyHammers, UseSwap,
    TakeLightnings, TakeStar, TakeExplosionAndStar, BuyStartingBooster,
}

/// <summary>What a bot has done, and how long it had to wait.</summary>
public sealed class Diary
{
    /// <summary>Seconds after which a wait is told with what was waited for.</summary>
    const double Long = 3;

    readonly Dictionary<Deed, int> deeds = [];
    readonly List<double> moves = [];
    readonly Dictionary<string, (int Times, double Longest, string Spent)> longWaits = [];

    /// <summary>Each with what was waited for, the longest first.</summary>
    public IEnumerable<string> LongWaits => longWaits.OrderByDescending(pair => pair.Value.Longest).Select(pair =>
        $"{pair.Value.Longest:0.0} s for {pair.Key}{(pair.Value.Times > 1 ? $" ({pair.Value.Times} times)" : "")}: {pair.Value.Spent}");

    public IEnumerable<Deed> NeverDone => Enum.GetValues<Deed>().Except(deeds.Keys);

    /// <summary>Seconds that pass between half of all moves and the next.</summary>
    public double MedianWait => moves.Order().ElementAtOrDefault((moves.Count - 1) / 2);

    public void Note(Deed deed) => deeds[deed] = deeds.GetValueOrDefault(deed) + 1;

    /// <param name="spent">On what the time went.</param>
    public void NoteWait(double seconds, string what, string spent)
    {
        if (seconds <= Long) return;
        var (times, longest, before) = longWaits.GetValueOrDefault(what);
        longWaits[what] = seconds > longest ? (times + 1, seconds, spent) : (times + 1, longest, before);
    }

    /// <summary>The player could not move for so long.</summary>
    public void NoteMove(double seconds) => moves.Add(seconds);

    public override string ToString()
    {
        double[] waits = [.. moves.Order()];
        return $"{string.Join(", ", deeds.OrderBy(pair => pair.Key).Select(pair => $"{pair.Value} x {pair.Key}"))}\n{waits.Length} moves; "
            + $"from one to the next median {MedianWait:0.00} s, "
            + $"90 % under {waits.ElementAtOrDefault(waits.Length * 9 / 10):0.00} s, most {waits.LastOrDefault():0.0} s";
    }
}
