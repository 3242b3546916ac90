using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.TownMap;

namespace SparkVale.Tutorials;

/// <summary>The magic in which somebody appears. Places are in the town's plane, at their feet.</summary>
public static class Appearances
{
    public static void Warlock(Town town, Vector2 place) => Play("WarlockAppearEffect", town, place);

    public static void Goddess(Town town, Vector2 place) => Play("GoddessAppearEffect", town, place);

    static void Play(string motion, Town town, Vector2 place) =>
        Context.Current.Get<Motions>().Play(motion, [Spot.In(town.Land, Ground.OfWorld(place))]);
}
