/*
 * Plays one game with a bot and saves four JPEGs on the way. Each Take plays on until its
 * condition holds, lets some more seconds pass and takes the picture. The game only goes forward,
 * so the calls must keep the order of the story.
 */
using SkiaSharp;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Bench.Story;

/// <summary>The README's pictures, each taken when the story comes to its place.</summary>
sealed class ReadmePictures : Measurement
{
    const string Line = "Quests/loc01q01line03", Blast = "ExplosionSuperSF5";
    const int Level = 48, Quality = 88;
    const float Zoom = 0.75f;

    public override string Name => "readme";
    public override string About => "takes the README's pictures anew, into docs/pictures";

    public override int Run(string[] arguments)
    {
        using var game = new PlayedGame();
        game.Start();
        var bot = new PlayerBot(game);
        // Dialogs must be read and not skipped, or the line wanted for the second picture might
        // never stand there.
        bot.Steps.Insert(0, new ReadDialog { MaySkip = false });

        Take("jigsaw", () => game.FindButton("ui_puzzle_dig") != null, after: 2);
        Take("dialog", () => CutSceneManager.Instance.View is { Boxes: [.., var box] } && box.Text == Terms.Text(Line), after: 3);
        Take("town", () => State.Player.Level == Level && game.IsTownAtRest, after: 2);
        // A quick bot wins at once; the blast needs a board that is really played.
        bot.IsQuick = false;
        // Sounds asked for until now are left out, so an earlier blast cannot set off the picture.
        int heard = game.Sound.Asked.Count;
        Take("board", () => game.Sound.Asked.Skip(heard).Contains(Blast), after: 0.15);
        return 0;

        void Take(string name, Func<bool> isThere, double after)
        {
            bot.PlayUntil(isThere);
            game.Pass(after);
            using var image = game.Snapshot(zoom: Zoom);
            using var file = File.Create(Repository.Path($"docs/pictures/{name}.jpg"));
            image.Encode(SKEncodedImageFormat.Jpeg, Quality).SaveTo(file);
            Console.WriteLine(name);
        }
    }
}
