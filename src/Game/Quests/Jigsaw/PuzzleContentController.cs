using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.TownMap;

namespace SparkVale.Quests;

/// <summary>The jigsaw, from its node's origin down and to the right: found pieces show the player's own town, the others an outline.</summary>
public sealed class PuzzleContentController(SKSize size) : Component
{
    /// <summary>Rows and columns come from a file that may be replaced.</summary>
    const int MostCells = 108;

    /// <summary>Seconds after which the last piece is pressed in: the window stands by then.</summary>
    const float LastPieceDelay = 0.35f;

    const float CrossSize = 1.4f, CrossRoom = 30, CrossTime = 0.3f;

    static readonly SKColor red = new(0xF0, 0x30, 0x3C);

    public SKSize Size => size;

    /// <summary>Null until the town has been drawn, and while the jigsaw is out of sight.</summary>
    public SKImage? Screenshot { get; private set; }

    /// <summary>Lays the jigsaw out anew.</summary>
    /// <param name="found">The quests whose pieces are shown, in the order in which they were won.</param>
    public void Show(Puzzle puzzle, List<PuzzleQuest> found)
    {
        Node.Clear();
        var (outlines, pieces) = (Node.Add(new Node("outlines")), Node.Add(new Node("pieces")));
        int cells = puzzle.Columns > 0 ? (int)Math.Clamp((long)puzzle.Rows * puzzle.Columns, 0, MostCells) : 0;
        Node? last = null;
        for (int cell = 0; cell < cells; cell++)
        {
            var (row, column) = Math.DivRem(cell, puzzle.Columns);
            var shape = JigsawShape.Of(puzzle, row, column, size);
            Add(outlines, new(this, shape, isFound: false, JigsawEdges.None));
            if (puzzle.GetQuest(column, row) is not { } quest || !found.Contains(quest)) continue;
            var piece = Add(pieces, new(this, shape, isFound: true, JigsawShape.FreeEdges(puzzle, found, row, column)));
            if (quest == found[^1]) last = piece;
        }
        if (last == null) return;
        last.ToFront();
        last.Alpha = 0;
        Tween.Delay(LastPieceDelay, () =>
        {
            last.Alpha = 1;
            Motions.Play("Jigsaw.Piece", [last]);
        }).RealTime.Start(last);
    }

    /// <summary>Draws a cross over a cell of the town, when the last piece is in.</summary>
    public void Mark(Vector2 cell)
    {
        var at = ScreenshotTaker.Instance.PlaceOf(cell, size);
        var cross = Node.Put("sign/close", Math.Clamp(at.X, CrossRoom, size.Width - CrossRoom), Math.Clamp(at.Y, CrossRoom, size.Height - CrossRoom));
        (cross.Tint, cross.Node.Scale) = (red, default);
        Tween.Scale(cross.Node, CrossTime, 2 * LastPieceDelay).To(CrossSize, CrossSize).Ease(EaseType.easeOutBack).RealTime.Start();
    }

    static Node Add(Node layer, PuzzlePiece piece) =>
        layer.Add(new Node("cell", piece.Shape.Cell.MidX, piece.Shape.Cell.MidY)).Add(piece).Node;

    protected override void OnEnabled() => ScreenshotTaker.Instance.SetCapture(Keep, size);
    protected override void OnDisabled() => Keep(null);

    void Keep(SKImage? picture)
    {
        Screenshot?.Dispose();
        Screenshot = IsAwake ? picture : null;
        if (!IsAwake) picture?.Dispose();
    }
}
