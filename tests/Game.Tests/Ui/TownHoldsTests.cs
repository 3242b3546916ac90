/*
 * Switches the HUD on and off while holds on it are taken and given back, and checks that requests
 * have no effect until the last hold is gone. The Changed event is recorded to show that it tells
 * only of the first hold and the last return.
 */
using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Tests.Ui;

public sealed class TownHoldsTests : PlayedGame
{
    [Fact]
    public void The_HUD_stays_as_it_is_until_the_last_block_is_given_back()
    {
        Start();
        var changes = new List<bool>();
        TownHolds.Hud.Changed += changes.Add;
        Game.Hud.SmoothSwitchAllHUDButtons(false);
        // Three holds joined in one, so a single Dispose gives them all back.
        var scene = Holds.Of(TownHolds.Hud.Take("scene"), TownHolds.Talks.Take("scene"), TownHolds.HelpDesires.Take("scene"));
        // Taken and returned while the scene still holds: this must neither free the HUD nor raise
        // Changed.
        TownHolds.Hud.Take("purchase").Dispose();
        Game.Hud.SmoothSwitchAllHUDButtons(true);
        Assert.False(Game.Hud.IsHudShown);
        Assert.Equal(["HUD: scene", "talks: scene", "help desires: scene"], OpenHolds);

        scene.Dispose();
        Game.Hud.SmoothSwitchAllHUDButtons(true);
        Assert.True(Game.Hud.IsHudShown);
        Assert.Equal([true, false], changes);
        Assert.Empty(OpenHolds);
    }
}
