using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>Leads the ring of the star energy to what it is told to show, and lets it sparkle while it fills or is full.</summary>
public sealed class StarBonusSliderController(CircleSlider ring) : Component, IFrame
{
    /// <summary>The seconds of one run, however far it goes.</summary>
    const float Speed = 0.5f;

    Tween.Base? run;

    /// <summary>What it is to show, from 0 to 1. It empties at once, and goes everywhere else in runs.</summary>
    public float SliderValue
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            if (IsAbout(field, 0))
            {
                run?.Stop();
                (ring.Value, EnableWaitEffect) = (0, false);
            }
            Fill();
        }
    }

    public bool IsFilling => run is { IsRunning: true };
    public bool IsFullViewState => IsAbout(ring.Value, 1);

    /// <summary>Called whenever a run has ended full, until there is another one.</summary>
    public Action? OnFullFillAction { get; set; }

    /// <summary>It sparkles although nothing moves: a star waits to leave.</summary>
    public bool EnableWaitEffect { get; private set; }

    /// <summary>A star leaves it for the board.</summary>
    public void PlayExplotionSlider() => Motions.Play("BonusPanelExplosion-Star", [Node]);

    public void OnFrame(float seconds)
    {
        if (EnableWaitEffect || IsFilling && ring.Value < SliderValue) ring.Sparkle();
    }

    void Fill()
    {
        if (IsFilling || IsAbout(ring.Value, SliderValue)) return;
        run = Tween.Value(Speed).From(ring.Value).To(SliderValue).OnUpdate(value => ring.Value = value)
            .OnComplete(EndRun).Tags(LevelScreen.Tag).Start(this);
    }

    /// <summary>The target may have changed meanwhile.</summary>
    void EndRun()
    {
        EnableWaitEffect = IsFullViewState;
        if (IsFullViewState) OnFullFillAction?.Invoke();
        Fill();
    }

    static bool IsAbout(float value, float other) => MathF.Abs(value - other) < 0.001f;
}
