using System.Numerics;

namespace SparkVale.Engine;

/// <summary>Scales its node so that children laid out on the canvas fill a window of any shape to its edges.</summary>
public sealed class Cover : Component, ILayout
{
    protected override void OnEnabled() => OnLayout();

    public void OnLayout()
    {
        (Node.Position, float size) = Fill(Scene.View);
        Node.Scale = new(size);
    }

    /// <summary>Where and how large the canvas covers all of the view.</summary>
    public static (Vector2 Place, float Size) Fill(SKRect view)
    {
        float size = Math.Max(1, Math.Max(view.Width / Scene.Size.Width, view.Height / Scene.Size.Height));
        return (new(view.MidX - size * Scene.Size.Width / 2, view.MidY - size * Scene.Size.Height / 2), size);
    }
}
