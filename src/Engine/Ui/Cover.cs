namespace SparkVale.Engine;

/// <summary>Scales its node so that children laid out on the canvas fill a window of any shape to its edges.</summary>
public sealed class Cover : Component, ILayout
{
    protected override void OnEnabled() => OnLayout();

    public void OnLayout()
    {
        var view = Scene.View;
        float size = Math.Max(1, Math.Max(view.Width / Scene.Size.Width, view.Height / Scene.Size.Height));
        Node.Scale = new(size);
        Node.Position = new(view.MidX - size * Scene.Size.Width / 2, view.MidY - size * Scene.Size.Height / 2);
    }
}
