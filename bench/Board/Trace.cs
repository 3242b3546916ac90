/*
 * Replays one random level action by action and stops at the first that leaves a fault. The seed
 * fixes the level, the stage and the play alike. After each action the remaining cues are played
 * out, then pictures and counts are checked. For a fault it prints the board and the stage's log.
 */
using SparkVale.Levels;
using SparkVale.MatchGame;

namespace SparkVale.Bench;

sealed class Trace : Measurement
{
    public override string Name => "board-trace";
    public override string About => "finds the first action of a wild level that leaves a fault [SEED]";

    public override int Run(string[] arguments)
    {
        int seed = int.Parse(arguments[0]);
        var stage = new LateStage(seed) { Log = [] };
        var play = new Playthrough(RandomLevel.Create(seed), seed, stage);
        play.Game.Open();
        play.Finish();
        for (int i = 0; i < 200 && play.Game.State == GameState.Playing; i++)
        {
            // Emptied before each action, so the log printed with a fault holds that action alone.
            stage.Log.Clear();
            string before = BoardText.Draw(play.Game.GameFieldController);
            try
            {
                play.Act();
                play.Finish();
            }
            catch (InvalidOperationException error)
            {
                stage.Log.ForEach(Console.WriteLine);
                Console.WriteLine($"action {i}: {error.Message}\n{before}");
                return 1;
            }
            while (stage.HasCuesLeft) stage.Step();
            // The counts are checked only if no picture is lost. Both checks come after the last
            // cue, since a picture still on its way could look lost.
            if ((Comparison.FindLostPicture(play.Game, stage) ?? Comparison.FindWrongCount(play.Game)) is not { } fault) continue;
            Console.WriteLine($"action {i}, turn {play.Game.CurrentTurn}: {fault}\n{before}\n{BoardText.Draw(play.Game.GameFieldController)}");
            stage.Log.ForEach(Console.WriteLine);
            return 1;
        }
        return 0;
    }
}
