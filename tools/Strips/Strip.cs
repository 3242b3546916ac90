using SparkVale.Engine;

namespace SparkVale.Strips;

/// <summary>What to look at: a piece of the stage by its middle and size, from when to when, and how large.</summary>
sealed record View(float X, float Y, float Width, float Height, float From, float To, int Frames, int Columns = 6, float Zoom = 1, string Ground = "523C7C");

/// <summary>Frames side by side, each with its time and with what was heard or reported since the one before.</summary>
sealed class Strip(Painter painter, string folder)
{
    const float Frame = 1 / 60f;
    const int Top = 26, Foot = 18, Gap = 4;

    public void Write(string name, Stand stand, View view)
    {
        int width = (int)(view.Width * view.Zoom), height = (int)(view.Height * view.Zoom), rows = (view.Frames + view.Columns - 1) / view.Columns;
        using var surface = SKSurface.Create(new SKImageInfo(view.Columns * (width + Gap) + Gap, Top + rows * (height + Foot + Gap) + Gap));
        var canvas = surface.Canvas;
        canvas.Clear(new(0x1C, 0x14, 0x2A));
        float step = (view.To - view.From) / Math.Max(1, view.Frames - 1);
        for (int i = 0; i < view.Frames; i++)
        {
            double time = view.From + step * i;
            while (stand.Scene.Clock.Now < time - 0.0001) stand.Scene.Advance(Math.Min(Frame, time - stand.Scene.Clock.Now));
            var place = SKRect.Create(Gap + i % view.Columns * (width + Gap), Top + i / view.Columns * (height + Foot + Gap), width, height);
            canvas.Save();
            canvas.ClipRect(place);
            canvas.Clear(SKColor.Parse(view.Ground));
            canvas.Translate(place.MidX, place.MidY);
            canvas.Scale(view.Zoom);
            canvas.Translate(-view.X, -view.Y);
            painter.Draw(canvas, stand.Scene.Draw);
            canvas.Restore();
            string marks = string.Join(" ", stand.Marks.Select(mark => mark.Text).Distinct());
            stand.Marks.Clear();
            canvas.Save();
            canvas.ClipRect(new(place.Left, place.Bottom, place.Right, place.Bottom + Foot));
            Write(canvas, $"{time:0.00}  {marks}", place.Left + 3, place.Bottom + 13);
            canvas.Restore();
        }
        Write(canvas, $"{name}    {view.From:0.##} to {view.To:0.##} s, every {step * 1000:0} ms", Gap + 2, 18);
        Keep(surface, Path.Combine(folder, name + ".png"));
    }

    public static void Keep(SKSurface surface, string path)
    {
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 90);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, png.ToArray());
        Console.WriteLine(path);
    }

    void Write(SKCanvas canvas, string text, float x, float y)
    {
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts/ValeRound-Black.ttf")), 12);
        using var ink = new SKPaint { Color = new(0xFF, 0xF3, 0xDC), IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, ink);
    }
}
