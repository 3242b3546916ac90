/*
 * Starts tutorials through Tutorial.DebugTutorial and plays them with a bot until they are no
 * longer active. Most tests first complete all tutorials, so that only those they start or reset
 * can run, and then check the arrow, the message, the prizes and the quest state along the way.
 * Play starts a tutorial and finishes it; where something must be seen in between, a test starts
 * it itself, waits for that moment and calls Finish. Time passes only through the waiting helpers,
 * so the delays given to Pass and WaitUntil are part of what is tested.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Accounts;
using SparkVale.Game.Hud;
using SparkVale.Game.Leaderboard;
using SparkVale.Game.Player;
using SparkVale.Game.Settings;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;
using static SparkVale.Tutorials.Tutorial.Type;

namespace SparkVale.Game.Tests.Tutorials;

/// <summary>Each of the tutorials that only the console starts is played to its end.</summary>
public sealed class OlderTutorialTests : Pupil
{
    /// <summary>
    /// Looked up anew at each use rather than kept, so a helper cannot hold on to an instance from
    /// before a Start.
    /// </summary>
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;
    static TutorialOverlay Overlay => TutorialOverlay.Instance;

    Map Map => Game.Town.Map;

    void PlayUntil(Func<bool> condition) => new PlayerBot(this).PlayUntil(condition);

    void Play(Tutorial.Type type)
    {
        // The call tells whether the tutorial could be started; without this check Finish would
        // return at once and the test would pass for nothing.
        Assert.True(Tutorial.DebugTutorial(type));
        Finish(type);
    }

    /// <summary>
    /// Waits for this one type only: another tutorial may already have followed when it returns.
    /// </summary>
    void Finish(Tutorial.Type type) => PlayUntil(() => !Tutorial.IsTutorialActive(type));

    MapObject Build(string identifier)
    {
        var kind = Map.Content.FindObject(identifier)!;
        // Asks for free room near (45, 66) in location 20; if there is none, Value throws and the
        // test stops here.
        var (x, y) = Map.Cells.GetSpace(kind, 45, 66, location: 20)!.Value;
        return Map.BuildReward(kind, x, y, level: 1, isNewCitizen: false, isInvisible: false);
    }

    /// <summary>The town as an older story had it: with a second goddess, a tower, and a garden in the town hall.</summary>
    void StartInOlderTown()
    {
        var content = ShippedData.Table("town/objects.json");
        var kinds = content.GetAll<Table>("objects").ToDictionary(kind => kind.GetText("identifier"));
        kinds["b_townHall"]["garden"] = kinds["b_waterMill"]["garden"];
        foreach (string name in (string[])["goddessMain", "b_wonderTower"])
        {
            // Written to text and parsed again to get a copy of its own; naming the shared table
            // would rename the goddess herself.
            var statue = (Table)Json.Parse(Json.Write(kinds["goddess"]))!;
            statue["identifier"] = name;
            content.Get<List<object?>>("objects")!.Add(statue);
        }
        // The changed content must be in place before Start, which brings up the town from it.
        OverrideContent("town/objects.json", Json.Write(content));
        Start(Profiles.AfterOnboarding);
        SkipRankUps();
        Tutorial.CompleteAllTutorials();
    }

    [Fact]
    public void The_chain_leads_from_the_curse_to_the_first_chest()
    {
        Start();
        Tutorial.CompleteAllTutorials();
        Tutorial.CancelTutorial();
        // With everything completed and the running one cancelled, only these can follow by
        // themselves; SecondQuest and ThirdQuest are started by hand.
        foreach (var type in (Tutorial.Type[])[Restoration, Prestige, FourthQuest, FifthQuest, Digging]) Tutorial.ResetTutorial(type);
        Map.Arrangement.LoadTownFlashback();
        Tutorial.DebugTutorial(SecondQuest);
        // A slow bot leaves the dialogue on screen long enough for two boxes to be seen together.
        var reader = new PlayerBot(this) { IsQuick = false };
        reader.PlayUntil(() => CutSceneManager.Instance.View?.Boxes.Count == 2); // her question stays while he answers
        PlayUntil(() => Map.Objects.FindExistingObject("b_townHall_broken") != null);
        Assert.Equal(QuestState.WaitingDialog, Story.CurrentQuest!.State); // its talk comes after the curse
        Finish(SecondQuest);
        Assert.Equal((20, 1), (Map.Owner.OpenLocation, Story.GetQuestCompleteTotalCount("loc00q01")));

        State.Player.GameCurrency = 0;
        List<Tutorial.Type> started = [];
        // Subscribed before Play, so that ThirdQuest itself is the first entry in the list.
        TutorialRunner.Instance.OnTutorialStarted += () => started.Add(Tutorial.Instance.InTown);
        Play(ThirdQuest);
        // Play returns when ThirdQuest ends; the tutorials chained to it still have to run out.
        PlayUntil(() => !Tutorial.IsTutorialActive());
        Assert.Equal([ThirdQuest, Restoration, Prestige, FourthQuest, FifthQuest, Digging], started);
        Assert.Equal(PuzzleState.DiggedAndRewarded, Story.CurrentState);
    }

    [Fact]
    public void The_first_quest_of_an_older_story_starts_its_level_by_itself()
    {
        // The test story's quests are renamed so that the first one carries the id loc00q00, which
        // is counted at the end.
        this.UseTestTown(story => story.Replace("tst00", "loc00"));
        Start();
        Tutorial.CompleteAllTutorials();
        Assert.True(Tutorial.DebugTutorial(FirstQuest));
        // Waited for without the bot: the level has to open although nobody taps.
        WaitUntil(() => Screen != null);
        Finish(FirstQuest);
        Assert.Equal(1, Story.GetQuestCompleteTotalCount("loc00q00"));
    }

    [Fact]
    public void An_arrow_shows_the_next_level_to_who_hesitates_and_the_play_button_to_who_has_not_just_come_from_one()
    {
        Start(Profiles.AtQuest("loc00q03"));
        Tutorial.CompleteAllTutorials();
        PlayUntil(() => IsTownAtRest);
        Tutorial.DebugTutorial(FourthQuest);
        WaitUntil(IsAtPlayKey);
        Assert.Equal(0, FindLevel());
        // With the quest window closed again, the arrow goes back to the play button.
        WaitUntil(IsAtPlayKey);

        PlayUntil(() => Story.CurrentQuest!.DoneLevelsCount == 1);
        WaitUntil(() => Game.Hud.IsShown);
        Pass(2);
        // Two seconds after a level there is still no arrow at the play button, though in the
        // quest window it points to the second level, index 1.
        Assert.False(Overlay.Arrow.IsRunning);
        Assert.Equal(1, FindLevel());
        Pass(2);
        Assert.False(Overlay.Arrow.IsRunning);

        // Opening and closing another window is enough to end the state of having just come from a
        // level, and the arrow returns.
        Show<SettingsWindow>().Hide(); // the player has looked elsewhere
        WaitUntil(IsAtPlayKey);

        bool IsAtPlayKey() => IsAt(Game.Hud.PlayKey.Node);

        int FindLevel()
        {
            var window = Show<QuestWindowUGUI>();
            // Show has already let 0.5 seconds pass, so the arrow must stay away for 3.5 seconds
            // and appear by about 4.1.
            Pass(3);
            Assert.False(Overlay.Arrow.IsRunning);
            WaitUntil(() => Overlay.Arrow.IsRunning, patience: 0.6);
            // Only the first two levels are looked at; First throws if the arrow points to
            // neither.
            int level = Enumerable.Range(0, 2).First(i => IsAt(window.GetQuestLevelItem(i)!.EnableLevel));
            window.Hide();
            return level;
        }

        T Show<T>() where T : GameWindow
        {
            var window = DialogsManager.Get<T>();
            window.Show();
            Pass(0.5);
            return window;
        }

        // True only while the arrow runs and has a target box, and the node's position lies inside
        // that box.
        static bool IsAt(Node node) =>
            Overlay.Arrow is { IsRunning: true, Target.Box: { } box } && box.Contains(node.WorldPosition.ToPoint());
    }

    [Fact]
    public void Who_hesitates_before_a_quest_s_talk_is_shown_the_play_button_until_the_coins_are_picked_up()
    {
        Start(Profiles.AtQuest("loc00q04"));
        Tutorial.CompleteAllTutorials();
        PlayUntil(() => IsTownAtRest);
        Story.CurrentQuest!.State = QuestState.WaitingDialog; // and nobody begins to talk
        var coins = Game.Town.Prizes.Create(new TownMap.MapPrizes.Coins(5), Map.Objects.FindExistingObject("b_tavern")!);
        Tutorial.DebugTutorial(FifthQuest);
        // The hesitation is measured from both sides: no arrow after 3.7 seconds, but one by about
        // 4.3.
        Pass(3.7);
        Assert.False(Overlay.Arrow.IsRunning);
        WaitUntil(() => Overlay.Arrow.IsRunning, patience: 0.6);

        coins.Collect();
        WaitUntil(() => !coins.IsAlive);
        Pass(1);
        // The state was forced above, so the test also has to move it on by hand before it checks
        // that the arrow is gone.
        Story.CurrentQuest!.State = QuestState.Started;
        Pass(1);
        Assert.False(Overlay.Arrow.IsRunning);
    }

    [Fact]
    public void Coins_fall_after_the_third_quest()
    {
        Start(Profiles.AfterIntro);
        Tutorial.CompleteAllTutorials();
        // Coins here is the tutorial type from the static using; the prize of the same name is
        // written out in full below.
        Play(Coins);
        Assert.Single(Game.Town.Prizes.All.OfType<TownMap.MapPrizes.Coins>());
    }

    [Fact]
    public void The_willow_is_restored_a_tree_is_dragged_and_the_miller_and_the_goddess_have_their_say()
    {
        Start(Profiles.AfterOnboarding);
        State.Player.GameCurrency = 500;
        Tutorial.DebugTutorial(Restoration);
        PlayUntil(() => Overlay.Arrow.IsRunning);
        var willow = Map.Objects.MapObjects.First(Game.Town.Owner.MaySelect);
        // The first object that may be selected must be the very one the tutorial speaks of.
        Assert.Same(willow, ((SparkVale.Tutorials.Scripts.Restoration)TutorialRunner.Instance.CurrentTutorial!).DriedTree);
        ClickObject(willow);
        PlayUntil(() => !willow.IsAlive);
        WaitUntil(() => !Tutorial.IsTutorialActive(Restoration));
        Assert.Equal(Prestige, Tutorial.Instance.InTown); // the new tree's prestige still lies there for it
        Tutorial.CancelTutorial();

        Build("d_tree_thin");
        var tree = Map.Objects.FindExistingObject("d_tree_thin")!;
        Tutorial.DebugTutorial(DragObject);
        PlayUntil(() => Overlay is { Arrow.IsRunning: true, TapArea.IsAwake: false }); // both texts are read
        var at = ClickObject(tree);
        // A tap alone does not fulfil the task: the arrow stays, and only the message goes.
        Assert.True(Overlay.Arrow.IsRunning && !Overlay.Message.IsDisplaying);
        Hands.Press(at);
        Pass(1);
        // Drags on a little each frame until the tree is both moving and over a place where it
        // fits, because LetGo drops it right there.
        for (int i = 1; !tree.Move.Moving || !tree.Move.Placeable; i++, Advance()) Hands.Move(at + new Vector2(-5 * i, i));
        LetGo();
        WaitUntil(() => !Tutorial.IsTutorialActive());

        Play(Watermill);
        // Runs another script under the Watermill type, so the same Finish can wait for it.
        TutorialRunner.Instance.StartInTown(new SparkVale.Tutorials.Scripts.GoddessHide(), Watermill);
        Finish(Watermill);
        // The goddess is at level 2 and fully visible again after the script that hid her.
        Assert.Equal((2, 1), (Map.Objects.FindExistingObject("goddess")!.CurrentLevel.Level, Map.Objects.FindExistingObject("goddess")!.Alpha));
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Prestige_shows_the_leaderboard_where_a_server_is_in_reach(bool hasNetwork)
    {
        var server = new LocalServer();
        server.Serve(this);
        Start(Profiles.AfterOnboarding);
        // The server is set up in both cases; only its reach differs, and that is decided after
        // the start.
        server.HasNetwork = hasNetwork;
        var prize = Game.Town.Prizes.Create(new TownMap.MapPrizes.Prestige(1), Map.Objects.FindExistingObject("b_tavern")!);
        Tutorial.DebugTutorial(Prestige);
        WaitUntil(() => Overlay.Message.IsDisplaying);
        // The prize must wait while the message is shown, and touches are locked once it is being
        // collected.
        Assert.False(prize.CollectInProgress);
        WaitUntil(() => prize.CollectInProgress, patience: 5);
        Assert.True(TouchLocker.Locked);
        WaitUntil(() => !prize.IsAlive, patience: 2);
        // With a network the talk goes on to its third text at the open leaderboard; without one
        // it ends after the first.
        string last = Terms.Text(hasNetwork ? "tutorial_prestige_3" : "tutorial_prestige_1");
        PlayUntil(() => Overlay.Message.AsksForClick && Overlay.Message.Label!.Text == last);
        Assert.Equal(hasNetwork, DialogsManager.Get<LeaderboardWindow>().IsOpen);
        Finish(Prestige);
    }

    [Fact]
    public void An_older_town_has_its_name_its_dust_and_its_garden()
    {
        StartInOlderTown();
        foreach (var type in (Tutorial.Type[])[EnterName, Dust]) Play(type); // without their map objects they end at once
        Build("goddessMain");
        Build("b_wonderTower");

        Tutorial.DebugTutorial(EnterName);
        PlayUntil(() => DialogsManager.Get<EnterNameWindowUUI>().IsOpen);
        Pass(1);
        Type("Ada");
        Type(Key.Enter);
        Finish(EnterName);
        Assert.Equal("Ada", State.Player.EnteredName);

        State.Player.GameCurrency = 0;
        Play(Dust);
        Assert.Equal(650, State.Player.GameCurrency);
        // Only a tutorial that is not yet completed can follow, so Decoration is opened again
        // before Dust is played a second time.
        Tutorial.ResetTutorial(Decoration);
        Play(Dust);
        // The second run adds 250 to the 650 already there.
        Assert.Equal(900, State.Player.GameCurrency); // a richer player loses nothing
        Assert.False(Tutorial.IsTutorialActive());
        // Decoration does not start in the same moment as Dust ends, but within half a second.
        WaitUntil(() => Tutorial.IsTutorialActive(Decoration), patience: 0.5);
        Tutorial.CancelTutorial();
        Tutorial.CompleteAllTutorials();

        // Three hours let both gardens ripen, so that each shows its sign before the tutorial
        // begins.
        Skip(TimeSpan.FromHours(3));
        // The order matters: town hall first, water mill second, as the expected [true, false]
        // below relies on it.
        var gardens = Array.ConvertAll(["b_townHall", "b_waterMill"], identifier => Map.Objects.FindExistingObject(identifier)!.Building);
        WaitUntil(() => gardens.All(garden => garden.Informer is { IsShown: true }));
        Tutorial.DebugTutorial(RewardHouses);
        PlayUntil(() => Overlay.Arrow.IsRunning);
        Advance();
        Assert.Equal([true, false], gardens.Select(garden => garden.Informer!.IsShown)); // the one that it speaks of
        PlayUntil(() => Game.Hud[HudPlace.Dust].IsInSight);
        Pass(1);
        // The dust counter is shown while the tutorial runs but must not be opened.
        Assert.False(Game.Hud[HudPlace.Dust].IsClickable);
        Assert.True(Game.Town.Prizes.All.OfType<TownMap.MapPrizes.Dust>().Single().IsTutorial);
        Finish(RewardHouses);
        // More than the 900 from before, so the tutorial's dust has reached the player.
        Assert.True(State.Player.GameCurrency > 900);
    }
}
