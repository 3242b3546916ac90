using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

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

    /// <summary>Points that an eye can tell.</summary>
    const float Seen = 0.5f;

    static readonly (float Pull, float Friction) soft = (0.21f, 0.61f), tight = (0.8f, 0.6f);

    readonly Vector2 home = picture.Position, size = picture.Scale;
    (float Pull, float Friction) spring = soft;
    Vector2 at, before, speed;
    float untilStep = Step;
    bool isFollowing, isMoving;
    (ElementMove Move, Vector2 Gap)? ahead;
    (Vector2 From, Vector2 To, double Start, float Seconds)? fall;

    /// <summary>The last points of the way to its peace are too short to be seen.</summary>
    public bool IsSeenMoving => fall != null || isMoving && (speed.Length() > Seen || (at - Motions.Place(Node)).Length() > Seen);

    /// <summary>How far the picture is pulled from its element; let go, it springs back.</summary>
    public Vector2 Pull { get; set; }

    protected override void OnEnabled() => StartMove();

    /// <summary>From where the element stands, at rest.</summary>
    public void StartMove()
    {
        isFollowing = true;
        isMoving = false;
        speed = default;
        spring = soft;
        ahead = null;
        fall = null;
        before = at = Motions.Place(Node);
        Put(at);
    }

    /// <summary>Close behind another, as if it had been falling with that one all the time.</summary>
    /// <param name="gap">From that one to this.</param>
    public void StartBehind(ElementMove other, Vector2 gap)
    {
        StartMove();
        ahead = (other, gap);
        Put(other.at + gap);
    }

    /// <summary>From where the picture of another is, and as fast.</summary>
    public void GoOnLike(ElementMove other)
    {
        at = other.at;
        before = other.before;
        speed = other.speed;
        untilStep = other.untilStep;
        isMoving = other.isMoving;
        Put(at);
    }

    /// <summary>The element goes a cell on, straight and evenly. Nothing on the board happens as often, so this does without a motion.</summary>
    public void Fall(Vector2 to, float seconds) => fall = (Node.Position, to, Context.Current.Get<Motions>().Now, seconds);

    /// <summary>The picture stands on its element and goes wherever it is taken.</summary>
    public void ForceStop()
    {
        (isFollowing, fall) = (false, null);
        (picture.Position, picture.Scale) = (home, size);
    }

    /// <summary>A swipe was refused: the picture starts that way and springs back.</summary>
    public void ImpossibleSwap(Direction direction)
    {
        StartMove();
        spring = tight;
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
        if (!isFollowing) return;
        if (fall != null) Node.Position = Root();
        if (ahead is var (other, gap))
        {
            // That one has been moved already in this frame.
            at = other.at + gap;
            before = other.before + gap;
            speed = other.speed;
            untilStep = other.untilStep;
            isMoving = other.isMoving;
            ahead = null;
            Put(at);
        }
        else
            for (untilStep -= seconds; untilStep <= 0; untilStep += Step) Follow(Root(-untilStep));
        if (fall is var (_, to, _, _) && to == Node.Position) fall = null;
        if (isMoving) Put(Vector2.Lerp(at, before, untilStep / Step));
        else if (Motions.Place(Node) != at) Put(at); // it has set off since the last step, and its picture does so with the next one
    }

    /// <summary>Where the element was so many seconds ago.</summary>
    Vector2 Root(float ago = 0) => fall is var (from, to, start, seconds)
        ? Vector2.Lerp(from, to, Math.Clamp((float)(Context.Current.Get<Motions>().Now - ago - start) / seconds, 0, 1))
        : Motions.Place(Node, ago);

    void Follow(Vector2 root)
    {
        before = at;
        root += Pull;
        var way = root - at;
        if (!isMoving && way == default) return;
        isMoving = true;
        speed = (speed + way * spring.Pull) * spring.Friction;
        at += speed;
        if (speed.LengthSquared() > 0.0001f || way.LengthSquared() > 0.0001f) return;
        isMoving = false;
        speed = default;
        before = at = root;
        spring = soft;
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
