using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Knows which cells are covered with sand, so that it looks like one heap of any shape.</summary>
sealed class SandHeap : Component, ILayout
{
    readonly Node ice;
    readonly List<Sand> sands = [];
    readonly bool[] isSand = new bool[GameFieldController.Rows * GameFieldController.Columns];

    public void Add(Sand sand) => sands.Add(sand);
    public void Remove(Sand sand) => sands.Remove(sand);

    /// <summary>By row and column.</summary>
    public Func<int, int, bool> IsSand { get; }

    /// <param name="ice">Sand under it falls with it, and so keeps apart.</param>
    public SandHeap(Node ice)
    {
        this.ice = ice;
        IsSand = (row, column) => isSand[row * GameFieldController.Columns + column];
    }

    public void OnLayout()
    {
        const float Whole = 0.95f; // what runs away leaves a gap at once
        Array.Clear(isSand);
        foreach (var sand in sands)
            if (sand.IsAwake && sand.Node.Presence > Whole && sand.Cell is var (row, column) && Grid.Has(row, column))
                isSand[row * GameFieldController.Columns + column] = true;
        for (int i = 0; i < ice.Children.Count; i++)
            if (ice.Children[i] is { IsActive: true } cover && Grid.At(cover.Position) is var (row, column) && Grid.Has(row, column))
                isSand[row * GameFieldController.Columns + column] = false;
    }
}

/// <summary>
/// The sand on one cell: a quarter of each joint at its corners, and a dune on them.
/// It can grow and slump alone, while its neighbours keep their shape.
/// </summary>
sealed class Sand(SandHeap heap, bool isSource) : Component, IDrawn
{
    const float Half = Grid.Pitch / 2;

    /// <summary>By the cells around them, see <see cref="Tray"/>.</summary>
    static readonly string[] joints = [.. Enumerable.Range(0, 16).Select(around => $"sand-melted-{around:00}")];

    /// <summary>Where it belongs, whatever moves it.</summary>
    public (int Row, int Column) Cell => Grid.At((Node.Parent ?? Node).Position);

    protected override void OnCreated() => heap.Add(this);
    protected override void OnDestroyed() => heap.Remove(this);

    public void Draw(Painter painter)
    {
        var place = painter.Place;
        var (row, column) = Cell;
        bool isAtHome = Vector2.Distance(heap.Node.ToWorld((Node.Parent ?? Node).Position), Node.World.Translation) < 1;
        for (int corner = 0; corner < 4; corner++)
        {
            // Corners of the cell: 0 lower left, 1 lower right, 2 upper left, 3 upper right; each lies among four quarters.
            int right = corner & 1, up = corner >> 1;
            int around = Tray.Around(heap.IsSand, row + up, column + right) | Own(right, up);
            var joint = painter.Pictures[joints[around]];
            painter.Place = Matrix3x2.CreateTranslation(right == 1 ? Half : -Half, up == 1 ? -Half : Half) * place;
            for (int quarter = 0; quarter < 4; quarter++)
                if ((isAtHome ? Owner(around, quarter) : 1 << quarter) == Own(right, up)) PutQuarter(painter, joint, quarter);
        }
        painter.Place = place;
        painter.Put("sand");
        if (isSource) painter.Put("sand-face");
    }

    /// <summary>The bit of this cell among the four around its corner.</summary>
    static int Own(int right, int up) => 1 << ((up == 1 ? 2 : 0) + (right == 1 ? 0 : 1));

    /// <summary>
    /// Sand also reaches into empty quarters, as shadow and as filled corners: the first cell around the corner draws them, once it is at home.
    /// </summary>
    static int Owner(int around, int quarter) => (around >> quarter & 1) == 1 ? 1 << quarter : around & -around;

    static void PutQuarter(Painter painter, Picture joint, int quarter)
    {
        float x = quarter % 2 == 0 ? 0 : Half, y = quarter < 2 ? 0 : Half;
        painter.Slice(joint, SKRect.Create(x, y, Half, Half), SKRect.Create(x - Half, y - Half, Half, Half));
    }
}
