namespace SparkVale.Engine;

/// <summary>What stands along an edge of the canvas keeps to that edge of the window, whatever its shape.</summary>
/// <param name="x">0 for the left edge, 1 for the right one, and the middle between them.</param>
/// <param name="y">From the upper edge to the lower one.</param>
public sealed class Anchor(float x, float y) : Component, ILayout
{
    protected override void OnEnabled() => OnLayout();

    public void OnLayout()
    {
        var view = Scene.View;
        Node.Position = new(float.Lerp(view.Left, view.Right - Scene.Size.Width, x), float.Lerp(view.Top, view.Bottom - Scene.Size.Height, y));
    }
}

public static class Anchors
{
    /// <summary>For things at places of the canvas.</summary>
    public static Node Along(this Node on, float x, float y)
    {
        var edge = on.Add(new Node("edge"));
        edge.Add(new Anchor(x, y));
        return edge;
    }
}
