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
    public static void Vanish(this Node thing) => thing.Vanish(EaseType.easeInOutQuad);

    /// <summary>For what something alike replaces: it goes late, or what lies behind both would shine through meanwhile.</summary>
    public static void GiveWay(this Node thing) => thing.Vanish(EaseType.easeInQuad);

    static void Vanish(this Node thing, EaseType ease)
    {
        Tween.Stop(thing);
        thing.TakesTouches = false;
        TweenUUI.ImageOpacity(thing, Time).To(0).Ease(ease).RealTime.OnComplete(thing.Destroy).Start(thing);
    }
}
