/*
 * Keeps the ratings of all levels in one Markdown file and plays only those that have no matching
 * row in it. Update reads the old rows, takes over or works out one for each level, rewrites the
 * file and then prints what is wrong. Its result is the exit code: 1 when anything was printed as
 * wrong, otherwise 0.
 */
using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>content/levels/RATING.md: how every level plays. Only the tool writes it.</summary>
static class RatingTable
{
    const int Games = 1000;

    const string About = """
        # How the levels play

        Three players play each level a thousand times: one swaps whatever matches, one takes the most it can, one goes for the goals.
        `levels table` writes this file and rates what has changed since.
        Without the file it rates everything, which the rules of the board call for when they change.
        "Moves left" and "dust" are those of a won game, "shuffles" come in a hundred moves.
        """;

    static string Place => Path.Combine(LevelFolder.Home, "RATING.md");

    public static List<RatedLevel> Read() => File.Exists(Place) ? [.. File.ReadLines(Place).Select(RatedLevel.Parse).OfType<RatedLevel>()] : [];

    /// <summary>Rates what has changed, and says what is out of bounds.</summary>
    public static int Update()
    {
        var faults = new List<LevelFault>();
        // The seal is cut from a hash of the level's text, so an edited or renamed level finds no
        // row here and is played again.
        var known = Read().ToDictionary(level => (level.Name, level.Seal));
        var levels = LevelFolder.Read([], faults);
        var table = levels.ConvertAll(level =>
        {
            if (known.TryGetValue((level.Name, RatedLevel.SealOf(level.Text)), out var rated)) return rated;
            rated = RatedLevel.Rate(level, Games);
            Console.WriteLine(rated);
            return rated;
        });
        // The whole file is replaced, so rows of levels that are gone drop out. It is written
        // before the checks, and stays written when they find something.
        File.WriteAllText(Place, $"{About}\n\n{RatedLevel.Header}\n{string.Join('\n', table)}\n");
        string[] wrong = [.. faults.Select(fault => fault.ToString()), .. Fairness.Check(table), .. Curriculum.Check(levels)];
        Array.ForEach(wrong, Console.WriteLine);
        return wrong.Length > 0 ? 1 : 0;
    }
}
