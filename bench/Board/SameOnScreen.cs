/*
 * Plays each shipped level on the real screen, for one or more rounds, and reports those that end
 * in an exception. Run derives a seed from round and level, and Play sets up the screen and a
 * BoardBot that also gets the level's description. One Diary is passed to all games and printed at
 * the end.
 */
namespace SparkVale.Bench.Board;

/// <summary>Every level by hand on the real screen, move by move beside the same level where everything is answered at once.</summary>
sealed class SameOnScreen : Measurement
{
    public override string Name => "screen-same";
    public override string About => "plays all levels on the real screen and looks whether any timing changes them [FIRST ROUND] [ROUNDS]";

    public override int Run(string[] arguments)
    {
        int first = Number(arguments, 0, 1), rounds = Number(arguments, 1, 1);
        var diary = new Diary();
        int faults = 0;
        for (int round = first; round < first + rounds; round++)
            foreach (var (index, name) in ShippedLevels.Names.Index())
                if (Play(name, seed: (ulong)(round * ShippedLevels.Names.Count + index), diary) is { } fault)
                {
                    faults++;
                    Console.WriteLine($"level {name}, round {round}: {fault}");
                }
        Console.WriteLine($"{diary}\n{faults} faults");
        return faults == 0 ? 0 : 1;
    }

    static string? Play(string name, ulong seed, Diary diary)
    {
        var description = ShippedLevels.Read(name);
        try
        {
            using var level = new PlayedLevel(description, seed, begins: false);
            new BoardBot(level, description, diary).Play();
            return null;
        }
        catch (Exception exception)
        {
            return exception.ToString();
        }
    }
}
