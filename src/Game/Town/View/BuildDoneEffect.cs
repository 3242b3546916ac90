using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>The celebration over a map object. Its informers give way until it is over.</summary>
public sealed class BuildDoneEffect(MapObject thing, BuildDoneEffect.EffectType type, float delay) : Component
{
    public enum EffectType { Build, Upgrade, RoadConnnect }

    /// <summary>Seconds that it plays, and from then until the informers come back.</summary>
    const float PlayTime = 5, Afterglow = 1.5f;

    /// <summary>Points of the land: where the outer rockets burst beside the roof.</summary>
    const float Aside = 300, Lower = 60;

    protected override void OnCreated()
    {
        thing.Huds.Celebrations++;
        Scene.Routines.Start(this, Play());
    }

    protected override void OnDestroyed() => thing.Huds.Celebrations--;

    IEnumerable<Wait> Play()
    {
        yield return Wait.Seconds(delay);
        if (thing.IsAlive)
        {
            Begin();
            yield return Wait.Seconds(PlayTime + Afterglow);
        }
        Node.Destroy();
    }

    void Begin()
    {
        float roof = -(Node.Parent!.Get<ThingLook>()?.Height ?? 0);
        Spot top = Spot.In(Node, new(0, roof)), left = Spot.In(Node, new(-Aside, roof + Lower)), right = Spot.In(Node, new(Aside, roof + Lower));
        if (type == EffectType.RoadConnnect) Motions.Play("BuildDoneEffect-Road", [Spot.In(Node, new(0, roof / 2)), top]);
        else Motions.Play("BuildDoneEffect", [Node, left, right, top]);
    }
}
