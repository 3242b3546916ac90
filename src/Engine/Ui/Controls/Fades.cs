using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>For things that neither stand there all of a sudden nor go so. They fade in real time.</summary>
public static class Fades
{
    const float Time = 0.2f;

    public static void Appear(this Node thing)
    {
        thing.Alpha = 0;
        thing.FadeTo(1);
    }

    /// <summary>From the opacity that it has now.</summary>
    public static void FadeTo(this Node thing, float alpha)
    {
        Tween.Stop(thing);
        TweenUUI.ImageOpacity(thing, Time).To(alpha).RealTime.Start(thing);
    }

    /// <summary>It takes no clicks while it fades, and then it is gone.</summary>
    /// <param name="aside">Beside its parent. It takes the thing over, which is only a picture then, and no longer counts among its siblings.</param>
    public static void Vanish(this Node thing, Node? aside = null) => thing.Vanish(EaseType.easeInOutQuad, aside);

    /// <summary>For what something alike replaces: it goes late, or what lies behind both would shine through meanwhile.</summary>
    /// <inheritdoc cref="Vanish(Node, Node?)" path="/param"/>
    public static void GiveWay(this Node thing, Node? aside = null) => thing.Vanish(EaseType.easeInQuad, aside);

    static void Vanish(this Node thing, EaseType ease, Node? aside)
    {
        Tween.Stop(thing);
        foreach (var part in thing.GetInChildren<Component>().ToArray())
            if (part is UISimpleBase || aside != null && part is not IDrawn) part.IsEnabled = false; // it explains nothing any more
        if (aside != null && thing.Parent is { } parent)
        {
            thing.SetParent(aside, keepPlace: true);
            (thing.Scale, thing.Alpha) = (thing.Scale * parent.Scale / aside.Scale, thing.Alpha * parent.Alpha);
        }
        thing.TakesTouches = false;
        TweenUUI.ImageOpacity(thing, Time).To(0).Ease(ease).RealTime.OnComplete(thing.Destroy).Start(thing);
    }
}
