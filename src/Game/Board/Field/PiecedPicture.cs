using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>One of the pictures that make up a thing on the board, and its place from the middle of the thing.</summary>
public readonly record struct Piece(string Picture, float X = 0, float Y = 0, float Size = 1)
{
    public static implicit operator Piece(string picture) => new(picture);
}

/// <summary>A height of the board above which nothing of a picture is seen, or below which, if it is a floor.</summary>
public readonly record struct Gate(Node Board, float Y, bool IsFloor);

/// <summary>A thing on the board, put together from pieces. They lie over one another in their order.</summary>
public sealed class PiecedPicture : Component, IDrawn
{
    Piece[] pieces = [];
    Picture?[] found = [];
    bool isSurrounded;

    /// <summary>Set while it passes a generator or a portal; see <see cref="Gates"/>.</summary>
    public Gate? Gate { get; set; }

    public void Show(params Piece[] pieces)
    {
        this.pieces = pieces;
        found = new Picture?[pieces.Length];
        isSurrounded = false;
    }

    /// <summary>Adds a piece behind all others, and one in front of them.</summary>
    public void Surround(Piece behind, Piece before)
    {
        Show([behind, .. pieces, before]);
        isSurrounded = true;
    }

    /// <summary>Takes those two away again.</summary>
    public void Bare()
    {
        if (isSurrounded) Show(pieces[1..^1]);
    }

    public PiecedPicture Copy() => new() { pieces = pieces, found = found };

    public void Draw(Painter painter)
    {
        var place = painter.Place;
        for (int i = 0; i < pieces.Length; i++)
        {
            var (name, x, y, size) = pieces[i];
            var picture = found[i] ??= painter.Pictures[name];
            painter.Place = new Matrix3x2(size, 0, 0, size, x, y) * place;
            if (Gate is { } gate) PutCut(painter, picture, gate);
            else painter.Put(picture);
        }
    }

    static void PutCut(Painter painter, Picture picture, Gate gate)
    {
        float cut = (gate.Board.ToWorld(new(0, gate.Y)).Y - painter.Place.M32) / painter.Place.M22 + picture.Pivot[1];
        var part = SKRect.Create(picture.Offset[0], picture.Offset[1], picture.Rect[2] / picture.Scale, picture.Rect[3] / picture.Scale);
        if (gate.IsFloor) part.Bottom = Math.Min(part.Bottom, cut);
        else part.Top = Math.Max(part.Top, cut);
        if (part.Top >= part.Bottom) return;
        var target = part;
        target.Offset(-picture.Pivot[0], -picture.Pivot[1]);
        painter.Slice(picture, part, target);
    }
}
