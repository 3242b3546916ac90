using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>Sends the eagles across the town, one after the other. Each sets out anew on another lane when it has arrived.</summary>
public sealed class EagleController(RandomSource random) : Component, IFrame, IDrawn
{
    const int EaglesCount = 2;

    /// <summary>Seconds in which all eagles have set out.</summary>
    const float FlyTime = 40;

    readonly List<Eagle> eagles = [];

    protected override void OnCreated()
    {
        for (int i = 0; i < EaglesCount; i++)
        {
            var eagle = Node.Add(new Node("eagle")).Add(new Eagle(isLeftwards: random.Next(100) >= 50, i * FlyTime / EaglesCount));
            eagle.FindTarget(random);
            eagles.Add(eagle);
        }
    }

    public void OnFrame(float seconds)
    {
        foreach (var eagle in eagles)
        {
            if (!eagle.Advance(seconds)) return; // those behind it wait too
            if (eagle.HasArrived) eagle.FindTarget(random);
        }
    }

    /// <summary>The shadows lie under all eagles.</summary>
    public void Draw(Painter painter)
    {
        foreach (var eagle in eagles) eagle.DrawShadow(painter);
    }
}

/// <summary>It flaps for a while and then glides, and answers a click with a cry.</summary>
public sealed class Eagle(bool isLeftwards, float wait) : Component, IDrawn
{
    /// <summary>Pictures of its wings a second, and the seconds of flapping within those of a round.</summary>
    const float AnimationSpeed = 10, AnimationTime = 5, RepeatTime = 10;

    const float Speed = Ground.Unit, Size = 0.58f, ShadowSize = 0.75f;

    static readonly Vector2 shadowPlace = new Vector2(-0.4f, 2.8f) * Size * Ground.Unit;
    static readonly string[] pictures = ["eagle_0", "eagle_1", "eagle_2"];

    /// <summary>The wings go down and up again.</summary>
    static readonly int[] flap = [0, 1, 2, 2, 1, 0];

    Vector2 target;
    float waitTime = wait, time;
    int frame;

    public bool HasArrived => Node.Position == target;

    protected override void OnCreated()
    {
        Node.Scale = new(Size);
        Node.Add(new TouchArea(new(-120, -120, 120, 80)) { Clicked = _ => OnClick() });
    }

    public void OnClick() => Sound.Play("eagle_click");

    /// <summary>Puts it at the start of a new way across the town.</summary>
    public void FindTarget(RandomSource random)
    {
        const int From = -20, To = 130;
        float lane = isLeftwards ? float.Lerp(-4, 100, random.NextFloat()) : float.Lerp(8, 90, random.NextFloat());
        (Node.Position, target) = (At(From), At(To));

        Vector2 At(float way) => isLeftwards ? Ground.OfCell(lane, way) : Ground.OfCell(way, lane);
    }

    /// <returns>False while it waits for its first flight.</returns>
    public bool Advance(float seconds)
    {
        time += seconds;
        if (waitTime > time) return false;
        if (time > RepeatTime) time = waitTime = 0;
        if (time < AnimationTime) frame = flap[(int)(time * AnimationSpeed) % flap.Length];
        var way = target - Node.Position;
        Node.Position = way.Length() <= Speed * seconds ? target : Node.Position + Vector2.Normalize(way) * Speed * seconds;
        return true;
    }

    public void Draw(Painter painter) => Put(painter, default, 1, SKColors.White);

    internal void DrawShadow(Painter painter) => Put(painter, Node.Position + shadowPlace, Size * ShadowSize, new(0, 0, 0, 51), Blend.Flat);

    void Put(Painter painter, Vector2 at, float size, SKColor tint, Blend blend = default)
    {
        var place = painter.Place;
        painter.Place = Matrix3x2.CreateScale(isLeftwards ? -1 : 1, 1) * Ground.Put(at, size) * place;
        painter.Put(pictures[frame], tint, blend);
        painter.Place = place;
    }
}
