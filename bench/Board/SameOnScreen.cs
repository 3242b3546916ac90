using SparkVale.Game.Tests.Board;

namespace SparkVale.Bench.Board;

/// <summary>Every level of the story by hand on the real screen, move by move beside the same level where everything is answered at once.</summary>
sealed class SameOnScreen : Measurement
{
    public override string Name => "screen-same";
    public override string About => "plays all levels on the real screen and looks whether any timing changes them [FIRST SEED] [SEEDS]";

    public override int Run(string[] arguments)
    {
        ulong first = arguments.Length > 0 ? ulong.Parse(arguments[0]) : 1, seeds = arguments.Length > 1 ? ulong.Parse(arguments[1]) : 1;
        var diary = new Diary();
        int faults = 0;
        for (ulong seed = first; seed < first + seeds; seed++)
            for (int number = 1; number <= ShippedLevels.Count; number++)
                if (Play(number, seed, diary) is { } fault)
                {
                    faults++;
                    Console.WriteLine($"level {number}, seed {seed}: {fault}");
                }
        Console.WriteLine($"{diary}\n{faults} faults");
        return faults;
    }

    static string? Play(int number, ulong seed, Diary diary)
    {
        var description = ShippedLevels.Read(number);
        try
        {
            using var level = new PlayedLevel(description, seed, begins: false);
            new BoardBot(level, description, diary).Play();
            return level.Errors.FirstOrDefault();
        }
        catch (Exception exception)
        {
            return exception.ToString();
        }
    }
}
