using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>
/// Reads the motions and the first level and makes a move in it, for nobody to see. Code is slow the first time that it runs, above all
/// the readers of JSON: without this, the start and the first click on the play button would each take a tenth of a second longer.
/// </summary>
public static class Rehearsal
{
    /// <summary>For a thread that runs no game. It shares nothing with one.</summary>
    public static void Run()
    {
        Context.Current = new Context();
        string data = AppContext.BaseDirectory;
        MotionBook.Load(Path.Combine(data, "motion"));
        EffectPresets.Load(Path.Combine(data, "motion"));
        if (!LevelFile.TryRead("1.json", File.ReadAllText(Path.Combine(data, "content", "Match3Levels", "1.json")), out var level, out _)) return;

        var nobody = new Unseen { Knows = _ => true };
        var game = new GameController(new() { LevelPath = "1" }, level, new InstantStage(), nobody, nobody, seed: 1);
        game.Open();
        foreach (var (from, to) in game.PossibleMatchController.Moves().Take(1))
        {
            game.SwapElementsController.DetectClick(from);
            game.SwapElementsController.DetectClick(to);
        }
        game.SendLevelResult();
        JsonHelper.FromJson<LevelResult>(JsonHelper.ToJson([nobody.Result]));
    }
}
