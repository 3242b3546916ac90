using SparkVale.Engine;

namespace SparkVale.Game.Ui;

/// <summary>In a text with the tag of an icon, the fragment in brackets stands out, white on a plate: "Win [a &lt;sprite=0&gt; star]".</summary>
public static class HighlightedText
{
    const string IconTag = "<sprite=0>";
    const string Opening = "<color=white><size=30><material=A_RoundDemiOutLine><b>", Closing = "</color></size></material></b>";
    const string Padding = "\u00A0";
    const float PlateHeight = 38, PlateMargin = 17;

    /// <summary>Gives the label its text, and puts the plates behind it, one for each line of the fragment.</summary>
    /// <param name="icon">The picture for the tag.</param>
    /// <returns>The plates' node; null for a text without the tag, which keeps its brackets.</returns>
    public static Node? Highlight(this Label label, string text, string icon)
    {
        (label.IsRich, label.Text) = (true, text);
        if (!text.Contains(IconTag, StringComparison.Ordinal)) return null;
        label.Text = text = text.Replace(IconTag, $"<sprite={icon}>");
        var (open, close) = (label.Layout.Shown.IndexOf('['), label.Layout.Shown.IndexOf(']'));
        if (open < 0 || close <= open + 1) return null;
        label.Text = text.Replace("[", Opening + Padding).Replace("]", Padding + Closing); // each bracket leaves room for the plate's edge

        var plates = label.Node.Parent!.Add(new Node("plates") { Position = label.Node.Position });
        plates.Place = label.Node.Place;
        foreach (var line in Enumerable.Range(open + 1, close - open - 1).Select(label.Layout.Middle).GroupBy(letter => letter.Y))
            plates.Fill("ui/tooltip",
                new SKRect(line.First().X - PlateMargin, line.Key - PlateHeight / 2, line.Last().X + PlateMargin, line.Key + PlateHeight / 2));
        return plates;
    }
}
