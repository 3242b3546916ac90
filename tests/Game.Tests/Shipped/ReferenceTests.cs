/*
 * Loads the shipped configurations and checks the references between them: ids, level numbers, map
 * objects, quests, sounds, motions, prices and prizes. Most tests gather names from several
 * configurations into one sequence and then look each up where it should be defined. Others
 * compare the data with a pattern or a list written out here, so a change of content can require a
 * change of the test. The tests share no changing fields of this class; Events and Rounds read
 * their configuration at each use.
 */
using System.Text.RegularExpressions;
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Board;
using SparkVale.Game.Events;
using SparkVale.Game.Finisher;
using SparkVale.Game.Player;
using SparkVale.Game.Ranks;
using SparkVale.Game.Shops.Store;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Shipped;

/// <summary>The files fit together: what one names, another has.</summary>
public sealed class ReferenceTests : ContentTest
{
    static List<GameEventModel> Events => BaseGameConfig.LoadInEditor(GameEventsConfig.Name, data => new GameEventsConfig(data)).Events;
    static List<GameFinisherModel> Rounds => BaseGameConfig.LoadInEditor(GameFinisherConfig.Name, data => new GameFinisherConfig(data)).Finishers;

    [Fact]
    public void Ids_are_plain_and_used_once()
    {
        (string Rule, IEnumerable<string> Ids)[] groups =
        [
            (@"^loc\d\d$", Story.GetListIds()),
            (@"^loc\d\dq\d\d$", Quests.Select(quest => quest.ID)),
            (@"^[\w-]+$", Town.Kinds.Select(kind => kind.Identifier)),
            (@"^[\w-]+$", Collections.SingleItemsAllList.Concat(Collections.CompositeItemsAllList).Select(item => item.Id)),
            ("^[A-Za-z0-9]+$", Events.Select(entry => entry.EventId).Concat(Rounds.Select(round => round.FinisherId))),
        ];
        foreach (var (rule, ids) in groups)
        {
            // Ids have to differ within a group, not between groups. Events and finisher rounds
            // form one group, so an event must not take the id of a round, nor a single collection
            // item that of a composite one.
            Assert.Distinct(ids);
            Assert.All(ids, id => Assert.Matches(rule, id));
        }
    }

    [Fact]
    public void Levels_are_there_and_the_story_counts_them_in_order()
    {
        string[] story = [.. Story.Levels.Select(level => level.ID)];
        // Compares texts in sequence: three levels have to be called "1", "2" and "3" in that
        // order, so a gap, a swap or a leading zero fails.
        Assert.Equal(Enumerable.Range(1, story.Length).Select(number => $"{number}"), story);
        // Distinct is applied to the levels of events alone, so two events may share a level. A
        // level that two rounds share, or that the story has too, still fails below.
        string[] all = [.. story, .. Events.SelectMany(entry => entry.EventLevels).Distinct(), .. Rounds.SelectMany(round => round.FinisherLevels)];
        Assert.Distinct(all);
        Assert.All(all, level => Assert.True(LevelSource.Exists(level)));
        Assert.All(Events, entry => Assert.True(entry.EventLevels.Count % 2 == 0 && Story.GetQuestById(entry.StartQuestId) != null));
    }

    [Fact]
    public void Map_objects_letters_and_quests_that_are_named_exist()
    {
        string[] ofRanks = [.. Texts(PrestigeRanksConfig.Name, "decorid")];
        string[] named =
        [
            .. ofRanks, .. Texts(GameAchievementConfig.FileName, "buildingID"), .. Rounds.Select(round => round.Reward.Decoration.Id),
            .. Collections.CompositeItemsAllList.Select(item => item.BuildingReward.Id),
            .. Town.Kinds.SelectMany(kind => kind.PossibleUpgrades.Concat(kind.PossibleSkins)),
        ];
        Assert.All(named, id => Assert.NotNull(Town.FindObject(id)));
        Assert.All(ofRanks, id => Assert.Equal(0, Town.FindObject(id)!.MaxCount)); // with any other, what a rank gives could be built for ever
        Assert.All(Collections.CompositeItemsAllList.SelectMany(item => item.Parts), id => Assert.NotNull(Collections.GetSingleItemById(id)));
        // The value may name a quest of the story or anything that Misc.IsQuestFinisher accepts,
        // so a lookup of quests alone would reject valid entries.
        Assert.All(Texts(GameMapObjectsConfig.Name, "rqi"), id => Assert.True(Story.GetQuestById(id) != null || Misc.IsQuestFinisher(id)));
    }

    /// <summary>Nobody would miss an entry of "manners" or "clicks" that got lost: a tree would be stiff, a flower knock like a door.</summary>
    [Fact]
    public void Plants_sway_lamps_shine_and_a_click_is_answered_by_what_it_hits()
    {
        (string Entry, string Names, Func<MapObjectKind, bool> Has)[] rules =
        [
            ("sways", "^dl?_(tree|bush)", kind => MannerOf(kind).Sways),
            ("shines", "^d_(lamp|lantern|nightLamp|pillowHill|merryGoRound)", kind => MannerOf(kind).Shines),
            ("shakes", "^(dl?_(tree(?!_fir|_thin|6|7)|bush)|flowerbed|b_fountain|d_(orchard|smallFountain|heartPond))",
                kind => MannerOf(kind).Shakes != null),
            ("clicks", "^(dl?_(tree|bush|stone)|flowerbed)", kind => kind.ClickSound != null),
        ];
        // Works in both directions: a kind is at fault if it fits the pattern without having the
        // entry, or has the entry without fitting. For example, d_tree6 fits "sways" but is shut
        // out of "shakes" by the lookahead, so it must sway and must not shake. Kinds whose last
        // level is cursed are passed over.
        var faults = from rule in rules
                     from kind in Town.Kinds
                     let isExpected = Regex.IsMatch(kind.Identifier, rule.Names)
                     where !kind.Levels[^1].IsCursed && rule.Has(kind) != isExpected
                     select isExpected ? $"\"{rule.Entry}\" in objects.json lacks {kind.Identifier}, which this test's pattern fits"
                         : $"This test's pattern for \"{rule.Entry}\" lacks {kind.Identifier}, which has it in objects.json";
        // The faults are joined into one message, so a single run shows all that has to be
        // changed.
        Assert.True(!faults.Any(), string.Join('\n', faults));
        var small = Town.Kinds.Where(kind => MannerOf(kind).IsSmall).Select(kind => kind.Identifier);
        Assert.Equal(["d_bench_broken", "d_lantern_broken"], small.Order());
    }

    /// <summary>
    /// Takes the manner of the last level, so the rules above say nothing about the levels before
    /// it.
    /// </summary>
    static MapObjectManner MannerOf(MapObjectKind kind) => kind.Levels[^1].Manner;

    [Fact]
    public void What_a_click_is_answered_with_exists_and_is_heard()
    {
        var clicks = ((Table)Json.Parse(File.ReadAllText(Repository.Path("content/town/objects.json")))!).Get<Table>("clicks")!
            .Select(click => (Name: $"{click.Key}", Sound: $"{click.Value}")).Where(click => click.Name != "note").ToArray();
        var shaken = Town.Kinds.Select(kind => MannerOf(kind).Shakes).OfType<string>();
        // Sounds are looked up among the shipped sounds and shakes among the motions. Both sets of
        // leftovers share one list, so the message doesn't tell which of the two a name should
        // have been.
        string unknown = string.Join(", ",
            clicks.Select(click => click.Sound).Except(ShippedData.Sounds).Concat(shaken.Except(ShippedData.Motions.Motions.Keys)));
        Assert.True(unknown == "", $"objects.json names sounds or motions that do not exist: {unknown}");

        // Those that wait for their things. Any other is hidden by an earlier entry that fits as well.
        var unheard = clicks.Where(click => !Town.Kinds.Any(kind =>
            kind.ClickSound == click.Sound && kind.Identifier.StartsWith(click.Name.TrimEnd('*'), StringComparison.Ordinal)));
        // This list has to shrink when an object arrives that one of these entries answers, and to
        // grow when an entry is added ahead of its object. The star is trimmed only for the
        // comparison, so "flowervase*" looks for identifiers that begin with "flowervase" but is
        // listed here with its star.
        Assert.Equal(["b_magicSphere", "d_appleTree", "flowerpot", "flowervase*", "pumpkin1*"],
            unheard.Select(click => click.Name).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Each_level_of_a_map_object_has_a_price_and_the_shop_begins_with_the_street_and_something_cheap()
    {
        // The cost returned here is the yardstick for a missing price: a kind is reported as soon
        // as one of its levels has an equal cost.
        var unlisted = Town.Prices.GetCost("", 0, isDestr: false);
        var unpriced = Town.Kinds.Where(kind => Array.Exists(kind.Levels, level => level.Cost == unlisted));
        string names = string.Join(", ", unpriced.Select(kind => kind.Identifier));
        // Places are counted from zero, so the length of the list is the first free one: with 12
        // costs, places 0 to 11 are taken and the message says 12.
        int free = ((Table)Json.Parse(Content.Text(GameMapObjectsConfig.Name)!)!).Get<List<object?>>("costs")!.Count;
        Assert.True(names == "", "Add prices for each level to \"descrs\" in default-mapobjects.json. " +
            $"The next free place in \"costs\" is {free}. Without prices: {names}");

        var shop = Town.Kinds.Select(kind => (Id: kind.Identifier, Cost: Town.Prices.GetCost(kind.Identifier, 1, isDestr: false)))
            .Where(item => item.Cost.ShowInStore).OrderBy(item => item.Cost.SortNumber).ToArray();
        Assert.Equal("road", shop[0].Id);
        Assert.True(shop[1].Cost is { Amount: <= 50, Currency: CurrencyType.Game, RequiredQuestId: "", RequiredPrestigeRank: 0 });
        foreach (var (id, cost) in shop)
        {
            // The shop sells by the cost of level 1, so level 0 must agree with it in currency,
            // amount and place in the order. The id stands on both sides only to name the culprit
            // when the comparison fails.
            var ground = Town.Prices.GetCost(id, 0, isDestr: false);
            Assert.Equal((id, cost.Currency, cost.Amount, cost.SortNumber), (id, ground.Currency, ground.Amount, ground.SortNumber));
        }
        Assert.All(GameCurrencyConfig.Instance.List, pack => Assert.True(pack.cost > 0));
    }

    [Fact]
    public void Jigsaws_are_filled_and_chests_hold_one_three_or_five_things_in_their_places()
    {
        foreach (var puzzle in Story.Puzzles)
        {
            // Numbers the cells row by row: with 4 columns, the piece in row 1 and column 2 is 1 *
            // 4 + 2 = 6. Sorted, the numbers must be exactly 0 to rows * columns - 1, so an empty
            // cell and one filled twice both fail. Quests that are switched off give no piece.
            var cells = puzzle.Quests.Where(quest => quest is { Enable: true, RewardPuzzlePiece: true })
                .Select(quest => quest.Piece.Row * puzzle.Columns + quest.Piece.Column);
            Assert.Equal(Enumerable.Range(0, puzzle.Rows * puzzle.Columns), cells.Order());
        }
        Context.Current.Add(new GameQuestsSingleton(new(Story), goToBoard: _ => { }));
        Assert.All(Story.Puzzles.Select(puzzle => (IRewards)puzzle.Reward).Concat(Lists.Select(list => list.Reward)), chest =>
        {
            var prizes = chest.GetChestRewards().Prizes();
            Assert.Contains(prizes.Length, (int[])[1, 3, 5]);
            // The prizes are not sorted first, so a chest of three must hand them out already in
            // the order 1, 2, 3.
            Assert.Equal(Enumerable.Range(1, prizes.Length), prizes.Select(prize => prize.OrderPlace));
        });
    }

    [Fact]
    public void A_request_has_one_way_out_and_two_answers_at_least_of_which_chance_makes_one_right()
    {
        var requests = BaseGameConfig.LoadInEditor(CharacterHelpDesiresConfig.Name, data => new CharacterHelpDesiresConfig(data));
        Assert.All(requests.AllList, request =>
        {
            // Single fails for none as well as for two. Together with the minimum of three
            // variants below, this leaves at least two that are Wrong.
            Assert.Single(request.SolutionVariants, answer => answer.Solution != SolutionType.Wrong);
            Assert.True(request is { CancelSolution: not null, SolutionVariants.Count: >= 3 });
        });
    }

    [Fact]
    public void Dialogs_have_two_speakers_at_most_and_leave_the_word_to_the_tutorials()
    {
        foreach (var quest in Quests)
        {
            Assert.True(quest.StartDialog.Dialog.Count == 0 || quest.StartDialogCameraPosition != null, quest.ID);
            // Speakers are counted for each dialog by itself, so the start and the finish of a
            // quest may have different pairs.
            foreach (var dialog in (DialogDescription[])[quest.StartDialog, quest.FinishDialog])
                Assert.True(dialog.Dialog.DistinctBy(line => line.Character).Count() <= 2, quest.ID);
        }
        string[] tutored = ["loc00q01", "loc00q02", "loc00q03", "loc01q00", "loc01q04"];
        Assert.All(tutored, id => Assert.Empty(Story.GetQuestById(id)!.StartDialog.Dialog));
        // The filter drops a quest that has no building or is empty, so equality proves that the
        // first three quests pass and that they stand in this order.
        Assert.Equal(tutored[..3], Quests.Take(3).Where(quest => quest is { InitBuilding: not "", IsEmpty: false }).Select(quest => quest.ID));
    }
}
