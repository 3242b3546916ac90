using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Bench.Story;

/// <summary>Makes a player's folder for the real program by playing, so that a late part of the game can be tried or measured.</summary>
sealed class SavedGame : Measurement
{
    /// <summary>The story is begun so long ago that all waits for lives end before today.</summary>
    static readonly TimeSpan age = TimeSpan.FromDays(30);

    /// <summary>What is left for taking the day's present.</summary>
    static readonly TimeSpan lastVisit = TimeSpan.FromMinutes(2);

    public override string Name => "saved-game";
    public override string About => "plays the story into a folder for SPARK_VALE_HOME: FOLDER [NEXT LEVEL, else to its end]";

    public override int Run(string[] arguments)
    {
        Write(arguments[0], Number(arguments, 1, int.MaxValue));
        return 0;
    }

    /// <summary>The player has just left their town at rest.</summary>
    public static void Write(string folder, int level = int.MaxValue)
    {
        using var player = new Stopping(level) { Bot = { IsQuick = true }, Wall = DateTime.UtcNow - age };
        foreach (string _ in player.Play())
            if (player.HasArrived || GameQuestsSingleton.Instance.QuestsManager.IsMainGameComplete) break;
        Rest();
        player.Restart(after: DateTime.UtcNow - lastVisit - player.Wall);
        Rest();
        player.Game.Quit();
        player.Files.Settle();
        var files = new Foundation.Folder(folder);
        foreach (var (name, contents) in TempFolder.ReadAll(player.Home.Path)) files.Replace(name, contents);

        void Rest()
        {
            var bot = new PlayerBot(player);
            bot.Steps.RemoveAll(step => step is StartNextLevel);
            player.Pass(10);
            bot.PlayUntil(() => player.IsTownAtRest && !player.IsStoryWaiting);
        }
    }

    sealed class Stopping(int level) : StoryPlayer(seed: 1)
    {
        public bool HasArrived => State.Player.Level >= level && IsTownAtRest && !IsStoryWaiting;

        protected override void PlayUntil(Func<bool> condition) => base.PlayUntil(() => HasArrived || condition());
    }
}
