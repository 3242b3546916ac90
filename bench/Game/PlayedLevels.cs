namespace SparkVale.Bench.Game;

/// <summary>A bot plays the whole game by hand. It looks for where a player would be stuck, and for what makes a player wait.</summary>
sealed class PlayedLevels : Measurement
{
    public override string Name => "play-levels";
    public override string About => "plays levels by hand, from the town and back, and tells what the player waits for [HOW MANY] [SEED]";

    public override int Run(string[] arguments)
    {
        int levels = Number(arguments, 0, 50);
        using var bot = new GameBot(seed: Number(arguments, 1, 1UL));
        bot.Play(levels, last: ShippedLevels.Count);
        foreach (string wait in bot.Diary.LongWaits) Console.WriteLine(wait);
        Console.WriteLine($"{levels} levels: {bot.Diary}");
        string missing = string.Join(", ", bot.Diary.NeverDone);
        if (missing == "") return 0;
        Console.WriteLine($"FAULT: never done: {missing}");
        return 1;
    }
}
