namespace SparkVale.Strips;

/// <summary>What to look at: a piece of the stage by its middle and size, from when to when, and how large.</summary>
sealed record View(float X, float Y, float Width, float Height, float From, float To, int Frames,
    int Columns = 6, float Zoom = 1, string Ground = "523C7C");

/// <summary>Frames side by side, each with its time and with what was heard or reported since the one before.</summary>
static class Strip
{
    /// <summary>Its time begins now.</summary>
    /// <param name="path">Without an ending.</param>
    public static void Write(string path, Stand stand, View view)
    {
        double start = stand.Scene.Clock.Now;
        float step = (view.To - view.From) / Math.Max(1, view.Frames - 1);
        var part = SKRect.Create(view.X - view.Width / 2, view.Y - view.Height / 2, view.Width, view.Height);
        using var strip = new FilmStrip($"{Path.GetFileName(path)}    {view.From:0.##} to {view.To:0.##} s, every {step * 1000:0} ms", view.Columns);
        for (int i = 0; i < view.Frames; i++)
        {
            double time = view.From + step * i;
            while (Now() < time - 0.0001) stand.Scene.Advance(Math.Min(PlayedScene.Frame, time - Now()));
            string marks = string.Join(" ", stand.Marks.Select(mark => mark.Text).Distinct());
            stand.Marks.Clear();
            strip.Add(Easel.Draw(stand.Scene, part, view.Zoom, SKColor.Parse(view.Ground)), $"{time:0.00}  {marks}");
        }
        stand.Errors.Check();
        Console.WriteLine(strip.Save(path));

        double Now() => stand.Scene.Clock.Now - start;
    }
}
