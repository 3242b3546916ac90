using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>The blue of the night over the town, and the warm light around its houses and lamps. By day nothing is drawn.</summary>
public sealed class TownNight(Town town) : Component, IFrame, IDrawn, IPainted
{
    /// <summary>Seconds from day to deep night.</summary>
    const float FallTime = 3;

    /// <summary>Points of the land: a pool of light's middle above the ground, its radius, and what each column of its map object adds.</summary>
    const float PoolHeight = 110, PoolRadius = 120, RadiusPerColumn = 150;

    static readonly SKColor moonlight = new(0x4A, 0x5A, 0xC8), lamplight = new(0xFF, 0xE2, 0xB0);

    readonly SKPaint layer = new() { BlendMode = SKBlendMode.Multiply };

    readonly SKPaint pool = new()
    {
        Shader = SKShader.CreateRadialGradient(default, 1, [lamplight, lamplight.Faded(0.8f), lamplight.Faded(0.25f), lamplight.Faded(0)],
            SKShaderTileMode.Clamp),
    };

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
        if (Depth > 0) painter.Paint(this);
    }

    /// <summary>All the light is painted on a layer of its own, by which the town is then multiplied.</summary>
    public void Paint(SKCanvas canvas, float alpha)
    {
        layer.Color = SKColors.White.Faded(Depth);
        canvas.SaveLayer(layer);
        canvas.DrawColor(moonlight);
        canvas.Concat(town.Land.World.ToMatrix());
        var things = town.Map.Objects.MapObjects;
        for (int i = 0; i < things.Count; i++)
            if (things[i].HasDoor || things[i].CurrentLevel.Manner.Shines) PaintPool(canvas, things[i]);
        canvas.Restore();
    }

    void PaintPool(SKCanvas canvas, MapObject thing)
    {
        var at = Ground.OfWorld(thing.Middle);
        canvas.Save();
        canvas.Translate(at.X, at.Y - PoolHeight);
        canvas.Scale(PoolRadius + RadiusPerColumn * thing.Kind.Columns);
        canvas.DrawRect(-1, -1, 2, 2, pool);
        canvas.Restore();
    }

    protected override void OnDisabled() => hasArrived = false;

    protected override void OnDestroyed()
    {
        layer.Dispose();
        pool.Dispose();
    }
}
