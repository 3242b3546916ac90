using SparkVale.Engine;

namespace SparkVale.Game.Tests.Town;

/// <summary>The star over the building that the player's quest is about.</summary>
public sealed class QuestMarkTests : PlayedGame
{
    Node? Mark(string building) => Game.Town.Node.GetInChildren<Sprite>().Select(sprite => sprite.Node)
        .FirstOrDefault(node => node is { Name: "ui/quest", Parent.Name: "Quest" } && node.Parent.Parent!.Name == building);

    [Fact]
    public void A_star_stands_over_the_building_of_the_quest_and_leads_to_its_next_level()
    {
        Start();
        Assert.NotNull(Mark("b_playerHouse"));

        SkipToLevel(6); // the second of the fountain's two
        Restart();
        Assert.Null(Mark("b_playerHouse"));
        var mark = Mark("b_fountain")!;
        Click(mark.ToWorld(new(0, -50)));
        WaitUntil(() => Levels.Level != null);
        Assert.Equal(6, Levels.Level!.Game.MatchParams.Number);
    }
}
