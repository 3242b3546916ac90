using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The board itself: its tray, and the layers on which everything lies that the rules put there.</summary>
public sealed class BoardField : IBoardPictures
{
    /// <summary>The whole board of 12 x 9 cells stands in the middle of the canvas.</summary>
    public const float Left = 184, Top = 18;

    /// <summary>A small board is enlarged to fill so much of the canvas, but no more than so many times.</summary>
    const float RoomAcross = 860, RoomDown = 640, MostZoom = 1.25f;

    /// <summary>The sill of a catcher or portal, or the awning of a generator, is so high, and ends so far from the middle of its cell.</summary>
    const float Sill = 32, SillOut = 58;

    readonly List<(BoardView? View, Node Picture, bool IsTop)> sills = [];
    readonly Looks looks;
    readonly Func<Cue, Node> counters;
    readonly SandHeap heap;
    readonly CoveredCarpets corners;
    GameFieldController? field;
    readonly Node tray, carpets, things, covers, sand, chains, fences, posts, doors;

    /// <param name="sky">Above the panels: for what leaves the board.</param>
    /// <param name="counters">The icon to which something flies.</param>
    public BoardField(Node screen, Node sky, Looks looks, Func<Cue, Node> counters)
    {
        Sky = sky;
        this.looks = looks;
        this.counters = counters;
        Board = screen.Add(new Node("Field", Left, Top));
        var motions = Board.Add(new MotionLayers());
        Node Layer(string name) => Board.Add(new Node(name));
        tray = Layer("tray");
        carpets = Layer("carpets");
        motions.With(Layer("glow"), "under");
        things = Layer("things");
        sand = Layer("sand");
        covers = Layer("covers");
        heap = sand.Add(new SandHeap(covers));
        corners = Layer("corners").Add(new CoveredCarpets());
        chains = Layer("chains");
        fences = Layer("fences");
        posts = Layer("posts");
        doors = Layer("doors");
        motions.With(Layer("effects"), "over", "top");
    }

    public Node Board { get; }
    public Node Sky { get; }

    /// <summary>The level is there: the tray takes its shape, and stands in the middle, larger if it is small.</summary>
    public void Lay(GameFieldController field, GameFieldDescription level)
    {
        this.field = field;
        foreach (var generator in level.m_Generators!)
            if (IsShown(generator)) sills.Add((null, doors.Put("generator", Grid.X(generator.m_Column), Grid.Y(generator.m_Row)).Node, IsTop: true));
        tray.Add(new Tray((row, column) => !field.GetCellView(row, column)!.IsHole));
        int columns = GameFieldController.Columns - field.GetLeftColumnHoles() - field.GetRightColumnHoles();
        int rows = GameFieldController.Rows - field.GetTopRowHoles() - field.GetBottomRowHoles();
        float zoom = Math.Clamp(Math.Min(RoomAcross / columns, RoomDown / rows) / Grid.Pitch, 1, MostZoom);
        var (right, up) = field.AlignGameField();
        Board.Scale = new(zoom);
        Board.Position = new Vector2(Left, Top) + Grid.Middle + (new Vector2(right, -up) * Grid.Pitch - Grid.Middle) * zoom;
    }

    /// <summary>That chips come in at the top needs no sign: only what comes out in the midst of the board, or lets out something else.</summary>
    bool IsShown(GeneratorDescription generator) => field!.GetCellView(generator.m_Row + 1, generator.m_Column) is { IsHole: false }
        || (generator.m_StepElements ?? []).Any(step => step.m_DropElements?.Any(drop => drop.m_ElementType != ElementType.Color6) == true);

    public Vector2 Place(CellView cell) => Grid.Of(cell);

    /// <summary>All of a cell, on the canvas. Two neighbours share their edge to the last bit.</summary>
    public SKRect Box(CellView cell) => Box(cell.Row, cell.Column);

    public SKRect Box(int row, int column)
    {
        var (corner, other) = (Board.ToWorld(new(Grid.X(column - 0.5f), Grid.Y(row + 0.5f))), Board.ToWorld(new(Grid.X(column + 0.5f), Grid.Y(row - 0.5f))));
        return new(corner.X, corner.Y, other.X, other.Y);
    }

    /// <summary>The sills of all catchers or all portals, on the canvas.</summary>
    public IEnumerable<SKRect> Sills<TView>() => Sills(view => view is TView);

    /// <summary>Of the generators, which have no view.</summary>
    public IEnumerable<SKRect> Awnings() => Sills(view => view == null);

    IEnumerable<SKRect> Sills(Func<BoardView?, bool> isMeant) => sills.Where(sill => isMeant(sill.View)).Select(sill =>
        sill.Picture.OnCanvas(SKRect.Create(-Grid.Pitch / 2, sill.IsTop ? -SillOut : SillOut - Sill, Grid.Pitch, Sill)));

    /// <summary>The cell at a point of the canvas; null where the tray is not.</summary>
    public CellView? CellAt(Vector2 at)
    {
        var (row, column) = Grid.At(Board.ToLocal(at));
        return field?.GetCellView(row, column) is { IsHole: false } cell ? cell : null;
    }

    public Node Create(BoardView view, Look look)
    {
        var picture = LayerOf(view).Add(new Node(view.GetType().Name));
        if (view is GameElementSandView) picture.Add(new Sand(heap, look.Kind == (int)SandType.Generative));
        else picture.Add(new PiecedPicture()).Show(looks.Of(view, look));
        corners.Note(picture, view, look);
        if (view is CatcherView or PortalView) sills.Add((view, picture, IsTop: view is CatcherView == (look.Kind == 1)));
        if (view is GameElementGiftView { IsMainCell: true }) picture.Position = new(Grid.Pitch / 2); // the middle of its four cells
        if (Span(view) is var (first, second))
        {
            var way = Place(second) - Place(first);
            picture.Position = way / 2;
            if (view is ChainView) picture.Turn = MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);
            if (view is FenceView { IsDestructible: false } beam) SetPosts(Place(first) + way / 2, beam.IsHorizontal);
        }
        return picture;
    }

    /// <summary>A beam ends at two posts. Beams that meet share one.</summary>
    void SetPosts(Vector2 middle, bool isAcross)
    {
        var end = isAcross ? new Vector2(Grid.Pitch / 2, 0) : new Vector2(0, Grid.Pitch / 2);
        foreach (var place in new[] { middle + end, middle - end })
            if (posts.Children.All(post => post.Position != place)) posts.Put("railing-post", place.X, place.Y);
    }

    public void Change(Node picture, BoardView view, Look look)
    {
        picture.Get<PiecedPicture>()?.Show(looks.Of(view, look));
        corners.Note(picture, view, look);
    }

    public Node Create(Cue flight)
    {
        var picture = new Node(flight.Preset);
        picture.Add(new Sprite(flight.Preset == "FlyEffect-Pearl" ? "pearl" : "light-star"));
        return picture;
    }

    public Node Counter(Cue cue) => counters(cue);

    /// <summary>What stands between two cells.</summary>
    static (CellView First, CellView Second)? Span(BoardView view) => view switch
    {
        ChainView chain => (chain.First, chain.Second),
        FenceView fence => (fence.First, fence.Second),
        _ => null,
    };

    Node LayerOf(BoardView view) => view switch
    {
        CarpetView => carpets,
        GameElementSandView => sand,
        GameElementIceView => covers,
        ChainView => chains,
        FenceView => fences,
        PortalView or CatcherView => doors,
        _ => things,
    };
}
