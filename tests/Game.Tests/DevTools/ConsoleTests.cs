/*
 * Covers what surrounds the rows of the console: the code that opens it, the pause it brings, and
 * its answers to bad names, damaged saves and tutorials that cannot run. The tests start a game,
 * press rows through Run and read the outcome from the alerts, the debug text or the player's
 * state. Settings, server and tutorials have to be chosen before Start.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.DevTools;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Settings;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.StandIn;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.DevTools;

public sealed class ConsoleTests : DeveloperGame
{
    /// <summary>
    /// Hides the window and waits until it is gone, so each call is a new opening, in which the
    /// code has to be entered from its beginning.
    /// </summary>
    void OpenSettings()
    {
        DialogsManager.Get<SettingsWindow>().Hide();
        WaitUntil(() => !DialogsManager.IsAnyWindowActive());
        DialogsManager.Show<SettingsWindow>();
    }

    [Fact]
    public void Without_the_switch_there_is_no_code_to_enter_and_the_number_keys_do_nothing()
    {
        // Replaces the settings of the base constructor, which carry the developer code.
        Settings = new();
        Start(Profiles.AtLevel(10));
        Type(Key.Two);
        OpenSettings();
        Pass(1);
        // Gives a log file something to hold, so its absence below means that nobody was
        // listening.
        Log.Warning("for nobody");
        Assert.Null(DialogsManager.Get<SettingsWindow>().Page.Find("code"));
        Assert.DoesNotContain(Scene.Root.GetInChildren<Component>(inactiveToo: true), it => it.GetType().Namespace == typeof(CustomDebug).Namespace);
        Assert.False(Files.Exists(DebugLogFile.Name));
    }

    [Fact]
    public void The_code_counts_once_for_each_opening_and_only_in_time_and_the_console_pauses_the_game()
    {
        Serve();
        Start(Profiles.AtLevel(10));
        OpenSettings();
        // The digits 3141 are in there, but the leading 9 spoils this opening.
        EnterCode("9" + Code);
        OpenSettings();
        // One digit, 8 seconds and then the rest is too slow. The next opening shows that 8
        // seconds before the first digit do no harm.
        EnterCode(Code[..1]);
        Pass(8);
        EnterCode(Code[1..]);
        Assert.Null(Debug.Console);

        OpenSettings();
        Pass(8);
        EnterCode(Code);
        Picture("console-code");
        Assert.Single(Scene.Root.GetInChildren<SparkVale.Game.DevTools.Console>());
        DialogsManager.Get<SettingsWindow>().Hide();
        OpenConsole();
        Assert.Equal(0, Scene.Clock.CurrentScale);
        string[] lines = SparkVale.Game.DevTools.Console.Information();
        // The key is masked with one asterisk for each character, so its length is still shown.
        Assert.Equal((10, $"Server Access Key: {new string('*', LocalServer.Key.Length)}"), (lines.Length, lines[2]));
        // Nothing has been saved yet, neither here nor on the server, so the rows that load a save
        // are missing.
        Assert.DoesNotContain(Debug.Console!.Rows, row => row.Name is "Load" or "LoadLevelFromServer");
        Pass(1);
        Picture("console");
        ClickNamed("Window or Tutorial");
        Pass(0.5);
        Picture("console-choices");
        // The first Escape closes only the list of choices; the console must stay open until the
        // second.
        Type(Key.Escape);
        Advance();
        Assert.True(Debug.Console.IsOpen);
        Type(Key.Escape);
        WaitUntilNoHolds();
    }

    [Fact]
    public void Bad_names_and_bad_saves_bring_a_message_and_leave_the_profile_as_it_was()
    {
        var server = Serve();
        Start(Profiles.AtLevel(10));
        Run("Save");
        Type(Key.Two); // it belongs to the name
        Pass(0.2);
        Picture("console-save");
        Assert.Equal("MainScene", Context.Current.Get<SceneSwitcher>().Current);
        // Empty, with path parts, or 65 characters long: Enter has to refuse each of them and
        // leave the name in the panel.
        foreach (string name in (string[])["", "../prefs-defaults", "a\\b", "/tmp/a", new('a', 65)])
        {
            SavePanel.Instance.LevelName(name);
            Type(Key.Enter);
            Assert.Equal(name, SavePanel.Instance.Level);
        }
        Assert.Contains("Nothing was saved", Alerts);
        // A directory in the place of the file makes the writing fail without a real fault of the
        // disk. It must not be listed as a save either.
        Directory.CreateDirectory(Path.Combine(Home.Path, "SaveConsoleLevels", "taken.txt"));
        SavePanel.Instance.LevelName("taken");
        Type(Key.Enter);
        Assert.Contains("The disk refused", Alerts);
        Assert.Empty(Prefs.DebugSaveNames());

        State.Player.SaveGameState("whole v1.2");
        byte[] whole = Files.Read("SaveConsoleLevels/whole v1.2.txt")!;
        whole[whole.Length / 2] ^= 1;
        // Stays in force to the end of the test, so neither the damaged saves nor the dropped
        // download may replace the profile.
        Game.Synchronizer.ProfileReady += () => Assert.Fail("The profile was replaced");
        (string, byte[])[] saves =
        [
            ("flipped", whole), ("cut", whole[..40]), ("none", []), ("blank", BinMsg.Encode(new Table())),
            ("other store", BinMsg.Encode(Prefs.defaultPrefs.GetData())),
        ];
        // The last two saves are well encoded but hold no profile, so being readable is not
        // enough. "Delete" then removes the damaged file, and each round ends with the whole save
        // alone.
        foreach (var (name, contents) in saves)
        {
            Files.Replace($"SaveConsoleLevels/{name}.txt", contents);
            Run("Load", $"{name}.txt");
            Assert.Contains($"\"{name}\" is damaged or empty", Alerts);
            Run("Load", "Delete");
            Assert.Equal(["whole v1.2"], Prefs.DebugSaveNames());
        }

        var levels = ServerIO.Instance.ServerLoadLevelController;
        levels.SaveLevelToServer("far");
        WaitUntil(() => levels.GetLevelsName().Length > 0);
        // The level is on the server and its row can be pressed, but the answer is dropped; the
        // player must get a message and, after it, a free game.
        server.Faults.Set("load_level", Fault.Drop);
        Run("LoadLevelFromServer", "far");
        WaitUntil(() => MessageBox.Visible);
        Press("okey");
        WaitUntilNoHolds();
        // The unknown id is logged as an error and its exception ends up in the debug text, while
        // the game goes on at level 10.
        Errors.Expect("No tutorial has the id 'GoddessHide'");
        Run("Reset Tutorial", "GoddessHide");
        Assert.Contains("Exception:", Debug.Text);
        Assert.Equal(10, State.Player.Level);
    }

    [Fact]
    public void Tutorials_that_are_reset_begin_at_once_and_one_that_cannot_run_says_why()
    {
        HasTutorials = true;
        Start(Profiles.AfterIntro);
        new PlayerBot(this).PlayUntil(() => IsTownAtRest && Clickables().Exists(key => key.Node == Game.Hud.PlayKey.Node));
        // At this point of the story none of the three can run, and each must name what it needs
        // in an alert.
        foreach (string name in (string[])["EnterName", "Dust", "RewardHouses"])
        {
            Run("Window or Tutorial", name);
            WaitUntil(() => Alerts.Contains($"{name} needs "));
        }
        Run("Reset Tutorial", "all");
        WaitUntil(() => Tutorial.IsTutorialActive(Tutorial.Type.MapIntro));
        new PlayerBot(this).PlayUntil(() => IsTownAtRest && Clickables().Exists(key => key.Node == Game.Hud.PlayKey.Node));
    }

    [Fact]
    public void The_settings_and_the_pause_window_make_way_for_what_a_row_shows()
    {
        Start(Profiles.AtLevel(10));
        OpenSettings();
        Pass(1);
        // Pressed while the settings are open; they have to close by themselves for the dialog.
        Run("Show Cutscene");
        WaitUntil(() => CutSceneManager.Instance.IsDialogPlaying);
        Assert.False(DialogsManager.IsAnyWindowActive());

        new PlayerBot(this).PlayUntil(() => Screen is { Game.IsReady: true } && TouchLocker.IsOpen);
        Type(Key.Escape);
        WaitUntil(() => DialogsManager.IsWindowActive("ExitWindow"));
        Pass(1);
        Run("Task End");
        Pass(1);
        Assert.False(DialogsManager.IsWindowActive("ExitWindow"));
        // The level ended from the pause window must count as won: 10 becomes 11.
        new PlayerBot(this).PlayUntil(() => State.Player.Level == 11 && IsTownAtRest);
        WaitUntilNoHolds();
    }

    [Fact]
    public void A_row_without_a_name_takes_no_place_and_an_empty_space_takes_one()
    {
        // "a" takes place 0 and its empty space place 1. The nameless row is dropped together with
        // its space, so "b" follows at 2 and "c" at 3.
        ConsoleRow[] rows = [new("a") { AddsEmptySpace = true }, new("") { AddsEmptySpace = true }, new("b"), new("c")];
        Assert.Equal([(0, rows[0]), (2, rows[2]), (3, rows[3])], ConsoleRow.Arrange(rows));
    }

    [Fact]
    public void Commands_without_a_row_work_too()
    {
        Start(Profiles.AtLevel(10));
        var commands = Debug.Node.Get<ConsoleCommands>()!;
        ConsoleCommands.SwitchLanguage();
        Assert.Equal("ru-RU", Context.Current.Get<Terms>().Language);
        // The letter and the space are dropped and the comma becomes a point.
        Assert.Equal("1.5.0", ConsoleCommands.FixNumberString("x1,5 .0"));
        ConsoleCommands.TestRankUpWindow();
        Assert.Equal((1, 0), (State.Player.HighestPrestigeRank, State.Player.PrestigeRank));
        commands.MakeMeBOT();
        // Waits for the synchronisation to end as well, so the way back does not begin in the
        // middle of it.
        WaitUntil(() => State.IsBOT && !Game.Synchronizer.IsSynchronizing);
        commands.MakeMeHuman();
        WaitUntil(() => !State.IsBOT);
    }
}
