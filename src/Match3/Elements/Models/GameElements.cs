using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>A chip.</summary>
public sealed class GameElementColor(Color color) : GameElementBase(ElementType.Color6)
{
    public Color Color => color;
    public override string StatisticKey => GenerateKey(ElementType.Color6, color);
    public override Color GetColorForMatch() => color;
    public override ElementDescription GetDescription() => base.GetDescription() with { m_colour = color };
}

/// <summary>Stands for what is missing when something is dragged into an empty cell. Never on the board.</summary>
public sealed class GameElementEmpty : GameElementBase
{
    public static GameElementEmpty Instance { get; } = new();

    GameElementEmpty() : base(ElementType.Empty) { }
}

public sealed class GameElementStone() : GameElementBase(ElementType.Stone);

public sealed class GameElementSandBank() : GameElementBase(ElementType.SandBank);

public class GameElementSuper : GameElementBase
{
    public SuperElementType SuperElementType { get; }

    /// <summary>Whether firing empties the cell.</summary>
    public virtual bool EmptyCellAfterRemove => true;

    public GameElementSuper(SuperElementType type) : base(ElementType.Super) => SuperElementType = type;

    protected GameElementSuper(ElementType type) : base(type) => SuperElementType = SuperElementType.SmallLightning_h;

    public override string StatisticKey => GenerateKey(SuperElementType);

    public override ElementDescription GetDescription() => base.GetDescription() with { m_SuperType = SuperElementType };
}

/// <summary>Survives every hit until its controller unlocks it.</summary>
public abstract class GameElementLocked(ElementType type) : GameElementBase(type)
{
    public bool IsLocked { get; private set; } = true;

    public void Unlock() => IsLocked = false;
    public override bool TryKill() => !IsLocked;
}

public sealed class GameElementBalloon() : GameElementLocked(ElementType.Balloon);

public sealed class GameElementWeight() : GameElementLocked(ElementType.Weight);

public sealed class GameElementBear() : GameElementLocked(ElementType.Bear);

public sealed class GameElementBonusStar() : GameElementLocked(ElementType.StarBonus);

public sealed class GameElementBee(Color color) : GameElementBase(ElementType.Bee)
{
    public Color BeeColor => color;
    public override Color GetColorForMatch() => color;
    public override ElementDescription GetDescription() => base.GetDescription() with { m_colour = color };
}

/// <summary>A chip that brings further turns.</summary>
public sealed class GameElementChipMoves(Color color, ChipMovesLevels level) : GameElementBase(ElementType.ChipMoves)
{
    public Color Color => color;
    public ChipMovesLevels Level => level;
    public override string StatisticKey => GenerateKey(ElementType.ChipMoves, color);
    public override Color GetColorForMatch() => color;

    public static int GetTurnCountByLevel(ChipMovesLevels level) =>
        level is >= ChipMovesLevels.Level1 and <= ChipMovesLevels.Level5 ? (int)level + 1 : throw new ArgumentOutOfRangeException(nameof(level));

    public override ElementDescription GetDescription() => base.GetDescription() with { m_colour = color, m_levelChipMoves = level };
}

/// <summary>Glass until a match beside it fills it with its colour.</summary>
public sealed class GameElementCrystalBall() : GameElementBase(ElementType.CrystalBall)
{
    public CrystalBallType Type { get; private set; } = CrystalBallType.Transparent;
    public Color Color { get; private set; }

    public override bool CanShuffled => IsColored;
    public override bool CanFlySunToElement => IsColored;
    public override bool CanStarFallOnThisElement => IsColored;
    public override Color GetColorForMatch() => Color;
    public override bool TryKill() => IsColored;

    bool IsColored => Type == CrystalBallType.Colored;

    public void SetColoredType(Color color) => (Type, Color) = (CrystalBallType.Colored, color);
}
