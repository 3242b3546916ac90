/*
 * Runs one command of the level tool and returns its exit code. The first argument is the command;
 * the loop sorts the others into options and names, and must be through before any option is read.
 * The switch then goes by the command and by how many names came with it. Only Play, which shows a
 * single game, and the help text are worked out here.
 */
using SparkVale.Levels;
using SparkVale.MatchGame;

var names = new List<string>();
var options = new Dictionary<string, string>();
// Starts at 1 to pass over the command. An option swallows the argument after it: "rate 12 --games
// 50" gives the name 12 and games = 50. An option that comes last has no value and is taken for a
// name.
for (int i = 1; i < args.Length; i++)
    if (args[i].StartsWith("--", StringComparison.Ordinal) && i + 1 < args.Length) options[args[i][2..]] = args[++i];
    else names.Add(args[i]);
int games = Games(1000);

// Whatever fits no pattern ends in Help: no arguments at all, "play" with two names, or "table"
// with one.
return (args.FirstOrDefault(), names) switch
{
    ("check", _) => LevelFolder.Check([.. names]),
    ("build", [var from, var to]) => LevelFolder.Build(from, to),
    ("play", [var name]) => Play(name),
    ("rate", _) => Rating.Rate([.. names], games),
    ("pace", _) => Pace.Measure([.. names], Games(100)),
    ("table", []) => RatingTable.Update(),
    ("tune", [var winRate, ..]) => Rating.Tune(int.Parse(winRate), [.. names.Skip(1)], games),
    _ => Help(),
};

int Games(int unlessTold) => options.TryGetValue("games", out string? told) ? int.Parse(told) : unlessTold;

// Shows a level move by move.
int Play(string name)
{
    var faults = new List<LevelFault>();
    var levels = LevelFolder.Read([name], faults);
    faults.ForEach(Console.WriteLine);
    if (levels.Count == 0) return 1;
    var player = Player.All.First(player => player.Name == options.GetValueOrDefault("player", "goals"));
    // A rating plays its game i with seed i + 1, so --seed 7 shows the seventh game of a rating
    // with the same player.
    var session = new Session(levels[0].Level, ulong.Parse(options.GetValueOrDefault("seed", "1")));
    var game = session.Game;
    Console.WriteLine(BoardText.Draw(game.GameFieldController));
    // Called only after a move that raised the turn count, so the board drawn is the one after its
    // cascades. More can be collected than a goal requires, hence the floor of 0.
    var end = session.Play(player, move =>
    {
        var left = game.TargetController.Targets.Select(goal => $"{Math.Max(0, goal.Required - goal.CountLogic)} {goal.TargetType}");
        Console.WriteLine($"{game.CurrentTurn}: {move.From} to {move.To}; left: {string.Join(", ", left)}, {game.TurnsLeftLogic} moves");
        Console.WriteLine(BoardText.Draw(game.GameFieldController));
    });
    // "lost" also covers a game that was cut off at the session's limit of moves.
    Console.WriteLine(end.IsStuck ? "stuck" : end.IsWon ? $"won with {end.MovesLeft} moves left, {end.Dust} dust" : "lost");
    return end.IsStuck ? 1 : 0;
}

static int Help()
{
    Console.Error.WriteLine("""
        levels check [NAME ...]                                  names every fault of the levels
        levels play NAME [--seed 1] [--player goals]             plays one and shows the board after each move
        levels rate [NAME ...] [--games 1000]                    lets three players play each level, and says how they fared
        levels pace [NAME ...] [--games 100]                     says how many moves do nothing, and how hurried and careful people fare
        levels table                                             writes all that into content/levels/RATING.md
        levels tune PERCENT [NAME ...] [--games 1000]            how many moves they need to win so many games of a hundred
        levels build FROM TO                                     turns a folder of level texts into the game's level files
        NAME is a level in content/levels, or a file. Without a name: all of them.
        """);
    return 2;
}
