namespace SparkVale.Engine;

/// <summary>Shifts its node so that children laid out along an edge of the canvas keep to that edge of the window, whatever its shape.</summary>
/// <param name="x">0 for the left edge, 0.5 for the middle, 1 for the right edge.</param>
/// <param name="y">0 for the top, 1 for the bottom.</param>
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
    /// <summary>Adds a node with an <see cref="Anchor"/>. Its children are positioned in canvas coordinates.</summary>
    public static Node Along(this Node on, float x, float y)
    {
        var edge = on.Add(new Node("edge"));
        edge.Add(new Anchor(x, y));
        return edge;
    }
}
