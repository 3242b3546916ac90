using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shell;

namespace SparkVale.TownMap;

/// <summary>A few clouds that cross the town with their shadows, and eagles that circle in between.</summary>
public sealed class TownSky : Component, IFrame, IDrawn
{
    const int Clouds = 3, Eagles = 2;

    /// <summary>Seconds for a cloud to cross the town.</summary>
    const float Crossing = 80;

    /// <summary>Nobody wants a cloud before their eyes: below this zoom there are none. They fade by time, so none stays half seen.</summary>
    const float Lowest = 7, FadeTime = 0.4f;

    /// <summary>The house under a cloud can still be made out.</summary>
    const float Density = 0.75f;

    readonly RandomSource random = new(7);
    readonly float[] lanes = new float[Clouds], ages = new float[Clouds];
    float shown;

    protected override void OnCreated()
    {
        for (int i = 0; i < Clouds; i++) (lanes[i], ages[i]) = (Lane(i), -i / (float)Clouds); // one after the other
        for (int i = 0; i < Eagles; i++) Node.Add(new Node("Eagle")).Add(new Eagle(random));
    }

    /// <summary>Every other cloud flies beyond the streets, the rest before them.</summary>
    float Lane(int cloud) => cloud % 2 == 0 ? random.NextFloat() * 16 + 8 : random.NextFloat() * 19 + 66;

    public void OnFrame(float seconds)
    {
        float zoom = Scene.Size.Height / 2 / (Node.World.M11 * Ground.Unit);
        shown = Math.Clamp(shown + (zoom > Lowest ? seconds : -seconds) / FadeTime, 0, 1);
        for (int i = 0; i < Clouds; i++)
        {
            ages[i] += seconds / Crossing;
            if (ages[i] >= 1) (lanes[i], ages[i]) = (Lane(i), 0);
        }
    }

    public void Draw(Painter painter)
    {
        var world = painter.Place;
        for (int pass = 0; pass < 2; pass++)
            for (int i = 0; i < Clouds; i++)
            {
                float way = ages[i] * 168 - 84, edge = Math.Clamp(Math.Min(ages[i], 1 - ages[i]) * 12, 0, 1);
                var at = Ground.OfCell(lanes[i] + way, lanes[i]);
                painter.Place = Ground.Put(pass == 0 ? at : at - new Vector2(60, 360)) * world;
                if (pass == 0) painter.Put("cloud-shadow", SKColors.White.WithAlpha((byte)(150 * edge)));
                else if (shown > 0) painter.Put(CloudBank.Picture(i), SKColors.White.Faded(edge * shown * Density));
            }
    }
}

/// <summary>Flaps for five seconds and glides for five, across the town and back on another way. It answers a tap with a cry.</summary>
sealed class Eagle(RandomSource random) : Component, IFrame, IDrawn
{
    const float Speed = 240, Size = 2 * 0.58f;
    static readonly string[] frames = ["eagle_0", "eagle_1", "eagle_2", "eagle_3", "eagle_4", "eagle_5"];

    Vector2 goal;
    float time;

    protected override void OnCreated()
    {
        Node.Add(new TouchArea(new(-60, -60, 60, 40)) { Clicked = _ => Sound.Play("eagle_click") });
        Depart();
        time = random.NextFloat() * 10;
        Node.Position = Vector2.Lerp(Node.Position, goal, random.NextFloat());
    }

    void Depart()
    {
        bool isLeftwards = random.Next(2) == 0;
        float lane = random.NextFloat() * 82 + 8;
        Node.Position = isLeftwards ? Ground.OfCell(lane, -20) : Ground.OfCell(-20, lane);
        goal = isLeftwards ? Ground.OfCell(lane, 130) : Ground.OfCell(130, lane);
        Node.Scale = new(isLeftwards ? -Size : Size, Size);
    }

    public void OnFrame(float seconds)
    {
        time += seconds;
        var way = goal - Node.Position;
        if (way.Length() <= Speed * seconds) Depart();
        else Node.Position += Vector2.Normalize(way) * Speed * seconds;
    }

    public void Draw(Painter painter)
    {
        string frame = time % 10 < 5 ? frames[(int)(time * 10) % frames.Length] : frames[2];
        var place = painter.Place;
        painter.Place = Matrix3x2.CreateTranslation(-60, 300) * place;
        painter.Put(frame, new(0x20, 0x10, 0x30, 50), Blend.Flat);
        painter.Place = place;
        painter.Put(frame);
    }
}
