using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

/// <summary>
/// An element falls cell by cell, and only the last of them is a landing: then it is squashed, and each one above a little later, so
/// that a column closes like a caterpillar.
/// </summary>
sealed class Landings(Motions motions)
{
    /// <summary>Falls that end within this time of one another come down together.</summary>
    const double Together = 0.03;

    readonly Dictionary<BoardView, int> fallen = [];
    readonly Dictionary<int, (double Time, int Count)> columns = [];

    /// <summary>Another cell down.</summary>
    public void Fall(BoardView view) => fallen[view] = fallen.GetValueOrDefault(view) + 1;

    /// <summary>One cell is done; the rules may let it fall on at once.</summary>
    public void Reach(BoardView view, Node thing, CellView cell)
    {
        int cells = fallen.GetValueOrDefault(view);
        motions.After(0.001f, () =>
        {
            if (fallen.GetValueOrDefault(view) != cells) return;
            fallen.Remove(view);
            var (time, count) = columns.GetValueOrDefault(cell.Column);
            count = motions.Now - time < Together ? count + 1 : 0;
            columns[cell.Column] = (motions.Now, count);
            var rules = motions.Book.Rules;
            float power = Math.Min(1, rules.LandPower[0] + rules.LandPower[1] * cells);
            motions.Play("MoveLocalEffect-AfterFall", [thing], rules.LandStart + rules.LandEach * count, power: power);
        });
    }
}
