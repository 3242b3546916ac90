using System.Numerics;

namespace SparkVale.Engine;

/// <summary>Darkens what lies behind a window, more so at the edges. The node's opacity sets how much.</summary>
public sealed class Dusk : Component, IDrawn, IPainted
{
    /// <summary>The opacity at which it is darkest; more has no further effect.</summary>
    public const float Full = 0.43f;

    readonly SKPaint paint = new()
    {
        Shader = SKShader.CreateRadialGradient(new(640, 340), 780, [Kit.Plum.WithAlpha(119), Kit.Plum.WithAlpha(221)], SKShaderTileMode.Clamp),
    };

    /// <summary>Adds a node that darkens everything below it and takes all pointer input.</summary>
    public static Node Over(Node on, float fade)
    {
        var night = on.Add(new Node("dusk") { Alpha = fade });
        night.Add(new Dusk());
        night.Add(new Everywhere());
        return night;
    }

    sealed class Everywhere() : TouchArea(default)
    {
        public override bool Hits(Vector2 at) => true;
    }

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        paint.Color = SKColors.Black.Faded(alpha / Full);
        canvas.DrawPaint(paint);
    }

    protected override void OnDestroyed() => paint.Dispose();
}
