using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

/// <summary>How tightly a picture follows its element.</summary>
/// <param name="Threshold">Points that the element must move before the picture goes after it.</param>
public readonly record struct ElasticPreset(string Name, float Spring, float Friction, float Threshold = 0);

/// <summary>
/// The picture of an element follows it like a damped spring: it lags behind in a fall, goes too far and settles. It moves in steps
/// of a sixtieth of a second, whatever the screen's rate.
/// </summary>
/// <param name="picture">Stands below the element's thing. What is to follow the picture stands on it.</param>
public sealed class ElementMove(Node picture) : Component, ILateFrame
{
    const float Step = 1 / 60f;

    /// <summary>How far a picture starts towards where it may not go.</summary>
    const float SwapPower = 17;

    static readonly ElasticPreset[] presets =
        [new("default", 0.21f, 0.61f), new("teleportIn", 0.8f, 0.6f), new("teleportOut", 0.8f, 0.6f), new("generator", 0.21f, 0.61f)];

    readonly Vector2 home = picture.Position, size = picture.Scale;
    ElasticPreset preset = presets[0];
    Vector2 at, before, speed;
    float untilStep = Step;
    bool isMoving;

    /// <summary>Whether the picture follows; else it stays where it is.</summary>
    public bool IsFollowing { get; private set; }

    /// <summary>How far the picture is pulled from its element; let go, it springs back.</summary>
    public Vector2 Pull { get; set; }

    protected override void OnEnabled() => StartMove();

    /// <summary>From where the element stands, at rest.</summary>
    public void StartMove()
    {
        (IsFollowing, isMoving, speed) = (true, false, default);
        before = at = Motions.Place(Node);
        Put(at);
    }

    public void Stop() => IsFollowing = false;

    /// <summary>The picture stands on its element and goes wherever it is taken.</summary>
    public void ForceStop()
    {
        IsFollowing = false;
        (picture.Position, picture.Scale) = (home, size);
    }

    public void SwitchPresetTo(string name, bool resetBeforeApply = false)
    {
        int found = Array.FindIndex(presets, known => known.Name == name);
        if (found < 0) Log.Error($"ElementMove: can't find move preset by name '{name}'");
        else
        {
            preset = presets[found];
            if (resetBeforeApply) StartMove();
        }
    }

    /// <summary>A swipe was refused: the picture starts that way and springs back.</summary>
    public void ImpossibleSwap(Direction direction)
    {
        SwitchPresetTo("teleportOut");
        if (!IsFollowing) StartMove();
        before = at = Motions.Place(Node) + SwapPower * direction switch
        {
            Direction.Up => -Vector2.UnitY,
            Direction.Down => Vector2.UnitY,
            Direction.Left => -Vector2.UnitX,
            _ => Vector2.UnitX,
        };
        isMoving = true;
    }

    public void OnLateFrame(float seconds)
    {
        if (!IsFollowing) return;
        for (untilStep -= seconds; untilStep <= 0; untilStep += Step) Follow(Motions.Place(Node, -untilStep));
        if (isMoving) Put(Vector2.Lerp(at, before, untilStep / Step));
    }

    void Follow(Vector2 root)
    {
        before = at;
        root += Pull;
        var way = root - at;
        if (!isMoving && way.Length() <= preset.Threshold) return;
        isMoving = true;
        speed = (speed + way * preset.Spring) * preset.Friction;
        at += speed;
        if (speed.LengthSquared() > 0.0001f || way.LengthSquared() > 0.0001f) return;
        (isMoving, speed, before, at) = (false, default, root, root);
        Put(at);
    }

    /// <summary>A fast picture is drawn out along its way.</summary>
    void Put(Vector2 place)
    {
        picture.Position = home + place - Motions.Place(Node);
        var rules = Context.Current.Get<Motions>().Book.Rules.Stretch;
        float drawn = Math.Min(rules[1], speed.Length() * rules[0]);
        picture.Scale = size * (Math.Abs(speed.Y) > Math.Abs(speed.X) ? new Vector2(1 - drawn, 1 + drawn) : new(1 + drawn, 1 - drawn));
    }
}
