using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>One of the pictures that make up a thing on the board, and its place from the middle of the thing.</summary>
public readonly record struct Piece(string Picture, float X = 0, float Y = 0)
{
    public static implicit operator Piece(string picture) => new(picture);
}

/// <summary>A thing on the board, put together from pieces. They lie over one another in their order.</summary>
public sealed class PiecedPicture : Component, IDrawn
{
    Piece[] pieces = [];
    Picture?[] found = [];

    /// <summary>Where it comes out of a generator: above this height of the board nothing of it is seen.</summary>
    public (Node Board, float Y)? Gate { get; set; }

    public void Show(params Piece[] pieces) => (this.pieces, found) = (pieces, new Picture?[pieces.Length]);

    /// <summary>From now on this one lies behind all others.</summary>
    public void PutBehind(Piece piece) => Show([piece, .. pieces]);

    public void Draw(Painter painter)
    {
        var place = painter.Place;
        for (int i = 0; i < pieces.Length; i++)
        {
            var (name, x, y) = pieces[i];
            var picture = found[i] ??= painter.Pictures[name];
            painter.Place = Matrix3x2.CreateTranslation(x, y) * place;
            if (Gate is var (board, height)) PutBelow(painter, picture, board.ToWorld(new(0, height)).Y);
            else painter.Put(picture);
        }
    }

    /// <summary>Only the part that has come out already.</summary>
    void PutBelow(Painter painter, Picture picture, float gate)
    {
        float hidden = (gate - painter.Place.M32) / painter.Place.M22;
        var whole = SKRect.Create(picture.Offset[0], picture.Offset[1], picture.Rect[2] / picture.Scale, picture.Rect[3] / picture.Scale);
        float top = Math.Max(whole.Top, hidden + picture.Pivot[1]);
        if (top >= whole.Bottom) return;
        var part = new SKRect(whole.Left, top, whole.Right, whole.Bottom);
        var target = part;
        target.Offset(-picture.Pivot[0], -picture.Pivot[1]);
        painter.Slice(picture, part, target);
    }
}
