using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

/// <summary>
/// An element falls cell by cell, and only the last of them is a landing: then it is squashed, and each one above a little later, so
/// that a column closes like a caterpillar.
/// </summary>
sealed class Landings
{
    /// <summary>Falls that end within this time of one another come down together.</summary>
    const double Together = 0.03;

    readonly Motions motions;
    readonly Action land;
    readonly Dictionary<BoardView, int> fallen = [];
    readonly List<(BoardView View, Node Thing, int Column, int Cells)> reached = [];
    readonly Dictionary<int, (double Time, int Count)> columns = [];

    public Landings(Motions motions) => (this.motions, land) = (motions, Land);

    /// <summary>Another cell down.</summary>
    public void Fall(BoardView view) => fallen[view] = fallen.GetValueOrDefault(view) + 1;

    /// <summary>One cell is done; the rules may let it fall on at once, as soon as all that fall with it are there.</summary>
    public void Reach(BoardView view, Node thing, CellView cell)
    {
        if (reached.Count == 0) motions.After(0.001f, land);
        reached.Add((view, thing, cell.Column, fallen.GetValueOrDefault(view)));
    }

    void Land()
    {
        var rules = motions.Book.Rules;
        foreach (var (view, thing, column, cells) in reached)
        {
            if (fallen.GetValueOrDefault(view) != cells) continue; // it falls on
            fallen.Remove(view);
            var (time, count) = columns.GetValueOrDefault(column);
            count = motions.Now - time < Together ? count + 1 : 0;
            columns[column] = (motions.Now, count);
            float power = Math.Min(1, rules.LandPower[0] + rules.LandPower[1] * cells);
            motions.Play("MoveLocalEffect-AfterFall", [thing], rules.LandStart + rules.LandEach * count, power: power);
        }
        reached.Clear();
    }
}
