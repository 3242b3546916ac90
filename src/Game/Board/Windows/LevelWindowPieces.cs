using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>What several windows of a level show.</summary>
static class LevelWindowPieces
{
    /// <summary>Rays for the motion "Glory" to turn.</summary>
    public static Node AddRays(this Node on, float x, float y, float size, SKColor tint)
    {
        var rays = on.Put("fx-rays", x, y);
        (rays.Width, rays.Tint) = (size, tint);
        return rays.Node;
    }

    /// <summary>A heart in two halves, for the motion "Heart.Break".</summary>
    public static Role[] AddHeartHalves(this Node on, float x, float y, float size) =>
        [on.Put("heart-left", x, y, size).Node, on.Put("heart-right", x, y, size).Node];
}
