/*
 * Runs quest popups, cut scenes, meetings and wish popups in a started town and checks what a
 * player would see and in which order it comes. Each test starts the town, brings a popup or
 * dialog about, and then moves time on with Pass, Advance or WaitUntil before it looks. Long
 * stretches of story are left to a PlayerBot through PlayUntil, while shorter tests call the
 * handlers of People or the IQuestObject side of Bertram directly. Callbacks write into local
 * lists or flags, so one comparison at the end can prove both order and count.
 */
using System.Numerics;
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Citizens;

public sealed class QuestSceneTests : PeopledTown
{
    /// <summary>
    /// Looked up on each use and not kept in a field, so a test cannot hold on to a manager from
    /// before its Start.
    /// </summary>
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;
    static CutSceneManager Dialogs => CutSceneManager.Instance;

    /// <summary>
    /// Builds a new description on each access, so two dialogs in one test never share an instance.
    /// </summary>
    static DialogDescription OneLine => new() { Dialog = [new(CitizenName.Councillor, "ui_ok")] };

    void PlayUntil(Func<bool> condition) => new PlayerBot(this).PlayUntil(condition);

    /// <summary>
    /// Works only for a popup that will show by itself: the wait must end before the click, because
    /// popup.Node is taken as non-null. The click goes to the node, unlike the tests that call
    /// OnClick straight.
    /// </summary>
    void ClickPopup(ScenarioCitizen who, PopupTouch popup)
    {
        Place(who, new(124, 60));
        WaitUntil(() => popup.IsShown);
        Pass(0.3);
        Click(popup.Node!);
    }

    [Fact]
    public void Poppy_comes_with_her_bakery_and_leaves_a_star_on_its_plot_or_carries_one_out_of_doors()
    {
        Start(Profiles.AtLevel(20));
        Assert.Null(People.GetCitizen(CitizenName.DanyTheHelper));
        PlayUntil(() => People.GetCitizen(CitizenName.DanyTheHelper) != null);
        // PlayUntil stops as soon as the citizen exists, so she must still be on her way in.
        Assert.Equal(StateType.EntryToCity, People.GetCitizen(CitizenName.DanyTheHelper)!.MoveLogic.State);

        PlayUntil(() => Story.CurrentQuest?.ID == "loc02q05" && IsTownAtRest && !IsStoryWaiting);
        // The reward's position is cast to whole cells to index the map. Until the "Quest" element
        // exists, Find gives no match for the pattern and the wait simply goes on.
        var site = Story.CurrentQuest!.Reward.BuildingInfo.Position;
        WaitUntil(() => Game.Town.Map.Cells[(int)site.X, (int)site.Y]!.Huds.Find("Quest") is { IsShown: true });

        PlayUntil(() => Story.CurrentQuest?.ID == "loc06q03" && IsTownAtRest && !IsStoryWaiting);
        var poppy = People.GetCitizen(CitizenName.DanyTheHelper)!;
        Pass(1);
        // 1500 steps of 0.1 make 150 of game time. The popup is checked after each step, so even
        // one frame without it fails the test.
        for (int frame = 0; frame < 1500; frame++)
        {
            Advance(0.1);
            Assert.True(poppy.PopupQuestTouchInstance.IsShown);
        }
        PlayUntil(() => Story.CurrentQuest is { ID: "loc06q03", State: QuestState.FinalDialog } && People.WaitingDialog);
        // Looked up again, so that the check does not rest on the object found before the bot
        // played on.
        Assert.False(People.GetCitizen(CitizenName.DanyTheHelper)!.Model.LockGoHome);
    }

    [Theory]
    [InlineData(QuestState.WaitingDialog)]
    [InlineData(QuestState.FinalDialog)]
    public void A_dialog_that_is_cut_off_plays_again_and_the_story_goes_on(QuestState state)
    {
        Start(Profiles.AtLevel(4));
        // The dialog must be playing already, not just due, or CutOff would interrupt nothing.
        PlayUntil(() => Story.CurrentQuest is { ID: "loc00q04" } quest && quest.State == state && Dialogs.IsDialogPlaying);
        Assert.Equal((true, true, false), (People.IsPlaying, People.WaitingDialog, Game.Hud.IsShown));
        Pass(1);
        Assert.Null(FindButton("ui_skip"));
        if (state == QuestState.WaitingDialog)
            Assert.InRange(Vector2.Distance(Game.Town.Camera.GetPosition(), Map.Cell2WorldPosition(47, 59)), 0, 0.1f); // its "startCamPos"
        CutOff();
        // A plain wait and not the bot: the dialog has to come back without a click from the
        // player.
        WaitUntil(() => Dialogs.IsDialogPlaying);
        PlayUntil(() => IsTownAtRest && Story.CurrentQuest != null);
        // The states are compared as numbers, so this holds only while QuestState lists its
        // members in the order a quest goes through them.
        Assert.True(Story.CurrentQuest!.State > state);
    }

    [Fact]
    public void Two_who_meet_stand_for_three_seconds_before_they_talk_and_then_walk_on()
    {
        Start(Profiles.AtLevel(10));
        var meeting = new CitizensMeetingDescription { FirstCharacter = CitizenName.Councillor, SecondCharacter = CitizenName.Librarian };
        // Each entry records IsPlaying at the moment of the call, so the one list proves the order
        // of the three callbacks and the flag that each of them sees.
        var heard = new List<string>();
        People.Meetings.OnCitizensMeetingStarted += () => heard.Add($"started {People.IsPlaying}");
        People.Meetings.OnCitizensMeetingEnded += () => heard.Add($"ended {People.IsPlaying}");
        Assert.True(People.Meetings.TryPlayingMeeting(meeting, OneLine, () => heard.Add($"answered {People.IsPlaying}")));
        // The first meeting is still going on, so a second one with the same pair is refused.
        Assert.False(People.Meetings.TryPlayingMeeting(meeting, OneLine));
        var at = Bertram.Node.Position;
        Pass(2.5);
        // 2.5 is still short of the three seconds: nobody has moved or spoken, yet touches are
        // locked already.
        Assert.Equal((at, true, false), (Bertram.Node.Position, TouchLocker.Locked, Dialogs.IsDialogPlaying));
        Assert.True(People.GetCitizen(CitizenName.Librarian)!.Model.IsShown);
        Press("ui_skip");
        WaitUntilNoHolds();
        WaitUntil(() => Bertram.Node.Position != at);
        // The answer comes last and finds IsPlaying false, so whoever waits for it can start the
        // next scene at once.
        Assert.Equal(["started True", "ended True", "answered False"], heard);
    }

    [Fact]
    public void A_refused_meeting_leaves_nothing_waiting()
    {
        Start(Profiles.AtLevel(10));
        // A started finisher is what gets the meeting refused. The callback must run all the same,
        // or the story would wait for a dialog that never comes.
        State.Player.Finisher.IsFinisherStarted = true;
        bool isTaken = false;
        Scene.Routines.Start(People, People.PlayStartDialog(new() { StartDialog = OneLine }, () => isTaken = true));
        WaitUntil(() => isTaken && IsTownAtRest, patience: 5);
        Assert.False(People.WaitingDialog);
    }

    [Fact]
    public void The_jigsaw_s_button_does_not_stay_alone_over_a_finish_dialog()
    {
        Start(Profiles.AtLevel(10));
        // Held to the end of the test, so the HUD stays away and the puzzle key is the one thing
        // that could be left over the dialog.
        using var held = TownHolds.Hud.Take("test");
        Game.Hud.Leave();
        // The HUD must have finished leaving before the key is shown, or its own movement could
        // decide whether the key is in sight.
        WaitUntil(() => !Game.Hud.IsHudMoving);
        Scene.Routines.Start(People, Game.Hud.SwitchPuzzleKey(isShown: true));
        Pass(1);
        Assert.True(Game.Hud[HudPlace.Puzzle].IsInSight);
        Scene.Routines.Start(People, People.Meetings.PlayFinishDialog(new() { FinishDialog = OneLine }, null, null));
        WaitUntil(() => Dialogs.IsDialogPlaying);
        Assert.False(Game.Hud[HudPlace.Puzzle].IsInSight);
    }

    /// <summary>
    /// Follows a request and a wish of the same citizen past a hold, a quest popup and a held
    /// scene. "folded" must turn up once in the list, although the request is put out of sight
    /// first by the hold and then by the quest.
    /// </summary>
    [Fact]
    public void A_quest_folds_a_request_once_and_a_wish_waits_behind_it()
    {
        Start(Profiles.AtLevel(10));
        var (heard, quest) = (new List<string>(), (IQuestObject)Bertram);
        People.OnCharacterHelpDesireClicked += name => heard.Add($"clicked {name}");
        People.OnCharacterHelpDesireCollapsed += name => heard.Add($"folded {name}");
        People.OnHelpDesireActivated(CitizenName.Councillor, "bucket");
        People.OnDesireReadyToActivate(CitizenName.Councillor, Map.Content.FindObject("road")!, 3, () => heard.Add("window"));
        var (help, wish) = (Bertram.PopupHelpDesireTouchInstance, Bertram.PopupDesireTouchInstance);
        ClickPopup(Bertram, help);
        using (TownHolds.HelpDesires.Take("test")) WaitUntil(() => !help.IsShown, patience: 0.1);

        quest.PrepareQuestTouchActivation(static () => { }, isQuestComplete: false, 1, 3);
        Pass(0.2);
        Assert.Equal((true, false, false), (quest.PopupQuestTouchInstance.IsShown, help.IsShown, wish.IsShown));
        quest.SetupQuestCallback(); // on show already: it stays
        Assert.False(quest.PopupQuestTouchInstance.IsHidden);
        // With the quest popup hidden by hand, preparing and setting it up again during a held
        // scene must not bring it back.
        quest.PopupQuestTouchInstance.Hide();
        using (TownHolds.Scenes.Take("test"))
        {
            Advance();
            quest.PrepareQuestTouchActivation(static () => { }, isQuestComplete: false, 1, 3);
            quest.SetupQuestCallback();
        }
        Assert.True(quest.PopupQuestTouchInstance.IsHidden);
        // The wish gets its turn only now that the quest popup is gone; its click adds "window" as
        // the last entry.
        ClickPopup(Bertram, wish);
        Assert.Equal(["clicked Councillor", "folded Councillor", "window"], heard);
        // The folded request has given its layer back, so the next popup is offered the same one.
        Assert.Equal(help.Layer, SpecialCitizensController.LayersController.GetLayerForDesirePopup());
    }

    /// <summary>
    /// In a scene, the request is given 0.2 of time before the quest arrives; otherwise both come
    /// in the same moment. Either way neither may push the other aside.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_request_that_comes_together_with_the_quest_stays_beside_it(bool isInScene)
    {
        Start(Profiles.AtLevel(10));
        var folded = new List<CitizenName>();
        People.OnCharacterHelpDesireCollapsed += folded.Add;
        // A using statement over null does nothing, so the case without a scene runs the same
        // block with no hold.
        using (isInScene ? TownHolds.Scenes.Take("test") : null)
        {
            People.OnHelpDesireActivated(CitizenName.Councillor, "bucket");
            if (isInScene) Pass(0.2);
            ((IQuestObject)Bertram).PrepareQuestTouchActivation(static () => { }, isQuestComplete: false, 1, 3);
        }
        WaitUntil(() => Bertram is { PopupQuestTouchInstance.IsShown: true, PopupHelpDesireTouchInstance.IsShown: true }, patience: 0.5);
        Assert.Empty(folded);
    }

    [Fact]
    public void Three_popups_of_wishes_lie_under_the_quest_and_a_fourth_beside_it()
    {
        Start(Profiles.AtLevel(10));
        Map.Arrangement.LoadTownFlashback();
        // The slice throws if fewer than three citizens are in town.
        var three = People.GetAllCitizens()[..3];
        foreach (var citizen in three) People.OnHelpDesireActivated(citizen.CharName, "bucket");
        // Announced before the call that logs it: the three requests have used up 17, 19 and 21,
        // so the wish falls back to 23.
        Errors.Expect("Could not find unoccupied layer for desire popup, bad situation");
        People.OnDesireSatisfied(three[0].CharName, PrizeKind.Coins, 7, static () => { });
        Assert.Equal([17, 19, 21, 23],
            [.. three.Select(citizen => citizen.PopupHelpDesireTouchInstance.Layer), three[0].PopupDesireTouchInstance.Layer]);
        // Cancelling the second request frees 19 while 17 and 21 stay taken, so 19 is the next
        // layer given out.
        People.OnHelpDesireCanceled(three[1].CharName);
        Assert.Equal(19, SpecialCitizensController.LayersController.GetLayerForDesirePopup());
    }

    [Theory]
    [InlineData(PrizeKind.Coins)]
    [InlineData(PrizeKind.Prestige)]
    public void A_met_wish_drops_its_reward_once_and_hides_when_prestige_has_left(PrizeKind reward)
    {
        Start(Profiles.AtLevel(10));
        int gathered = 0, lying = Game.Town.Prizes.All.Count;
        People.OnDesireSatisfied(CitizenName.Councillor, reward, 7, () => gathered++);
        Place(Bertram, new(124, 60));
        WaitUntil(() => Bertram.PopupDesireTouchInstance.IsShown);
        // Two clicks with no frame between them: the second must find the reward already given, so
        // there is one callback and one more prize.
        for (int click = 0; click < 2; click++) Bertram.PopupDesireTouchInstance.OnClick();
        // Right after the clicks only the prestige case still has its desire; 0.15 later neither
        // has.
        Assert.Equal((1, lying + 1, reward == PrizeKind.Prestige), (gathered, Game.Town.Prizes.All.Count, Bertram.HasDesire));
        Pass(0.15);
        Assert.False(Bertram.HasDesire);
    }

    [Fact]
    public void A_full_star_takes_the_stars_of_its_levels_and_then_leaves_the_player_free_hands()
    {
        Start(Profiles.AtLevel(10));
        // The callback notes the lock and the flight as they are when it runs. Both are true after
        // the click and must be false again by then.
        var popup = Bertram.PopupQuestTouchInstance;
        (bool, bool)? found = null;
        ((IQuestObject)Bertram).PrepareQuestTouchActivation(() => found = (TouchLocker.Locked, popup.IsStarFly), isQuestComplete: true, 3, 3);
        Place(Bertram, new(124, 60));
        WaitUntil(() => popup.IsShown);
        // Emptied just before the click, so the sounds compared below belong to this star alone.
        Sound.Asked.Clear();
        popup.OnClick();
        Assert.Equal((true, true), (TouchLocker.Locked, popup.IsStarFly));
        Assert.InRange(WaitUntil(() => found != null) * Main.timeScale, 1.5, 1.6); // three starts, a flight, a breath, the burst
        Assert.Equal((false, false), found);
        const string Flight = "FlyToIntefaceButton";
        Assert.Equal(["click", Flight, Flight, Flight], Sound.Asked.Where(name => name is "click" or Flight));
    }

    [Fact]
    public void The_scientist_takes_the_look_of_the_creature()
    {
        // Swaps names in the shipped file: the collector's entry becomes the Scientist's and the
        // librarian's becomes the Creature's. The prefixes stay, so "collector" or "librarian"
        // tells which entry was used. The override must come before Start.
        string shipped = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "town", "citizens.json"));
        OverrideContent("town/citizens.json", shipped.Replace("\"Collector\"", "\"Scientist\"").Replace("\"Librarian\"", "\"Creature\""));
        Start();
        Assert.Equal("collector", People.CreateCitizen(CitizenName.Scientist)!.Model.Template.Prefix);
        People.SwitchCreature(true);
        // Switching removes the scientist who is in town; the new look appears with the next
        // CreateCitizen, under the same name.
        Assert.Equal((true, null), (State.Player.IsScientistCreature, People.GetCitizen(CitizenName.Scientist)));
        var scientist = People.CreateCitizen(CitizenName.Scientist)!;
        Assert.Equal(("librarian", CitizenName.Scientist), (scientist.Model.Template.Prefix, scientist.CharName));
        Assert.Null(People.CreateCitizen(CitizenName.Fisher));

        People.ClearAllCitizensExceptSome([CitizenName.Scientist]);
        Assert.Equal([CitizenName.Scientist], People.GetAllCitizenNames());
        // No navigation step may stay held after the clearing, even though the Scientist is still
        // listed.
        Assert.Equal(0, Map.Navigation.HeldSteps);
    }
}
