/*
 * Plays the shipped story from end to end and disturbs it on the way: with restarts, a reset,
 * levels won ahead, damaged records and story files that are broken, served or on trial. Most
 * tests call Begin, step to a chosen point, change a file or a saved record and call Begin again,
 * because the story is read only on loading. What counts is that the player's level, pay and
 * finished quests survive. The story can come from the built-in content, the copy on disk, a trial
 * file or StoryServer, and the tests tell them apart by a changed text.
 */
using System.Text;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Quests;

public sealed class StoryRunnerTests : RunningStory
{
    const string Cache = "default_quests.json", Trial = "ab_testing_CONFIGs/default_quests.json";

    readonly StoryServer server = new();
    /// <summary>
    /// Takes effect at the next Start, when the content folder becomes one in which nothing lies.
    /// </summary>
    bool shipsNothing;

    protected override IGameServer Server => server;

    protected override Ports OwnPorts(Ports ports) => shipsNothing ? ports with { ContentFolder = Path.Combine(Home, "none") } : ports;

    /// <summary>
    /// Goes through the running game's own files, so Begin must have been called before.
    /// </summary>
    static void Write(string file, string text) => Context.Current.Get<IFiles>().Replace(file, Encoding.UTF8.GetBytes(text));

    static Table Record => (Table)Player.UsedQuests["__current"]!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_whole_story_gives_each_reward_once_also_with_a_restart_after_each_step(bool restarts)
    {
        Begin();
        // Begin as the second argument restarts after each step, and null plays straight through.
        StepUntil(() => Story.IsMainGameComplete, restarts ? Begin : null);
        Win("110"); // for no puzzle, so it pays nothing
        // Comparing with the ids in story order catches a reward that is missing, doubled or out
        // of turn.
        Assert.Equal(Story.Config.Puzzles.SelectMany(puzzle => puzzle.GetListIds()), Rewards);
        // 110 levels at 10 each make 1100. The extra win of level 110 adds nothing, and the player
        // stands at the level after it.
        Assert.Equal((GameState.DEFAULT_GAMECURRENCY + 1100, 0, 111), (Player.GameCurrency, Player.QuestStars, Player.Level));
        Assert.All(Rewards, id => Assert.Equal(1, Story.GetQuestCompleteTotalCount(id)));
        Assert.True(Story.IsLevelsComplete() && Story.IsMainGameCompleteNew);
    }

    [Fact]
    public void A_story_that_is_reset_begins_anew_also_after_a_restart()
    {
        Begin();
        StepUntil(() => Story.CurrentQuest?.ID == "loc01q01", null);
        Story.LastCompletedQuest = Story.CurrentQuest; // it can only be cleared
        Assert.Equal("loc01q00", Story.LastCompletedQuest?.ID);
        Story.LastCompletedQuest = null;
        Assert.Null(Story.LastCompletedQuest);

        Story.Reset();
        Story.Update();
        // The first puzzle is back at once, but no quest begins until a map is reported as loaded.
        Assert.Equal(("loc00", 1, null), (Story.CurrentPuzzle!.ID, Story.GetFirstUncompletedLevel(), Story.CurrentQuest));
        Story.IsMapLoaded = true; // the next town
        Story.Update();
        Assert.Equal("loc00q01", Story.CurrentQuest?.ID);
        // Starting from the disk shows that the reset was saved too.
        Begin();
        Assert.Equal(("loc00", 1), (Story.CurrentPuzzle!.ID, Story.GetFirstUncompletedLevel()));
    }

    [Fact]
    public void Levels_won_ahead_count_when_their_quest_comes_and_one_won_again_is_only_paid()
    {
        Begin();
        Assert.Equal((0, "loc00"), (Player.UsedQuests["__state"], Record["__puzzle"]));
        // Level 7 belongs to loc01q00, which has not come yet, so its win is kept under "__future"
        // until then.
        Win("1", "2", "3", "4", "5", "6", "7");
        Assert.Equal("1", ((Table)Player.UsedQuests["__future"]!)["7"]);
        Assert.Equal(8, Player.Level);

        // Restarting after each step makes the win kept ahead go through the disk as well.
        StepUntil(() => Story.CurrentQuest?.ID == "loc01q00", Begin);
        Assert.True(Story.CurrentQuest!.GetLevel("7")!.IsDone);
        Assert.Empty((Table)Player.UsedQuests["__future"]!);
        Win("3");
        // Seven wins and the repeated level 3 pay 8 × 10 = 80, while the level stays at 8.
        Assert.Equal((GameState.DEFAULT_GAMECURRENCY + 80, 8), (Player.GameCurrency, Player.Level));
    }

    /// <summary>
    /// Each row damages one spot of the built-in story: the file to write, the sound text, what
    /// replaces it, and the word by which the error must name the culprit.
    /// </summary>
    [Theory]
    [InlineData(Trial, "\"id\": \"57\"", "\"id\": \"570\"", "'570'")]
    [InlineData(Trial, "\"id\": \"57\"", "\"id\": \"56\"", "'56'")]
    [InlineData(Trial, "\"b_fountain\"", "\"b_castle\"", "b_castle")]
    [InlineData(Trial, "\"char\": 1,", "\"char\": 10,", "loc00q03")]
    [InlineData(Trial, "\"location\": 30", "\"location\": 300", "location 300")]
    [InlineData(Cache, "\"cols\": 2, \"rows\": 2", "\"cols\": 2", "\"rows\"")]
    [InlineData(Cache, "\"rc\": 1027", "\"rc\": 10.5", "\"rc\"")]
    [InlineData(Cache, "\"sortNumber\": 7,", "\"sortN", "cut off")]
    public void A_bad_story_is_named_and_the_built_in_one_goes_on(string file, string sound, string bad, string culprit)
    {
        Begin();
        // A trial is taken up only between puzzles, so its rows stay at the very start. The rows
        // for the copy first make some progress that could be lost.
        if (file == Cache) StepUntil(() => Story.CurrentQuest?.ID == "loc00q03");
        int level = Player.Level;
        Write(file, BaseGameConfig.TryGetFromResources("default_quests").Replace(sound, bad));
        Begin();
        // Exactly one error may be reported, and taking it clears it from the list.
        Assert.Contains(culprit, Assert.Single(Errors.Take()));
        Assert.Equal((level, 110), (Player.Level, Story.Config.Levels.Count));
    }

    [Theory]
    [InlineData("__quest")]
    [InlineData("__puzzle")]
    public void A_saved_quest_or_puzzle_that_the_story_lacks_costs_no_level(string key)
    {
        Begin();
        StepUntil(() => Player.Level == 4);
        Record[key] = "loc99q99";
        // The table was changed directly, so the player has to be marked for Begin to save the
        // change before it restarts.
        Player.MarkAsDirty();
        Begin();
        Assert.Contains("loc99q99", Assert.Single(Errors.Take()));
        Assert.Equal(4, Player.Level);
        StepUntil(() => Story.IsPuzzleComplete("loc00"));
    }

    [Fact]
    public void A_saved_puzzle_that_only_the_copy_lacks_keeps_its_finished_quests()
    {
        Begin();
        StepUntil(() => Story.CurrentQuest?.ID == "loc00q03");
        // The saved record still names loc00, which the copy now calls old00, yet the quest
        // reached must stay the same.
        Write(Cache, BaseGameConfig.TryGetFromResources("default_quests").Replace("\"loc00\"", "\"old00\""));
        Begin();
        Assert.Equal("loc00q03", Story.CurrentQuest!.ID);
    }

    [Fact]
    public void The_servers_story_is_played_where_there_is_no_copy_and_only_until_the_next_load()
    {
        Begin();
        StepUntil(() => Story.CurrentQuest?.ID == "loc00q02");
        server.Story = BaseGameConfig.TryGetFromResources("default_quests").Replace("Quests/loc00_goal", "served");
        // Without the copy, the next load turns to the server, whose story is known by its goal
        // "served".
        GameQuestsConfig.ForceClearQuestCache();
        Begin();
        Assert.Equal(("served", "loc00q02"), (Story.CurrentPuzzle!.Goal, Story.CurrentQuest!.ID));
        Begin();
        Assert.Equal("Quests/loc00_goal", Story.CurrentPuzzle!.Goal);

        // With no shipped content to read either, the loader falls back on what the server gives.
        shipsNothing = true;
        Start();
        var story = new GameQuestsConfig(_ => true, _ => true);
        story.LoadDataFromResources();
        Assert.Equal("served", story.Puzzles[0].Goal);
    }

    [Fact]
    public void A_trial_waits_for_the_next_puzzle_and_one_without_pieces_ends_with_its_last_quest()
    {
        Begin();
        StepUntil(() => Player.Level == 2);
        var trial = new GameQuestsConfig(_ => true, _ => true);
        trial.LoadDataFromResources();
        // Without pieces there is nothing to dig for, so a puzzle of the trial must end without
        // NeedDigging.
        foreach (var quest in trial.Puzzles.SelectMany(puzzle => puzzle.Quests)) quest.RewardPuzzlePiece = false;
        Write(Trial, trial.GetJsonData());

        Begin();
        // The puzzle that has begun keeps its pieces although the trial file is already there.
        // Only after loc00 does the trial count.
        Assert.True(Story.HasPuzzleReward());
        StepUntil(() => Story.IsPuzzleComplete("loc00"));
        Assert.False(Story.HasPuzzleReward());
        StepUntil(() => Story.IsPuzzleComplete("loc01"), () => Assert.NotEqual(PuzzleState.NeedDigging, Story.CurrentState));
    }

    [Fact]
    public void A_story_that_is_written_reads_the_same_and_a_jigsaw_is_cut_anew_for_another_size()
    {
        var (story, copy) = (new GameQuestsConfig(_ => true, _ => true), new GameQuestsConfig(_ => true, _ => true));
        story.LoadDataFromResources();
        Assert.Equal(new JigsawCell(1, 1, Right: false, Top: true), story.GetQuestById("loc00q01")!.Piece);
        copy.ParseJsonData(story.GetJsonData());
        // Writing, reading and writing again must give the same text, which spares a comparison of
        // each field.
        Assert.Equal(story.GetJsonData(), copy.GetJsonData());

        // The id is written in capitals on purpose, as the search must ignore case.
        var puzzle = story.GetPuzzleById("LOC01")!;
        (puzzle.Columns, puzzle.Rows) = (2, 3);
        puzzle.IsChangedSize = true;
        // Called for its effect, not its result: with IsChangedSize set, writing gives the quests
        // new cells. All six cells of 2 × 3 must then have a quest; cell 5, for example, is column
        // 1, row 2.
        puzzle.ToHashtable();
        Assert.All(Enumerable.Range(0, 6), cell => Assert.NotNull(puzzle.GetQuest(cell % 2, cell / 2)));
    }

    sealed class StoryServer : IGameServer
    {
        public string Story { get; set; } = "";

        /// <summary>
        /// An empty text means that the server has no such configuration, which is how it starts
        /// out.
        /// </summary>
        public string GetConfig(string name) => name == "default_quests" ? Story : "";
        public void GetGameState(string gameId, Action<VisitedProfile> done, Action<ServerFault> failed) => failed(ServerFault.Connection);
        public void SaveGameState(Table profile, IEnumerable<string>? resourceIds) { }
        public void CheckUserIsTester(Action done) => done();
    }
}
