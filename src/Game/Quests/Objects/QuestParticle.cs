using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Quests;

/// <summary>A small burst of sparks and stars.</summary>
public static class QuestParticle
{
    /// <param name="pos">In the coordinates of <paramref name="within"/>.</param>
    public static void Play(Node within, Vector2 pos, float delay = 0) =>
        Context.Current.Get<Motions>().Play("QuestParticle", [Spot.In(within, pos)], delay);
}
