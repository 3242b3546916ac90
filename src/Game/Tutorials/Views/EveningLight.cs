using SparkVale.Engine;

namespace SparkVale.Tutorials;

/// <summary>The warm light of the evening of the feast, over all that is drawn before it.</summary>
sealed class EveningLight : Component, IDrawn, IPainted
{
    static readonly SKColor shade = new(0xFF, 0xE8, 0xD4), glow = new(0x26, 0x0C, 0x06);

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        canvas.DrawColor(shade, SKBlendMode.Modulate);
        canvas.DrawColor(glow, SKBlendMode.Screen);
    }
}
