/*
 * Saves sheets of pictures that show the town behind the story's dialogs, each with the first line
 * spoken. Scenes drives the game and yields one picture for each dialog; Run collects them by the
 * dozen and writes each sheet before the game plays on.
 */
using SparkVale.Quests;

namespace SparkVale.Bench.Story;

/// <summary>The town behind each dialog of the story: whether the reward can be seen, and what people say of it is true.</summary>
sealed class StoryPictures : Measurement
{
    const int OnASheet = 12;

    public override string Name => "story-pictures";
    public override string About => "FOLDER: the town behind the first line of each of the story's dialogs, with what is said";

    public override int Run(string[] arguments)
    {
        string folder = Path.GetFullPath(arguments[0]);
        using var game = new PlayedGame();
        game.Start();
        var bot = new PlayerBot(game);
        bot.Steps.Insert(0, new ReadDialog { MaySkip = false });
        // Lazy: the game is played only as the loop below asks for the next sheet.
        var sheets = Scenes(game, bot).Chunk(OnASheet).Index();
        foreach (var (page, scenes) in sheets)
        {
            using var sheet = new FilmStrip("the story", columns: 3);
            foreach (var (picture, line) in scenes) sheet.Add(picture, line);
            Console.WriteLine(sheet.Save(Path.Combine(folder, $"{page + 1:00}")));
        }
        return 0;
    }

    static IEnumerable<(SkiaSharp.SKImage Picture, string Line)> Scenes(PlayedGame game, PlayerBot bot)
    {
        DialogView? seen = null;
        while (true)
        {
            // The same view stays up after its picture, so only a view other than the last one
            // counts as new.
            bot.PlayUntil(() => GameQuestsSingleton.Instance.QuestsManager.IsMainGameComplete || Spoken() is { } view && view != seen);
            // The story is complete and shows nothing new. A new dialog that is open at that
            // moment still gets its picture first.
            if (Spoken() is not { } dialog || dialog == seen) yield break;
            seen = dialog;
            game.WaitUntil(() => dialog.Boxes[0].IsWhole);
            // Hidden for the picture alone. What follows the yield runs when the next scene is
            // asked for, and the bot then finds the dialog visible again.
            dialog.Node.Alpha = 0;
            yield return (game.Snapshot(zoom: 0.5f), dialog.Boxes[0].Text);
            dialog.Node.Alpha = 1;
        }
    }

    static DialogView? Spoken() => CutSceneManager.Instance.View is { Boxes.Count: > 0 } view ? view : null;
}
