using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>The golden hour over the town: honey from the upper left, violet where it does not reach.</summary>
public sealed class TownLight : Component, IDrawn, IPainted
{
    static readonly SKColor[] colours = [new(0xFF, 0xA6, 0x4A, 107), new(0xFF, 0xA8, 0x60, 46), new(0x3E, 0x2A, 0x86, 87)];

    /// <summary>Soft light keeps the dark lines dark.</summary>
    readonly SKPaint light = new() { BlendMode = SKBlendMode.SoftLight };
    SKRect lit;

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        var view = Scene.View;
        if (lit != view)
        {
            lit = view;
            light.Shader?.Dispose();
            var sun = new SKPoint(view.Left + view.Width * 0.2f, view.Top - view.Height * 0.08f);
            light.Shader = SKShader.CreateRadialGradient(sun, view.Width * 1.05f, colours, [0, 0.5f, 1], SKShaderTileMode.Clamp);
        }
        canvas.DrawRect(view, light);
    }

    protected override void OnDestroyed() => light.Dispose();
}
