/*
 * Models of the elements whose state is at most a type, a colour, a level or a lock. Each hands
 * its kind to GameElementBase, which takes the standing answers from ElementAnswers, and overrides
 * only what depends on the single element. A hit asks TryKill, so locked elements and crystal
 * balls change its answer through Unlock and SetColoredType beforehand.
 */
using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>A chip.</summary>
public sealed class GameElementColor(Color color) : GameElementBase(ElementType.Color6, color)
{
    public Color Color => color;
    public override string StatisticKey => GenerateKey(ElementType.Color6, color);
}

/// <summary>Stands for what is missing when something is dragged into an empty cell. Never on the board.</summary>
public sealed class GameElementEmpty : GameElementBase
{
    /// <summary>
    /// Lets CanSwapWith treat an empty cell as one more kind: a chip's set holds Empty, a stone's
    /// does not.
    /// </summary>
    public static GameElementEmpty Instance { get; } = new();

    GameElementEmpty() : base(ElementType.Empty) { }
}

public sealed class GameElementStone() : GameElementBase(ElementType.Stone);

public sealed class GameElementSandBank() : GameElementBase(ElementType.SandBank);

public sealed class GameElementSuper(SuperElementType type) : GameElementBase(ElementType.Super)
{
    public SuperElementType SuperElementType => type;
    public override string StatisticKey => GenerateKey(type);
}

/// <summary>Survives every hit until its controller unlocks it.</summary>
public abstract class GameElementLocked(ElementType type) : GameElementBase(type)
{
    bool isLocked = true;

    public void Lock() => isLocked = true;
    public void Unlock() => isLocked = false;
    /// <summary>
    /// Replaces the answer from the kind's row, so the lock alone decides.
    /// </summary>
    public override bool TryKill() => !isLocked;
}

public sealed class GameElementBalloon() : GameElementLocked(ElementType.Balloon);

public sealed class GameElementWeight() : GameElementLocked(ElementType.Weight);

public sealed class GameElementBear() : GameElementLocked(ElementType.Bear);

public sealed class GameElementBonusStar() : GameElementLocked(ElementType.StarBonus);

public sealed class GameElementBee(Color color) : GameElementBase(ElementType.Bee, color)
{
    public Color BeeColor => color;
}

/// <summary>A chip that brings further turns.</summary>
public sealed class GameElementChipMoves(Color color, ChipMovesLevels level) : GameElementBase(ElementType.ChipMoves, color)
{
    public Color Color => color;
    public ChipMovesLevels Level => level;
    /// <summary>
    /// Leaves out the level, so chips of one colour count together however many turns they bring.
    /// </summary>
    public override string StatisticKey => GenerateKey(ElementType.ChipMoves, color);

    /// <summary>
    /// The level's number plus one: 0 gives 1 turn, 2 gives 3. A number that names no level throws.
    /// </summary>
    public static int GetTurnCountByLevel(ChipMovesLevels level) =>
        Enum.IsDefined(level) ? (int)level + 1 : throw new ArgumentOutOfRangeException(nameof(level));
}

/// <summary>Glass until a match beside it fills it with its colour.</summary>
public sealed class GameElementCrystalBall() : GameElementBase(ElementType.CrystalBall)
{
    public CrystalBallType Type { get; private set; } = CrystalBallType.Transparent;

    /// <summary>
    /// The kind's row says no to this and the next three, so they turn to yes together once the
    /// ball is coloured.
    /// </summary>
    public override bool CanShuffled => IsColored;
    public override bool CanFlySunToElement => IsColored;
    public override bool CanStarFallOnThisElement => IsColored;
    public override bool TryKill() => IsColored;

    bool IsColored => Type == CrystalBallType.Colored;

    /// <summary>
    /// Also sets the inherited field that GetColorForMatch returns; until then it is Color.None, so
    /// clear glass matches nothing.
    /// </summary>
    public void SetColoredType(Color color) => (Type, this.color) = (CrystalBallType.Colored, color);
}
