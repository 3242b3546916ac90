using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.MatchGame;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Quests;

/// <summary>What was won on the board is paid in the town, wherever the program dies on the way.</summary>
public sealed class HandOverTests
{
    /// <summary>A disk that nothing reaches any more after so many steps, as when the program is killed.</summary>
    sealed class Disk : IFiles
    {
        readonly Dictionary<string, byte[]> files = [];

        public int StepsLeft { get; set; } = int.MaxValue;

        void Step(Action change)
        {
            if (StepsLeft-- > 0) change();
        }

        public byte[]? Read(string name) => files.GetValueOrDefault(name);
        public bool Exists(string name) => files.ContainsKey(name);
        public string[] Names(string folder) => [];
        public void Replace(string name, byte[] contents) => Step(() => files[name] = contents);
        public void BackUp(string name, byte[] contents) => Step(() => files[name + ".backup"] = contents);
        public byte[]? ReadBackup(string name) => Read(name + ".backup");
        public void SetAside(string name) => Assert.Fail($"{name} is damaged");
        public void DeleteFolder(string name) { }
        public void Settle() { }

        public void Delete(string name)
        {
            Step(() => files.Remove(name + ".backup"));
            Step(() => files.Remove(name));
        }
    }

    readonly Disk disk = new();
    readonly ErrorLog errors = new();
    GameQuestsSingleton quests = null!;

    /// <summary>The program starts, and the player comes to the town.</summary>
    void Start()
    {
        BareScene.Begin(BareScene.Ports(disk, errors));
        quests = new(new(new(_ => true, _ => true)), goToBoard: _ => { });
        quests.QuestsManager.LoadUsed();
        quests.GetResult();
        Prefs.SaveChanged();
        errors.Check();
    }

    /// <summary>One visit to the board with two wins and a loss. Each win is handed over twice: its dust is only guessed at first.</summary>
    void Play()
    {
        var results = new Match3ResultAdapter();
        results.SendLevelResult(new() { LevelId = "1", Result = 1, GameCurrencyCount = 90, StarCount = 1 }, QuestType.PlayLine, 0, "");
        Prefs.SaveChanged();
        results.SendLevelResult(new() { LevelId = "1", Result = 1, GameCurrencyCount = 100, StarCount = 1 }, QuestType.PlayLine, 0, "");
        results.SendLevelResult(new() { LevelId = "3", Result = 0, GameCurrencyCount = 7 }, QuestType.PlayLine, 1, "");
        results.SendLevelResult(new() { LevelId = "2", Result = 1, GameCurrencyCount = 1000, StarCount = 1 }, QuestType.PlayLine, 0, "");
        Prefs.SaveChanged();
        quests.GetResult();
        Prefs.SaveChanged();
        errors.Check();
    }

    static (int Dust, int Stars, int Level) Purse => (State.Player.GameCurrency, State.Player.QuestStars, State.Player.Level);

    [Fact]
    public void A_kill_at_any_step_pays_exactly_once()
    {
        // Before the first result; after each of the others.
        (int, int, int)[] possible = [(400, 0, 1), (490, 1, 2), (500, 1, 2), (1500, 2, 3)];
        int reached = 0;
        for (int steps = 0, left = 0; left == 0; steps++)
        {
            var files = new HandOverTests();
            files.Start();
            files.disk.StepsLeft = steps;
            files.Play();
            left = Math.Max(0, files.disk.StepsLeft);

            files.disk.StepsLeft = int.MaxValue;
            files.Start();
            int paid = Array.IndexOf(possible, Purse);
            Assert.True(paid >= reached, $"Killed after {steps} steps, the player has {Purse}");
            reached = paid;

            files.Start();
            Assert.Equal(possible[paid], Purse);
            files.Play(); // the very same results, won once more
            Assert.Equal(possible[paid].Item1 + 1100, Purse.Dust);
        }
        Assert.Equal(possible.Length - 1, reached);
    }
}
