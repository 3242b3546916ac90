using System.Security.Cryptography;
using System.Text;

namespace SparkVale.Levels;

/// <summary>A line of the table that is kept beside the levels: how one of them plays.</summary>
/// <param name="Idea">What the level's text begins with.</param>
/// <param name="Left">Moves left when the goal-minded player wins; the dust is what that pays.</param>
/// <param name="Shuffles">In a hundred moves, whoever plays.</param>
/// <param name="Seal">Of the text that was rated.</param>
sealed record RatedLevel(
    string Name, string Idea, int Moves, string Goals, int Random, int Greedy, int GoalMinded, double Left, int Dust, double Shuffles, string Seal)
{
    public const string Header = """
        | level | idea | moves | goals | random % | greedy % | goals % | moves left | dust | shuffles % | text |
        | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- |
        """;

    public static RatedLevel Rate(WrittenLevel written, int games)
    {
        var (name, level, text) = written;
        var scores = Player.All.Select(player => Rating.Play(level, player, games)).ToList();
        if (scores.Sum(score => score.Stuck) is var stuck and > 0)
            throw new InvalidOperationException($"{name}: {stuck} games were stuck without a move");
        var best = scores[^1];
        var settings = level.m_levelSettings!;
        return new(name, text.StartsWith('#') ? text[1..text.IndexOf('\n')].Trim() : "", settings.m_Turns,
            string.Join(", ", settings.m_targets!.Select(Rating.Describe)),
            Round(scores[0].WinRate), Round(scores[1].WinRate), Round(best.WinRate),
            Math.Round(best.MovesLeft, 1), Round(best.Dust), Math.Round(scores.Average(score => score.Shuffles), 1), SealOf(text));

        static int Round(double value) => (int)Math.Round(value);
    }

    public static string SealOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..8];

    /// <summary>Null for a line that is no level.</summary>
    public static RatedLevel? Parse(string line) => line.Split('|', StringSplitOptions.TrimEntries) is ["", var name, var idea, var moves, var goals,
        var random, var greedy, var goalMinded, var left, var dust, var shuffles, var seal, ""] && int.TryParse(moves, out int limit)
        ? new(name, idea, limit, goals, int.Parse(random), int.Parse(greedy), int.Parse(goalMinded),
            double.Parse(left), int.Parse(dust), double.Parse(shuffles), seal)
        : null;

    public override string ToString() =>
        $"| {Name} | {Idea} | {Moves} | {Goals} | {Random} | {Greedy} | {GoalMinded} | {Left:F1} | {Dust} | {Shuffles:F1} | {Seal} |";
}
