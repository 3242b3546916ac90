/*
 * Plays the onboarding and saves what it looks like, in one of two ways. Steps follows the game
 * from moment to moment, saves a picture of each that teaches or speaks, and gathers smaller
 * copies on sheets. Film instead waits for certain lines of the flashback and records strips of
 * what follows them. Both drive the one game that Run has launched, so the order of their calls is
 * the order of play.
 */
namespace SparkVale.Bench.Game;

/// <summary>What a new player sees, to be looked at.</summary>
sealed class OnboardingPictures : Measurement
{
    const int OnASheet = 12;

    public override string Name => "first-hour";
    public override string About => "FOLDER [LANGUAGE WIDTH HEIGHT]: a picture of each step of the onboarding; FOLDER film: strips of the flashback";

    public override int Run(string[] arguments)
    {
        if (arguments.Length == 0)
        {
            Console.WriteLine($"{Name} {About}");
            return 2;
        }
        string folder = Path.GetFullPath(arguments[0]);
        using var game = new Pupil();
        // Language and size count only if all four arguments are there, and are set before the
        // launch.
        if (arguments is [_, var language, var width, var height])
        {
            game.Language = language;
            game.Resize(int.Parse(width), int.Parse(height));
        }
        game.Launch();
        if (arguments is [_, "film"]) Film(game, folder);
        else Steps(game, folder);
        return 0;
    }

    static void Steps(Pupil game, string folder)
    {
        var spoken = game.Moments().Where(_ => game.IsBeingTaught || Quests.CutSceneManager.Instance.View is { Boxes.Count: > 0 });
        // Nothing runs until the loop below asks for it. Each picture is thus taken while the game
        // still stands at its moment; a list of the moments made first would leave only the last
        // to be seen.
        var pictures = spoken.Select((moment, index) =>
        {
            game.Pass(1.6);
            Console.WriteLine($"{index:00} {moment}");
            game.Picture(Path.Combine(folder, $"{index:00}"));
            return (Picture: game.Snapshot(zoom: 0.5f), Title: $"{index:00}");
        });
        // 30 pictures make sheets all-1 to all-3, with 12, 12 and 6.
        foreach (var (page, some) in pictures.Chunk(OnASheet).Index())
        {
            using var sheet = new FilmStrip("steps", columns: 3);
            foreach (var (picture, title) in some) sheet.Add(picture, title);
            sheet.Save(Path.Combine(folder, $"all-{page + 1}"));
        }
    }

    /// <summary>From each click on a line to the next line.</summary>
    static void Film(Pupil game, string folder)
    {
        (string Name, double Seconds)[] scenes = [("feast", 6), ("warlock", 4.4), ("", 0), ("dark", 14)];
        game.WaitUntil(() => game.Game.Synchronizer.IsInTown);
        game.Film(Path.Combine(folder, "arrival"), seconds: 2.2);
        foreach (var (name, seconds) in scenes)
        {
            // The last box must be whole before the key is pressed, so that the key leads on to
            // the next line.
            game.WaitUntil(() => Quests.CutSceneManager.Instance.View?.Boxes is [.., { IsWhole: true }]);
            game.Type(Engine.Key.Space);
            // The scene without a name is only passed through, to reach the one after it.
            if (name != "") game.Film(Path.Combine(folder, name), seconds, frames: seconds > 10 ? 24 : 16, zoom: 0.36f, columns: 4);
            else game.Pass(1);
        }
    }
}
