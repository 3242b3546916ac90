using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Quests;

/// <summary>An edge of a piece is straight at the jigsaw's border. Elsewhere it has an ear, or the notch for its neighbour's ear.</summary>
public enum JigsawEdge { Hollow = -1, Side = 0, Bungle = 1 }

/// <summary>The edges of a piece, clockwise.</summary>
[Flags]
public enum JigsawEdges { None = 0, Top = 1, Right = 2, Bottom = 4, Left = 8, All = 15 }

/// <summary>The shape and place of one cell of a jigsaw. Row 0 is the lowest, column 0 the one on the right.</summary>
/// <param name="Cell">Without its ears, in points from the upper left of the jigsaw.</param>
public readonly record struct JigsawShape(SKRect Cell, JigsawEdge Top, JigsawEdge Right, JigsawEdge Bottom, JigsawEdge Left)
{
    /// <summary>Points by which an ear stands out, in a cell that is large enough.</summary>
    const float EarWidth = 19;

    /// <summary>An ear of height 1, along its edge and away from it: the start, then two control points and an end for each curve.</summary>
    static readonly Vector2[] ear =
    [
        new(-0.42f, 0),
        new(-0.26f, 0.06f), new(-0.3f, 0.22f), new(-0.4f, 0.38f),
        new(-0.62f, 0.74f), new(-0.34f, 1), new(0, 1),
        new(0.34f, 1), new(0.62f, 0.74f), new(0.4f, 0.38f),
        new(0.3f, 0.22f), new(0.26f, 0.06f), new(0.42f, 0),
    ];

    /// <summary>A quest decides its piece's upper and right edges; the other two follow from its neighbours.</summary>
    public static JigsawShape Of(Puzzle puzzle, int row, int column, SKSize size)
    {
        var (width, height) = (size.Width / puzzle.Columns, size.Height / puzzle.Rows);
        return new(SKRect.Create((puzzle.Columns - 1 - column) * width, (puzzle.Rows - 1 - row) * height, width, height),
            Top: Edge(row < puzzle.Rows - 1, Piece(row, column).Top),
            Right: Edge(column > 0, Piece(row, column).Right),
            Bottom: Edge(row > 0, !Piece(row - 1, column).Top),
            Left: Edge(column < puzzle.Columns - 1, !Piece(row, column + 1).Right));

        JigsawCell Piece(int row, int column) => puzzle.GetQuest(column, row)?.Piece ?? default;
        static JigsawEdge Edge(bool hasNeighbour, bool sticksOut) =>
            !hasNeighbour ? JigsawEdge.Side : sticksOut ? JigsawEdge.Bungle : JigsawEdge.Hollow;
    }

    /// <summary>
    /// Where a found piece stands out: at the jigsaw's border, and towards cells whose piece is missing. Along the upper border only the
    /// corners do.
    /// </summary>
    public static JigsawEdges FreeEdges(Puzzle puzzle, List<PuzzleQuest> found, int row, int column)
    {
        bool isBetween = column > 0 && column < puzzle.Columns - 1;
        return ((row == puzzle.Rows - 1 ? !isBetween : Lacks(row + 1, column)) ? JigsawEdges.Top : 0)
            | (Lacks(row, column - 1) ? JigsawEdges.Right : 0)
            | (Lacks(row - 1, column) ? JigsawEdges.Bottom : 0)
            | (Lacks(row, column + 1) ? JigsawEdges.Left : 0);

        bool Lacks(int row, int column) => puzzle.GetQuest(column, row) is not { } quest || !found.Contains(quest);
    }

    /// <summary>Around the middle of the cell.</summary>
    public SKPath Outline(JigsawEdges edges = JigsawEdges.All)
    {
        float x = Cell.Width / 2, y = Cell.Height / 2, size = Math.Min(EarWidth, Math.Min(x, y) / 2);
        ReadOnlySpan<Vector2> corners = [new(-x, -y), new(x, -y), new(x, y), new(-x, y), new(-x, -y)];
        using var path = new SKPathBuilder();
        path.MoveTo(corners[0].ToPoint());
        foreach (var (i, edge) in new[] { Top, Right, Bottom, Left }.Index())
        {
            if (!edges.HasFlag((JigsawEdges)(1 << i)))
            {
                path.MoveTo(corners[i + 1].ToPoint());
                continue;
            }
            var (middle, along) = ((corners[i] + corners[i + 1]) / 2, Vector2.Normalize(corners[i + 1] - corners[i]) * size);
            var away = new Vector2(along.Y, -along.X) * (int)edge;
            if (edge != JigsawEdge.Side)
            {
                path.LineTo(At(0));
                for (int curve = 1; curve < ear.Length; curve += 3) path.CubicTo(At(curve), At(curve + 1), At(curve + 2));
            }
            path.LineTo(corners[i + 1].ToPoint());

            SKPoint At(int point) => (middle + along * ear[point].X + away * ear[point].Y).ToPoint();
        }
        if (edges == JigsawEdges.All) path.Close();
        return path.Detach();
    }
}
