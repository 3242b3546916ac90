/*
 * Keeps the table from a scene's name to the function that sets it up on a stand and returns the
 * view to draw. The static constructor fills the table once, after the field initializer has
 * created it. The board scenes lay chips from rows of letters, 76 apart, and start motions on
 * chosen ones.
 */
using SparkVale.Engine;

namespace SparkVale.Strips;

/// <summary>Short scenes that show motions in their use: each puts things on the stage, plays, and says what to look at.</summary>
static partial class Scenes
{
    public static readonly Dictionary<string, Func<Stand, View>> All = [];

    static Scenes()
    {
        Board();
        Pieces();
        Windows();
        Town();
        Levels();
    }

    static void Board()
    {
        All["swap-match"] = stand =>
        {
            var board = new Chips(stand, "BGKYW", "GYRBK", "WRBRG", "YKRWB");
            var (red, blue) = (board[2, 1], board[2, 2]);
            red.ToFront();
            stand.Play("SwapEffect.m_startMoveSettings", 0.05f, new[] { red, blue }, new Vector2(2 * 76, 1.5f * 76));
            stand.Play("SwapEffect", 0.1f, red, blue).OnEnd(() =>
            {
                (red.Position, blue.Position) = (blue.Position, red.Position);
                // The board still gives blue for [2, 2] after the exchange, so red is named
                // directly. Its delay is zero and its two neighbours wait one ripple.
                Node[] match = [board[1, 2], red, board[3, 2]];
                for (int i = 0; i < 3; i++) stand.Play("DestroyObjectEffect", stand.Motions.Book.Rules.Ripple * Math.Abs(i - 1), match[i]);
            });
            return new(152, 98, 300, 306, 0, 0.92f, 24, 6, 0.78f);
        };
        All["create-super"] = stand =>
        {
            var board = new Chips(stand, "GBYWKG", "YKRBWG", "WRRRRB", "KGYWBY");
            var super = stand.Show(stand.Put("big-lightning-across", 2 * 76, 2 * 76), 0.05f);
            // The four chips go in as one role and the super chip as another, shown at the same
            // 0.05.
            stand.Play("CreateSuperChip", 0.05f, new[] { board[1, 2], board[2, 2], board[3, 2], board[4, 2] }, super);
            return new(190, 114, 470, 306, 0.12f, 0.56f, 12, 4, 0.72f);
        };
    }
}

/// <summary>A piece of board: letters B G R Y K W for chips, rows from above.</summary>
sealed class Chips
{
    readonly Node[,] chips;

    public Chips(Stand stand, params string[] rows)
    {
        // The first row sets the width: a longer later row throws, a shorter one leaves nulls.
        chips = new Node[rows[0].Length, rows.Length];
        for (int r = 0; r < rows.Length; r++)
            for (int c = 0; c < rows[r].Length; c++)
            {
                stand.Put((r + c) % 2 == 0 ? "cell-dark" : "cell-light", c * 76, r * 76, "cells");
                string colour = rows[r][c] switch { 'B' => "blue", 'G' => "green", 'R' => "red", 'Y' => "yellow", 'K' => "black", _ => "white" };
                chips[c, r] = stand.Put(colour + "_0", c * 76, r * 76);
            }
    }

    /// <summary>
    /// Column comes first: [2, 1] is the third letter of the second row.
    /// </summary>
    public Node this[int column, int row] => chips[column, row];
}
