using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Harness;

/// <summary>Something that a player can click now, and the point of the canvas at which a click reaches it.</summary>
public sealed record Clickable(TouchArea Area, Vector2 At)
{
    /// <summary>In parts of an area's size: its middle, then the middles of its quarters.</summary>
    static readonly Vector2[] tries = [new(0.5f, 0.5f), new(0.25f, 0.25f), new(0.75f, 0.25f), new(0.25f, 0.75f), new(0.75f, 0.75f)];

    public Node Node => Area.Node;

    /// <summary>Null if the area is hidden, covered or outside the window.</summary>
    public static Clickable? Of(Scene scene, TouchArea area)
    {
        if (!area.IsAwake || !IsVisible(area.Node)) return null;
        var box = area.Area;
        foreach (var part in tries)
        {
            var at = area.Node.ToWorld(new(box.Left + box.Width * part.X, box.Top + box.Height * part.Y));
            if (scene.View.Contains(at.X, at.Y) && scene.Root.Touched(at) == area) return new(area, at);
        }
        return null;
    }

    /// <summary>Whether one of its labels shows exactly this text.</summary>
    public static bool Says(Node node, string text) => node.GetInChildren<Label>().Any(label => label.Text == text);

    /// <summary>The names from the layer down to the node.</summary>
    public static string PathOf(Node node) => node.Parent?.Parent == null ? node.Name : $"{PathOf(node.Parent)}/{node.Name}";

    static bool IsVisible(Node node)
    {
        for (var above = node; above != null; above = above.Parent)
            if (above.Alpha * (above.Pose?.Alpha ?? 1) <= 0) return false;
        return true;
    }

    public override string ToString() =>
        Area is Button && Node.GetInChildren<Label>().FirstOrDefault() is { } label ? $"\"{label.Text}\"" : PathOf(Node);
}
