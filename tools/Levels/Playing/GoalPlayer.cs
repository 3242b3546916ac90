/*
 * Rates moves by what they do for the goals still open. LookAtBoard first works out what a hit on
 * each cell is worth, and returns a function that adds up these worths for the cells a move
 * matches, blasts or touches from beside. Nearness to a wanted cell only decides between equal
 * sums. The worths belong to the board as it was, so the function must not outlive a change of it.
 * HurriedPlayer and CarefulPlayer choose with the help of this player.
 */
using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>Goes for what the goals ask for, clears the way to it, and keeps near it when nothing else offers.</summary>
sealed class GoalPlayer() : Player("goals")
{
    /// <summary>
    /// Far is both the greatest distance that counts and the base of the final score.
    /// </summary>
    const int Wanted = 12, InTheWay = 3, Reward = 8, Far = 7;

    static readonly (int Up, int Right)[] sides = [(0, 1), (0, -1), (1, 0), (-1, 0)];

    protected override Func<PossibleMove, int> LookAtBoard(GameController game)
    {
        var field = game.GameFieldController;
        var goals = game.TargetController.Targets.Where(goal => !goal.IsLogicComplete).ToList();
        // Read by cell.Index below, so the cells have to be stored in the order of their indices.
        int[] hits = Array.ConvertAll(field.Cells, Hit);
        // Cells that are merely in the way have 3 and stay out.
        var wanted = Array.FindAll(field.Cells, cell => hits[cell.Index] >= Wanted);

        return move =>
        {
            var (matched, color, blasted, reward) = Look(game, move);
            // The enum's number ranks the rewards, so reordering SuperElementType changes the
            // play.
            int value = reward == SuperElementType.None ? 0 : Reward + (int)reward;
            // A swap moves both pieces, and either may be a balloon.
            value += Lift(move.From, move.To) + Lift(move.To, move.From);
            foreach (var cell in matched) value += 1 + hits[cell.Index] + Chip(color);
            foreach (var cell in blasted) value += 1 + hits[cell.Index] + (cell.Element is GameElementColor chip ? Chip(chip.Color) : 0);
            // Distinct, so that a box beside two matched cells counts once.
            foreach (var cell in matched.SelectMany(Neighbours).Distinct())
                if (FeelsMatch(cell, color)) value += hits[cell.Index];
            // The distance is at most 7, so one point of value outweighs it: 21 at distance 7
            // gives 161, 20 at distance 0 gives 160. A move that matches nothing has distance 0,
            // as Min needs an element.
            return value * (Far + 1) - matched.Select(Distance).DefaultIfEmpty(0).Min();
        };

        // A row up earns 36, a row down costs as much, and a move sideways gives 0.
        static int Lift(CellView from, CellView to) => from.Element is GameElementBalloon ? 3 * Wanted * (to.Row - from.Row) : 0;

        int Chip(Color color) => goals.Exists(goal => goal.TargetType == TargetBase.Type.Color6 && goal.Color == color) ? Wanted : 0;

        // Without the colours of chips: those move.
        int Hit(CellView cell)
        {
            // Goals add up: a cell that serves two has 24, and 27 if it is also blocked. The last
            // case compares the names of two enums, so renaming a member of one silently loses the
            // goal.
            int value = 0;
            foreach (var goal in goals)
                if (goal.TargetType switch
                {
                    TargetBase.Type.Carpet => cell.CarpetView != null,
                    TargetBase.Type.Weight => IsBelowWeight(cell),
                    TargetBase.Type.LightStar => cell.Element is GameElementLamp || cell.ElementView is { IsHighlighted: true },
                    TargetBase.Type.Bear => HoldsBear(cell),
                    TargetBase.Type.Color6 => false,
                    var type => cell.Element != null && cell.Element.GetElementType().ToString() == type.ToString(),
                }) value += Wanted;
            return cell.Element is { CanSelectable: false } || game.BlockerController.IsCellUnderBlocker(cell) ? value + InTheWay : value;
        }

        bool IsBelowWeight(CellView cell)
        {
            // Climbs until a hole or the edge; a weight beyond a hole does not count.
            for (int row = cell.Row + 1; field.GetCellView(row, cell.Column) is { IsHole: false } above; row++)
                if (above.Element is GameElementWeight) return true;
            return false;
        }

        // A bear may be in view, stored in a box, or at the other end of a chain.
        bool HoldsBear(CellView cell) => cell.ElementView?.Inner is GameElementBearView
            || cell.Element is BoxModel { Description.m_storedType: ElementType.Bear }
                or GameElementSecretsBox { Description.m_storedType: ElementType.Bear }
            || game.BlockerController.GetChain(cell)?.GetAnotherCell(cell).Element is GameElementBear;

        // OfType drops the nulls from beyond the edge.
        IEnumerable<CellView> Neighbours(CellView cell) =>
            sides.Select(side => field.GetCellView(cell.Row + side.Up, cell.Column + side.Right)).OfType<CellView>();

        // Far caps the distance, and is the answer when no cell is wanted.
        int Distance(CellView cell) =>
            wanted.Select(other => Math.Abs(other.Row - cell.Row) + Math.Abs(other.Column - cell.Column)).Append(Far).Min();
    }

    /// <summary>Whether a match beside it does anything to it.</summary>
    static bool FeelsMatch(CellView cell, Color color) => cell.ElementView switch
    {
        BoxView or GameElementStoneView or GameElementMultilevelStoneView or GameElementSandView or GameElementSandBankView => true,
        GameElementLampView or GameElementPearlBankView => true,
        GameElementCrowdView crowd => crowd.IsStanding,
        GameElementCrystalBallView ball => ball.ElementModel.GetColorForMatch() == Color.None,
        GameElementFlowerView or GameElementGunView => cell.ElementView.Look.Color == color,
        GameElementGiftView { IsMainCell: true } gift => gift.Colors.Where((_, thing) => (gift.Look.Kind >> thing & 1) != 0).Contains(color),
        _ => false,
    };
}
