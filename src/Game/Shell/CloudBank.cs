using System.Numerics;
using SparkVale.Engine;

namespace SparkVale.Game.Shell;

/// <summary>The clouds that cover the screen from both sides.</summary>
public static class CloudBank
{
    const int Columns = 3, Rows = 5;
    const float Middle = 640, Nearest = 90, Top = -70, Size = 2.1f;

    static readonly Vector2 apart = new(290, 185);
    static readonly string[] pictures = ["cloud-1", "cloud-2", "cloud-3"];

    /// <summary>Any number gives one of the pictures, and neighbouring numbers different ones.</summary>
    public static string Picture(int number) => pictures[number % pictures.Length];

    /// <summary>Lower clouds lie before higher ones, so that each shows its sunny top. Both halves are listed from the outermost cloud on.</summary>
    public static (Node[] Left, Node[] Right) Heap(Node on)
    {
        Node[] left = new Node[Columns * Rows], right = new Node[Columns * Rows];
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
            {
                float aside = Nearest + (Columns - 1 - column) * apart.X, shift = row % 2 * 130 - 60, y = Top + row * apart.Y;
                left[column * Rows + row] = on.Put(Picture(row + column), Middle - aside + shift, y + column % 2 * 56, Size).Node;
                right[column * Rows + row] = on.Put(Picture(2 * row + column + 1), Middle + aside + shift, y + (column + 1) % 2 * 56, Size).Node;
            }
        return (left, right);
    }
}
