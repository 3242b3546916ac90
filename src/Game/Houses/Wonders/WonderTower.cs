using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap.Buildings;

/// <summary>The top of the tower floats over its base, round and round a small ellipse.</summary>
public sealed class WonderTower(MapObject thing, Town town) : Adorned(thing, town)
{
    protected override void Adorn(Node foot)
    {
        var data = MapObject.Kind.Data;
        foot.Put(data.GetText("floating"), 0, 0, Ground.PictureSize).Node
            .Add(new Floating((float)data.GetNumber("speed", 1), Way("direction", 1), Way("deltaPosition", 0)));

        Vector2 Way(string key, double usual) => data.GetAll<double>(key).ToArray() is [var x, var y] ? new((float)x, (float)y) : new((float)usual);
    }

    /// <param name="direction">Stretches the ellipse.</param>
    /// <param name="deltaPosition">The ellipse's middle. Like the ellipse it is measured in the town's plane, where y goes up.</param>
    sealed class Floating(float speed, Vector2 direction, Vector2 deltaPosition) : Component, IFrame
    {
        static readonly Vector2 radius = new(0.1f, 0.08f), toLand = new(Ground.Unit, -Ground.Unit);

        float phase = new RandomSource(Entropy.NewSeed()).NextFloat() * MathF.Tau;

        public void OnFrame(float seconds)
        {
            Node.Position = (deltaPosition + direction * radius * new Vector2(MathF.Cos(phase), MathF.Sin(phase))) * toLand;
            phase = (phase + seconds * speed) % MathF.Tau;
        }
    }
}
