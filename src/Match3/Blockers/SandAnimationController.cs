using static SparkVale.MatchGame.SandAnimationController.AnimationType;

namespace SparkVale.MatchGame;

/// <summary>Chooses how new sand flows into its cell, by the sand that lies around it.</summary>
public static class SandAnimationController
{
    /// <summary>Whither it flows, or which side it fills last; the number says which corners on its way are sand already.</summary>
    public enum AnimationType
    {
        SandUp1, SandUp2, SandUp3, SandUp4, SandUr1, SandUr2, SandUr3, SandUr4, SandUl1, SandUl2, SandUl3, SandUl4,
        SandRight1, SandRight2, SandRight3, SandRight4, SandLeft1, SandLeft2, SandLeft3, SandLeft4,
        SandDown1, SandDown2, SandDown3, SandDown4, SandDl1, SandDl2, SandDl3, SandDl4, SandDr1, SandDr2, SandDr3, SandDr4,
        SandDownFill1, SandDownFill2, SandDownFill3, SandDownFill4, SandLeftFill1, SandLeftFill2, SandLeftFill3, SandLeftFill4,
        SandRightFill1, SandRightFill2, SandRightFill3, SandRightFill4, SandUpFill1, SandUpFill2, SandUpFill3, SandUpFill4,
        SandFullFill, None,
    }

    const int Variants = 4;

    const int Left = 1, Right = 2, Up = 4, Down = 8, UpLeft = 16, UpRight = 32, DownLeft = 64, DownRight = 128, All = 255;

    static readonly (int Side, int Up, int Right)[] around =
    [
        (Left, 0, -1), (Right, 0, 1), (Up, 1, 0), (Down, -1, 0), (UpLeft, 1, -1), (UpRight, 1, 1), (DownLeft, -1, -1), (DownRight, -1, 1),
    ];

    /// <summary>Where sand must lie and where not, and the two corners that choose among the four of a kind. The first that fits counts.</summary>
    static readonly (int With, int Without, AnimationType First, int Corner, int OtherCorner)[] kinds =
    [
        (Left, Up | Down, SandRight1, UpLeft, DownLeft),
        (Right, Up | Down, SandLeft1, DownRight, UpRight),
        (Up, Left | Right, SandDown1, UpRight, UpLeft),
        (Down, Left | Right, SandUp1, DownLeft, DownRight),
        (All, 0, SandFullFill, All, 0),
        (Left | Right | Up | UpLeft | UpRight, Down, SandDownFill1, DownRight, DownLeft),
        (Right | Up | Down | UpRight | DownRight, Left, SandLeftFill1, DownLeft, UpLeft),
        (Left | Up | Down | UpLeft | DownLeft, Right, SandRightFill1, UpRight, DownRight),
        (Left | Right | Down | DownLeft | DownRight, Up, SandUpFill1, UpLeft, UpRight),
        (Left | Down | DownLeft, Right | Up, SandUr1, UpLeft, DownRight),
        (Right | Down | DownRight, Left | Up, SandUl1, DownLeft, UpRight),
        (Right | Up | UpRight, Left | Down, SandDl1, DownRight, UpLeft),
        (Left | Up | UpLeft, Right | Down, SandDr1, UpRight, DownLeft),
    ];

    /// <summary>The ways of the kinds, in their order; what is left fills its cell from all sides.</summary>
    static readonly (int Right, int Up)[] ways =
        [(0, 1), (1, 1), (-1, 1), (1, 0), (-1, 0), (0, -1), (-1, -1), (1, -1), (0, -1), (-1, 0), (1, 0), (0, 1), (0, 0)];

    public static (int Right, int Up) WayOf(AnimationType type) => ways[(int)type / Variants];

    /// <param name="sands">All cells with sand; the new one is not among them yet.</param>
    public static AnimationType GetType(GameControllerBase game, CellView cell, ICollection<CellView> sands)
    {
        int sides = 0;
        foreach (var (side, up, right) in around)
            if (Neighbour(up, right) is { } next && sands.Contains(next)) sides |= side;
        CheckSandFence(Down, Up);
        CheckSandFence(Up, Down);
        CheckSandFence(Right, Left);
        CheckSandFence(Left, Right);
        foreach (var (with, without, first, corner, otherCorner) in kinds)
            if ((sides & with) == with && (sides & without) == 0)
                return first + ((sides & corner) != 0, (sides & otherCorner) != 0) switch
                {
                    (true, false) => 0,
                    (true, true) => 1,
                    (false, true) => 2,
                    _ => 3,
                };
        return None;

        CellView? Neighbour(int up, int right) => game.GameFieldController.GetCellView(cell.Row + up, cell.Column + right);

        // Sand behind a fence does not count when there is some on the open side.
        void CheckSandFence(int side, int opposite)
        {
            if ((sides & side) != 0 && (sides & opposite) != 0 && IsFenced(side) && !IsFenced(opposite)) sides &= ~side;
        }

        bool IsFenced(int side)
        {
            var (_, up, right) = Array.Find(around, around => around.Side == side);
            return game.FenceController.CheckFence(cell, Neighbour(up, right)!);
        }
    }
}
