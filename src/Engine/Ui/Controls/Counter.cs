using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>An animated number: when the value changes, its label grows, the number runs to the new value, and the label shrinks again.</summary>
public abstract class Counter : Component, IFrame
{
    double value;
    bool isLarge;
    Tween.Base? tween;

    /// <summary>The node that grows. It should show <see cref="Text"/>.</summary>
    public Node? Label { get; set; }

    /// <summary>The rate per second at which the number closes in on its value.</summary>
    public float Speed { get; set; } = 10;

    public float Scale { get; set; } = 1.5f;

    /// <summary>Seconds to become larger, and to become small again.</summary>
    public float ScaleTime { get; set; } = 0.5f;

    /// <summary>Called when a change has been shown.</summary>
    public Action? completeAction { get; set; }

    /// <summary>The number that is shown now.</summary>
    public int CurrentValue { get; private set; }

    public string Text { get; protected set; } = "";

    /// <summary>It shows its value, and the last change has been shown completely.</summary>
    public bool IsAtRest => tween == null && !isLarge && CurrentValue == GetValue();

    /// <summary>The number to run to.</summary>
    protected abstract int GetValue();

    /// <param name="isFirst">The value is set at once, not as a step of the animation.</param>
    protected virtual void OnUpdate(int value, bool isFirst) => Text = Engine.Terms.Number(value);

    protected override void OnEnabled()
    {
        value = CurrentValue = GetValue();
        OnUpdate(CurrentValue, true);
        if (Label != null) Label.Scale = new(1, 1);
        if (Terms != null) Terms.Changed += WriteAnew;
    }

    /// <summary>Each language has its own way to write a number.</summary>
    void WriteAnew() => OnUpdate(CurrentValue, true);

    static Terms? Terms => Context.Current.Find<Terms>();

    protected override void OnDisabled()
    {
        if (Terms != null) Terms.Changed -= WriteAnew;
        var running = tween;
        (tween, isLarge) = (null, false);
        running?.Stop();
    }

    public void OnFrame(float seconds)
    {
        int target = GetValue();
        if (target == CurrentValue)
        {
            if (isLarge && tween == null)
                Resize(1, () =>
                {
                    isLarge = false;
                    completeAction?.Invoke();
                });
            return;
        }
        if (tween == null) Resize(Scale, () => isLarge = true); // anew while the number runs: it shrinks only after the last one
        if (!isLarge) return;
        value += (target - value) * Math.Min(1, seconds * Speed);
        int next = (int)Math.Round(value);
        if (next == CurrentValue) return;
        CurrentValue = next;
        OnUpdate(next, false);
    }

    /// <summary>Goes on even when somebody else resizes the label meanwhile.</summary>
    void Resize(float size, Action done)
    {
        Tween.Base? own = null;
        tween = own = Tween.Scale(Label ?? Node, ScaleTime).To(size, size).OnFinal(() =>
        {
            if (tween != own) return;
            tween = null;
            done();
        }).Start();
    }
}
