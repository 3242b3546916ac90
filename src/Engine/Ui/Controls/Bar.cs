namespace SparkVale.Engine;

/// <summary>How far something has come: a bar that fills up, and follows its value softly.</summary>
public sealed class Bar(Func<float> part, Panel fill, SKRect groove) : Component, IFrame
{
    /// <summary>The shortest fill that keeps its round ends.</summary>
    const float Shortest = 32;

    float shown = -1;

    /// <summary>How much of the way is left after a second, on the scale of the exponential function.</summary>
    public float Speed { get; set; } = 8;

    /// <summary>How far it is filled now.</summary>
    public float Shown => Math.Max(0, shown);

    public void OnFrame(float seconds)
    {
        float wanted = Math.Clamp(part(), 0, 1);
        shown = shown < 0 ? wanted : wanted + (shown - wanted) * MathF.Exp(-Speed * Scene.Clock.RealDelta);
        if (MathF.Abs(shown - wanted) < 0.001f) shown = wanted;
        fill.IsEnabled = shown > 0;
        fill.Box = SKRect.Create(groove.Left, groove.Top, Math.Max(Shortest, groove.Width * shown), groove.Height);
    }

    protected override void OnEnabled() => shown = -1;
}
