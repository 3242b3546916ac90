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

    readonly Looks looks;
    readonly Func<Cue, Node> counters;
    readonly SandHeap heap;
    GameFieldController? field;
    readonly Node tray, carpets, things, covers, sand, chains, fences, doors;

    /// <param name="sky">Above the panels: for what leaves the board.</param>
    /// <param name="counters">The icon to which something flies.</param>
    public BoardField(Node screen, Node sky, Looks looks, Func<Cue, Node> counters)
    {
        (Sky, this.looks, this.counters) = (sky, looks, counters);
        Board = screen.Add(new Node("Field", Left, Top));
        var motions = Board.Add(new MotionLayers());
        Node Layer(string name) => Board.Add(new Node(name));
        tray = Layer("tray");
        carpets = Layer("carpets");
        motions.With(Layer("glow"), "under");
        things = Layer("things");
        covers = Layer("covers");
        sand = Layer("sand");
        heap = sand.Add(new SandHeap());
        chains = Layer("chains");
        fences = Layer("fences");
        doors = Layer("doors");
        motions.With(Layer("effects"), "over", "top");
    }

    public Node Board { get; }
    public Node Sky { get; }

    /// <summary>The level is there: the tray takes its shape, and stands in the middle.</summary>
    public void Lay(GameFieldController field, GameFieldDescription level)
    {
        this.field = field;
        foreach (var generator in level.m_Generators!)
            if (IsShown(generator)) doors.Put("generator", Grid.X(generator.m_Column), Grid.Y(generator.m_Row));
        tray.Add(new Tray((row, column) => !field.GetCellView(row, column)!.IsHole));
        var (right, up) = field.AlignGameField();
        var shift = new Vector2(right, -up) * Grid.Pitch;
        Board.Position = new Vector2(Left, Top) + shift;
        tray.Add(new Node("light", -shift.X, -shift.Y)).Add(new EveningLight());
    }

    /// <summary>That chips come in at the top needs no sign: only what comes out in the midst of the board, or lets out something else.</summary>
    bool IsShown(GeneratorDescription generator) => field!.GetCellView(generator.m_Row + 1, generator.m_Column) is { IsHole: false }
        || (generator.m_StepElements ?? []).Any(step => step.m_DropElements?.Any(drop => drop.m_ElementType != ElementType.Color6) == true);

    public Vector2 Place(CellView cell) => Grid.Of(cell);

    /// <summary>All of a cell, on the canvas.</summary>
    public SKRect Box(CellView cell) => Box(cell.Row, cell.Column);

    public SKRect Box(int row, int column)
    {
        var middle = Board.ToWorld(new(Grid.X(column), Grid.Y(row)));
        return SKRect.Create(middle.X - Grid.Pitch / 2, middle.Y - Grid.Pitch / 2, Grid.Pitch, Grid.Pitch);
    }

    /// <summary>The cell at a point of the canvas; null where the tray is not.</summary>
    public CellView? CellAt(Vector2 at)
    {
        var (row, column) = Grid.At(Board.ToLocal(at));
        return field?.GetCellView(row, column) is { IsHole: false } cell ? cell : null;
    }

    /// <summary>The upper edge of a cell, out of which a generator lets things.</summary>
    public (Node Board, float Y) Gate(CellView cell) => (Board, Place(cell).Y - Grid.Pitch / 2);

    public Node Create(BoardView view, Look look)
    {
        var picture = LayerOf(view).Add(new Node(view.GetType().Name));
        if (view is GameElementSandView) picture.Add(new Sand(heap, look.Kind == (int)SandType.Generative));
        else picture.Add(new PiecedPicture()).Show(looks.Of(view, look));
        if (Span(view) is var (first, second))
        {
            var way = Place(second) - Place(first);
            picture.Position = way / 2;
            if (view is ChainView) picture.Turn = MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);
        }
        return picture;
    }

    public void Change(Node picture, BoardView view, Look look) => picture.Get<PiecedPicture>()?.Show(looks.Of(view, look));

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

/// <summary>The low sun from the upper left lies over the board and all around it.</summary>
sealed class EveningLight : Component, IDrawn, IPainted
{
    static readonly SKColor rose = new(0xF0, 0x6A, 0x9A);

    readonly SKPaint paint = new()
    {
        Shader = SKShader.CreateRadialGradient(new(-60, 60), 820, [rose.WithAlpha(87), rose.WithAlpha(0)], SKShaderTileMode.Clamp),
        BlendMode = SKBlendMode.Screen,
    };

    public void Draw(Painter painter) => painter.Paint(this);

    public void Paint(SKCanvas canvas, float alpha) => canvas.DrawRect(-880, -760, 1640, 1640, paint);

    protected override void OnDestroyed() => paint.Dispose();
}
