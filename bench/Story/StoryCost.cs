using SparkVale.Desktop;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Bench.Story;

/// <summary>What the finished story costs: memory with the atlases really read and given back, and the time to save.</summary>
sealed class StoryCost : Measurement
{
    const double MostGrowth = 0.15;

    public override string Name => "story-cost";
    public override string About => "memory after each puzzle, with real atlases, and a frame that saves the finished story";

    public override int Run(string[] arguments)
    {
        NativeHeap.GiveBackLargeBlocks(); // as the program does
        using var recording = new Recording();
        using var player = new Drawn(recording);
        var memory = new List<double>();
        foreach (string puzzle in player.Play())
        {
            player.Pass(2); // the picture story has closed
            player.Sound.Asked.Clear();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            memory.Add(Environment.WorkingSet / 1e6);
            Console.WriteLine($"after {puzzle}: {GC.GetTotalMemory(forceFullCollection: false) / 1e6:0.0} MB of objects, " +
                $"{player.SheetBytes / 1e6:0} MB of pictures, {memory[^1]:0} MB in all");
            if (GameQuestsSingleton.Instance.QuestsManager.IsMainGameComplete) break;
        }
        double growth = memory[^1] / memory[1] - 1;
        Console.WriteLine($"from the second puzzle to the end: {growth:+0.0 %;-0.0 %}");

        player.Bot.PlayUntil(() => player.IsTownAtRest);
        var game = player.Game;
        Time("a quiet frame", () => game.Advance(PlayedScene.Frame), times: 1000);
        Time("a frame that saves the profile", () => Save(game, withTown: false), times: 1000);
        Time("a frame that saves the town too", () => Save(game, withTown: true), times: 1000);
        return growth <= MostGrowth ? 0 : 1;
    }

    static void Save(SparkVale.Game.Main game, bool withTown)
    {
        State.Player.Earn(Stock.Dust, 1);
        if (withTown)
        {
            game.Town.Map.MarkDirty();
            game.Town.Map.Save();
        }
        game.Advance(PlayedScene.Frame);
    }

    /// <summary>Wins at once, and draws a few frames of each second from the real atlases.</summary>
    sealed class Drawn : StoryPlayer
    {
        const int FramesApart = 3;

        readonly Recording recording;

        public Drawn(Recording recording) : base(seed: 1)
        {
            (this.recording, Bot.IsQuick) = (recording, true);
            var pictures = recording.Painter.Pictures;
            var earlier = OwnPorts;
            OwnPorts = ports => earlier(ports) with
            {
                LoadAtlas = atlas => SpinWait.SpinUntil(() => pictures.Load(atlas), Timeout.Infinite), // the bot's seconds are too short for it
                UnloadAtlas = pictures.Unload,
            };
        }

        /// <summary>In the real window these lie on the GPU.</summary>
        public long SheetBytes => recording.Painter.Pictures.Bytes;

        protected override void Step(double seconds)
        {
            base.Step(seconds);
            if (Tutorial.IsTutorialActive(Tutorial.Type.MapIntro)) Thread.Sleep(10); // it waits for pictures, which are read in real time
            if (Scene.Clock.Frame % FramesApart == 0) recording.Draw(Scene);
        }
    }
}
