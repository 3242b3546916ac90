namespace SparkVale.Game.Tests.Town;

public sealed class MaxCountTests
{
    /// <summary>One well, one more at the levels 5 and 9, and from level 3 on one more for two forges of which one has its second level.</summary>
    [Theory]
    [InlineData(4, 0, true, "", 1)]
    [InlineData(5, 0, true, "", 2)]
    [InlineData(4, 5, true, "", 3)]
    [InlineData(3, 0, false, "", 2)]
    [InlineData(2, 0, true, "2 1", 1)]
    [InlineData(3, 0, true, "2 1", 2)]
    [InlineData(3, 0, true, "2", 1)]
    [InlineData(3, 0, true, "1 1", 1)]
    public void Levels_and_other_buildings_allow_more_of_a_kind(int level, int addLevel, bool toAccountBuild, string forges, int most)
    {
        var standing = forges.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((forge, i) => $"b_forge {2 + 3 * i} 3 {forge}");
        var town = new SmallTown([.. standing]) { Level = level }.Town;
        Assert.Equal(most, town.Objects.GetMaxCount(town.Content.FindObject("well")!, addLevel, toAccountBuild));
        Assert.Equal(int.MaxValue, town.Objects.GetMaxCount(town.Content.FindObject("tree")!, addLevel, toAccountBuild));
    }
}
