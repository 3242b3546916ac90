using SparkVale.Engine;

namespace SparkVale.Game.Ui;

/// <summary>Says who speaks in a bubble.</summary>
public static class NameTags
{
    const float Size = 19, Height = 34, Margin = 24;

    static readonly SKColor edge = new(0x0F, 0x4A, 0x52);

    /// <param name="left">Where it begins; it is as long as the name needs.</param>
    public static void NameTag(this Node on, string term, float left, float y)
    {
        float width = Lettering.Width(Terms.Text(term), Size, Weight.Black) + 2 * Margin;
        on.Fill("ui/name", left, y - Height / 2, width, Height);
        on.Edged(term, left + width / 2, y, Size, width, edge);
    }
}
