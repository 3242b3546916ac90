using SparkVale.Engine;

namespace SparkVale.TownMap.Signs;

/// <summary>The stack of signs over one map object, node or location. Its signs go when that does, and when the town is cleared.</summary>
public sealed class SignPost
{
    readonly List<Sign> signs = [];

    internal SignPost(SignBoard board, object bearer) => (Board, Bearer) = (board, bearer);

    internal SignBoard Board { get; }

    /// <summary>The <see cref="MapObject"/>, <see cref="Engine.Node"/> or <see cref="Location"/> that it stands on.</summary>
    public object Bearer { get; }

    /// <summary>From below to above.</summary>
    public IReadOnlyList<Sign> Signs => signs;

    /// <summary>False hides all its signs.</summary>
    public bool IsActive { get; set; } = true;

    /// <summary>Points of the land from the foot of a node up to the lowest sign.</summary>
    internal float Lift { get; set; }

    /// <summary>How many celebrations play over it.</summary>
    internal int Celebrations { get; set; }

    /// <summary>Carries the nodes of its signs while the town shows any.</summary>
    internal Node? Node { get; set; }

    internal bool IsGone => Bearer is MapObject { IsAlive: false } or Engine.Node { IsAlive: false };

    /// <summary>Hangs a sign, in place of one of the same name.</summary>
    public T Hang<T>(T sign) where T : Sign
    {
        sign.Remove();
        Find(sign.Name)?.Remove();
        signs.Insert(signs.FindLastIndex(other => other.Order <= sign.Order) + 1, sign);
        sign.Post = this;
        Board.Raise(this);
        return sign;
    }

    public Sign? Find(string name)
    {
        foreach (var sign in signs)
            if (sign.Name == name) return sign;
        return null;
    }

    internal void Remove(Sign sign)
    {
        signs.Remove(sign);
        sign.TakeDown();
    }

    internal void Clear()
    {
        while (signs.Count > 0) Remove(signs[^1]);
        Node?.Destroy();
        Node = null;
    }

    internal bool Shows(Sign sign) => IsActive && !sign.IsHidden && !sign.IsWithheld && (sign.IsInScenes || !Board.IsHidden)
        && !(sign.IsInformer && Celebrations > 0) && Bearer is not Engine.Node { IsActiveInScene: false };
}
