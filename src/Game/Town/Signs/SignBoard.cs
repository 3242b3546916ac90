using SparkVale.Engine;

namespace SparkVale.TownMap.Signs;

/// <summary>All signs of the town: the kinds that map objects can have by name, and the posts on which signs hang.</summary>
public sealed class SignBoard
{
    readonly Dictionary<string, Func<MapObject, Sign>> kinds = [];
    readonly List<(string Name, Func<MapObject, bool> IsWanted)> rules = [];
    readonly Dictionary<object, SignPost> posts = [];
    readonly Hold hiding = new("signs");

    /// <summary>The posts that have signs, or had some until this frame.</summary>
    internal List<SignPost> Raised { get; } = [];

    /// <summary>The bubbles that are shown but lie beyond the edge of the window, the latest last: a button can lead there.</summary>
    public List<PopupVisible> OutOfSight { get; } = [];

    /// <summary>The HUD's switch: the signs go when it has slid out. Everybody else uses <see cref="HideAll"/>.</summary>
    public bool IsSwitchedOn { get; set; } = true;

    /// <summary>Whether the HUD lies over a point of the canvas: a bubble there counts as out of sight.</summary>
    public Func<System.Numerics.Vector2, bool> IsCovered { get; set; } = _ => false;

    /// <summary>Whether anything lies over a point of the canvas that would hide a text there.</summary>
    public Func<System.Numerics.Vector2, bool> HidesText { get; set; } = _ => false;

    /// <summary>Takes over the node of a sign that was taken down, and ends it.</summary>
    internal Action<Node> LetGo { get; set; } = static _ => { };

    public bool IsHidden => hiding.IsHeld || !IsSwitchedOn;

    internal bool IsStale { get; private set; }

    /// <summary>The middle of a sign is in the window, and clear of the HUD.</summary>
    internal bool IsInSight(System.Numerics.Vector2 middle, SKRect view) => view.Contains(middle.ToPoint()) && !IsCovered(middle);

    /// <summary>Makes a kind known to <see cref="MapObject.CreateHUD(string)"/>.</summary>
    /// <param name="isWanted">With it, nobody hangs the sign: a map object has it while this holds. See <see cref="Refresh"/>.</param>
    public void Add(string name, Func<MapObject, Sign> create, Func<MapObject, bool>? isWanted = null)
    {
        kinds.Add(name, create);
        if (isWanted != null) rules.Add((name, isWanted));
    }

    /// <summary>Asks the kinds' conditions again in the next frame. Every change of the map does so by itself.</summary>
    public void Refresh() => IsStale = true;

    /// <summary>The post over a node of the land, such as a citizen. It moves with the node, and is hidden while that is inactive.</summary>
    /// <param name="height">Of the node's picture, in points of the land.</param>
    public SignPost Over(Node who, float height)
    {
        var post = PostOf(who);
        post.Lift = height;
        return post;
    }

    /// <summary>The post over the middle of a location.</summary>
    public SignPost Over(Location location) => PostOf(location);

    /// <summary>Hides all signs but those of scenes, until every token is given back.</summary>
    public IDisposable HideAll(string reason) => hiding.Take(reason);

    SignPost PostOf(object bearer) => posts.TryGetValue(bearer, out var post) ? post : posts[bearer] = new(this, bearer);

    internal Sign Create(string name, MapObject thing) =>
        kinds.TryGetValue(name, out var create) ? create(thing) : throw new KeyNotFoundException($"No kind of sign '{name}'");

    internal void Raise(SignPost post)
    {
        if (!Raised.Contains(post)) Raised.Add(post);
    }

    /// <summary>Hangs and takes down the signs that follow a condition.</summary>
    internal void Apply(IReadOnlyList<MapObject> things)
    {
        IsStale = false;
        for (int i = 0; i < things.Count; i++)
            foreach (var (name, isWanted) in rules)
                if (isWanted(things[i])) things[i].CreateHUD(name);
                else things[i].RemoveHUD(name);
    }

    /// <summary>Forgets the posts that are empty, or whose bearer has gone.</summary>
    internal void Sweep()
    {
        for (int i = Raised.Count - 1; i >= 0; i--)
        {
            var post = Raised[i];
            if (post.Signs.Count > 0 && !post.IsGone) continue;
            post.Clear();
            Raised.RemoveAt(i);
            if (post.IsGone) posts.Remove(post.Bearer);
        }
    }

    /// <summary>The town is cleared.</summary>
    internal void Clear()
    {
        foreach (var post in Raised) post.Clear();
        Raised.Clear();
        posts.Clear();
    }
}
