using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>How a player fared on a level, over many games.</summary>
/// <param name="Shuffles">In a hundred moves.</param>
sealed record Score(int Games, int Wins, double MovesLeft, double Dust, double Shuffles, int LongestCascade, int Stuck, int[] MovesToWin)
{
    public double WinRate => 100.0 * Wins / Games;
}

static class Rating
{
    /// <summary>The same seeds for every player and every version of a level, so that a change shows and not the luck.</summary>
    public static Score Play(GameFieldDescription level, Player player, int games)
    {
        var ends = new End[games];
        Parallel.For(0, games, i => ends[i] = new Session(level, (ulong)i + 1).Play(player));
        var wins = Array.FindAll(ends, end => end.IsWon);
        return new(games, wins.Length,
            wins.Select(end => end.MovesLeft).DefaultIfEmpty().Average(), wins.Select(end => end.Dust).DefaultIfEmpty().Average(),
            100.0 * ends.Sum(end => end.Shuffles) / ends.Sum(end => end.MovesMade), ends.Max(end => end.LongestCascade),
            ends.Count(end => end.IsStuck),
            [.. wins.Select(end => end.MovesMade).Order()]);
    }

    /// <summary>Plays each level with each player and says how it went.</summary>
    public static int Rate(string[] names, int games)
    {
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read(names, faults);
        faults.ForEach(Console.WriteLine);
        Console.WriteLine(RatedLevel.Header);
        foreach (var level in levels) Console.WriteLine(RatedLevel.Rate(level, games));
        return faults.Count > 0 ? 1 : 0;
    }

    /// <summary>A goal as it is written in a level's text.</summary>
    public static string Describe(TargetDescription goal) => $"{goal.m_quantity} " + (goal.m_type == TargetBase.Type.Color6
        ? Vocabulary.Colors.First(color => color.Value == goal.m_color).Key : Vocabulary.Goals.First(kind => kind.Value == goal.m_type).Key);

    /// <summary>How many moves it takes to win so many games of a hundred.</summary>
    public static int Tune(int winRate, string[] names, int games)
    {
        const int Plenty = 60;
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read(names, faults);
        faults.ForEach(Console.WriteLine);
        foreach (var (name, level, _) in levels)
        {
            var free = level with { m_levelSettings = level.m_levelSettings! with { m_Turns = Plenty } };
            int[][] wins = [.. Player.All[1..].Select(player => Play(free, player, games).MovesToWin)];
            string[] limits = [$"greedy {Needed(wins[0])}", $"goals {Needed(wins[1])}", $"halfway {Needed(wins)}"];
            Console.WriteLine($"{name}: now {level.m_levelSettings.m_Turns} moves; {winRate} % win with {string.Join(", ", limits)}");
        }
        return faults.Count > 0 ? 1 : 0;

        string Needed(params int[][] players) => players.SelectMany(moves => moves).Order()
            .Skip(players.Length * games * winRate / 100 - 1).Select(moves => $"{moves}").FirstOrDefault("never");
    }
}
