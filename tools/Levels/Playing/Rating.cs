using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>How a player fared on a level, over many games.</summary>
sealed record Score(int Games, int Wins, double MovesLeft, double Dust, double Shuffles, int LongestCascade, int Stuck, int[] MovesToWin)
{
    public double WinRate => 100.0 * Wins / Games;
}

static class Rating
{
    /// <summary>The same seeds for every player and every version of a level, so that a change shows and not the luck.</summary>
    public static Score Play(GameFieldDescription level, Player player, int games)
    {
        var sessions = new (bool IsWon, int MovesLeft, int MovesMade, int Dust, int Shuffles, int Cascade, bool IsStuck)[games];
        Parallel.For(0, games, i =>
        {
            var session = new Session(level, (ulong)i + 1);
            session.Play(player);
            sessions[i] = (session.IsWon, session.MovesLeft, session.MovesMade, session.Dust, session.Shuffles, session.LongestCascade, session.IsStuck);
        });
        var wins = sessions.Where(session => session.IsWon).ToList();
        return new(games, wins.Count,
            wins.Select(session => session.MovesLeft).DefaultIfEmpty().Average(), wins.Select(session => session.Dust).DefaultIfEmpty().Average(),
            sessions.Average(session => session.Shuffles), sessions.Max(session => session.Cascade), sessions.Count(session => session.IsStuck),
            [.. wins.Select(session => session.MovesMade).Order()]);
    }

    /// <summary>Plays each level with each player and says how it went, in the table that is kept beside the levels.</summary>
    public static int Rate(string[] names, int games, string? table)
    {
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read(names, faults);
        faults.ForEach(Console.WriteLine);
        using var file = table == null ? null : new StreamWriter(table) { NewLine = "\n" };
        Write("| level | moves | goals | colours | " + string.Join(" | ", Player.All.Select(player => player.Name + " %")) + " | moves left | dust | shuffles | cascade |");
        Write("|---|---|---|---|" + string.Concat(Player.All.Select(_ => "---|")) + "---|---|---|---|");
        int stuck = 0;
        foreach (var (name, level) in levels)
        {
            var scores = Player.All.Select(player => Play(level, player, games)).ToList();
            var best = scores[^1];
            stuck += scores.Sum(score => score.Stuck);
            Write($"| {name} | {level.m_levelSettings!.m_Turns} | {string.Join(", ", level.m_levelSettings.m_targets!.Select(Describe))} | {level.m_RandomColors?.Length ?? 0} | "
                + string.Join(" | ", scores.Select(score => $"{score.WinRate:F0}")) + $" | {best.MovesLeft:F1} | {best.Dust:F0} | {scores.Average(score => score.Shuffles):F2} | {scores.Max(score => score.LongestCascade)} |"
                + (scores.Sum(score => score.Stuck) is > 0 and var count ? $" STUCK {count}" : ""));
        }
        return faults.Count > 0 || stuck > 0 ? 1 : 0;

        void Write(string line)
        {
            Console.WriteLine(line);
            file?.WriteLine(line);
        }
    }

    /// <summary>A goal as it is written in a level's text.</summary>
    public static string Describe(TargetDescription goal) => $"{goal.m_quantity} " + (goal.m_type == TargetBase.Type.Color6
        ? Vocabulary.Colors.First(color => color.Value == goal.m_color).Key : Vocabulary.Goals.First(kind => kind.Value == goal.m_type).Key);

    /// <summary>How many moves each player needs to win so many games of a hundred.</summary>
    public static int Tune(int winRate, string[] names, int games)
    {
        const int Plenty = 200;
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read(names, faults);
        faults.ForEach(Console.WriteLine);
        foreach (var (name, level) in levels)
        {
            var free = level with { m_levelSettings = level.m_levelSettings! with { m_Turns = Plenty } };
            var limits = Player.All.Select(player =>
            {
                var score = Play(free, player, games);
                int needed = games * winRate / 100;
                return $"{player.Name} {(needed <= score.Wins ? score.MovesToWin[Math.Max(0, needed - 1)] : "never")}";
            });
            Console.WriteLine($"{name}: now {level.m_levelSettings.m_Turns} moves; {winRate} % win with {string.Join(", ", limits)}");
        }
        return faults.Count > 0 ? 1 : 0;
    }
}
