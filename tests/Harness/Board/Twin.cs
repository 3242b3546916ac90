using SparkVale.Adapters;
using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>
/// The level that is played on the screen once more, where everything is answered at once. What is done to one is done to the other,
/// and after each move both must stand alike.
/// </summary>
sealed class Twin
{
    const int ManyHammers = 1000;

    readonly GameController seen, unseen;

    public Twin(GameController seen, GameFieldDescription level, BonusSettings[] boosters)
    {
        this.seen = seen;
        var owner = new Unseen { BombBonusCount = ManyHammers, Knows = seen.Player.HasLearnt };
        unseen = new(seen.MatchParams, level, new InstantStage(), owner, owner, seen.Seed);
        unseen.IntroductoryBonusesController.SetBonuses(boosters);
        unseen.Open();
    }

    public void Do(Action<GameController> action) => action(unseen);

    /// <summary>The cell in the same place.</summary>
    public CellView this[CellView cell] => unseen.GameFieldController.GetCellView(cell.Row, cell.Column)!;

    public void Compare()
    {
        bool isSame = Playthrough.Fingerprint(seen) == Playthrough.Fingerprint(unseen);
        if (isSame && seen.Random.Next(int.MaxValue) == unseen.Random.Next(int.MaxValue)) return;
        var differing = seen.GameFieldController.Cells
            .Where(cell => cell.Element?.ToString() != this[cell].Element?.ToString() || cell.ElementView?.Look != this[cell].ElementView?.Look);
        static string Standing(GameController game) => $"{game.CurrentTurn} moves, {game.ScoreController.Points} points, {game.State}";
        throw new InvalidOperationException($"After move {seen.CurrentTurn} of level {seen.MatchParams.LevelPath}, seed {seen.Seed}, " +
            $"the board on the screen is not the one that is answered at once: {string.Join(", ", differing)}; " +
            $"{Standing(seen)} against {Standing(unseen)}");
    }
}
