using SparkVale.Engine;

namespace SparkVale.TownMap.Panels;

/// <summary>A window about a map object or a location: a picture at the left, a text at the right. It is laid out anew at each opening.</summary>
public abstract class InfoPage : GameWindow
{
    protected const float TextX = 776, TextRoom = 330;
    const float TextLine = 284, PartBottom = 404;

    static readonly SKRect plain = new(290, 140, 990, 500), dish = SKRect.Create(336, 206, 250, 250);
    protected static readonly SKRect PictureBox = new(-105, -105, 105, 105);

    /// <param name="footer">The height of what the caller adds below the picture.</param>
    /// <returns>The node in the middle of the dish, for a picture within <see cref="PictureBox"/>.</returns>
    protected Node Lay(Words title, Words text, float footer = 0)
    {
        Page.Clear();
        Frame(plain with { Bottom = plain.Bottom + footer }, title);
        Page.Fill("ui/dish", dish);
        Page.Ink(text, TextX, TextLine, size: 23, TextRoom, lines: 5);
        return Page.Add(new Node("picture", dish.MidX, dish.MidY));
    }

    /// <summary>Below the text: what the story still does here. A second line leaves what comes below free.</summary>
    protected void AddPartInStory(Words part) =>
        Page.Ink(part, TextX, PartBottom, size: 19, TextRoom, lines: 2, color: Kit.Heading).From = Edge.Bottom;
}
