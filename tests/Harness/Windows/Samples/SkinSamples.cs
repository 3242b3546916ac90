/*
 * Shows the window for choosing an element's skin, with one or several master houses built up so
 * that their skins are on offer.
 */
using SparkVale.Engine;
using SparkVale.TownMap.Buildings;

namespace SparkVale.Harness;

sealed class SkinSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new(SelectElementSkinWindow.WindowName, "first", game => Open(game, ("ruby", 1))),
        new(SelectElementSkinWindow.WindowName, "all", game => Open(game, ("ruby", 1), ("emerald", 1), ("water", 2), ("gold", 2))),
    ];

    static void Open(PlayedGame game, params (string House, int Level)[] houses)
    {
        // Comes before the changes to the town, so that no rank-up gets in the way of the window.
        PlayedGame.SkipRankUps();
        game.Game.Town.Owner.OpenLocation = 80;
        // Each name completes an identifier, so "ruby" with 1 sets b_masterHouse_ruby to level 1.
        // The house must exist on the map.
        foreach (var (house, level) in houses) game.Game.Town.Map.Objects.FindExistingObject("b_masterHouse_" + house)!.Upgrade.SetActiveLevel(level);
        var window = DialogsManager.Get<SelectElementSkinWindow>();
        window.SelectNewElement(Game.Player.ItemLevel.ElementKey.Red);
        window.Show();
    }
}
