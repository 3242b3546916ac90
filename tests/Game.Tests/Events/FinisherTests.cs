/*
 * Plays the finisher, the rounds of levels offered once the story has run out, in a real game
 * started by PlayedGame. Some tests let a PlayerBot play until a condition holds, others feed
 * match results or won levels straight to GameFinisherController and the player's progress. What
 * has been won is then read back from the player state, the windows and the town. Content
 * overrides take effect with the next Start or Restart, so a test sets them before that call.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Finisher;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;
using SparkVale.TownMap.Shop;

namespace SparkVale.Game.Tests.Events;

public sealed class FinisherTests : PlayedGame
{
    /// <summary>
    /// Looked up at each use instead of being kept, because a restart or a cut puts another player
    /// state in place.
    /// </summary>
    static GameFinisherState Progress => State.Player.Finisher;
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    /// <summary>The story as it was before an update: it ends with its first puzzle.</summary>
    void StartAtTheEndOfAShortStory()
    {
        Start();
        var config = new GameQuestsConfig(_ => true, _ => true);
        config.LoadDataFromResources();
        // Keeps the puzzle at index 0 and drops the rest: with 5 puzzles, 4 are removed from index
        // 1 on. The bot then reaches the end of the story after a single puzzle.
        config.Puzzles.RemoveRange(1, config.Puzzles.Count - 1);
        OverrideContent("default_quests.json", config.GetJsonData());
        // The quest cache hangs on the type and not on one game, so it is cleared before the
        // restart to make the game read the shortened story.
        GameQuestsConfig.ForceClearQuestCache();
        Restart();
        new PlayerBot(this).PlayUntil(() => Story.IsMainGameComplete && IsTownAtRest);
    }

    [Fact]
    public void A_round_pays_once_gives_a_decoration_that_can_be_placed_and_an_update_leads_back_to_the_story()
    {
        // Read before the story is shortened, so that the full text can be put back later as the
        // update.
        string whole = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "default_quests.json"));
        StartAtTheEndOfAShortStory();
        Assert.True(Easel.Pictures.Has("warlock_portrait_rested"));
        Assert.All([Face.Warm, Face.Surprised], // no more rings under his eyes
            face => Assert.EndsWith("_rested", Portraits.PictureOf(CitizenName.Warlock, face)));
        // A function and not a value: the lock and the count change during the test, and each call
        // prepares the list of goods anew.
        var sheep = () => DecorationDescription.Prepare(Game.Town).Single(good => good.Kind.Identifier == "d_sheep");
        Assert.True(sheep().IsLocked);
        new PlayerBot(this).PlayUntil(() => DialogsManager.IsWindowActive(FinisherRewardWindow.WindowName));
        CutOff();

        // Counted after the first cut, which came while the reward window was open. The second cut
        // comes as soon as the hammer has been paid, so a reward paid again on loading would show
        // as hammers + 2.
        int hammers = State.Player.BombBonusCount;
        new PlayerBot(this).PlayUntil(() => State.Player.BombBonusCount > hammers);
        CutOff();
        Assert.Equal((hammers + 1, "round2"), (State.Player.BombBonusCount, Progress.CurrentPlayFinisherId));
        Assert.Equal((false, 1), (sheep().IsLocked, sheep().Count));
        Game.Town.Map.BuildingProcess.StartPurchaseProcess(sheep().Kind);
        Assert.True(Game.Town.Map.BuildingProcess.Confirm(Game.Town.Map.Objects.MovingObject!));
        // Placing the sheep uses up the one piece that the round gave, so the count goes from 1 to
        // 0.
        Assert.Equal(0, sheep().Count);

        // The end of a round that is not cut off: scroll, dialog, and the town again.
        bool hasFallen = false;
        // The condition doubles as a probe: each time the bot asks whether it is done, the scroll
        // and the dialog are checked against each other. hasFallen records that a scroll was seen
        // at all, for without one the inner assertion would pass without testing anything.
        new PlayerBot(this).PlayUntil(() =>
        {
            bool lies = Game.Town.Prizes.All.OfType<ScrollReward>().Any();
            hasFallen |= lies;
            Assert.False(lies && CutSceneManager.Instance.IsDialogPlaying, "The scroll hangs in the air while somebody talks");
            return Progress.CurrentPlayFinisherId == "round3" && IsTownAtRest;
        });
        Assert.True(hasFallen);
        OverrideContent("default_quests.json", whole);
        Restart();
        // The longer story does not reopen by itself: it still counts as complete after the
        // update, and the button in the finisher's window is what starts the next quest.
        Assert.True(Story.IsMainGameComplete);
        new PlayerBot(this).PlayUntil(() => DialogsManager.IsWindowActive(FinisherWindowUGUI.WindowName));
        Press("finisher_message_button");
        WaitUntil(() => Story.CurrentQuest?.ID == "loc01q00");
        Assert.False(Progress.IsFinisherStarted);
    }

    [Fact]
    public void The_way_back_to_the_story_leaves_a_running_chapter_as_it_is()
    {
        Start(Profiles.AtLevel(12));
        DialogsManager.Show<FinisherWindowUGUI>();
        var (quest, pieces) = (Story.CurrentQuest!.ID, Story.GetCompleteQuestPieces(withPuzzle: true));
        // With no pieces done, a chapter that was wrongly started over would look the same as one
        // left alone.
        Assert.NotEqual(0, pieces);
        Press("finisher_message_button");
        WaitUntil(() => IsTownAtRest);
        Assert.Equal((quest, pieces), (Story.CurrentQuest!.ID, Story.GetCompleteQuestPieces(withPuzzle: true)));
    }

    [Fact]
    public void A_loss_takes_a_round_back_to_its_start_and_after_the_last_round_comes_the_first()
    {
        Start();
        var finisher = GameFinisherController.Instance;
        int dust = State.Player.GameCurrency;
        // No life is used, so this counts as a win although the last list is not empty. The loss
        // below has both a used life and an entry in that list.
        finisher.NotifyFinishMatch3(new(QuestType.Finisher, "", UsedLives: 0, [new() { LevelId = "night1", GameCurrencyCount = 30 }], [new()]));
        Assert.True(Progress.IsCompleteLevel("round1", "night1"));
        finisher.NotifyFinishMatch3(new(QuestType.Finisher, "", UsedLives: 1, [new() { LevelId = "night2", GameCurrencyCount = 30 }], [new()]));
        Assert.False(Progress.IsCompleteLevel("round1", "night1") || Progress.IsCompleteLevel("round1", "night2"));
        // Both results carry 30, yet the sum grows by 30 and not by 60: a lost run brings no dust.
        Assert.Equal(dust + 30, State.Player.GameCurrency);
        // A life is used here too, but the last list is empty, so the level counts as won.
        finisher.NotifyFinishMatch3(new(QuestType.Finisher, "", UsedLives: 1, [new() { LevelId = "night1" }], [])); // won at the second try
        Assert.True(Progress.IsCompleteLevel("round1", "night1"));

        // Six completions starting from round1 lead through round2, round3, round4, round5 and
        // round1 to round2, so the step from the last round to the first is taken once.
        for (int round = 0; round < 6; round++)
        {
            Progress.AddCompleteLevel(Progress.CurrentPlayFinisherId, "night1");
            finisher.CompleteCurrentFinisher();
        }
        Assert.Equal("round2", Progress.CurrentPlayFinisherId);
        Assert.False(Progress.IsCompleteLevel("round1", "night1")); // it is played anew
    }

    [Fact]
    public void A_level_opens_behind_a_won_one_and_when_all_are_won_the_scroll_flies_from_the_closed_window_to_the_next()
    {
        string rounds = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "default_finisher.json"));
        OverrideContent("default_finisher.json", rounds.Replace("\"_zoom\": 4", "\"_zoom\": 0", StringComparison.Ordinal)); // the nearest view
        Start();
        var levels = GameFinisherController.Instance.GetCurrentFinisherQuest()!.FinisherLevels;
        Progress.AddCompleteLevel("round1", levels[1]);
        DialogsManager.Show<FinisherWindowUGUI>();
        var window = DialogsManager.Get<FinisherWindowUGUI>();
        // Of the three levels just the middle one is won, and it is the one without a pictograph.
        // The third stands behind it and has one, though the first has not been won.
        Assert.Equal([true, false, true], window.Page.GetInChildren<FinisherLevelItem>().Select(level => level.Pictograph != null));
        window.Hide();
        WaitUntil(() => !window.IsOpen);

        foreach (string level in levels) Progress.AddCompleteLevel("round1", level);
        window.Show();
        var reward = DialogsManager.Get<FinisherRewardWindow>();
        WaitUntil(() => !window.IsOpen);
        // Fetched while the reward window is still closed, since the flying scroll belongs to that
        // window's node and is gone once the window has opened.
        var scroll = reward.Node.Find("voucher")!;
        Assert.False(reward.IsOpen);
        WaitUntil(() => reward.IsOpen);
        Assert.False(scroll.IsAlive);
        Assert.Equal(["10", "1", "1"], reward.Page.GetInChildren<RewardParams>().Select(prize => prize.Amount.Text));
        WaitUntil(() => !Game.Town.Camera.IsZooming);
        // The distance is compared with a small tolerance because the camera ends its flight in
        // floating point numbers.
        Assert.True(Vector2.Distance(Map.Cell2WorldPosition(45, 66), Game.Town.Camera.GetPosition()) < 0.01f);
    }
}
