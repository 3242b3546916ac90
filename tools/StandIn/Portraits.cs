using SkiaSharp;

namespace SparkVale.StandIn;

/// <summary>The pictures of the accounts: a sleeper in a nightcap, in other colours for each.</summary>
static class Portraits
{
    const int Side = 200;

    public static byte[] Draw(int number)
    {
        float hue = (number * 67 + 250) % 360;
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side));
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = 5, StrokeCap = SKStrokeCap.Round };
        surface.Canvas.Clear(SKColor.FromHsl(hue, 55, 80));
        var cloth = SKColor.FromHsl((hue + 160) % 360, 55, 50);
        Shape("M25 205 Q30 150 100 150 Q170 150 175 205 Z", cloth);
        Disc(100, 112, 52, SKColor.FromHsl(26, 70, 82 - number % 3 * 12));
        Disc(68, 130, 10, 0x50E85A5A);
        Disc(132, 130, 10, 0x50E85A5A);
        Shape("M48 92 Q60 22 120 24 Q165 28 174 74 Q156 58 142 60 L152 92 Z", cloth);
        Shape("M44 98 Q38 82 52 78 Q100 62 148 78 Q162 82 156 98 Q100 80 44 98 Z", 0xFFFFF6E4);
        Disc(174, 78, 12, 0xFFFFF6E4);
        paint.IsStroke = true;
        Shape("M68 112 Q78 122 88 112 M112 112 Q122 122 132 112 M90 138 Q100 147 110 138", 0xFF5A3828);
        using var image = surface.Snapshot();
        using var png = image.Encode();
        return png.ToArray();

        void Disc(float x, float y, float radius, SKColor color)
        {
            paint.Color = color;
            surface.Canvas.DrawCircle(x, y, radius, paint);
        }

        void Shape(string outline, SKColor color)
        {
            using var path = SKPath.ParseSvgPathData(outline);
            paint.Color = color;
            surface.Canvas.DrawPath(path, paint);
        }
    }
}
