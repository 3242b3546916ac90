using System.Numerics;

namespace SparkVale.Engine;

/// <summary>How the pictures of a thing and its children come to the canvas.</summary>
public enum Batching : byte
{
    /// <summary>One after the other, each over those before.</summary>
    Ordered,

    /// <summary>
    /// Those of an atlas together, in as few calls as there are atlases; then flashes, added light and words. For things
    /// that do not cover each other, such as chips on a board.
    /// </summary>
    Together,
}

/// <summary>A thing on the scene: a place, what it shows and does, and the things that go with it.</summary>
public sealed class Node(string name = "", float x = 0, float y = 0)
{
    readonly List<Component> components = [];
    readonly List<Node> children = [];
    Vector2 position = new(x, y), scale = Vector2.One;
    float turn;
    bool isActive = true, isPlaced;
    Matrix3x2 world;

    public string Name { get; set; } = name;
    public Node? Parent { get; private set; }

    /// <summary>The later ones lie over the earlier ones.</summary>
    public IReadOnlyList<Node> Children => children;

    /// <summary>False once destroyed.</summary>
    public bool IsAlive { get; private set; } = true;

    internal Scene? Scene { get; private set; }

    // Where it is

    /// <summary>Where its owner has put it. Motions show it elsewhere without changing this.</summary>
    public Vector2 Position
    {
        get => position;
        set
        {
            if (value == position) return;
            position = value;
            Displace();
            Pose?.Moved();
        }
    }

    /// <summary>Degrees, clockwise.</summary>
    public float Turn { get => turn; set { turn = value; Displace(); } }

    public Vector2 Scale { get => scale; set { scale = value; Displace(); } }

    /// <summary>What motions lay over it; none most of the time.</summary>
    internal Pose? Pose { get; set; }

    /// <summary>How much of it motions let be seen, with all that it stands on.</summary>
    public float Presence => (Pose?.Presence ?? 1) * (Parent?.Presence ?? 1);

    /// <summary>From points of this thing, as it is seen, to those of the canvas.</summary>
    public Matrix3x2 World
    {
        get
        {
            if (isPlaced) return world;
            isPlaced = true;
            var (at, angle, size) = Pose == null ? (position, turn, scale) : (Pose.Position, turn + Pose.Turn, scale * Pose.Scale);
            var own = angle == 0 ? new Matrix3x2(size.X, 0, 0, size.Y, at.X, at.Y) : Places.Put(at, angle, size);
            return world = Parent == null ? own : own * Parent.World;
        }
    }

    /// <summary>Where it belongs on the canvas, whatever a motion does with it.</summary>
    public Vector2 WorldPosition
    {
        get => Pose == null ? World.Translation : Parent?.ToWorld(position) ?? position;
        set => Position = Parent?.ToLocal(value) ?? value;
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, World);

    /// <summary>A thing of no size sees every point at its own place.</summary>
    public Vector2 ToLocal(Vector2 world) => Matrix3x2.Invert(World, out var back) ? Vector2.Transform(world, back) : default;

    /// <summary>A thing that is up to date has only such above it: so one that is not has told its children already.</summary>
    internal void Displace()
    {
        if (!isPlaced) return;
        isPlaced = false;
        foreach (var child in children) child.Displace();
    }

    // How it looks and feels

    /// <summary>Goes on to the children.</summary>
    public float Alpha { get; set; } = 1;

    public Batching Batching { get; set; }

    /// <summary>Left out when the scene is drawn: somebody draws it among things that are none, with <see cref="Painter.Put(Node)"/>.</summary>
    public bool IsDrawnApart { get; set; }

    /// <summary>What lies outside this box is neither seen nor touched.</summary>
    public SKRect? Clip { get; set; }

    /// <summary>Left out when drawing: whoever sets it knows that nothing of it could be seen.</summary>
    internal bool IsOutOfSight { get; set; }

    /// <summary>False lets the pointer through, past the children too.</summary>
    public bool TakesTouches { get; set; } = true;

    // Whether it lives

    /// <summary>Its own wish; see <see cref="IsActiveInScene"/>.</summary>
    public bool IsActive
    {
        get => isActive;
        set
        {
            isActive = value;
            Refresh();
        }
    }

    /// <summary>It and all above it are active, and the topmost is the scene's.</summary>
    public bool IsActiveInScene { get; private set; }

    internal void Enter(Scene scene)
    {
        Scene = scene;
        Refresh();
    }

    /// <summary>
    /// Wakes its components and then its children, or sends them to sleep the other way round. Any of them may change its mind meanwhile.
    /// </summary>
    void Refresh()
    {
        bool isWanted = IsAlive && isActive && (Parent?.IsActiveInScene ?? Scene?.Root == this);
        if (isWanted == IsActiveInScene) return;
        IsActiveInScene = isWanted;
        if (isWanted)
        {
            Scene ??= Parent!.Scene;
            for (int i = 0; i < components.Count && IsActiveInScene; i++) components[i].Refresh();
            for (int i = 0; i < children.Count && IsActiveInScene; i++) children[i].Refresh();
        }
        else
        {
            for (int i = children.Count - 1; i >= 0 && !IsActiveInScene; i--) if (i < children.Count) children[i].Refresh();
            for (int i = components.Count - 1; i >= 0 && !IsActiveInScene; i--) if (i < components.Count) components[i].Refresh();
        }
    }

    /// <summary>It goes at the end of the frame, so that nobody's list changes under their hands.</summary>
    public void Destroy()
    {
        if (Scene == null) DestroyNow();
        else Scene.Leaves(this);
    }

    public void DestroyNow()
    {
        if (!IsAlive) return;
        IsAlive = false;
        Refresh();
        Clear();
        foreach (var component in components) component.Destroyed();
        Parent?.children.Remove(this);
        Parent = null;
    }

    /// <summary>Destroys all that stands on it, here and now.</summary>
    public void Clear()
    {
        while (children.Count > 0) children[^1].DestroyNow();
    }

    // What belongs to it

    public Node Add(Node child)
    {
        child.SetParent(this);
        return child;
    }

    public T Add<T>(T component) where T : Component
    {
        component.Node = this;
        components.Add(component);
        component.Refresh();
        return component;
    }

    /// <param name="keepPlace">It stays where it is on the canvas, instead of at the same place within its parent.</param>
    public void SetParent(Node? parent, bool keepPlace = false)
    {
        if (parent == Parent) return;
        for (var above = parent; above != null; above = above.Parent)
            if (above == this) throw new ArgumentException($"'{Name}' cannot go into itself");
        var place = WorldPosition;
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
        Displace();
        if (keepPlace) WorldPosition = place;
        Refresh();
    }

    /// <summary>The place among its neighbours: 0 is the lowest.</summary>
    public int Place
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null) return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
        }
    }

    public void ToFront() => Place = int.MaxValue;

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public T? GetInAncestors<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    public IEnumerable<T> GetInChildren<T>(bool inactiveToo = false) where T : class
    {
        if (!isActive && !inactiveToo) return [];
        return components.OfType<T>().Concat(children.SelectMany(child => child.GetInChildren<T>(inactiveToo)));
    }

    /// <summary>Names from child to child, such as "Canvas/Windows".</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (string name in path.Split('/'))
            if ((node = node.children.Find(child => child.Name == name)) == null) return null;
        return node;
    }

    // What the scene does with it

    internal void Draw(Painter painter, float alpha)
    {
        alpha *= Alpha * (Pose?.Alpha ?? 1);
        if (!IsActiveInScene || IsOutOfSight || alpha <= 0) return;
        var light = painter.Light;
        if (Pose != null) painter.Light = light.With(Pose.White, Pose.Dark);
        if (Clip is { } clip) painter.Clip(World, clip);
        if (Batching == Batching.Together) painter.BeginTogether();
        foreach (var component in components)
            if (component is { IsEnabled: true, Drawn: { } drawn })
            {
                (painter.Place, painter.Alpha) = (World, alpha);
                painter.DrawGuarded(drawn);
            }
        foreach (var child in children) if (!child.IsDrawnApart) child.Draw(painter, alpha);
        if (Batching == Batching.Together) painter.EndTogether();
        if (Clip != null) painter.Unclip();
        painter.Light = light;
    }

    /// <summary>What lies on top at a point of the canvas.</summary>
    internal TouchArea? Touched(Vector2 at)
    {
        // What has no size yet would take every touch, as all points are one to it.
        if (!IsActiveInScene || !TakesTouches || World.GetDeterminant() == 0
            || Clip is { } clip && !clip.Contains(ToLocal(at).ToPoint())) return null;
        for (int i = children.Count - 1; i >= 0; i--)
            if (children[i].Touched(at) is { } found) return found;
        foreach (var component in components)
            if (component is TouchArea { IsEnabled: true } area && area.Hits(ToLocal(at))) return area;
        return null;
    }

    internal void Tell(Action<Component> news)
    {
        for (int i = 0; i < components.Count; i++) if (components[i].IsAwake) news(components[i]);
        for (int i = 0; i < children.Count; i++) children[i].Tell(news);
    }
}
