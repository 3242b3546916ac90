using System.Numerics;

namespace SparkVale.Engine;

/// <summary>How the pictures of a node and its children are batched.</summary>
public enum Batching : byte
{
    /// <summary>In order, each over those before.</summary>
    Ordered,

    /// <summary>
    /// Grouped by sheet, one draw call for each; then flashes, additive pictures and text. For nodes that don't overlap, such as chips on
    /// a board.
    /// </summary>
    Together,
}

/// <summary>An object in the scene's tree: a transform, components and child nodes.</summary>
public sealed class Node(string name = "", float x = 0, float y = 0)
{
    readonly List<Component> components = [];
    readonly List<Node> children = [];
    Vector2 position = new(x, y), scale = Vector2.One;
    float turn;
    bool isActive = true, isPlaced;
    double settled;
    Matrix3x2 world;

    public string Name { get; set; } = name;
    public Node? Parent { get; private set; }

    /// <summary>Later children are drawn over earlier ones.</summary>
    public IReadOnlyList<Node> Children => children;

    /// <summary>False once destroyed.</summary>
    public bool IsAlive { get; private set; } = true;

    internal Scene? Scene { get; private set; }

    // Transform

    /// <summary>In the parent's coordinates. Motions show the node elsewhere without changing this.</summary>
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

    /// <summary>What motions add to it; null most of the time.</summary>
    internal Pose? Pose { get; set; }

    /// <summary>How visible motions leave this node and its ancestors, from 0 to 1.</summary>
    public float Presence => (Pose?.Presence ?? 1) * (Parent?.Presence ?? 1);

    /// <summary>The transform from this node's coordinates to those of the canvas, motions included.</summary>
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

    /// <summary>The position on the canvas, without what motions do to this node.</summary>
    public Vector2 WorldPosition
    {
        get => Pose == null ? World.Translation : Parent?.ToWorld(position) ?? position;
        set => Position = Parent?.ToLocal(value) ?? value;
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, World);

    /// <summary>Where a box in this node's coordinates lies on the canvas.</summary>
    public SKRect OnCanvas(SKRect box) => World.ToMatrix().MapRect(box);

    /// <summary>Converts a point of the canvas to this node's coordinates. A node of scale 0 gives zero.</summary>
    public Vector2 ToLocal(Vector2 world) => Matrix3x2.Invert(World, out var back) ? Vector2.Transform(world, back) : default;

    /// <summary>Marks the cached transforms as stale. The descendants of a stale node are always stale, so it can stop there.</summary>
    internal void Displace()
    {
        if (!isPlaced) return;
        isPlaced = false;
        foreach (var child in children) child.Displace();
    }

    // Drawing and input

    /// <summary>The opacity; it multiplies that of the children.</summary>
    public float Alpha { get; set; } = 1;

    public Batching Batching { get; set; }

    /// <summary>The scene skips it: another component draws it within its own order, with <see cref="Painter.Put(Node)"/>.</summary>
    public bool IsDrawnApart { get; set; }

    /// <summary>What lies outside this box, in the node's coordinates, is neither drawn nor touched.</summary>
    public SKRect? Clip { get; set; }

    /// <summary>Skipped when drawing; set by whoever knows that it can't be seen, such as a scroll list.</summary>
    internal bool IsOutOfSight { get; set; }

    /// <summary>When false, the pointer passes through this node and its children.</summary>
    public bool TakesTouches { get; set; } = true;

    /// <summary>Seconds after which something new takes clicks: longer than a double click, whose second half was meant for what was there before.</summary>
    public const float SettlingTime = 0.45f;

    /// <summary>What is new here under the pointer lets it pass through for a moment, with all children.</summary>
    public void Settle(float seconds = SettlingTime) => settled = Math.Max(settled, Scene!.Clock.Now + seconds);

    // Life cycle

    /// <summary>Its own switch; see <see cref="IsActiveInScene"/>.</summary>
    public bool IsActive
    {
        get => isActive;
        set
        {
            isActive = value;
            Refresh();
        }
    }

    /// <summary>It and all its ancestors are active, up to the scene's root.</summary>
    public bool IsActiveInScene { get; private set; }

    internal void Enter(Scene scene)
    {
        Scene = scene;
        Refresh();
    }

    /// <summary>
    /// Enables its components and then its children, or disables them in reverse order. Their callbacks may switch the node again
    /// meanwhile.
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

    /// <summary>Destroys it at the end of the frame, so that no list changes while it is being walked.</summary>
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

    /// <summary>Destroys all children at once.</summary>
    public void Clear()
    {
        while (children.Count > 0) children[^1].DestroyNow();
    }

    // Children and components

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

    /// <param name="keepPlace">Keeps its position on the canvas, instead of its position within the parent.</param>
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

    /// <summary>Its index among its siblings: 0 is drawn first.</summary>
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

    /// <summary>All of its own components of a type.</summary>
    public IEnumerable<T> GetAll<T>() where T : class => components.OfType<T>();

    public T? GetInAncestors<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    public IEnumerable<T> GetInChildren<T>(bool inactiveToo = false) where T : class
    {
        if (!isActive && !inactiveToo) return [];
        return GetAll<T>().Concat(children.SelectMany(child => child.GetInChildren<T>(inactiveToo)));
    }

    /// <summary>Finds a descendant by a path of names, such as "Canvas/Windows".</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (string name in path.Split('/'))
            if ((node = node.children.Find(child => child.Name == name)) == null) return null;
        return node;
    }

    // Called by the scene

    internal void Draw(Painter painter, float alpha)
    {
        alpha *= Alpha * (Pose?.Alpha ?? 1);
        if (!IsActiveInScene || IsOutOfSight || alpha <= 0) return;
        var light = painter.Light;
        if (Pose != null) painter.Light = light.With(Pose.White, Pose.Dark, Pose.Tint);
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

    /// <summary>The topmost touch area at a point of the canvas.</summary>
    /// <param name="atOnce">Also one in something that still settles.</param>
    internal TouchArea? Touched(Vector2 at, bool atOnce = false)
    {
        // A node of scale 0 would take every touch, as all points map to its origin.
        if (!IsActiveInScene || !TakesTouches || !atOnce && Scene!.Clock.Now < settled || World.GetDeterminant() == 0
            || Clip is { } clip && !clip.Contains(ToLocal(at).ToPoint())) return null;
        for (int i = children.Count - 1; i >= 0; i--)
            if (children[i].Touched(at, atOnce) is { } found) return found;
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
