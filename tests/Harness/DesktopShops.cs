using SparkVale.Game.Offers;
using SparkVale.Game.Shops.Store;

namespace SparkVale.Harness;

public static class DesktopShops
{
    /// <summary>Gives the game the desktop's store and posters; a played game has neither otherwise. Call it before the start.</summary>
    /// <param name="hasWaits">The store has no packs for a while after each, as for players.</param>
    public static void UseDesktopShops(this PlayedScene game, bool hasWaits = false)
    {
        var earlier = game.OwnPorts;
        game.OwnPorts = ports => earlier(ports) with { Purchases = new FreeStore { IsNeverEmpty = !hasWaits }, Adverts = new Posters() };
    }
}
