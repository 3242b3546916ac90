namespace SparkVale.Engine;

/// <summary>A progress bar that follows its value smoothly.</summary>
public sealed class Bar(Func<float> part, Panel fill, SKRect groove) : Component, IFrame
{
    /// <summary>The shortest fill that keeps its round ends.</summary>
    public const float Shortest = 32;

    float shown = -1;

    /// <summary>How fast it follows: the rate per second at which the remaining distance decays exponentially.</summary>
    public float Speed { get; set; } = 8;

    /// <summary>The fill that is shown now, from 0 to 1.</summary>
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
