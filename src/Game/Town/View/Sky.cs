using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shell;

namespace SparkVale.TownMap;

/// <summary>A few clouds that cross the town, one after the other, each on a lane of its own. Their shadows lie under the eagles.</summary>
public sealed class Sky : Component, IFrame, IDrawn
{
    const int CloudsCount = 3;

    /// <summary>Seconds for a cloud to cross the town, and the cells from the middle of its lane to either end.</summary>
    const float Crossing = 80, Reach = 84;

    /// <summary>Nobody wants a cloud before their eyes: from a nearer view there is only its shadow.</summary>
    const float Lowest = 4, FadeTime = 0.4f;

    /// <summary>The house under a cloud can still be made out.</summary>
    const float Density = 0.6f;

    const float ShadowSize = 1.25f;
    static readonly Vector2 shadowPlace = new(60, 360);
    static readonly SKColor shade = SKColors.Black.WithAlpha(51);

    readonly RandomSource random = new(Entropy.NewSeed());
    readonly float[] lanes = new float[CloudsCount], times = new float[CloudsCount];
    float shown;

    protected override void OnCreated()
    {
        Node.Add(new Node("Eagles")).Add(new EagleController(random));
        Node.Add(new Node("Clouds")).Add(new Clouds(this));
    }

    /// <summary>Every other cloud flies beyond the streets, the rest before them.</summary>
    protected override void OnEnabled()
    {
        for (int i = 0; i < CloudsCount; i++)
        {
            lanes[i] = i % 2 == 0 ? float.Lerp(8, 24, random.NextFloat()) : float.Lerp(66, 85, random.NextFloat());
            times[i] = -i * Crossing / CloudsCount;
        }
    }

    public void OnFrame(float seconds)
    {
        float zoom = Scene.Size.Height / 2 / (Node.World.M11 * Ground.Unit);
        shown = Math.Clamp(shown + (zoom > Lowest ? seconds : -seconds) / FadeTime, 0, 1);
        for (int i = 0; i < CloudsCount; i++)
        {
            times[i] += seconds;
            if (times[i] >= Crossing) times[i] -= Crossing;
        }
    }

    public void Draw(Painter painter)
    {
        var world = painter.Place;
        for (int i = 0; i < CloudsCount; i++)
        {
            if (PlaceOf(i) is not { } place) continue;
            painter.Place = Ground.Put(place + shadowPlace, ShadowSize) * world;
            painter.Put(CloudBank.Picture(i), shade, Blend.Flat);
        }
    }

    /// <summary>Null while it waits for its start.</summary>
    Vector2? PlaceOf(int cloud) =>
        times[cloud] < 0 ? null : Ground.OfCell(lanes[cloud] + Reach * (2 * times[cloud] / Crossing - 1), lanes[cloud]);

    /// <summary>The clouds themselves, over the eagles.</summary>
    sealed class Clouds(Sky sky) : Component, IDrawn
    {
        public void Draw(Painter painter)
        {
            if (sky.shown <= 0) return;
            var world = painter.Place;
            for (int i = 0; i < CloudsCount; i++)
            {
                if (sky.PlaceOf(i) is not { } place) continue;
                painter.Place = Ground.Put(place) * world;
                painter.Put(CloudBank.Picture(i), SKColors.White.Faded(sky.shown * Density));
            }
        }
    }
}
