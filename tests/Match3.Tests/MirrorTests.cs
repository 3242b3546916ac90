namespace SparkVale.Match3.Tests;

/// <summary>The order in which the rules go through a board must not decide what a match does there.</summary>
public sealed class MirrorTests
{
    const int Boards = 3000, Side = 7;

    /// <summary>Guns, and what feels a match beside it or bursts in a blast. East and west are mirror images of each other.</summary>
    const string Letters = "bgxX%smMQqcfhNNSSEEWWeeww", Settings = """
        q = granite
        f = flower blue 1
        N = gun north blue 1
        S = gun south blue 1
        E = gun east blue 1
        W = gun west blue 1
        e = gun east blue 2
        w = gun west blue 2
        """;

    [Fact]
    public void A_board_and_its_mirror_image_end_alike() => Parallel.For(0, Boards, seed =>
    {
        var random = new Random(seed);
        string[] rows = [.. Enumerable.Range(0, Side).Select(_ => string.Join(' ', random.GetItems<char>(Letters, Side)))];
        rows[3] = $"{rows[3][..4]}b b b{rows[3][9..]}";
        string board = string.Join('\n', rows);
        Assert.Equal(Match(board), Mirror(Match(Mirror(board))));
    });

    static string Mirror(string board) => string.Join('\n', board.Split('\n').Select(row => string.Concat(row.Reverse().Select(letter => letter switch
    {
        'E' => 'W',
        'W' => 'E',
        'e' => 'w',
        'w' => 'e',
        _ => letter,
    }))));

    static string Match(string board)
    {
        var drawn = new DrawnBoard(board, Settings);
        drawn.Do("match c4 d4 e4");
        return drawn.ToString();
    }
}
