using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>How a level feels from move to move: whether each does something, and whether there is a choice.</summary>
static class Pace
{
    /// <summary>Out of so few moves nobody chooses.</summary>
    const int Few = 3;

    /// <summary>Says for each level how often people win, and how many of their moves are idle or forced.</summary>
    public static int Measure(string[] names, int games)
    {
        var faults = new List<LevelFault>();
        var levels = LevelFolder.Read(names, faults);
        faults.ForEach(Console.WriteLine);
        Console.WriteLine("""
            | level | hurried % | careful % | idle % | idle in a row | forced % |
            | --- | --- | --- | --- | --- | --- |
            """);
        foreach (var (name, level, _) in levels)
        {
            var hurried = Play(level, games, _ => new HurriedPlayer());
            var careful = Play(level, games, seed => new CarefulPlayer(level, seed));
            var both = hurried + careful;
            Console.WriteLine($"| {name} | {Percent(hurried.Wins, games)} | {Percent(careful.Wins, games)} | {Percent(both.Idle, both.Moves)} "
                + $"| {both.LongestWait / 2.0 / games:F1} | {Percent(both.Forced, both.Moves)} |");
        }
        return faults.Count > 0 ? 1 : 0;

        static string Percent(int part, int whole) => $"{100.0 * part / whole:F0}";
    }

    /// <summary>What happened in one game, or in many together.</summary>
    /// <param name="Idle">Moves after which nothing but chips has changed.</param>
    /// <param name="LongestWait">The most of them in a row.</param>
    readonly record struct Course(int Wins, int Moves, int Idle, int LongestWait, int Forced)
    {
        public static Course operator +(Course one, Course other) => new(one.Wins + other.Wins, one.Moves + other.Moves,
            one.Idle + other.Idle, one.LongestWait + other.LongestWait, one.Forced + other.Forced);
    }

    static Course Play(GameFieldDescription level, int games, Func<ulong, Player> person)
    {
        var courses = new Course[games];
        Parallel.For(0, games, i => courses[i] = Play(level, (ulong)i + 1, person((ulong)i + 1)));
        return courses.Aggregate((one, other) => one + other);
    }

    static Course Play(GameFieldDescription level, ulong seed, Player player)
    {
        var session = new Session(level, seed);
        var game = session.Game;
        var board = Describe(game);
        int idle = 0, wait = 0, longest = 0, forced = 0, choice = Session.Moves(game).Count;
        var end = session.Play(player, _ =>
        {
            if (choice <= Few) forced++;
            var now = Describe(game);
            wait = now.SequenceEqual(board) ? wait + 1 : 0;
            if (wait > 0) idle++;
            longest = Math.Max(longest, wait);
            (board, choice) = (now, Session.Moves(game).Count);
        });
        return new(end.IsWon ? 1 : 0, end.MovesMade, idle, longest, forced);
    }

    /// <summary>The goals and all that stands in the way. Of what can fall, only a weight gets anywhere by it.</summary>
    static List<string> Describe(GameController game) =>
    [
        .. game.TargetController.Targets.Select(goal => $"{goal.CountLogic} of {goal.Required}"),
        .. game.GameFieldController.Cells.Where(cell => cell.Element is not (null or GameElementColor or GameElementSuper or GameElementBonusStar))
            .Select(cell => cell.Element switch
            {
                GameElementWeight => $"weight {cell.Row}",
                GameElementGun gun => $"gun {gun.CurrentCharge}", // some turn by themselves
                _ => $"{cell.Element!.GetElementType()} {cell.ElementView!.Look}",
            }).Order(),
        .. game.GameFieldController.Cells.Select(cell => $"{cell.CarpetView?.StatisticKey} {game.BlockerController.GetChain(cell)?.StatisticKey}"),
    ];
}
