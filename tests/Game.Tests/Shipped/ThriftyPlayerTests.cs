/*
 * Plays the whole story in the real town and keeps its own account of dust beside the game's
 * state. For each quest the test checks the giver, wins the levels, books the least pay and, where
 * a to-do list belongs to the quest, lets Pay buy the repairs through Restore. At the end of each
 * puzzle it notes the rank reached, and after the last it works out whether the remaining dust
 * would bring the final one. The order matters, because dust, done and the map carry over from one
 * quest to the next.
 */
using System.Numerics;
using SparkVale.Desires;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ranks;
using SparkVale.Game.Tests.Quests;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Shipped;

/// <summary>The story in the real town, for a player who earns the least and buys only what the to-do lists ask for.</summary>
public sealed class ThriftyPlayerTests(ITestOutputHelper output) : StoryInTown
{
    /// <summary>The dust that a level pays at least, and usually.</summary>
    const int LeastDust = 15, UsualDust = 30;

    /// <summary>
    /// Used only for the estimate after the story, in whole numbers: 20,007 dust would give 2,500
    /// renown.
    /// </summary>
    const int DustForOneRenown = 8;

    /// <summary>What five weeks of night rounds bring, half an hour each evening.</summary>
    const int DustOfNightRounds = 20000;

    /// <summary>
    /// The quests finished so far, against which the shop's RequiredQuestId is checked. The entry
    /// that is there from the start lets through goods whose requirement equals it, before any
    /// quest is done.
    /// </summary>
    readonly HashSet<string> done = [""];
    /// <summary>
    /// The player's purse as this test counts it. It may fall below zero while a list is being
    /// paid, since Pay looks at it only after the last entry.
    /// </summary>
    int dust = 400;

    [Fact]
    public void Givers_and_ground_are_there_the_lists_can_be_paid_and_the_ranks_follow_the_story()
    {
        Start();
        var lists = BaseGameConfig.LoadInEditor(CharacterLocationDesiresConfig.Name, data => new CharacterLocationDesiresConfig(data));
        var ranks = PrestigeRanksManager.Instance.Config;
        List<int> ranksReached = [];
        for (PlayOn(); !Story.IsMainGameComplete;)
        {
            // Both are fetched before the levels are won, because PlayOn moves the story on and
            // the checks below still concern the quest and puzzle just finished.
            var (puzzle, quest) = (Story.CurrentPuzzle!, Story.CurrentQuest!);
            Assert.True(IsGiverInTown(quest), $"Nobody gives {quest.ID}");
            WinLevels();
            PlayOn();
            if (quest.Reward.CollectionItemId != "") Assert.True(IsReachable(quest.ScrollPosition), $"No ground for the letter of {quest.ID}");
            dust += LeastDust * quest.Levels.Count;
            done.Add(quest.ID);
            if (lists.GetById(quest.ID) is { } list) Pay(list);
            ShopHasASmallAimAndALargerOne();
            // What follows is for the end of a puzzle. The second condition is needed for the last
            // one, after which no new puzzle need appear to show the change.
            if (Story.CurrentPuzzle == puzzle && !Story.IsMainGameComplete) continue;

            Assert.True(puzzle.Reward.BuildingInfo.Id != "" || IsReachable(puzzle.DigPosition), $"No ground for the chest of {puzzle.ID}");
            dust += puzzle.Reward.GameCurrencyCount;
            // The tutorial at the end of the first puzzle restores the square.
            if (ranksReached.Count == 0) Restore([.. OpenObjects.Where(thing => thing.Kind.PossibleUpgrades.Length > 0)], isFree: true);
            ranksReached.Add(ranks.GetRank(State.Player.Prestige));
            output.WriteLine($"{puzzle.ID} ends with {dust} dust, {State.Player.Prestige} renown, rank {ranksReached[^1]}");
        }

        // The last rank wants decorations too, which the usual dust pays for some weeks after the end.
        int forDecorations = DustOfNightRounds + dust + (UsualDust - LeastDust) * Context.Current.Get<GameQuestsConfig>().Levels.Count;
        // The story alone must not reach the last rank, or decorations would have nothing left to
        // earn.
        Assert.Equal((2, false), (ranksReached[0], ranks.IsLast(ranksReached[^1])));
        Assert.True(ranks.IsLast(ranks.GetRank(State.Player.Prestige + forDecorations / DustForOneRenown)));
    }

    IEnumerable<MapObject> OpenObjects => Map.Objects.MapObjects.Where(thing => !thing.IsInClosedLocation);

    bool IsReachable(Vector2 cell) => Map.Cells.IsOpen((int)cell.X, (int)cell.Y) && Map.Cells.IsWalkable((int)cell.X, (int)cell.Y);

    /// <summary>
    /// Where a building is needed, exactly one open one must fit, since two of a kind would leave
    /// the giver unclear. If the quest cleans ground, only the building at the position of the
    /// reward counts.
    /// </summary>
    bool IsGiverInTown(PuzzleQuest quest) => IsAwake(quest.InitCharacter) && (quest.Reward.Location > 0 || quest.InitBuilding == ""
        || OpenObjects.Count(thing => thing.Identifier == quest.InitBuilding
            && (quest.Reward.CleanPositions.Count == 0 || quest.Reward.BuildingInfo.Position == new Vector2(thing.X, thing.Y))) == 1);

    /// <summary>Who still sleeps can't ask for anything, nor cheer when it is done.</summary>
    bool IsAwake(CitizenName citizen) => citizen == CitizenName.Goddess || OpenObjects.SelectMany(thing => thing.Citizens).Contains((int)citizen);

    void Pay(CharacterLocationDesire list)
    {
        foreach (var entry in list.Entries)
        {
            MapObject[] broken = [.. OpenObjects.Where(thing => thing.Identifier == entry.BuildingId)];
            // Only the counts can differ. The quest and the building stand on both sides so that a
            // failure names them. Too many broken things fail just like too few, because Restore
            // pays for each one found.
            Assert.Equal((list.QuestId, entry.BuildingId, entry.CountInLocation), (list.QuestId, entry.BuildingId, broken.Length));
            Restore(broken, isFree: false);
        }
        Assert.True(dust >= 0, $"The list of {list.QuestId} cannot be paid");
        dust += list.Reward.GetChestRewards().GameCurrencyCount;
    }

    /// <summary>
    /// Takes a finished array because OpenObjects is a lazy view of the map, and Replace changes
    /// that map during the loop.
    /// </summary>
    void Restore(MapObject[] broken, bool isFree)
    {
        foreach (var thing in broken)
        {
            var choices = Array.ConvertAll(thing.Kind.PossibleUpgrades, id => Map.Content.FindObject(id)!);
            Assert.All(choices, kind => Assert.Equal(CurrencyType.Game, Price(kind).Currency));
            // With upgrades for 20 and 35 dust, clearing the broken thing away must cost 20 as
            // well.
            Assert.Equal(choices.Min(kind => Price(kind).Amount), thing.CurrentLevel.DestroyCost.Amount); // else the thrifty strip the town
            var chosen = isFree ? choices[0] : choices.MinBy(kind => Price(kind).Amount)!;
            if (!isFree) dust -= Price(chosen).Amount;
            // Free for the game in either case, as the price has already been taken from this
            // test's own purse.
            Map.BuildingProcess.Replace(thing, chosen, isFree: true);
        }
        PlayOn();
    }

    void ShopHasASmallAimAndALargerOne()
    {
        // Roads are left out, as their price would pass for the small aim. The goods that remain
        // must include one for at most 15 dust, the least a level pays, and one for 31 to 240, up
        // to eight levels at the usual pay.
        int[] prices = [.. Map.Content.Kinds.Where(kind => !kind.Road).Select(Price)
            .Where(cost => cost is { ShowInStore: true, Currency: CurrencyType.Game, RequiredPrestigeRank: 0 } && done.Contains(cost.RequiredQuestId))
            .Select(cost => cost.Amount)];
        Assert.Contains(prices, price => price <= LeastDust);
        Assert.Contains(prices, price => price is > UsualDust and <= 8 * UsualDust);
    }

    Cost Price(MapObjectKind kind) => Map.Content.Prices.GetCost(kind.Identifier, 1, isDestr: false);
}
