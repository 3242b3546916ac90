/*
 * Presses the rows of the developer console in a running game with a local server and holds each
 * to an effect that is false before the press and true after it. Begin prepares the game, Cases
 * lists the rows in their order, and the first test works through them, in town or from within
 * levels. The order matters: later cases build on what earlier ones left, and they share the
 * fields for the object, the console, the number and the text. Two more tests open what the last
 * row offers, and load a save while something else holds the touches.
 */
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Daily;
using SparkVale.Game.DevTools;
using SparkVale.Game.Events;
using SparkVale.Game.Finisher;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.DevTools;

/// <summary>Every row of the console is pressed, one after the other in one game, which then has to go on.</summary>
public sealed class ConsoleRowTests : DeveloperGame
{
    /// <param name="Effect">Must be false before the row is pressed, and become true.</param>
    sealed record Case(string Row, Func<bool> Effect, Action? Prepare = null, string? Parameter = null, Action? Then = null);

    /// <summary>
    /// Records what the game asks to be shown, so that a case can compare id, delay and texts
    /// exactly. Cancel leaves the list as it is, and the loudness is not kept.
    /// </summary>
    sealed class Device : INotifications
    {
        public List<(int, TimeSpan, string, string)> Shown { get; } = [];
        public bool IsAllowed => true;
        public void Show(int id, TimeSpan delay, string title, string message, bool isLoud) => Shown.Add((id, delay, title, message));
        public void Cancel(int id) { }
        public void ClearShown() => Shown.Clear();
    }

    readonly Device device = new();
    /// <summary>
    /// Set by SelectHouse and SelectWork and used by the cases that follow them, until the object
    /// is removed.
    /// </summary>
    MapObject? thing;
    /// <summary>
    /// The console as it was before the press. Where a row leaves no other trace to look at, the
    /// effect is that this one is gone or replaced.
    /// </summary>
    Component? console;
    /// <summary>
    /// The count of ProfileReady since Begin goes into synchronized; number holds whatever the
    /// running case noted in its preparation.
    /// </summary>
    int number, synchronized;
    string text = "";

    static GameState Me => State.Player;
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;
    static GameEventModel Jam => GameEventController.Instance.ActualEvent[0];
    /// <summary>
    /// The pattern is also false while there is no synchronizer, so it can be asked in the middle
    /// of a restart.
    /// </summary>
    bool IsInTown => Game.Synchronizer is { IsInTown: true, IsSynchronizeStarted: false, IsSynchronizing: false };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_row_has_its_effect_and_leaves_no_lock(bool isInLevel)
    {
        Begin();
        var cases = Cases(isInLevel).ToList();
        foreach (var (row, effect, prepare, parameter, then) in cases)
        {
            // "Task End" needs a level even in the town run, since its effect reads the screen of
            // the level. The level is entered before the preparation, so playing there cannot undo
            // what was prepared.
            if (isInLevel || row == "Task End") EnterLevel();
            prepare?.Invoke();
            // Without this check a row that does nothing would pass whenever its effect happened
            // to be true already.
            Assert.False(effect(), $"'{row}' has nothing to do");
            Run(row, parameter);
            // Some rows only open a panel, and this step types or clicks what completes them; it
            // has to come before the wait.
            then?.Invoke();
            WaitUntil(effect, () => $"'{row}' had no effect", patience: 20);
            Assert.False(Debug.Console!.IsOpen);
            // In a level that is still being played it is enough that the holds end. Otherwise the
            // bot plays back to a quiet town, except after "Reset Game", which leaves a new
            // profile in its tutorial for the bot to play on from below.
            if (Screen is { Game.IsLevelWin: false }) WaitUntilNoHolds();
            else if (row != "Reset Game") Settle();
        }
        Assert.Equal(Main.timeScale, Scene.Clock.CurrentScale);
        OpenConsole();
        Assert.Equal(["I'm BOT", "I'm not BOT"], Debug.Console!.Rows.Where(row => !row.IsActive).Select(row => row.Name));
        // A new active row without a case fails here, and so does a case without a row. Distinct
        // is needed because "Fill Energy" and "Log Panel" are listed twice.
        Assert.Equal(Debug.Console.Rows.Where(row => row.IsActive).Select(row => row.Name).Order(), cases.Select(it => it.Row).Distinct().Order());
        Type(Key.Escape);
        new PlayerBot(this).PlayUntil(() => Me.Level == 2);
        CutOff();
        Assert.Equal(2, Me.Level);
    }

    [Fact]
    public void Each_window_and_tutorial_of_the_last_row_comes_and_goes_without_a_lock()
    {
        Errors.Expect("Mails count can't be 0"); // the letter box is empty
        Begin();
        foreach (string name in ConsoleCommands.Windows.ToList())
        {
            Run("Window or Tutorial", name);
            WaitUntil(() => DialogsManager.IsWindowActive(name));
            Pass(0.5);
            Look();
            DialogsManager.GetWindowFSMUI(name).Hide();
            Settle();
        }
        foreach (string name in ConsoleCommands.Tutorials)
        {
            Run("Window or Tutorial", name);
            // Twenty steps of 0.1 give the tutorial two seconds to appear. The skips that follow
            // stop as soon as none is active, and after nine at the latest, so a tutorial that
            // keeps returning cannot hang the test.
            for (int i = 0; i < 20; i++) Advance(0.1);
            for (int i = 0; i < 9 && Tutorial.IsTutorialActive(); i++) Run("Skip Tutorial");
            Settle();
        }
    }

    [Fact]
    public void A_save_is_loaded_whoever_holds_the_touches()
    {
        Begin();
        Me.SaveGameState("kept");
        // Each entry leaves the touches with another holder: a meeting, a tutorial, a message, a
        // level that is starting and a level that has just been won.
        Action[] holders =
        [
            () => Run("Play Meeting"),
            () => Run("Window or Tutorial", "MapIntro"),
            () => MessageBox.Show(MessageBox.Error.ServerError, null),
            () => Story.StartFirstPossibleMatch3Level(),
            () =>
            {
                EnterLevel();
                Run("Task End");
            },
        ];
        foreach (var hold in holders)
        {
            hold();
            Pass(0.3);
            // Noted after the holder has begun, so the wait below accepts only a profile that
            // became ready later than this.
            number = synchronized;
            Run("Load", "kept.txt");
            WaitUntil(() => synchronized > number && IsInTown, patience: 20);
            Settle();
            Assert.Equal(30, Me.Level);
        }
    }

    void Begin()
    {
        // The ports and the server have to be set before Start. The tutorials are completed first
        // and switched on only for the restart, so none comes by itself while a row can still
        // start one. ProfileReady is counted from after that restart.
        OwnPorts = ports => ports with { Notifications = device };
        Serve();
        Start(Profiles.AtLevel(30));
        Tutorial.CompleteAllTutorials();
        SkipRankUps();
        Me.GamePush.IsSettingsOn = true; // the bot has no answer to the question about messages
        HasTutorials = true;
        Restart();
        Game.Synchronizer.ProfileReady += () => synchronized++;
        Settle();
    }

    void Settle() => new PlayerBot(this).PlayUntil(() => IsInTown && IsTownAtRest && !IsStoryWaiting);

    void EnterLevel() => new PlayerBot(this).PlayUntil(() => Screen is { Game.IsReady: true } && TouchLocker.IsOpen);

    /// <summary>
    /// Saves has to stay last, because it ends with "Reset Game", which throws away the progress
    /// the other cases need.
    /// </summary>
    IEnumerable<Case> Cases(bool isInLevel) => [.. Belongings(), .. Selection(isInLevel), .. StoryCases(isInLevel), .. Saves()];

    /// <summary>
    /// Several rows lean on their neighbours. "Empty Resources" brings the coins to 0, so "+1000
    /// Coins" can be held to exactly 1000; the second "Fill Energy" has to end the infinite energy
    /// of the row before it; and "Log Panel" opens the panel with one press and closes it with the
    /// next.
    /// </summary>
    IEnumerable<Case> Belongings() =>
    [
        new("Call push notification", () => device.Shown.Contains((0, TimeSpan.FromSeconds(5000), "tittle", "message"))),
        new("Clear push settings", () => !Me.GamePush.IsGiftPushOn, () => Me.GamePush.IsGiftPushOn = true,
            Then: () => Me.GamePush.IsSettingsOn = true),
        new("Fill Resources", () => Me.Resources[ResourceType.Water1] >= Resources.INITIAL_MAX_COUNT && Me.Resources[ResourceType.Water6] == 0),
        new("Empty Resources", () => Me is { PremiumCurrency: 0, GameCurrency: 0 } && Me.EnergyState.IsEnergyOver()
            && Me.Resources[ResourceType.Water1] == 0, () => Me.EnergyState.OffEnergyInfinity()),
        new("Empty Match3 Resources", () => Me.BombBonusCount + Me.SecondStartingBonusCount == 0, () => Me.BombBonusCount = 3),
        new("Fill Energy", () => Me.EnergyState.IsEnergyFull, () => Me.EnergyState.ChangeEnergy(1, forceDropTimer: false)),
        new("∞ Infinity Energy", () => Me.EnergyState.IsEnergyInfinity && Me.Get("infinity_timer", 0) == 1501),
        new("Fill Energy", () => !Me.EnergyState.IsEnergyInfinity),
        new("+1000 Coins", () => Me.PremiumCurrency == 1000),
        new("Reset Friends Timers", () => Me.GetEventTime(text) == 0, () =>
        {
            // The friends must be prepared before the first can be read. Its key is kept in text,
            // where the effect finds it again, and updating the time makes the effect false until
            // the row resets it.
            Friends.Prepare();
            Me.UpdateEventTime(text = $"friend-{Friends.Get()![0].gameId}");
        }),
        new("Clear Daily bonus", () => !DailyController.Instance.HasCalendar),
        new("Clear Ads", () => AdsController.Instance.GetCurrent == 1, () => AdsController.Instance.PlusOneView()),
        new("Clear starterPack", () => StarterPackController.Instance.GetCurrent == 1, () => StarterPackController.Instance.PlusOneView()),
        new("Log Panel", () => Debug.Panel.IsShown),
        new("Log Panel", () => !Debug.Panel.IsShown),
        new("Remove Console", () => Debug.Console != console, () => console = Debug.Console),
    ];

    /// <summary>In a level nothing is selected, and the rows say so.</summary>
    IEnumerable<Case> Selection(bool isInLevel)
    {
        // The house goes from level 1 to 2 and back. SelectWork then puts a new object in its
        // place, whose upgrade is shortened, finished and at last removed with it.
        Case[] cases =
        [
            new("Upgrade Selected", () => thing!.CurrentLevel.Level == 2, SelectHouse),
            new("Downgrade Selected", () => thing!.CurrentLevel.Level == 1, Select),
            new("Set Upgrade Time To 30 Seconds", () => thing!.Upgrade.TimeLeft is > 25 and <= 30, SelectWork),
            new("Finish Now", () => thing is { Upgrade.Upgrading: false, CurrentLevel.Level: 1 }, Select),
            new("Remove Selected", () => !thing!.IsAlive, Select),
            new("Select object in Hierarchy", () => Debug.Console != console, () => console = Debug.Console),
        ];
        // In a level "Select object in Hierarchy" keeps its case, and "Set Upgrade Time To 30
        // Seconds" is held only to the console being gone. The other rows must report that nothing
        // is selected.
        return !isInLevel ? cases : cases.Select(it => it.Row is "Select object in Hierarchy" ? it : it.Row is "Set Upgrade Time To 30 Seconds"
            ? new Case(it.Row, () => Debug.Console != console, () => console = Debug.Console)
            : new Case(it.Row, () => Debug.Text.Contains("No Selected Object"), () =>
            {
                // Cleared so that the same message from the row before cannot pass for this one's.
                Debug.Clear();
                Errors.Expect("No Selected Object");
            }));

        void SelectHouse()
        {
            thing = Game.Town.Map.Objects.MapObjects.First(it => it is { IsInClosedLocation: false, Upgradable: true, CurrentLevel.Level: 1 });
            Select();
        }

        void SelectWork()
        {
            // Builds the corner at level 0 on the cell of a standing decoration and starts its
            // upgrade. That must take longer than 30 seconds, or the row that shortens it would
            // find its effect already true.
            var map = Game.Town.Map;
            var bench = map.Objects.MapObjects.First(it => it is { IsInClosedLocation: false, Kind: { IsDecoration: true, IsFlat: false } });
            thing = map.BuildReward(map.Content.FindObject("d_talkCorner")!, bench.X, bench.Y, level: 0, isNewCitizen: false, isInvisible: false);
            thing.Upgrade.Upgrade();
            Select();
        }

        void Select() => thing!.Select.Select();
    }

    /// <summary>
    /// "Add Stars" is held to the whole current quest: with 4 stars in hand and levels worth 2 and
    /// 1, number becomes 7, and the last level must lie below the player's. "Complete Quest Tasks"
    /// comes after it and expects that quest to be done. For "Skip Tutorial" a tutorial is started
    /// first, another one in a level than in town.
    /// </summary>
    IEnumerable<Case> StoryCases(bool isInLevel) =>
    [
        new("Complete Finiseher", () => GameFinisherController.Instance.IsCurrentFinisherComplete()),
        new("Reset Finiseher", () => !GameFinisherController.Instance.IsCurrentFinisherComplete()),
        new("Complete Events", () => GameEventController.IsWon(Jam)),
        new("Reset Events", () => !GameEventController.IsWon(Jam)),
        new("Clear Quest Config", () => Directory.GetFiles(Home.Path, "*quests*", SearchOption.AllDirectories).Length == 0),
        new("Task End", () => Screen!.Game.IsLevelWin),
        new("Add Stars", () => Story.GetLevelNumber(text) < Me.Level && Me.QuestStars >= number, () =>
            (text, number) = (Story.CurrentQuest!.Levels[^1].ID, Me.QuestStars + Story.CurrentQuest.Levels.Sum(level => level.Stars))),
        new("Complete Quest Tasks", () => DialogsManager.IsWindowActive(QuestWindowUGUI.WindowName) && Story.CurrentQuest!.IsDone),
        new("Show Cutscene", () => CutSceneManager.Instance is { IsDialogPlaying: true, CurrentDialogType: DialogType.Console }),
        new("Play Meeting", () => SpecialCitizensController.Instance.IsPlaying && CutSceneManager.Instance.IsDialogPlaying),
        new("Game Mode", () => GameStatus.IsInGameState(GameMode.TesterMode), Parameter: "TesterMode"),
        new("Window or Tutorial", () => DialogsManager.IsWindowActive("LeaderboardWindow"), Parameter: "LeaderboardWindow"),
        new("Skip Tutorial", () => !Tutorial.IsTutorialActive(),
            () => Tutorial.DebugTutorial(isInLevel ? Tutorial.Type.Puzzle : Tutorial.Type.NewLocationStart)),
        new("Reset Tutorial", () => !Tutorial.IsTutorialPlayed(Tutorial.Type.Dust), () => Errors.Expect("Reset Tutorial Dust"), "Dust"),
        new("Update unplayed locations", () => Me.MapVersion != "old", () => Me.MapVersion = "old"),
        new("Open all locations", () => Me.LastOpenLocationId == 120),
    ];

    /// <summary>
    /// "Load" saves first, then notes the coins and adds one: with 1000 the player has 1001 until
    /// the save brings back 1000. "SaveToServer" stores that state, so "LoadLevelFromServer" can
    /// add a coin again and wait for the same number. "Reset Game" gets a file in the icon folder,
    /// whose disappearance is part of its effect.
    /// </summary>
    IEnumerable<Case> Saves() =>
    [
        new("Save", () => Prefs.DebugSaveNames().Contains(text), () => text = Proposed, Then: () => Type(Key.Enter)),
        new("Load", () => Me.PremiumCurrency == number && IsInTown, () =>
        {
            Me.SaveGameState("kept");
            number = Me.PremiumCurrency++;
        }, "kept.txt"),
        new("SaveToServer", () => ServerIO.Instance.ServerLoadLevelController.GetLevelsName().Contains("far"), Then: () =>
        {
            SavePanel.Instance.LevelName("far");
            ClickNamed("Save");
        }),
        new("LoadLevelFromServer", () => Me.PremiumCurrency == number && IsInTown, () => Me.PremiumCurrency++, "far"),
        new("Restart", () => synchronized > number && IsInTown, () => number = synchronized),
        new("Reset Game", () => Me.Level == 1 && Tutorial.IsTutorialActive() && !Files.Exists("IconFolder/a/face"),
            () => Files.Replace("IconFolder/a/face", [1])),
    ];

    /// <summary>
    /// The name the save panel is expected to suggest, as Enter is typed without changing it; at
    /// level 30 it begins with "lvl30_".
    /// </summary>
    string Proposed => $"lvl{Me.Level}_{Game.Town.Map.Content.Plan.Version}_";
}
