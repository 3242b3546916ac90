namespace SparkVale.Engine;

/// <summary>Portraits, ribbons and badges for the page of a window.</summary>
public static class Frames
{
    /// <summary>Somebody's face in a frame.</summary>
    public static void Portrait(this Node on, SKRect box, string who)
    {
        on.Fill("ui/panel", box);
        var page = on.Add(new Node("portrait", box.MidX, box.MidY) { Clip = SKRect.Inflate(Kit.Around(box.Width, box.Height), -9, -9) });
        page.Put("ui/glow", 0, 0, 1.2f);
        page.Put(who, 0, 18, box.Width / 300);
    }

    /// <summary>A title on a ribbon that is as wide as its text needs, but at least 240.</summary>
    public static Node Ribbon(this Node on, Words title, float x, float y, float room)
    {
        var ribbon = on.Add(new Node("title", x, y));
        var band = ribbon.Add(new Panel("ui/ribbon", default));
        var words = ribbon.Edged(title, 0, 1, 33, room, Kit.DarkRose);
        var mark = ribbon.Add(new Uncovered(default));
        ribbon.Add(new Fitting(() =>
        {
            float width = Math.Max(240, words.Layout.Size.Width + 56);
            band.Box = mark.Area = Kit.Around(width, 72);
            words.Arch = new(width / 2, 9);
        }));
        return ribbon;
    }

    /// <summary>A small ribbon with a word, over the upper edge of a panel.</summary>
    public static Node Tag(this Node on, Words words, float x, float y, float room)
    {
        var tag = on.Add(new Node("tag", x, y));
        var band = tag.Add(new Panel("ui/label", default));
        var label = tag.Edged(words, 0, 0, 17, room - 28, Kit.DarkRose);
        tag.Add(new Fitting(() => band.Box = Kit.Around(Math.Min(room, Math.Max(96, label.Layout.Size.Width + 36)), 30)));
        return tag;
    }

    /// <summary>A count in a small round field, such as of unread mail.</summary>
    public static Node Badge(this Node on, Words words, float x, float y, bool isGreen = false)
    {
        var badge = on.Add(new Node("badge", x, y));
        var field = badge.Add(new Panel(isGreen ? "ui/badge-green" : "ui/badge", default));
        var label = badge.Edged(words, 0, 0, 16, 60, isGreen ? Buttons.Edge(Tone.Green) : Kit.DarkRose);
        badge.Add(new Fitting(() => field.Box = Kit.Around(Math.Max(28, label.Layout.Size.Width + 15), 28)));
        return badge;
    }
}

/// <summary>Fits something to its contents in each frame, as texts change with the language.</summary>
sealed class Fitting(Action fit) : Component, ILayout
{
    public void OnLayout() => fit();
}
