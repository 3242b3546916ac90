/*
 * Builds the real town without the rest of the game and asks DecorationDescription what the player
 * may have. The constructor puts the story into the context and lets the field finished decide
 * which quest counts as done. Tests then set rank, level, quest or grants and ask again. The last
 * two also send a decoration through BuildingProcess to see how its count and its place follow.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Tests.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap.Shop;

namespace SparkVale.Game.Tests.Town;

/// <summary>Who may have which decoration, and how many.</summary>
public sealed class DecorationTests : PlayerTest
{
    readonly TownMap.Town town;
    /// <summary>
    /// Compared whenever the town asks, so a test can finish a quest after the town is built. Empty
    /// means none is finished.
    /// </summary>
    string finished = "";

    public DecorationTests()
    {
        var story = new GameQuestsConfig(_ => true, _ => true);
        story.LoadDataFromResources();
        Context.Current.Add<IStory>(new GameQuestsManager(story));
        var scene = Context.Current.Get<Scene>();
        town = TownMap.Town.Build(scene.Root);
        town.Owner.HasFinishedQuest = quest => quest == finished;
    }

    /// <summary>
    /// Makes a new description on each access, so counts and locks are asked of the town as it is
    /// at that moment.
    /// </summary>
    DecorationDescription this[string name] => new(town, town.Map.Content.FindObject(name)!);

    /// <summary>
    /// One lock can wait for several things in turn: d_picnic names level 20 first and, from level
    /// 21 on, the job. The finished quest loc01q05 opens it even at level 1. Null means it is not
    /// locked.
    /// </summary>
    [Theory]
    [InlineData("flowerbed1", "", 1, null)]
    [InlineData("d_picnic", "", 1, "After level 20", 20)]
    [InlineData("d_picnic", "", 1, "A job in town", 21)]
    [InlineData("d_picnic", "loc01q05", 1, null)]
    [InlineData("d_sheep", "", 1, "Night rounds")]
    [InlineData("d_sheep", "fin01q00", 1, "Night rounds")]
    [InlineData("d_rankFlag", "", 1, "Rank II")]
    [InlineData("d_rankFlag", "", 2, null)]
    public void A_locked_decoration_says_what_it_waits_for(string name, string quest, int rank, string? said, int level = 1)
    {
        (finished, Player.PrestigeRank, Player.Level) = (quest, rank, level);
        Assert.Equal(said, this[name].IsLocked ? this[name].ShortLock : null);
    }

    [Fact]
    public void What_costs_something_may_be_built_without_end_and_what_is_free_only_as_often_as_it_was_given()
    {
        Assert.Equal((DecorationDescription.INFINITY, DecorationDescription.INFINITY, 0),
            (this["road"].Count, this["d_talkCorner"].Count, this["d_rankFlag"].Count));
        // d_rankFlag is free, so its count is what is granted less what stands: 0 without a grant,
        // then 2. Starting the purchase uses up nothing; only Confirm brings it to 1.
        town.Owner.Grants.Add(kind => kind.Identifier == "d_rankFlag" ? 2 : 0);
        var flag = town.Map.BuildingProcess.StartPurchaseProcess(this["d_rankFlag"].Kind)!;
        Assert.Equal(2, this["d_rankFlag"].Count);
        Assert.True(town.Map.BuildingProcess.Confirm(flag));
        Assert.Equal(1, this["d_rankFlag"].Count);
    }

    [Fact]
    public void A_lesson_puts_the_first_decoration_where_it_can_show_it()
    {
        // The hold has to last for the whole test, as it is what makes gifts start at the lesson's
        // place.
        using var lesson = TownHolds.FirstDecoration.Take("test");
        Assert.True(IsPutThere("d_market")); // though it is too large for the place
        // One step diagonally from (42, 72), which is enough to have the next bush offered
        // elsewhere.
        town.Map.BuildReward(this["d_bush1"].Kind, 43, 73, level: 1, isNewCitizen: false);
        Assert.False(IsPutThere("d_bush1")); // though its own cell is free

        bool IsPutThere(string name)
        {
            var thing = town.Map.BuildingProcess.StartGift(this[name].Kind)!;
            // Cancelled at once so that the hand is empty for the next call; the thing still knows
            // where it was offered.
            town.Map.BuildingProcess.Cancel(thing);
            return (thing.X, thing.Y) == (42, 72);
        }
    }
}
