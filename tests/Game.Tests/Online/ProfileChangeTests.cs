/*
 * Follows the player's profile as it is saved, mirrored on the server, swapped for another, reset
 * or turned into a bot's. The tests act on the running game through State, then settle or wait
 * until the exchange with the server is over, and compare the running profile with the copy in the
 * server's records. A restart or cut-off at the end of some tests shows that the result was also
 * stored and not merely held in memory.
 */
using System.Text;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Daily;
using SparkVale.Game.Player;
using SparkVale.StandIn;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Online;

/// <summary>The mirror on the server, and what the debug console does to the profile.</summary>
public sealed class ProfileChangeTests : OnlineTest
{
    /// <summary>
    /// Parses the state text that the server holds now, so a result taken earlier does not follow
    /// later saves. It throws if the server has no profile of that id.
    /// </summary>
    Table Mirrored(string gameId) => ProfileText.Read(Server.Records.Profiles[gameId].State)!;

    [Fact]
    public void A_change_reaches_the_server_within_ten_seconds_and_at_once_when_the_game_ends()
    {
        Begin();
        Me.GameCurrency = 7;
        // Just past the ten seconds in which a change must have been sent. The second change gets
        // no time at all, so only quitting can have sent it.
        Pass(10.1);
        Assert.Equal("7", Mirrored(State.GameID)["gameCurrencySafe"]);
        Me.GameCurrency = 8;
        Game.Quit();
        Assert.Equal("8", Mirrored(State.GameID)["gameCurrencySafe"]);
    }

    [Fact]
    public void A_town_that_is_swapped_for_another_is_saved_at_once()
    {
        Begin();
        // The counter goes up with a save, so exactly one more means that the swap saved once, and
        // did so without time passing.
        int saves = Me.Get("savecounter", 0);
        Game.Town.Map.Arrangement.LoadTownFlashback();
        Assert.Equal((saves + 1, (byte)80), (Me.Get("savecounter", 0), Me.LastOpenLocationId));
    }

    [Fact]
    public void Guests_and_gifts_are_read_from_the_header_and_the_server_hears_of_a_gift_that_is_used()
    {
        Begin();
        var header = (Table)Json.Parse(Prefs.Platform.Get("GameState", ""))!;
        // Only the first guest is whole. The others have a time that is no number, an id that is
        // no text, or are null, and are left out without spoiling the list.
        header["guests"] = Json.Parse("""[{"guest":"7","time":"12.5","level":3},{"guest":"8","time":"late"},{"guest":9},null]""");
        // A count of 2.5 is cut to 2, and of the three resources one is kept. Gift b has no friend
        // and is dropped like the bare 5, while c, which lacks only its count and resources, stays
        // with zeros.
        header["resources"] = Json.Parse("""
            [{"id":"a","friend":"7","count":2.5,"resources":{"11":2,"wood":1,"12":"3"}},{"id":"b"},5,{"id":"c","friend":"8"}]
            """);
        Prefs.Platform.Set("GameState", Json.Write(header));
        // The profile is marked as not synchronized so that the call below goes through the header
        // again.
        Me.Synchronized = false;
        Me.Synchronize("", () => { });
        Assert.Equal([new GameState.Guest("7", 12.5, 3)], Me.guests);
        Assert.Equal([("a", "7", 2, 1), ("c", "8", 0, 0)],
            Me.friendsResources.Select(gift => (gift.id, gift.gameId, gift.count, gift.resources.Count)));

        Settle();
        // Index 1 is gift c, the second that was kept, and the body of the save must end with its
        // id alone.
        Me.friendsResources[1].consumed = true;
        Me.Save(force: true);
        Settle();
        Assert.EndsWith("&resources=c", Encoding.ASCII.GetString(Server.Last("save").Body));
    }

    [Fact]
    public void Saves_from_the_disk_and_from_the_server_take_the_place_of_the_running_profile()
    {
        Begin();
        var levels = Io.ServerLoadLevelController;
        Me.SaveGameState("ten");
        SkipToLevel(12);
        levels.SaveLevelToServer("twelve");
        // The list is still empty here because the server's answer has not come yet; it holds the
        // name after Settle.
        Assert.Empty(levels.GetLevelsName());
        // A name that was not saved and an empty profile are both refused, and the running profile
        // stays.
        Assert.False(State.LoadDebugSave("none") || State.ReplaceProfile([]));

        Assert.True(State.LoadDebugSave("ten"));
        Settle();
        Assert.Equal((10, 10), (Me.Level, Mirrored(State.GameID)["level"]));
        Assert.Equal(["twelve"], levels.GetLevelsName());

        // The server has no such level, so a message must be closed before the next load.
        levels.LoadLevel("thirteen");
        Press("okey");
        levels.LoadLevel("twelve");
        Settle();
        // Shows that the loaded profile was stored too, and not only shown.
        CutOff();
        Assert.Equal(12, Me.Level);
    }

    [Fact]
    public void Two_changes_behind_the_same_clouds_keep_a_copy_of_each_profile()
    {
        Begin();
        Me.SaveGameState("ten");
        // The second change is asked for before the first has finished. The three names are the
        // save "ten" and one copy for each change.
        Assert.True(State.LoadDebugSave("ten") && State.LoadDebugSave("ten"));
        Settle();
        Assert.Equal(3, Prefs.DebugSaveNames().Length);
    }

    [Fact]
    public void A_reset_forgets_the_player_but_not_the_device_and_drops_their_late_gift()
    {
        Begin();
        var (gameId, device) = (State.GameID, State.DeviceID);
        DeviceSettings.Language = "ru";
        SoundController.MuteMusic(true);
        Prefs.Platform.Set("CurrentDay", "2");
        Server.Order("gift?type=life&count=1");
        // The gift's answer is still on its way when the reset happens, so it arrives for a player
        // who no longer exists and must not reach the new one.
        Server.Faults.Set("activate_bonus_resource", Fault.Slow);
        Io.ServerBonusResourcesController.CheckAddBonusResources();

        // A reset is refused while a town tutorial runs, so the same call is tried with and
        // without one.
        Tutorial.Instance.InTown = Tutorial.Type.Decoration;
        Assert.False(State.Reset());
        Tutorial.Instance.InTown = Tutorial.Type.None;
        Assert.True(State.Reset());
        // The new id alone is not enough: the late gift's answer must be in as well, or its
        // absence would prove nothing.
        WaitUntil(() => State.GameID != gameId && !Io.IsWaiting);
        CutOff();
        Assert.Equal((1, false, "ru", true), (Me.Level, Me.GameMails.IsHaveMails, DeviceSettings.Language, SoundController.isMusicMuted));
        Assert.True(State.GameID != gameId && State.DeviceID != device);
        // The old profile stays on the server under its id but is emptied.
        Assert.Empty(Mirrored(gameId));
        Assert.False(DailyController.Instance.HasCalendar);
    }

    [Fact]
    public void A_bot_keeps_its_game_id_and_cannot_be_reset_but_silently()
    {
        Begin();
        string gameId = State.GameID;
        // The calendar is the contrast to a full reset: it is still there after the change to a
        // bot.
        Prefs.Platform.Set("CurrentDay", "2");
        State.ChangeDeviceID("[BOT][0]");
        WaitUntil(() => State.IsBOT && Me.Synchronized);
        // The tuple is built from left to right, so the refused reset comes last and the other
        // values are read before it.
        Assert.Equal((1, gameId, "[BOT][0]", false), (Me.Level, State.GameID, Server.Last("save")["deviceid"], State.Reset()));

        WaitUntil(() => !Game.Synchronizer.IsSynchronizing);
        Assert.True(DailyController.Instance.HasCalendar);
        Me.GameCurrency = 5;
        State.SilentReset();
        // A change made after the silent reset must not bring the old profile back, so the restart
        // finds the default amount and neither 5 nor 6.
        Me.GameCurrency = 6;
        Restart();
        Assert.Equal((GameState.DEFAULT_GAMECURRENCY, false, false), (Me.GameCurrency, State.IsBOT, State.GameID == gameId));
    }

    [Fact]
    public void Changes_that_are_asked_for_during_a_level_leave_it_alone_and_are_all_made_afterwards()
    {
        Begin();
        List<string> made = [];
        Click(Game.Hud.PlayKey);
        WaitUntil(() => FindButton("ui_play") != null);
        foreach (string change in (string[])["first", "second"])
            Game.Synchronizer.ShowSync(done =>
            {
                // The list records that the change really ran, and calling done hands control back
                // to the synchronizer.
                made.Add(change);
                done();
            });
        // The level starts with both changes still waiting. They may run only once the
        // synchronizer switches to the town.
        Press("ui_play");
        Assert.Empty(made);
        Game.Synchronizer.SwitchToTown();
        WaitUntil(() => made.Count == 2);
        Settle();
        Assert.False(DialogsManager.IsAnyWindowActive());
    }
}
