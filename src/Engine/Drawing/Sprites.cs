using System.Numerics;

namespace SparkVale.Engine;

/// <summary>A picture with its pivot at the node's position.</summary>
public sealed class Sprite(string picture) : Component, IDrawn
{
    Picture? found;
    string picture = picture;

    /// <summary>The picture's name; an empty name draws nothing.</summary>
    public string Picture
    {
        get => picture;
        set
        {
            if (picture != value) (picture, found) = (value, null);
        }
    }

    public SKColor Tint { get; set; } = SKColors.White;
    public bool Adds { get; set; }

    /// <summary>The width in points to which it is scaled; 0 keeps its own size.</summary>
    public float Width { get; set; }

    public void Draw(Painter painter)
    {
        if (picture == "") return;
        found ??= painter.Pictures[picture];
        if (Width > 0) painter.Place = Matrix3x2.CreateScale(Width / found.Width) * painter.Place;
        painter.Put(found, Tint, Adds ? Blend.Add : Blend.Normal);
    }
}

/// <summary>A picture stretched to fill a box.</summary>
public sealed class Panel(string picture, SKRect box) : Component, IDrawn
{
    public string Picture { get; set; } = picture;
    public SKRect Box { get; set; } = box;
    public SKColor Tint { get; set; } = SKColors.White;

    public void Draw(Painter painter) => painter.Fill(Picture, Box, Tint);
}
