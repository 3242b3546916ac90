/*
 * Runs the whole game against a disk that refuses to write and against saved files that are
 * missing, damaged or oddly filled. The tests put folders or files in the way of a save, play on,
 * and look for the message the player gets. They then restart the game or cut it off and compare
 * what it comes back with. Files.Settle stands before each interference where an earlier write
 * could still be under way.
 */
using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Player;

/// <summary>The whole game on a disk that refuses, and on a profile that is damaged.</summary>
public sealed class SavesTests : PlayedGame
{
    static (int Level, int Lives) Progress => (State.Player.Level, State.Player.EnergyState.GetCurrentEnergy());

    /// <summary>
    /// A save has two neighbours that the tests make use of: the same name with ".new", where a
    /// folder blocks the writing, and the same name with the backup ending.
    /// </summary>
    string Store(string id) => Path.Combine(Home.Path, $"prefs-{id}.txt");

    bool Says(string term) => Clickable.Says(Scene.Root, Terms.Text(term));

    [Fact]
    public void On_a_full_disk_the_player_is_told_plays_on_and_keeps_everything_once_there_is_room()
    {
        Start();
        Clicker.ShortenLevel(Files, turns: 12, quantity: 1);
        Files.Settle();
        // A folder under the name of the new file makes each write fail, while the last good save
        // remains untouched beside it.
        var inTheWay = Array.ConvertAll(["gamestate", Match3ResultAdapter.Store], id => Directory.CreateDirectory(Store(id) + ".new"));
        State.Player.PremiumCurrency = 5;
        // The message must not come at once: a save that fails for less than 3.5 seconds is not
        // yet worth a word.
        Assert.InRange(WaitUntil(() => Says("check_folder"), patience: 5), 3.5, 5);

        Click(Game.Hud.PlayKey);
        Press("ui_play");
        var rules = Screen!.Game;
        while (!rules.IsLevelWin)
        {
            WaitUntil(() => rules.IsReady && TouchLocker.IsOpen);
            // The moves are asked for again each turn, because the board has changed since the
            // last one.
            var (from, to) = rules.PossibleMatchController.Moves()[0];
            Click(Screen.Centre(from));
            Click(Screen.Centre(to));
            // A board that is won need not become ready again, so waiting for readiness alone
            // could run out of time.
            WaitUntil(() => rules.IsReady || rules.IsLevelWin);
        }
        Press("ui_tap_to_continue");
        WaitUntil(() => Screen == null && TouchLocker.IsOpen);
        Assert.Equal((2, 5), Progress);
        int dust = State.Player.GameCurrency;

        Array.ForEach(inTheWay, folder => folder.Delete());
        WaitUntil(() => Says("save_works_again"), patience: 2);
        CutOff();
        Assert.Equal(((2, 5), 5, dust), (Progress, State.Player.PremiumCurrency, State.Player.GameCurrency));
    }

    [Fact]
    public void A_profile_that_is_no_longer_on_the_disk_is_told_after_a_level()
    {
        Start();
        Game.Synchronizer.SwitchToMatch3();
        WaitUntil(() => Screen != null && !Game.Synchronizer.IsSynchronizeStarted);
        // A write that was still pending could put the file back after it is deleted.
        Files.Settle();
        File.Delete(Store("gamestate"));
        Game.Synchronizer.SwitchToTown();
        WaitUntil(() => Says("check_memory"));
    }

    [Fact]
    public void A_scanner_that_holds_each_save_for_a_moment_is_no_reason_for_an_alert()
    {
        Start();
        Files.Settle();
        // Each save is blocked for 0.2 seconds and then has 0.4 seconds to succeed. Ten rounds
        // take 6 seconds, longer than a full disk needs to raise its alert, so the patience has to
        // begin anew after each save that worked.
        for (int save = 0; save < 10; save++)
        {
            var inTheWay = Directory.CreateDirectory(Store("gamestate") + ".new");
            State.Player.PremiumCurrency++;
            Pass(0.2);
            inTheWay.Delete();
            Pass(0.4);
        }
        Game.Synchronizer.SwitchToMatch3();
        WaitUntil(() => Screen != null && !Game.Synchronizer.IsSynchronizeStarted);
        Game.Synchronizer.SwitchToTown();
        WaitUntil(() => IsTownAtRest);
        Assert.Empty(AlertMessage.All);
        CutOff();
        Assert.Equal(GameState.DEFAULT_COINS + 10, State.Player.PremiumCurrency);
    }

    [Theory]
    [InlineData(false, "save_from_backup", 7)]
    [InlineData(true, "save_lost", GameState.DEFAULT_COINS)]
    public void Damage_is_told_before_the_intro_until_it_was_read_and_to_the_log(bool isBackupDamaged, string message, int coins)
    {
        HasTutorials = true;
        Start();
        State.Player.PremiumCurrency = 7;
        // The game has to be closed before the files are spoilt, or its last save would replace
        // the damage.
        Game.Quit();
        File.WriteAllText(Store("gamestate"), "damaged");
        if (isBackupDamaged) File.WriteAllText(Store("gamestate") + IFiles.Backup, "damaged");
        Launch();
        WaitUntil(() => Says(message));
        Assert.Equal(coins, State.Player.PremiumCurrency);
        Assert.Contains(Errors.Warnings, warning => warning.Contains("prefs-gamestate.txt is damaged"));
        if (!isBackupDamaged) return;

        // Nobody has pressed the key yet, so the message must come again after the cut, and the
        // intro waits behind it.
        CutOff();
        Assert.False(CutSceneManager.Instance.IsDialogPlaying);
        Press("okey");
        WaitUntil(() => CutSceneManager.Instance.IsDialogPlaying);
        // Gives the game time to save that the message was read; the next start must not show it
        // again.
        Pass(1);
        CutOff();
        Assert.False(Says(message));
    }

    [Fact]
    public void A_profile_that_cannot_be_kept_is_not_replaced_and_the_player_reads_why()
    {
        Start(Profiles.AtLevel(10));
        WaitUntil(() => IsTownAtRest);
        File.WriteAllBytes(Path.Combine(Home.Path, "SaveConsoleLevels"), []); // where the folder would be
        // True means only that the replacement has begun. It fails afterwards, when the present
        // profile cannot be put away, and so the callback must not run.
        Assert.True(State.ReplaceProfile(new() { ["level"] = 1 }, () => Assert.Fail("It was replaced")));
        WaitUntil(() => Says("check_folder"));
        Press("okey");
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(10, State.Player.Level);
    }

    [Fact]
    public void A_change_of_the_town_just_before_quitting_is_saved()
    {
        Start();
        var map = Game.Town.Map;
        var kind = map.Objects.MapObjects.First(thing => thing.Kind is { Columns: 1, Rows: 1 }).Kind;
        var (x, y) = map.Cells.GetSpace(kind, 45, 66, map.Owner.OpenLocation)!.Value;
        map.BuildReward(kind, x, y, level: 0, isNewCitizen: false);
        int count = map.Objects.MapObjects.Count;
        // No time passes between building and quitting, so the change can reach the disk only
        // through the quitting itself.
        Restart();
        Assert.Equal(count, Game.Town.Map.Objects.MapObjects.Count);
    }

    [Fact]
    public void What_is_bought_reaches_the_disk_together_with_its_price()
    {
        Start(Profiles.AtLevel(10));
        WaitUntil(() => IsTownAtRest);
        State.Player.GameCurrency = 1000;
        var process = Game.Town.Map.BuildingProcess;
        var bench = process.StartPurchaseProcess(Game.Town.Map.Content.FindObject("d_bench")!)!;
        // The purchase is confirmed from a routine that first waits a frame, so it happens inside
        // the game's own step and the cut follows right after it. Price and bench must then both
        // be on the disk.
        Scene.Routines.Start(Game.Town, Confirm());
        Advance();
        Assert.False(bench.NewCreated);
        CutOff();
        Assert.InRange(State.Player.GameCurrency, 0, 999);
        Assert.Equal(bench.Identifier, Game.Town.Map.Cells[bench.X, bench.Y]?.Identifier);

        IEnumerable<Wait> Confirm()
        {
            yield return Wait.Frame;
            process.Confirm(bench);
        }
    }

    [Fact]
    public void Hand_made_values_cost_no_more_than_themselves()
    {
        // Each odd value can be stored but not used as it is: half of a surrogate pair is no valid
        // text, a list holds null instead of an item, and 1e999 is beyond the range of a double.
        // The coins beside them must survive.
        Files.Replace("prefs-gamestate.txt",
            BinMsg.Encode(new Table { ["premiumCurrency"] = 7, ["map"] = new Table(), ["user_game_message"] = "\ud800" }));
        Files.Replace("prefs-match3Result.txt", BinMsg.Encode(new Table { ["QuestType"] = 0, ["LevelsComplete"] = """{"Items":[null]}""" }));
        foreach (string header in (string[])["""{"name":"\ud800"}""", """{"services":{"a":1e999}}"""])
        {
            Files.Replace("prefs-platform.txt", BinMsg.Encode(new Table { ["GameState"] = header }));
            Start();
            Assert.Equal(7, State.Player.PremiumCurrency);
            Assert.NotEmpty(Game.Town.Map.Objects.MapObjects);
            Assert.False(File.Exists(Store(Match3ResultAdapter.Store)));
        }
    }
}
