/*
 * Keeps the counters of elements that change with hits: levels, grades, pearls and charges. The
 * views call one change method per step and then read the new value to decide whether the element
 * stays, goes or fires. The limits differ: granite, stone and crowd stop at their lowest level,
 * the lamp starts over, and a diamond throws past its last level. Flower, pearl bank and gun have
 * no limit of their own, so their callers must check.
 */
using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

// Elements that take several hits, or grow with them.

public sealed class GraniteModel() : GameElementBase(ElementType.Granite)
{
    public GraniteLevels Level { get; private set; } = GraniteLevels.Level2;
    public override string StatisticKey => GenerateKey(Level);

    public void DropDownGraniteLevel()
    {
        if (Level > GraniteLevels.Level_Kill) Level--;
    }
}

public sealed class GameElementDiamond() : GameElementBase(ElementType.Diamond)
{
    /// <summary>
    /// Rises with each cut, while the levels of granite and stone fall.
    /// </summary>
    public DiamondLevels Level { get; private set; } = DiamondLevels.Level1;
    public override string StatisticKey => GenerateKey(Level);

    /// <summary>Cuts it once more; at <see cref="DiamondLevels.Level4"/> it is taken.</summary>
    public void DropDownDiamondLevel() =>
        Level = Level < DiamondLevels.Level4 ? Level + 1 : throw new ArgumentOutOfRangeException(null, "This diamond is taken.");
}

public sealed class GameElementMultilevelStone(StoneLevels level) : GameElementBase(ElementType.MultilevelStone)
{
    public StoneLevels Level { get; private set; } = level;
    public override string StatisticKey => GenerateKey(Level);
    public override bool CanStarFallOnThisElement => Level == StoneLevels.Level1;

    public void DropDownStoneLevel()
    {
        // The floor is Level1, not a kill level, so Level stays the same when a stone at Level1 is
        // hit again.
        if (Level > StoneLevels.Level1) Level--;
    }
}

/// <summary>Goes when all of its crowd have been hit.</summary>
public sealed class GameElementCrowd() : GameElementBase(ElementType.Crowd)
{
    public CrowdLevels Level { get; private set; } = CrowdLevels.Level1;
    /// <summary>
    /// The view counts those still standing by the Level1 key, so it reports the key as destroyed
    /// before it lowers the level.
    /// </summary>
    public override string StatisticKey => GenerateKey(Level);
    public override bool CanTouchOthers => Level == CrowdLevels.Level_Kill;

    public void ChangeCrowdLevel()
    {
        // Called once when one of the crowd is hit, and again when all leave together.
        if (Level > CrowdLevels.Level_Kill) Level--;
    }
}

public sealed class GameElementFlower(Color color, FLowerGrade grade) : GameElementBase(ElementType.Flower, color)
{
    public Color FlowerColor => color;
    public FLowerGrade CurrentGrade { get; private set; } = grade;
    /// <summary>
    /// Made from the colour and not the grade, so opening petals leaves the key unchanged.
    /// </summary>
    public override string StatisticKey => GenerateKey(ElementType.Flower, color);
    public override bool CanTouchOthers => CurrentGrade == FLowerGrade.ThirdGrade;

    /// <summary>
    /// Has no upper bound; the view calls it only below ThirdGrade.
    /// </summary>
    public void UpgradeFlowerPetals() => CurrentGrade++;
}

public sealed class GameElementLamp() : GameElementBase(ElementType.Lamp)
{
    public static LampGrades MinLampGrade => LampGrades.StartGrade;
    public static LampGrades MaxLampGrade => LampGrades.ThirdGrade;

    /// <summary>
    /// A throw of stars goes back to the start through ResetModel; a full lamp that finds nothing
    /// to light gets there through Upgrade.
    /// </summary>
    public LampGrades CurrentGrade { get; private set; } = MinLampGrade;

    /// <summary>After the last grade it begins anew.</summary>
    public void Upgrade() => CurrentGrade = CurrentGrade == MaxLampGrade ? MinLampGrade : CurrentGrade + 1;

    /// <summary>It goes out.</summary>
    public void ResetModel() => CurrentGrade = MinLampGrade;
}

public sealed class GameElementPearlBank(int pearlCount) : GameElementBase(ElementType.PearlBank)
{
    /// <summary>Pearls that no hit has taken yet.</summary>
    public int LogicPearlCount { get; private set; } = pearlCount;

    /// <summary>
    /// Must not be called at zero: the view removes the bank when the count is exactly 0, and a
    /// negative count would miss that.
    /// </summary>
    public void DownGradeLogicCount() => LogicPearlCount--;
}

public sealed class GameElementGun(GunDescription description) : GameElementBase(ElementType.Gun)
{
    /// <summary>
    /// A copy, because Rotate writes to it; the description passed in keeps its direction.
    /// </summary>
    public GunDescription Description { get; } = description with { };
    public int CurrentCharge { get; private set; } = description.ChargeCount;

    /// <summary>
    /// With a ChargeCount of 3 it goes 2, 1, 0; at 0 the view fires and calls UpdateCharge, which
    /// makes it 3 again.
    /// </summary>
    public void ReduceCharge() => CurrentCharge--;
    public void UpdateCharge() => CurrentCharge = Description.ChargeCount;

    /// <summary>
    /// Clockwise runs North, East, South, West; anticlockwise North, West, South, East. Guns that
    /// do not turn keep any direction, even a missing one.
    /// </summary>
    public void Rotate() => Description.Rotate = (Description.Type, Description.Rotate) switch
    {
        (GunType.None or GunType.Static, var same) => same,
        (GunType.RotateClockwise, GunRotate.North) or (GunType.RotateAntiClockwise, GunRotate.South) => GunRotate.East,
        (GunType.RotateClockwise, GunRotate.East) or (GunType.RotateAntiClockwise, GunRotate.West) => GunRotate.South,
        (GunType.RotateClockwise, GunRotate.South) or (GunType.RotateAntiClockwise, GunRotate.North) => GunRotate.West,
        (GunType.RotateClockwise, GunRotate.West) or (GunType.RotateAntiClockwise, GunRotate.East) => GunRotate.North,
        _ => throw new ArgumentOutOfRangeException(null, "A gun that turns needs a direction."),
    };
}
