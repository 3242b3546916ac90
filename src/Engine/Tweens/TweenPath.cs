using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>Plays a list of steps, once or again and again. It begins when its node is enabled, and stops when that is disabled.</summary>
public sealed class TweenPath(params TweenPath.Step[] steps) : Component
{
    public enum Action : byte { Activate, Wait, Move, Rotate, Scale, Run }

    /// <param name="Time">Seconds. With neither time nor delay, the value is set at once.</param>
    /// <param name="Position">The end position or scale; for a turn its X, in degrees.</param>
    public sealed record Step(Action Action, float Time = 1, Vector2 Position = default)
    {
        /// <summary>What it acts on; null for the path's own node.</summary>
        public Node? Target { get; init; }

        /// <summary>Otherwise the next step begins together with it.</summary>
        public bool WaitForEnd { get; init; } = true;

        public float Delay { get; init; }
        public EaseType EaseType { get; init; } = EaseType.easeInOutQuad;

        /// <summary>What <see cref="Action.Activate"/> sets.</summary>
        public bool Active { get; init; }

        /// <summary>The path on the target that <see cref="Action.Run"/> plays.</summary>
        public string RunName { get; init; } = "";

        internal bool IsTween => Action == Action.Wait || Action is Action.Move or Action.Rotate or Action.Scale && (Time != 0 || Delay != 0);
    }

    int index, playedCount;
    System.Action? onComplete;
    Tween.Base? tween;

    public string PathName { get; init; } = "";

    /// <summary>Given to each tween that it starts.</summary>
    public string? TweenTag { get; init; }

    /// <summary>0 or less plays without end.</summary>
    public int PlayCount { get; init; } = 1;

    public bool StartOnAwake { get; init; } = true;

    /// <summary>Moves keep to whole points.</summary>
    public bool Snap { get; init; }

    /// <summary>Seconds between being enabled and playing.</summary>
    public float Wait { get; init; }

    public bool IsPlaying { get; private set; }

    protected override void OnEnabled()
    {
        if (!StartOnAwake) return;
        if (Wait == 0) Play();
        else tween = Tween.Delay(Wait, () => Play()).Start(this);
    }

    protected override void OnDisabled() => Stop();

    /// <summary>Ignored while it plays.</summary>
    /// <param name="onComplete">Called after the last play, unless it is stopped.</param>
    public void Play(System.Action? onComplete = null)
    {
        if (IsPlaying) return;
        if (PlayCount <= 0 && !Array.Exists(steps, step => step is { IsTween: true, WaitForEnd: true }))
            throw new InvalidOperationException($"The endless path of '{Node.Name}' waits for no step");
        this.onComplete = onComplete;
        index = playedCount = 0;
        IsPlaying = true;
        Next();
    }

    public void Stop()
    {
        foreach (var step in steps) Tween.Stop(step.Target);
        Tween.Stop(this);
        if (tween is { IsRunning: true }) tween.Stop();
        (IsPlaying, tween) = (false, null);
    }

    void Next()
    {
        while (IsPlaying)
        {
            if (index == steps.Length)
            {
                index = 0;
                if (++playedCount != PlayCount) continue;
                IsPlaying = false;
                onComplete?.Invoke();
                return;
            }
            var step = steps[index++];
            if (!step.IsTween) SetAtOnce(step, step.Target ?? Node);
            else
            {
                tween = TweenOf(step, step.Target ?? (object)this).Ease(step.EaseType).Tags(TweenTag == null ? [] : [TweenTag]);
                tween.OnComplete(step.WaitForEnd ? Next : null).Start();
                if (step.WaitForEnd) return;
            }
        }
    }

    Tween.Base TweenOf(Step step, object target) => step.Action switch
    {
        Action.Move => Tween.Move(target, step.Time, step.Delay).SetSnap(Snap).To(step.Position),
        Action.Rotate => Tween.Rotate(target, step.Time, step.Delay).To(step.Position.X),
        Action.Scale => Tween.Scale(target, step.Time, step.Delay).To(step.Position),
        _ => Tween.Delay(step.Time + step.Delay, null).Target(this),
    };

    static void SetAtOnce(Step step, Node node)
    {
        switch (step.Action)
        {
            case Action.Activate: node.IsActive = step.Active; break;
            case Action.Move: node.Position = step.Position; break;
            case Action.Rotate: node.Turn = step.Position.X; break;
            case Action.Scale: node.Scale = step.Position; break;
            case Action.Run:
                node.GetAll<TweenPath>().FirstOrDefault(path => path.PathName == step.RunName)?.Play();
                break;
        }
    }
}
