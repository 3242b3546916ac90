using SparkVale.Engine;

namespace SparkVale.Harness;

// Drawing: without pixels to find faults, with pixels for somebody to look at.
public partial class PlayedScene
{
    SKRect view = SKRect.Create(Scene.Size);
    SKSizeI pixels = Scene.Size.ToSizeI();

    /// <summary>Gives the window this size in pixels. The canvas is fitted in, and more of the world shows beside or above it.</summary>
    public void Resize(int width, int height)
    {
        float scale = Math.Min(width / Scene.Size.Width, height / Scene.Size.Height);
        pixels = new(width, height);
        view = SKRect.Inflate(SKRect.Create(Scene.Size), (width / scale - Scene.Size.Width) / 2, (height / scale - Scene.Size.Height) / 2);
        scene?.View = view;
    }

    /// <summary>Draws the scene without pixels, so that an unknown picture or term throws. Each click and each wait does so.</summary>
    public void Look()
    {
        Enter();
        DrawNowhere();
        Errors.Check();
    }

    protected virtual void DrawNowhere() => Easel.DrawNowhere(Scene);

    /// <summary>The window as it is now.</summary>
    /// <param name="part">Of the canvas; the whole window if left out.</param>
    /// <param name="zoom">1 is the size that it has in the window.</param>
    public SKImage Snapshot(SKRect? part = null, float zoom = 1)
    {
        Enter();
        var image = Easel.Draw(Scene, part ?? view, zoom * pixels.Width / view.Width);
        Errors.Check();
        return image;
    }

    /// <summary>Writes a <see cref="Snapshot"/> as a PNG, and returns its path.</summary>
    /// <param name="name">Without an ending. Unless it is a full path, it goes to artifacts/pictures.</param>
    public string Picture(string name, SKRect? part = null, float zoom = 1)
    {
        using var image = Snapshot(part, zoom);
        return Easel.Save(image, name);
    }

    /// <summary>Lets the seconds pass, and writes frames of them side by side into one picture, each with its time and its sounds.</summary>
    public string Film(string name, double seconds, int frames = 12, SKRect? part = null, float zoom = 0.5f, int columns = 3)
    {
        using var strip = new FilmStrip(Path.GetFileName(name), columns);
        double start = Scene.Clock.Now;
        for (int frame = 0, heard = Sound.Asked.Count; frame < frames; frame++, heard = Sound.Asked.Count)
        {
            Pass(start + seconds * frame / Math.Max(1, frames - 1) - Scene.Clock.Now);
            strip.Add(Snapshot(part, zoom), $"{Scene.Clock.Now - start:0.00}  {string.Join(' ', Sound.Asked.Skip(heard).Distinct())}");
        }
        return strip.Save(name);
    }
}
