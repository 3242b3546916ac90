using SparkVale.Engine;

namespace SparkVale.TownMap;

/// <summary>The celebration over a map object. Its informers give way until it is over.</summary>
public sealed class BuildDoneEffect(MapObject thing, BuildDoneEffect.EffectType type, float delay) : Component
{
    public enum EffectType { Build, Upgrade, RoadConnnect }

    /// <summary>Seconds from the last spark until the informers come back.</summary>
    const float Afterglow = 1.5f;

    /// <summary>Points of the land: a roof's height for each cell along the two edges, and where the outer rockets burst beside it.</summary>
    const float RoofPerCell = 90, Aside = 300, Lower = 60;

    protected override void OnCreated()
    {
        thing.Huds.Celebrations++;
        Scene.Routines.Start(this, Play());
    }

    protected override void OnDestroyed() => thing.Huds.Celebrations--;

    IEnumerable<Wait> Play()
    {
        yield return Wait.Seconds(delay);
        if (thing.IsAlive) yield return Wait.Seconds(Begin().Length + Afterglow);
        Node.Destroy();
    }

    Playing Begin()
    {
        float roof = -RoofPerCell * (thing.Kind.Columns + thing.Kind.Rows);
        if (type == EffectType.RoadConnnect) return Motions.Play("BuildDoneEffect-Road", [Spot.In(Node, new(0, roof / 2))]);
        Spot left = Spot.In(Node, new(-Aside, roof + Lower)), right = Spot.In(Node, new(Aside, roof + Lower));
        return Motions.Play("BuildDoneEffect", [Node, left, right, Spot.In(Node, new(0, roof))]);
    }
}
