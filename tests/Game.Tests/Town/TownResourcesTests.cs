/*
 * Builds a small town from text entries, takes the storage limits and building counts from it, and
 * checks what the player's resources then hold and show.
 */
using SparkVale.Game.Player;
using SparkVale.Game.Tests.Player;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Town;

public sealed class TownResourcesTests : PlayerTest
{
    [Fact]
    public void Storages_fill_one_after_the_other_and_only_wind_power_that_works_counts()
    {
        var resources = Player.Resources;
        var town = new SmallTown("b_playerHouse 3 6", "road 2 6", "road 2 5", "road 2 4", "b_windPower 3 4", "b_windPower 6 6",
            "b_storage 6 2", "b_storage 6 4", "b_hut 1 2 0", "tree 4 3");
        resources.UpdateStorages(town.Town);
        resources[ResourceType.Metal1] = 1000;
        resources[ResourceType.Metal2] = 1000;
        // 1000 of each was put in, yet 55 and 5 are read back: the limits found by UpdateStorages,
        // summed, cap the amounts.
        Assert.Equal((30 + 10 + 15, 2 + 3), (resources[ResourceType.Metal1], resources[ResourceType.Metal2]));
        Assert.Equal([3, 1], resources.UpdateStorages(town.Town).Select(storage => TownResources.StagesShown(storage.Key, storage.Value, stages: 3)));

        resources.UpdateMaxCountBuildings(town.Town);
        resources.UpgrateCountBuildings(town.Town);
        Assert.Equal((3, 5), (resources.MaxCountBuildings, resources.CountBuildings));
    }
}
