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
        foot.Put(data.GetText("floating"), 0, 0, Ground.PictureSize).Node.Add(new Floating((float)data.GetNumber("speed", 1)));
    }

    sealed class Floating(float speed) : Component, IFrame
    {
        static readonly Vector2 Radius = new Vector2(0.1f, -0.08f) * Ground.Unit;

        float phase = new RandomSource(Entropy.NewSeed()).NextFloat() * MathF.Tau;

        public void OnFrame(float seconds)
        {
            Node.Position = Radius * new Vector2(MathF.Cos(phase), MathF.Sin(phase));
            phase = (phase + seconds * speed) % MathF.Tau;
        }
    }
}
