using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>What is wrong with the texts and pictures of a window that stands open. An unknown term is an error in the log.</summary>
public static class WindowFaults
{
    /// <summary>The least size of letters on the canvas, and the least part of its own size to which a text may shrink.</summary>
    const float LeastSize = 13, LeastScale = 0.6f;

    /// <summary>Points by which a text may stick out, and that it keeps from the outer edge of the frame.</summary>
    const float Slack = 1, Border = 20;

    public static IEnumerable<string> Of(GameWindow window)
    {
        foreach (string picture in UnknownPictures(window.Node)) yield return $"there is no picture '{picture}'";
        foreach (var button in window.Node.GetInChildren<UISimpleBase>()) button.ToolTipText?.Width(LeastSize); // looks up its term
        foreach (var label in window.Node.GetInChildren<Label>(inactiveToo: true)) _ = label.Text; // so does a hidden label
        var labels = window.Node.GetInChildren<Label>().Where(label => label.IsEnabled && label.Layout.Size.Width > 0).ToArray();
        foreach (var (i, label) in labels.Index())
            if ((Unfit(label) ?? Misplaced(label, window) ?? Overlap(label, labels[..i])) is { } fault) yield return $"\"{label.Text}\" {fault}";
    }

    /// <summary>Also those that are hidden or scrolled away, and so are not drawn.</summary>
    static IEnumerable<string> UnknownPictures(Node root) =>
        root.GetInChildren<Sprite>(inactiveToo: true).Select(sprite => sprite.Picture)
            .Concat(root.GetInChildren<Panel>(inactiveToo: true).Select(panel => panel.Picture))
            .Where(picture => !string.IsNullOrEmpty(picture) && !Easel.Pictures.Has(picture)).Distinct();

    static string? Unfit(Label label)
    {
        var layout = label.Layout;
        float size = label.Size * layout.Scale * Vector2.TransformNormal(Vector2.UnitY, label.Node.World).Length();
        if (label.Width > 0 && layout.Size.Width > label.Width + Slack) return $"is {layout.Size.Width:0} wide, and has room for {label.Width:0}";
        if (layout.LineCount > label.Lines) return $"takes {layout.LineCount} lines, and has room for {label.Lines}";
        return size is > 0 and < LeastSize || layout.Scale < LeastScale ? $"is too small to read: {size:0.#} in place of {label.Size:0}" : null;
    }

    /// <summary>A text of the page stands within the frame, or on a panel of its own, such as the title's ribbon.</summary>
    static string? Misplaced(Label label, GameWindow window)
    {
        var above = Ancestors(label.Node).ToArray();
        if (above.Any(node => node.Clip != null)) return null; // a list shows it when it is scrolled there
        var box = BoxOf(label);
        if (!Contains(SKRect.Create(Scene.Size), box)) return "is not wholly on the screen";
        if (window.Box.IsEmpty || !above.Contains(window.Page) || Contains(SKRect.Inflate(window.Box, -Border, -Border), box)) return null;
        return window.Page.GetInChildren<Panel>().Any(panel => panel.Picture != "ui/window" && Contains(panel.Node.OnCanvas(panel.Box), box))
            ? null : "is not wholly within the frame";
    }

    static string? Overlap(Label label, Label[] others) =>
        Array.Find(others, other => other.Node.Parent == label.Node.Parent && BoxOf(other).IntersectsWith(BoxOf(label))) is { } hit
            ? $"runs into \"{hit.Text}\"" : null;

    /// <summary>On the canvas, without the leading above the first line and below the last.</summary>
    static SKRect BoxOf(Label label)
    {
        var size = label.Layout.Size;
        float left = size.Width * label.Align switch { SKTextAlign.Left => 0, SKTextAlign.Right => 1, _ => 0.5f };
        float top = size.Height * label.From switch { Edge.Top => 0, Edge.Bottom => 1, _ => 0.5f };
        return label.Node.OnCanvas(SKRect.Inflate(SKRect.Create(new(-left, -top), size), 0, -0.2f * size.Height / label.Layout.LineCount));
    }

    static bool Contains(SKRect room, SKRect box) => SKRect.Inflate(room, Slack, Slack).Contains(box);

    static IEnumerable<Node> Ancestors(Node? node)
    {
        for (; node != null; node = node.Parent) yield return node;
    }
}
