/*
 * Checks the scale that ScaleHUD gives its node for a width, height and density; without a density
 * the reader throws NotSupportedException, and 1200 by 720 must still give 1.5.
 */
using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Town;

public sealed class MapHUDScalerTests
{
    [Theory]
    [InlineData(1600, 960, 200, 1.7f)]
    [InlineData(1599, 960, 200, 1.5f)]
    [InlineData(1200, 720, 216, 1)]
    [InlineData(1199, 960, 200, 1.3f)]
    [InlineData(1200, 720, null, 1.5f)]
    public void A_HUD_in_pixels_grows_with_the_screen(int width, int height, int? density, float scale)
    {
        FreshContext.Begin();
        var hud = new Node("hud");
        new MapHUDScaler(hud, () => density ?? throw new NotSupportedException()).ScaleHUD(width, height);
        Assert.Equal(scale, hud.Scale.X);
    }
}
