using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Desires;

/// <summary>A window in which a citizen asks for something: their portrait, their words beside it, and a dish below the words.</summary>
public abstract class DesireWindow(Town town) : GameWindow
{
    const float Inset = 48, PortraitTop = 72, PortraitWidth = 176, PortraitHeight = 196, Gap = 24, DishHeight = 104, WordsBelowTop = 42;

    protected Town Town => town;
    protected SKRect Dish { get; private set; }

    /// <summary>The room below portrait and dish.</summary>
    protected SKRect Foot { get; private set; }

    /// <summary>Closes the window, selects the map object and flies to it.</summary>
    public void ShowDecoration(MapObject decorationToShow) => town.Show(decorationToShow, instead: this);

    /// <summary>Clears the page and lays out what all these windows share.</summary>
    protected void Ask(SKRect frame, Words title, CitizenName who, Words words)
    {
        Page.Clear();
        Frame(frame, title);
        var portrait = SKRect.Create(frame.Left + Inset, frame.Top + PortraitTop, PortraitWidth, PortraitHeight);
        Dish = new(portrait.Right + Gap, portrait.Bottom - DishHeight, frame.Right - Inset, portrait.Bottom);
        Foot = new(portrait.Left, portrait.Bottom + Gap * 0.7f, Dish.Right, frame.Bottom - Inset * 0.8f);
        Page.Portrait(portrait, who);
        Page.Ink(words, Dish.Left, portrait.Top + WordsBelowTop, size: 23, Dish.Width, SKTextAlign.Left, lines: 2);
        Page.Fill("ui/dish", Dish);
    }

    /// <summary>A caption on the dish, so far from its left end.</summary>
    protected void Caption(Words words, float room, float x = 26) =>
        Page.Ink(words, Dish.Left + x, Dish.MidY, size: 21, room, SKTextAlign.Left, Kit.Heading);

    /// <summary>For a term that a configuration names.</summary>
    protected static Words TermOrNone(string term) =>
        Foundation.Context.Current.Get<Terms>().Find(term) == null ? Words.Plain("[None description]") : term;
}
