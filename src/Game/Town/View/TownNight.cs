using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>The blue of the night over the town, and the warm light around its houses and lamps. It falls and lifts slowly, and by day nothing is drawn.</summary>
public sealed class TownNight(Town town) : Component, IFrame, IDrawn, IPainted
{
    /// <summary>Seconds from day to deep night.</summary>
    const float FallTime = 3;

    /// <summary>A glow's middle above the ground in points of the land, its size, and what each cell of its map object adds to that.</summary>
    const float GlowHeight = 90, GlowSize = 2, GlowPerCell = 1.5f;

    /// <summary>The haze keeps the shadows from turning black.</summary>
    static readonly SKColor moonlight = new(0x5C, 0x66, 0xB8), haze = new(0x08, 0x0C, 0x28), lamplight = new(0xFF, 0x9C, 0x38, 0x78);

    static readonly HashSet<string> lit = ["d_lantern", "d_nightLamp", "d_lanternWalk", "d_lampPath", "d_pillowHill"];

    bool hasArrived;

    /// <summary>The <see cref="Depth"/> that it goes to. Asked in each frame.</summary>
    public Func<float> Wanted { get; set; } = static () => 0;

    /// <summary>From 0 by day to 1.</summary>
    public float Depth { get; private set; }

    /// <summary>Deep night has come, or is coming.</summary>
    public bool IsDue => Wanted() >= 1;

    public void OnFrame(float seconds)
    {
        float step = hasArrived ? seconds / FallTime : 1;
        Depth = Math.Clamp(Wanted(), Depth - step, Depth + step);
        hasArrived = true;
    }

    public void Draw(Painter painter)
    {
        if (Depth <= 0) return;
        painter.Paint(this);
        var things = town.Map.Objects.MapObjects;
        for (int i = 0; i < things.Count; i++)
        {
            var thing = things[i];
            if (!thing.HasDoor && !lit.Contains(thing.Identifier)) continue;
            var at = Ground.OfWorld(thing.Middle) - new Vector2(0, GlowHeight);
            painter.Place = Matrix3x2.CreateScale(GlowSize + GlowPerCell * thing.Kind.Columns) * Matrix3x2.CreateTranslation(at) * town.Land.World;
            painter.Put("fx-glow", lamplight.Faded(Depth), Blend.Add);
        }
    }

    public void Paint(SKCanvas canvas, float alpha)
    {
        canvas.DrawColor(moonlight.Faded(Depth), SKBlendMode.Multiply);
        canvas.DrawColor(haze.Faded(Depth), SKBlendMode.Screen);
    }

    protected override void OnDisabled() => hasArrived = false;
}
