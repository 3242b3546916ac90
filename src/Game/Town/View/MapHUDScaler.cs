using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>For a HUD that is laid out in a screen's own pixels: one scale by the screen's size and density. The fitted canvas needs none.</summary>
/// <param name="density">Asks the device for its pixels per inch; a desktop has no answer.</param>
public sealed class MapHUDScaler(Node hud, Func<float> density)
{
    const float UsualDensity = 500;

    /// <summary>Width times density: above it, a screen of middle size is so fine that its HUD must grow.</summary>
    const float Fine = 259_200;

    public void ScaleHUD(int width, int height) => hud.Scale = new((width, height) switch
    {
        ( >= 1600, >= 960) => 1.7f,
        ( < 1200, _) or (_, < 720) => 1.3f,
        _ => width * GetPPI() > Fine ? 1.5f : 1,
    });

    public float GetPPI()
    {
        try
        {
            return density();
        }
        catch (Exception error)
        {
            Foundation.Log.Warning($"GetPPI Exception: {error.Message}");
            return UsualDensity;
        }
    }
}
