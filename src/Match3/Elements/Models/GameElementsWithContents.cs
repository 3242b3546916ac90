/*
 * Keeps the state of elements that have something inside or under them, and the rules for what may
 * be hidden there. The views ask these models for their level, key and description, and change
 * boxes and ice through the methods here. The hidden element itself is not held here: box views
 * pass Description to the factory when they open, while ice and sand views hold it themselves.
 */
using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

// Elements that hold another one.

public sealed class BoxModel(ElementDescription description) : GameElementBase(ElementType.Box)
{
    /// <summary><see cref="BoxLevels.None"/> when it is open.</summary>
    public BoxLevels Level { get; private set; } = description.m_BoxLevel;

    /// <summary>Lets it fall. No rule sets this, so boxes stay in place.</summary>
    public bool AllowMovement { get; set; }

    public override bool CanDropDown => AllowMovement;
    /// <summary>
    /// Built from the current Level, so the key changes with each level; read it before a downgrade
    /// to get the key of the old level.
    /// </summary>
    public override string StatisticKey => GenerateKey(Level);
    public ElementDescription Description => description;

    public void DowngradeBoxLevel() => ChangeBoxLevel(-1);
    public void UpgradeBoxLevel() => ChangeBoxLevel(1);
    /// <summary>
    /// The clamp keeps Level between 0 and Level3, so a downgrade at 0 or an upgrade at Level3
    /// changes nothing.
    /// </summary>
    public void ChangeBoxLevel(int by) => Level = (BoxLevels)Math.Clamp((int)Level + by, 0, (int)BoxLevels.Level3);
}

/// <summary>What is frozen still matches.</summary>
public sealed class IceModel(IceLevels level, Color controlColor) : GameElementBase(ElementType.Ice, controlColor)
{
    public IceLevels Level { get; private set; } = level;

    public override string StatisticKey => GenerateKey(Level);

    public void DropDownLevel()
    {
        // Stops at Kill, the level at which the view lets the frozen element go.
        if (Level > IceLevels.Kill) Level--;
    }
}

public sealed class GameElementSand(SandType type) : GameElementBase(ElementType.Sand)
{
    public SandType Type => type;

    /// <summary>
    /// A list of what is allowed: a new element type cannot lie under sand until it is named here.
    /// </summary>
    public static bool CanHideInSand(ElementType kind) => kind is ElementType.Empty or ElementType.Color6 or ElementType.Super
        or ElementType.StarBonus or ElementType.RandomColor or ElementType.Bear or ElementType.RandomColorAndBear or ElementType.ChipMoves
        or ElementType.Flower;
}

public sealed class GameElementSecretsBox(ElementDescription description) : GameElementBase(ElementType.SecretsBox, description.m_containerColour)
{
    public Color BoxColor => color;
    public override string StatisticKey => GenerateKey(ElementType.SecretsBox, BoxColor);
    public ElementDescription Description => description;

    /// <summary>
    /// The opposite of the sand rule, a list of what is barred: a new element type can be hidden
    /// unless it is added here.
    /// </summary>
    public static bool CanHideElement(ElementType kind) => kind is not (ElementType.Empty or ElementType.Balloon or ElementType.Box
        or ElementType.Ice or ElementType.Sand or ElementType.Gun or ElementType.Bee or ElementType.Gift or ElementType.SecretsBox
        or ElementType.Crowd);
}

/// <summary>One of the four cells of a gift. The top left one holds its things.</summary>
public sealed class GameElementGift(ElementDescription description) : GameElementBase(ElementType.Gift)
{
    public override string StatisticKey => GenerateKey(ElementType.Gift, description.m_colour);
    public ElementDescription Description => description;
    public GiftDescription Gift => description.m_giftDescription!;
    /// <summary>
    /// Compares row and column by value. With the top left cell at 3:4, the element described at
    /// 3:4 is the main one and that at 3:5 is not.
    /// </summary>
    public bool IsMainCell => (Gift.TopLeftCell!.Row, Gift.TopLeftCell.Column) == (description.m_Row, description.m_Column);
}
