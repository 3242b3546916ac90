/*
 * Checks the configuration records as an editor would use them, without starting a game. Most
 * tests build or change a record, turn it into a table or JSON text, read that into a fresh object
 * and compare the two. Others check that clones are independent, that sorting holds and that
 * malformed numbers are refused. A property that is missing from either the writing or the reading
 * side shows up here as a value that did not survive the round trip.
 */
using SparkVale.Citizens;
using SparkVale.Desires;
using SparkVale.Foundation;
using SparkVale.Game.Events;
using SparkVale.Game.Finisher;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Shops.Store;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Quests;

/// <summary>What the records offer to an editor of the configurations.</summary>
public sealed class EditingTests
{
    [Fact]
    public void A_clone_has_another_id_and_shares_nothing()
    {
        var answer = new CollectionCompositeItemDescription { Id = "a", Parts = ["x"], BuildingReward = { Id = "d_bench", Position = new(3, 4) } };
        var second = (CollectionCompositeItemDescription)answer.Clone();
        second.Parts.Add("y");
        // Only the clone's own id gets the suffix: "a" becomes "a_clone", while the id of the
        // building stays. Its position goes back to the default instead of being copied.
        Assert.Equal(("a_clone", "d_bench", default), (second.Id, second.BuildingReward.Id, second.BuildingReward.Position));
        Assert.Equal((1, new(3, 4)), (answer.Parts.Count, answer.BuildingReward.Position));

        var list = new CharacterLocationDesire { QuestId = "q", State = CharacterDesireState.Active, Timeout = 5, PossibleBuildings = [new()] };
        var next = (CharacterLocationDesire)list.Clone();
        // A cloned list starts out closed even if its source was active; the timeout of 5 is kept.
        Assert.Equal(("q_clone", CharacterDesireState.Closed, 5), (next.QuestId, next.State, next.Timeout));
        // The buildings are copied one by one. Sharing them would let a change to the clone alter
        // the source.
        Assert.NotSame(list.PossibleBuildings[0], next.PossibleBuildings[0]);

        var request = new CharacterHelpDesire { Id = "r", SolutionVariants = [new()] };
        Assert.Equal("r_clone", request.Clone().Id);
        Assert.NotSame(request.SolutionVariants[0], request.Clone().SolutionVariants[0]);
    }

    [Fact]
    public void Offers_and_packs_of_dust_can_be_written_and_read_again()
    {
        var written = new GameCoinsConfig(new() { ["data"] = new List<object?> { Coins.Init().ToHashtable() } }).GetJsonData();
        var offer = BaseGameConfig.ParseJsonData(written, data => new GameCoinsConfig(data)).List.Single();
        Assert.Equal(("Empty", "300", true, false), (offer.inAppPurchaseSKU, offer.Percent, offer.view, offer.IsBig));
        Assert.Equal(RewardBase.StoreReward.coin, offer.storeRewards.Single().Reward);

        var pack = new GameCurrencyConfig.Item("a", 100, 20, "dust_1");
        var packs = new GameCurrencyConfig(new() { ["data"] = new List<object?> { pack.ToHashtable() } });
        // The items are compared by value, so each field of the pack has to survive the round
        // trip.
        Assert.Equal(packs.List, BaseGameConfig.ParseJsonData(packs.GetJsonData(), data => new GameCurrencyConfig(data)).List);
    }

    [Fact]
    public void The_rewards_of_films_can_be_written_and_read_again()
    {
        var first = GameAdsConfig.Item.Init();
        // The first element is not a record but the number of films per day. The records follow
        // it, so List[0] is the second element here.
        List<object?> records = ["7", first.ToHashtable(), (first with { countS = 3 }).ToHashtable()];
        var config = new GameAdsConfig(new() { ["data"] = records });
        // Numbers are written as quoted text in this configuration, and reading has to turn them
        // back.
        Assert.Contains("\"count\": \"3\"", config.GetJsonData());
        var read = BaseGameConfig.ParseJsonData(config.GetJsonData(), data => new GameAdsConfig(data));
        Assert.Equal((7, first, 3), (read.AdsPerDay, read.List[0], read.List[1].countS));
    }

    [Fact]
    public void New_phrases_are_sorted_written_and_read_again()
    {
        // Two puzzles and two quests are added, and in each pair only the second gets a real id.
        // The first keeps its placeholder, locXX or locXXqYY, which sorts behind because a digit
        // comes before a letter.
        var config = new CharacterPhrasesConfig([]);
        config.AddNewPhrasesByClickPuzzle();
        var puzzle = config.AddNewPhrasesByClickPuzzle();
        puzzle.AddNewQuest();
        var quest = puzzle.AddNewQuest();
        (puzzle.Id, quest.Id) = ("loc01", "loc01q00");
        puzzle.SortQuests();
        quest.SortCharacters();
        // A new quest already has its characters, so a story can be added without creating one.
        // The titles go in as b, a and must come back with a first.
        quest.Characters[0].AddNewStory().Title = "b";
        quest.Characters[0].AddNewStory().Title = "a";
        quest.Characters[0].SortStories();

        var read = new CharacterPhrasesConfig((Table)Json.Parse(config.GetJsonData())!);
        // The puzzles were added in the opposite order and not sorted by this test, so writing or
        // reading has to sort them.
        Assert.Equal(["loc01", "locXX"], read.GetPhrasesByClickPuzzleNames());
        Assert.Equal(["loc01q00", "locXXqYY"], read.PhrasesByClickPuzzles[0].GetQuestNames());
        var first = read.PhrasesByClickPuzzles[0].Quests[0].Characters[0];
        Assert.Equal((CitizenName.Architect, "a", true), (first.Name, first.Stories[0].Title, read.ArePhrasesByConditionEmpty));

        read.AddNewPhrasesByConditionPuzzle().Id = "loc02";
        read.AddNewPhrasesByConditionPuzzle().Id = "loc00";
        // Phrases by condition and phrases by click are separate lists: sorting the one must leave
        // the names in the other as they were.
        read.SortPhrasesByConditionPuzzles();
        Assert.Equal(["loc00", "loc02"], read.GetPhrasesByConditionPuzzleNames());
        Assert.Equal(["loc01", "locXX"], read.GetPhrasesByClickPuzzleNames());
    }

    [Fact]
    public void Changed_requests_and_lists_are_written_and_read_again()
    {
        // Starting from the shipped file means that the changed values have to replace existing
        // ones, among records of realistic content.
        string shipped = File.ReadAllText(Path.Combine(ShippedData.Folder("content"), CharacterHelpDesiresConfig.Name + ".json"));
        var config = new CharacterHelpDesiresConfig((Table)Json.Parse(shipped)!);
        // Each setting gets a different value, so that two keys mixed up in writing or reading
        // would be noticed.
        config.DefaultDesireGenerationTimeRange = (1, 2);
        config.SessionDesiresMax = 3;
        config.ActiveDesiresMax = 7;
        config.DesireGenerationInitLevel = 4;
        config.DesireGenerationTimeShiftDelta = 5;
        config.DesireGenerationSerieDropTime = 6;
        config.AllList[0].Id = "changed";

        var read = new CharacterHelpDesiresConfig((Table)Json.Parse(config.GetJsonData())!);
        Assert.Equal(((1, 2), 3, 7), (read.DefaultDesireGenerationTimeRange, read.SessionDesiresMax, read.ActiveDesiresMax));
        Assert.Equal((4, 5, 6), (read.DesireGenerationInitLevel, read.DesireGenerationTimeShiftDelta, read.DesireGenerationSerieDropTime));
        Assert.Equal(config.GetNames(), read.GetNames());
        Assert.Equal("changed", read.AllList[0].Id);

        var list = new CharacterLocationDesire { Timeout = 7 };
        var lists = new CharacterLocationDesiresConfig(new() { ["data"] = new List<object?> { list.ToHashtable() } });
        // The id is changed after the table was read, so the JSON must be made from the current
        // records and not from the table passed in.
        lists.AllList[0].QuestId = "changed";
        Assert.Equal(7, new CharacterLocationDesiresConfig((Table)Json.Parse(lists.GetJsonData())!).GetById("changed")!.Timeout);
    }

    [Fact]
    public void The_prices_of_a_kind_are_given_back_as_they_were_read_and_a_fraction_is_refused()
    {
        var prices = new GameMapObjectsConfig.Description();
        // The flat numbers are taken in pairs, one pair for each level: 0, 1, 2, 3 gives (0, 1)
        // and (2, 3). Whole numbers may arrive as doubles, but 1.5 is refused rather than rounded.
        prices.SetArr([0.0, 1.0, 2.0, 3.0]);
        Assert.Equal([(0, 1), (2, 3)], prices.Levels);
        Assert.Equal([0, 1, 2, 3], prices.GetArr());
        Assert.Throws<FormatException>(() => prices.SetArr([0.0, 1.5]));
        var holed = new Table { ["costs"] = new List<object?> { null }, ["descrs"] = new List<object?>() };
        Assert.Throws<FormatException>(() => new GameMapObjectsConfig(holed)); // all later prices would be those of others
    }

    [Fact]
    public void New_achievements_are_written_and_read_again()
    {
        var config = new GameAchievementConfig([]);
        // The late one is added first and gets sort number 2, while the other keeps its default.
        // The names must come back as early, late.
        var (late, early) = (config.AddNew(), config.AddNew());
        late.Id = "late";
        late.SortNumber = 2;
        early.Id = "early";
        early.AddNew().Prize = 7;
        var read = BaseGameConfig.ParseJsonData(config.GetJsonData(), data => new GameAchievementConfig(data));
        Assert.Equal(["early", "late"], read.GetListIds());
        Assert.Equal(7, read.List[0].Levels.Single().Prize);
        // The prize of 7 survived above although no key called prize is written.
        Assert.DoesNotContain("\"prize\"", config.GetJsonData());
        var older = new GameAchievementLevel();
        // Older records may still carry the plain key: as "?" is no number, the prize of 3 is
        // taken from there.
        older.SetHashtable(new() { ["prizeSafe"] = "?", ["prize"] = 3 });
        Assert.Equal(3, older.Prize);
    }

    [Fact]
    public void A_new_puzzle_with_a_quest_and_sorted_levels_is_written_and_read_again()
    {
        var puzzle = new GameQuestsConfig(_ => true, _ => true).AddNewPuzzle();
        var quest = puzzle.AddNew();
        (quest.AddNew().SortNumber, quest.AddNew().SortNumber) = (2, 1);
        quest.Sort();
        var read = new Puzzle();
        read.SetHashtable(puzzle.ToHashtable());
        Assert.Equal([1, 2], read.Quests.Single().Levels.Select(level => level.SortNumber));

        var shown = new QuestLevel("7", isDone: false);
        // The table names neither stars nor buttons. The level must then have one star and both
        // buttons, while the id changes from 7 to 8.
        shown.SetHashtable(new() { ["id"] = "8", ["sortNumber"] = 3 });
        Assert.Equal(("8", 1, true, true), (shown.ID, shown.Stars, shown.ExitToTownButton, shown.PlayNextLevelButton));
    }

    [Fact]
    public void A_dialog_is_read_in_place_of_the_lines_of_its_clone()
    {
        var dialog = new DialogDescription { Dialog = [new(CitizenName.Miller, "hello", deletePrevious: false, zoom: new())] };
        var copy = dialog.Clone();
        // The change must not reach the source, whose table is made on the next line and still has
        // to say hello.
        copy.Dialog[0].Message = "changed";
        // Reading replaces the lines already in the copy. If it appended them there would be two,
        // and the pattern below accepts exactly one.
        copy.FromHashtable(dialog.ToHashtable());
        Assert.True(copy.Dialog is [{ Character: CitizenName.Miller, Message: "hello", HidePreviousMessages: false, ZoomDescription: not null }]);
    }

    [Theory, InlineData(GameEventsConfig.Name), InlineData(GameFinisherConfig.Name)]
    public void The_records_of_a_side_story_are_written_as_they_are_read(string name)
    {
        var records = Read(ShippedData.Table(name + ".json"));
        string written = Write(records);
        // Guards the comparison that follows: two empty lists would also be written alike.
        Assert.Contains("_levelName", written);
        // The texts are compared instead of the records, so a field that is lost or changed on the
        // second reading makes them differ.
        Assert.Equal(written, Write(Read((Table)Json.Parse(written)!)));

        IEnumerable<StoryRecord> Read(Table data) =>
            name == GameEventsConfig.Name ? new GameEventsConfig(data).Events : new GameFinisherConfig(data).Finishers;
        static string Write(IEnumerable<StoryRecord> all) => Json.Write(new Table { ["Items"] = all.Select(each => each.ToHashtable()).ToList() });
    }
}
