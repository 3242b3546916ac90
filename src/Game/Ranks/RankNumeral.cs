using SparkVale.Engine;

namespace SparkVale.Game.Ranks;

/// <summary>A Roman numeral between two rules, as on a clock's face: without them II reads as a pause sign.</summary>
sealed class RankNumeral(Label numeral) : Component, IDrawn, IPainted
{
    /// <summary>As parts of the letters' size: from their middle to each rule, its thickness, and how far it juts out.</summary>
    const float Apart = 0.34f, Thickness = 0.13f, Jut = 0.1f;

    readonly SKPaint pen = new() { IsAntialias = true, StrokeCap = SKStrokeCap.Round };

    public static void Put(Node seal, Words words, float size, float room)
    {
        var label = seal.Edged(words, 0, 0, size, room, Kit.Plum);
        seal.Add(new Node("rules")).Add(new RankNumeral(label));
    }

    float Size => numeral.Size * numeral.Layout.Scale;

    /// <summary>From the middle to the end of a rule.</summary>
    float Half => numeral.Layout.Size.Width / 2 + Jut * Size;

    public SKRect Box => SKRect.Inflate(new(-Half, -Apart * Size, Half, Apart * Size), Thickness * Size, Thickness * Size);
    public bool IsStill => true;

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha)
    {
        var (size, half) = (Size, Half);
        (pen.Color, pen.StrokeWidth) = (SKColors.White.Faded(alpha), Thickness * size);
        canvas.DrawLine(-half, -Apart * size, half, -Apart * size, pen);
        canvas.DrawLine(-half, Apart * size, half, Apart * size, pen);
    }

    protected override void OnDestroyed() => pen.Dispose();
}
