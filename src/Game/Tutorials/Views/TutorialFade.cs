using SparkVale.Engine;
using SparkVale.Game.Board;

namespace SparkVale.Tutorials;

/// <summary>Night over everything but the highlighted targets. It takes no clicks.</summary>
public sealed class TutorialFade : Component, ILayout
{
    const float FadeTime = 0.25f, Dim = 0.65f, Rim = 8;

    ArrowTarget[] highlighted = [];
    SKRect[] lit = [];
    Node? night;
    float wanted, seconds = FadeTime, speed;

    /// <param name="fullBlack">As dark as it gets, instead of dimmed.</param>
    public void FadeIn(bool fullBlack, params ArrowTarget[] targets) => FadeIn(fullBlack ? 1 : Dim, FadeTime, targets);

    /// <param name="time">Seconds for the way in, and later for the way out.</param>
    public void FadeIn(float alpha, float time, params ArrowTarget[] targets)
    {
        Node.Alpha = 0;
        wanted = alpha;
        seconds = time;
        speed = alpha / time;
        Highlight(targets);
    }

    public void FadeOut()
    {
        if (wanted > 0) (wanted, speed) = (0, Node.Alpha / seconds);
    }

    /// <summary>Lights these up in place of the earlier ones.</summary>
    public void Highlight(params ArrowTarget[] targets)
    {
        (highlighted, lit) = (targets, new SKRect[targets.Length]);
        Unlight();
    }

    public void OnLayout()
    {
        float step = Scene.Clock.RealDelta * speed;
        Node.Alpha += Math.Clamp(wanted - Node.Alpha, -step, step);
        if (Node.Alpha <= 0) Unlight();
        else if (HasMoved() || night == null)
        {
            Unlight();
            night = Node.Add(new Node("night"));
            night.Add(new Spotlight(lit));
        }
    }

    protected override void OnCreated() => Node.Alpha = 0;

    bool HasMoved()
    {
        bool hasMoved = false;
        for (int i = 0; i < lit.Length && wanted > 0; i++)
        {
            var box = highlighted[i].Box is { } found ? SKRect.Inflate(found, Rim, Rim) : default;
            hasMoved |= box != lit[i];
            lit[i] = box;
        }
        return hasMoved;
    }

    void Unlight()
    {
        night?.DestroyNow();
        night = null;
    }
}
