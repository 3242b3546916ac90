using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Settings;

/// <summary>The flag of a language, on the left end of a key.</summary>
static class LanguageFlag
{
    const float Width = 42, Height = 28, FromEnd = 42, BorderWidth = 2;

    /// <summary>A straight band across the flag; all three measures are in parts of its size.</summary>
    sealed record Band(uint Color, float Thickness, SKPoint From, SKPoint To);

    const uint White = 0xFFFFFCF4, Blue = 0xFF2A4FA8, Red = 0xFFD8353A;

    /// <summary>Each band is painted over those before it.</summary>
    static readonly Dictionary<string, Band[]> flags = new()
    {
        ["ru-RU"] = [Across(White, 1, y: 0), Across(Red, 1, y: 1), Across(Blue, 1 / 3f, y: 0.5f)],
        ["en"] = [Across(Blue, 1, y: 0.5f), .. Saltire(White, 0.2f), .. Saltire(Red, 0.07f), .. Cross(White, 0.33f), .. Cross(Red, 0.19f)],
    };

    /// <param name="language">Asked in each frame. One without a flag shows none.</param>
    /// <param name="border">Dark unless it is given.</param>
    public static void Flag(this UISimpleButton key, float keyWidth, Func<string> language, SKColor? border = null)
    {
        if (!flags.ContainsKey(language())) Log.Warning("Спрайт для иконки не найден!"); // "No picture for the icon!"
        key.Node.Find("cap")!.Add(new Node("flag", FromEnd - keyWidth / 2, 0)).Add(new Cloth(language, border ?? Kit.Dark));
    }

    static Band Across(uint color, float thickness, float y) => new(color, thickness, new(0, y), new(1, y));
    static Band[] Cross(uint color, float thickness) => [Across(color, thickness, 0.5f), new(color, thickness, new(0.5f, 0), new(0.5f, 1))];
    static Band[] Saltire(uint color, float thickness) => [new(color, thickness, new(0, 0), new(1, 1)), new(color, thickness, new(0, 1), new(1, 0))];

    sealed class Cloth(Func<string> language, SKColor border) : Component, IDrawn, IPainted
    {
        static readonly SKRect box = Kit.Around(Width, Height);

        readonly SKRoundRect outline = new(box, 5);
        readonly SKPaint paint = new() { IsAntialias = true, Style = SKPaintStyle.Stroke };

        public void Draw(Painter painter) => painter.Paint(this);

        public void Paint(SKCanvas canvas, float alpha)
        {
            if (!flags.TryGetValue(language(), out var bands)) return;
            canvas.Save();
            canvas.ClipRoundRect(outline, antialias: true);
            foreach (var band in bands)
            {
                (paint.Color, paint.StrokeWidth) = (new SKColor(band.Color).Faded(alpha), band.Thickness * Height);
                canvas.DrawLine(At(band.From), At(band.To), paint);
            }
            canvas.Restore();
            (paint.Color, paint.StrokeWidth) = (border.Faded(alpha), BorderWidth);
            canvas.DrawRoundRect(outline, paint);
        }

        static SKPoint At(SKPoint part) => new(box.Left + part.X * Width, box.Top + part.Y * Height);

        protected override void OnDestroyed()
        {
            outline.Dispose();
            paint.Dispose();
        }
    }
}
