using SparkVale.Foundation;

namespace SparkVale.Levels;

/// <summary>
/// What players may expect of the levels. In the story: a gentle start, then waves that rise to the end of each puzzle. Where one loss
/// ends a whole chain: levels that are mostly won.
/// </summary>
static class Fairness
{
    const int FirstLevels = 10, Allowance = 3;

    /// <summary>How often a person wins the levels whose names begin so: halfway between the greedy and the goal-minded player.</summary>
    static readonly (string Name, int Wins)[] chains = [("jam", 90), ("night", 75)];

    public static IEnumerable<string> Check(IReadOnlyList<RatedLevel> levels) => levels.SelectMany(CheckLevel).Concat(CheckStory(levels));

    static IEnumerable<string> CheckLevel(RatedLevel level)
    {
        if (level.Shuffles > 2) yield return $"{level.Name} shuffles {level.Shuffles} times in 100 moves, not 2";
        if (level.Dust is < 15 or > 75) yield return $"{level.Name} pays {level.Dust} dust, not 15 to 75";
        double halfway = (level.Greedy + level.GoalMinded) / 2.0;
        foreach (var (name, wins) in chains)
            if (level.Name.StartsWith(name, StringComparison.Ordinal) && Math.Abs(halfway - wins) > Allowance)
                yield return $"{level.Name} is won {halfway} times in 100, not {wins}";
    }

    static IEnumerable<string> CheckStory(IReadOnlyList<RatedLevel> levels)
    {
        var story = levels.Where(level => int.TryParse(level.Name, out _)).ToDictionary(level => level.Name);
        foreach (var level in story.Values)
        {
            bool isFirst = int.Parse(level.Name) <= FirstLevels;
            int least = isFirst ? 95 : 40;
            if (level.GoalMinded < least - Allowance) yield return $"{level.Name} is won {level.GoalMinded} times in 100, not {least}";
            if (!isFirst && level.GoalMinded < 1.5 * level.Random)
                yield return $"{level.Name} is a matter of luck: random moves win {level.Random} times in 100";
            var (fewest, most) = isFirst ? (0, 12) : (3, 9);
            if (level.Left < fewest - Allowance || level.Left > most + Allowance)
                yield return $"{level.Name} leaves {level.Left} moves, not {fewest} to {most}";
        }

        int[] moves = [.. story.Values.Where(level => int.Parse(level.Name) > FirstLevels).Select(level => level.Moves).Order()];
        if (moves.Length > 0 && moves[moves.Length / 2] is var median and (< 20 or > 30))
            yield return $"The median level gives {median} moves, not 20 to 30";

        double easier = 100;
        foreach (string[] puzzle in Puzzles())
        {
            var rates = puzzle.Where(story.ContainsKey).Select(name => story[name].GoalMinded).ToList();
            if (rates.Count < puzzle.Length) yield return $"{puzzle[0]} to {puzzle[^1]}: {puzzle.Length - rates.Count} levels are not rated";
            if (rates.Count == 0) continue;
            if (rates[^1] > rates.Min() + Allowance) yield return $"{puzzle[^1]} ends its puzzle and is not its hardest level";
            if (rates.Average() > easier + Allowance) yield return $"{puzzle[0]} to {puzzle[^1]} are easier than the puzzle before";
            easier = rates.Average();
        }
    }

    /// <summary>The levels of each puzzle of the story, in the order in which they are played.</summary>
    static IEnumerable<string[]> Puzzles()
    {
        string file = Path.Combine(LevelFolder.Root(), "content/configs/default_quests.json");
        return Sorted(Json.Parse(File.ReadAllText(file)), "quest")
            .Select(puzzle => Sorted(puzzle, "quests").SelectMany(quest => Sorted(quest, "levels")).Select(level => level.GetText("id")).ToArray());

        static IEnumerable<Table> Sorted(object? table, string key) =>
            ((List<object?>)((Table)table!)[key]!).Cast<Table>().OrderBy(entry => entry.GetInt("sortNumber"));
    }
}
