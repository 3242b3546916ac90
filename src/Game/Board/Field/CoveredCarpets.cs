using System.Numerics;
using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Draws a turned-up corner of a carpet over whatever fills its cell, so that no carpet is hidden.</summary>
sealed class CoveredCarpets : Component, IDrawn, ILayout
{
    static readonly string[] corners = ["carpet-covered-1", "carpet-covered-1", "carpet-covered-2", "carpet-covered-3"];

    readonly Dictionary<Node, int> carpets = [];
    readonly List<Node> covers = [];

    /// <summary>How much of each cell is hidden, by row and column.</summary>
    readonly float[,] hidden = new float[GameFieldController.Rows, GameFieldController.Columns];

    /// <summary>Told of every picture on the board, when it comes and when it changes.</summary>
    public void Note(Node picture, BoardView view, Look look)
    {
        if (view is CarpetView) carpets[picture] = look.Level;
        else if (FillsCell(view) && !covers.Contains(picture)) covers.Add(picture);
    }

    /// <summary>Stones are round enough to leave the hem in sight.</summary>
    static bool FillsCell(BoardView view) =>
        view is BoxView or GameElementGraniteView or GameElementSandView or GameElementIceView or GameElementGunView;

    public void OnLayout()
    {
        covers.RemoveAll(static cover => !cover.IsAlive);
        Array.Clear(hidden);
        foreach (var cover in covers)
        {
            var (row, column) = Grid.At(cover.Parent!.Position);
            if (cover.IsActiveInScene && Grid.Has(row, column)) hidden[row, column] = Math.Max(hidden[row, column], cover.Presence);
        }
    }

    public void Draw(Painter painter)
    {
        var (place, alpha) = (painter.Place, painter.Alpha);
        foreach (var (carpet, level) in carpets)
        {
            if (!carpet.IsAlive) continue;
            var at = carpet.Parent!.Position;
            var (row, column) = Grid.At(at);
            (painter.Place, painter.Alpha) = (Matrix3x2.CreateTranslation(at) * place, alpha * hidden[row, column] * carpet.Presence);
            if (painter.Alpha > 0) painter.Put(corners[level]);
        }
    }
}
