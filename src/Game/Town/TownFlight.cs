using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game.Shell;

namespace SparkVale.TownMap;

/// <summary>The player's flight to the town and away from it.</summary>
public sealed class TownFlight(Town town) : ITownFlight
{
    /// <summary>How much of the way from the nearest to the farthest view is left after landing.</summary>
    const float Height = 0.55f;

    const float Delay = 0.1f, LandsEarly = 0.5f;

    /// <summary>During the intro the camera sinks slowly, onto the square.</summary>
    const float IntroZoom = 4.5f, IntroTime = 7;

    static readonly Vector2 introPlace = Map.Cell2WorldPosition(42, 64);

    public Func<bool> IsIntro { get; set; } = static () => false;

    /// <summary>The camera lands so far above its target: the popup over the highest roof stays clear of the HUD.</summary>
    public static readonly Vector2 Headroom = new(0, 1.4f);

    /// <summary>What the player should look at first; the town's middle while there is nothing.</summary>
    public Func<Vector2?>? Target { get; set; }

    /// <summary>The camera has come down, while the last clouds still part. Not raised before the intro is over.</summary>
    public event Action? Landed;

    public void Rise(float seconds) => town.Camera.ZoomTo(town.Camera.PinchMax, Vector2.Zero, seconds, Delay);

    public void Land(float seconds)
    {
        var camera = town.Camera;
        camera.SetPinch(camera.PinchMax);
        var (zoom, place, time) = IsIntro() ? (IntroZoom, introPlace, IntroTime)
            : (float.Lerp(camera.PinchMin, camera.PinchMax, Height), LandingPlace, seconds - LandsEarly);
        if (town.Owner.IsTownBroken) camera.ZoomTo(zoom, place, time, Delay).OnComplete(() => Log.Guard(Landed));
        else camera.LongZoomTo(zoom, place, time, Delay);
    }

    Vector2 LandingPlace => Target?.Invoke() + Headroom ?? town.Middle;
}
