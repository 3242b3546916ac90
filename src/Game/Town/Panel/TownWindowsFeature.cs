/*
 * Registers a factory for each town window under its dialog name; each reads game.Town only when
 * it runs, so a window gets the town that is current then.
 */
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.TownMap.Shop;

namespace SparkVale.TownMap.Panels;

public sealed class TownWindowsFeature : IFeature
{
    public void Install(Main game)
    {
        HashSet<string> shownPresents = []; // outlasts the window, which goes with each level
        DialogsManager.Register("BuildingInfoWindow", () => new BuildInformationUUI(game.Town));
        DialogsManager.Register("LocationInfoWindow", () => new LocationInfoUUI(game.Town));
        DialogsManager.Register("DecorShopWindow", () => new DecorationsWindow(game.Town, shownPresents));
    }
}
