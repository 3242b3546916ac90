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
            Assert.Distinct(ids);
            Assert.All(ids, id => Assert.Matches(rule, id));
        }
    }

    [Fact]
    public void Levels_are_there_and_the_story_counts_them_in_order()
    {
        string[] story = [.. Story.Levels.Select(level => level.ID)];
        Assert.Equal(Enumerable.Range(1, story.Length).Select(number => $"{number}"), story);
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
        Assert.All(Texts(GameMapObjectsConfig.Name, "rqi"), id => Assert.True(Story.GetQuestById(id) != null || Misc.IsQuestFinisher(id)));
    }

    /// <summary>The names here say it a second time, so that no entry of "manners" or "clicks" gets lost: add what is new.</summary>
    [Fact]
    public void Plants_sway_lamps_shine_and_a_click_is_answered_by_what_it_hits()
    {
        var atlas = ((Table)Json.Parse(File.ReadAllText(Path.Combine(ShippedData.Folder("atlas"), "atlas.json")))!).Get<Table>("pictures")!;
        Agree("sways", Named("^dl?_(tree|bush)"), Where(kind => MannerOf(kind).Sways));
        Assert.Equal(Where(kind => kind.Levels[^1].Frames is [var look, ..] && atlas.Has($"{look}~2")), Where(kind => MannerOf(kind).Growths));
        Agree("shines", Named("^d_(lamp|lantern|nightLamp|pillowHill)"), Where(kind => MannerOf(kind).Shines));
        Assert.Equal(["d_bench_broken", "d_lantern_broken"], Town.Kinds.Where(kind => MannerOf(kind).IsSmall).Select(kind => kind.Identifier).Order());

        (string Motion, string Names)[] shaken =
        [
            ("Leaves", "^dl?_tree(_oak|_dark|_gold|_poplar|1|2|4|5)$"), ("Blossoms", "^(dl?_tree(_blossom|3)|d_orchard)$"), ("Twigs", "^dl?_bush"),
            ("Petals", "^flowerbed"), ("Drops", "^(b_fountain|d_smallFountain|d_heartPond)$"),
        ];
        Array.ForEach(shaken, one => Agree($"shakes {one.Motion}", Named(one.Names), Where(kind => MannerOf(kind).Shakes == $"Selectable.{one.Motion}")));

        (string Sound, string Names)[] heard =
            [("bush_tree_1", "^flowerbed"), ("bush_tree_2", "^dl?_tree"), ("bush_tree_3", "^dl?_bush"), ("stone", "^dl_stone")];
        Array.ForEach(heard, one => Agree($"sounds like {one.Sound}", Named(one.Names), Where(kind => kind.ClickSound == $"building_{one.Sound}_select")));

        static void Agree(string manner, IEnumerable<string> here, IEnumerable<string> inTown)
        {
            string names = string.Join(", ", here.Except(inTown).Concat(inTown.Except(here)));
            Assert.True(names == "", $"Only this test or only objects.json says \"{manner}\" of {names}. " +
                "Add the name to the test's list, or correct its \"manners\" or \"clicks\" in objects.json.");
        }

        static MapObjectManner MannerOf(MapObjectKind kind) => kind.Levels[^1].Manner;
        IEnumerable<string> Named(string pattern) => Where(kind => Regex.IsMatch(kind.Identifier, pattern));
        IEnumerable<string> Where(Func<MapObjectKind, bool> isWanted) =>
            Town.Kinds.Where(kind => !kind.Levels[^1].IsCursed && isWanted(kind)).Select(kind => kind.Identifier).Order();
    }

    [Fact]
    public void What_a_click_sounds_like_is_among_the_sounds()
    {
        var sounds = ((Table)Json.Parse(File.ReadAllText(Path.Combine(ShippedData.Folder("sound"), "sounds.json")))!).Get<Table>("effects")!;
        var clicks = ((Table)Json.Parse(File.ReadAllText(Repository.Path("content/town/objects.json")))!).Get<Table>("clicks")!;
        string wrong = string.Join(", ", clicks.Where(click => !Equals(click.Key, "note") && !sounds.Has($"{click.Value}")).Select(click => $"{click.Key}: {click.Value}"));
        Assert.True(wrong == "", $"\"clicks\" in objects.json names sounds that sounds.json lacks: {wrong}");

        // For things that no town has yet.
        var names = clicks.Select(click => $"{click.Key}").Where(name => name != "note");
        var waiting = names.Where(name => !Town.Kinds.Any(kind => kind.Identifier.StartsWith(name.TrimEnd('*'), StringComparison.Ordinal)));
        Assert.Equal(["b_magicSphere", "d_appleTree", "flowerpot", "flowervase*", "pumpkin1*"], waiting.Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Each_level_of_a_map_object_has_a_price_and_the_shop_begins_with_the_street_and_something_cheap()
    {
        var unlisted = Town.Prices.GetCost("", 0, isDestr: false);
        var unpriced = Town.Kinds.Where(kind => Array.Exists(kind.Levels, level => level.Cost == unlisted));
        string names = string.Join(", ", unpriced.Select(kind => kind.Identifier));
        Assert.True(names == "", $"Add prices for each level to \"descrs\" in default-mapobjects.json: {names}");

        var shop = Town.Kinds.Select(kind => (Id: kind.Identifier, Cost: Town.Prices.GetCost(kind.Identifier, 1, isDestr: false)))
            .Where(item => item.Cost.ShowInStore).OrderBy(item => item.Cost.SortNumber).ToArray();
        int[] missing = [.. Enumerable.Range(0, shop.Length).Except(shop.Select(item => item.Cost.SortNumber))];
        Assert.True(missing is [], $"\"sn\" in default-mapobjects.json must count up from 0, each once and without gaps: {string.Join(", ", missing)} is missing");
        Assert.Equal("road", shop[0].Id);
        Assert.True(shop[1].Cost is { Amount: <= 50, Currency: CurrencyType.Game, RequiredQuestId: "", RequiredPrestigeRank: 0 });
        foreach (var (id, cost) in shop)
        {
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
            var cells = puzzle.Quests.Where(quest => quest is { Enable: true, RewardPuzzlePiece: true })
                .Select(quest => quest.Piece.Row * puzzle.Columns + quest.Piece.Column);
            Assert.Equal(Enumerable.Range(0, puzzle.Rows * puzzle.Columns), cells.Order());
        }
        Context.Current.Add(new GameQuestsSingleton(new(Story), goToBoard: _ => { }));
        Assert.All(Story.Puzzles.Select(puzzle => (IRewards)puzzle.Reward).Concat(Lists.Select(list => list.Reward)), chest =>
        {
            var prizes = chest.GetChestRewards().Prizes();
            Assert.Contains(prizes.Length, (int[])[1, 3, 5]);
            Assert.Equal(Enumerable.Range(1, prizes.Length), prizes.Select(prize => prize.OrderPlace));
        });
    }

    [Fact]
    public void A_request_has_one_way_out_and_two_answers_at_least_of_which_chance_makes_one_right()
    {
        var requests = BaseGameConfig.LoadInEditor(CharacterHelpDesiresConfig.Name, data => new CharacterHelpDesiresConfig(data));
        Assert.All(requests.AllList, request =>
        {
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
            foreach (var dialog in (DialogDescription[])[quest.StartDialog, quest.FinishDialog])
                Assert.True(dialog.Dialog.DistinctBy(line => line.Character).Count() <= 2, quest.ID);
        }
        string[] tutored = ["loc00q01", "loc00q02", "loc00q03", "loc01q00", "loc01q04"];
        Assert.All(tutored, id => Assert.Empty(Story.GetQuestById(id)!.StartDialog.Dialog));
        Assert.Equal(tutored[..3], Quests.Take(3).Where(quest => quest is { InitBuilding: not "", IsEmpty: false }).Select(quest => quest.ID));
    }
}
