using System.Numerics;

namespace SparkVale.Engine;

/// <summary>What motions add to a node's position and looks; the node's own values stay unchanged. Poses are pooled and reused.</summary>
sealed class Pose
{
    readonly List<Act> acts = [];
    Node node = null!;
    Vector2 place;
    Change change;

    // What an act that was cut off differed by, and how long that takes to fade.
    (Vector2 Place, Change Change) left;
    double blendEnd;
    float blend;
    MotionClock? blendClock;

    public void Take(Node thing)
    {
        node = thing;
        place = thing.Position;
        change = new();
        blendClock = null;
        acts.Clear();
        thing.Pose = this;
    }

    /// <summary>In points of the parent.</summary>
    public Vector2 Position => place + change.Shift;

    public Vector2 Scale => new(change.Wide, change.High);
    public float Turn => change.Turn;
    public float Alpha => change.Alpha;

    /// <summary>How visible the node is, from 0 to 1: less while it is faded or shrunk.</summary>
    public float Presence => Alpha * Math.Clamp(change.Wide, 0, 1);

    public float White => change.White;
    public float Dark => change.Dark;
    public SKColor? Tint => change.Tint;

    /// <summary>The position on the canvas, without shakes.</summary>
    public Vector2 Home => node.Parent?.ToWorld(place) ?? place;

    public Vector2 Place(float ago) => At(ago).Place;

    public Vector2 Seen(float ago)
    {
        var (at, how) = At(ago);
        return node.Parent?.ToWorld(at + how.Shift) ?? at + how.Shift;
    }

    bool IsBlending => blendClock?.Now < blendEnd;

    /// <summary>Acts are ordered by their start, as each goes on from where the earlier ones have moved the node.</summary>
    public void Add(Act act)
    {
        int i = acts.Count;
        while (i > 0 && acts[i - 1].Start > act.Start) i--;
        acts.Insert(i, act);
    }

    public void Compose()
    {
        (place, change) = At();
        node.Displace();
    }

    (Vector2 Place, Change Change) At(float ago = 0)
    {
        var at = node.Position;
        var how = new Change();
        foreach (var act in acts) act.Apply(ago, ref at, ref how);
        if (!IsBlending) return (at, how);
        float share = Math.Min(1, ((float)(blendEnd - blendClock!.Now) + ago) / blend);
        var old = left.Change;
        at += left.Place * share;
        how.Shift += old.Shift * share;
        how.Wide += old.Wide * share;
        how.High += old.High * share;
        how.Turn += old.Turn * share;
        how.Alpha = Math.Clamp(how.Alpha + old.Alpha * share, 0, 1);
        how.White = Math.Max(0, how.White + old.White * share);
        how.Dark = Math.Max(0, how.Dark + old.Dark * share);
        return (at, how);
    }

    /// <summary>Removes the matching acts. Returns the state before, for <see cref="Blend"/>, or null when none matched.</summary>
    public (Vector2 Place, Change Change)? Cut(Predicate<Act> which)
    {
        if (!acts.Exists(which)) return null;
        var before = At();
        acts.RemoveAll(which);
        return before;
    }

    /// <summary>Fades from the state before to the present one, so that the node doesn't jump.</summary>
    public void Blend((Vector2 Place, Change Change) before, MotionClock clock, float seconds)
    {
        blendClock = null;
        var (at, how) = At();
        var old = before.Change;
        left = (before.Place - at, new()
        {
            Shift = old.Shift - how.Shift,
            Wide = old.Wide - how.Wide,
            High = old.High - how.High,
            Turn = old.Turn - how.Turn,
            Alpha = old.Alpha - how.Alpha,
            White = old.White - how.White,
            Dark = old.Dark - how.Dark,
        });
        blendClock = clock;
        blend = seconds;
        blendEnd = clock.Now + seconds;
    }

    /// <summary>Removes the acts of a finished motion that end at rest; the others hold their last values.</summary>
    public void Ended(Playing playing)
    {
        for (int i = acts.Count - 1; i >= 0; i--)
            if (acts[i].Playing != playing) continue;
            else if (acts[i].Part.EndsAtRest) acts.RemoveAt(i);
            else acts[i].IsHeld = true;
    }

    /// <summary>The owner has set the node's position: removes the acts that are over or have reached their target.</summary>
    public void Moved()
    {
        acts.RemoveAll(static act => act.IsHeld || act.Part.Way is { End: 1 } way && act.Time() >= way.Length);
        Compose();
    }

    /// <summary>A motion has been frozen: all that it does holds.</summary>
    public void Hold(Playing playing)
    {
        foreach (var act in acts) act.IsHeld |= act.Playing.Top == playing;
    }

    public void Clear()
    {
        acts.Clear();
        blendClock = null;
        Compose();
    }

    /// <summary>Detaches the pose from its node once nothing moves that any more.</summary>
    public bool IsDone()
    {
        if (node.IsAlive && (acts.Count > 0 || IsBlending)) return false;
        if (node.Pose == this) node.Pose = null;
        node.Displace();
        return true;
    }
}
