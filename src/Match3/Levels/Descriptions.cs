using System.Text.Json.Serialization;

namespace SparkVale.MatchGame;

// The records of a level file, under the file's own names. What a file leaves out is zero, false, empty or no list.
// Rows count from the bottom, columns from the left; lists of the whole board go row by row, 12 cells each.

public sealed record GameFieldDescription
{
    public const int Rows = 9, Columns = 12, Cells = Rows * Columns;

    public CellDescription[]? m_Cells;
    public ElementDescription[]? m_Elements;
    public GeneratorDescription[]? m_Generators;
    public GlobalGeneratorSlotSettings[]? m_GlobalGeneratorsSettings;
    public CatcherDescription[]? m_Catchers;
    public ChainDescription[]? m_Chains;
    public FenceDescription[]? m_Fences;
    public LevelSettingsDescription? m_levelSettings;
    public PortalDescription[]? m_Portals;
    public RandomColorDescription[]? m_RandomColors;
    public RandomElementDescription[]? m_RandomElements;
    public TutorialDescription? m_Tutorial;
    public IceDescription[]? m_Ice;

    public static bool IsOnBoard(int row, int column) => (uint)row < Rows && (uint)column < Columns;

    /// <summary>The name of the file it was read from, unless it ships with the game.</summary>
    [JsonIgnore] public string? FileName { get; init; }

    /// <summary>All that any generator may drop at any time.</summary>
    [JsonIgnore]
    public IEnumerable<GeneratorDropElementDescription> Drops =>
        (m_Generators ?? []).SelectMany(generator => generator?.m_StepElements ?? []).SelectMany(step => step?.m_DropElements ?? [])
            .Where(drop => drop is { CanCome: true });
}

public sealed record CellDescription
{
    public int m_row, m_column;
    /// <summary>Read only when the type says neither hole nor fill.</summary>
    public bool m_isHole;
    public CellType m_type;
    public CarpetDescription? m_CarpetDescription;

    [JsonIgnore] public bool IsHole => m_type == CellType.Hole || m_type != CellType.Fill && m_isHole;
    [JsonIgnore] public CarpetLevels Carpet => IsHole ? CarpetLevels.None : m_CarpetDescription?.m_Level ?? CarpetLevels.None;
}

public sealed record CarpetDescription
{
    public CarpetLevels m_Level;
}

/// <summary>An element on the board, in a container, in the bag, or about to be made.</summary>
public sealed record ElementDescription
{
    public int m_Column, m_Row;
    public BoxLevels m_BoxLevel;
    public ElementType m_type;
    /// <summary>What a box, sand or a secrets box holds.</summary>
    public ElementType m_storedType;
    public Color m_colour;
    public SuperElementType m_SuperType;
    public SandType m_sandType;
    public GunDescription? m_gunDescription;
    public int m_pearlCount;
    public ChipMovesLevels m_levelChipMoves;
    public StoneLevels m_stoneLevel;
    public FLowerGrade m_flowerLevel;
    public GiftDescription? m_giftDescription;
    public Color m_containerColour;

    /// <summary>No element is made of it, wherever it says it stands. Ice has a list of its own, and kinds of a later version are unknown.</summary>
    [JsonIgnore]
    public bool IsNothing => this is { m_type: ElementType.Empty or ElementType.Ice }
        or { m_type: ElementType.Box, m_BoxLevel: BoxLevels.None } or { m_type: ElementType.SecretsBox, m_containerColour: Color.None }
        || m_type > ElementType.Empty && !Enum.IsDefined(m_type);

    /// <summary>Puts an element into a container's record, which keeps its own kind, place and levels.</summary>
    public static void SetElementToContainer(ElementDescription element, ElementDescription container)
    {
        container.m_storedType = element.m_type;
        container.m_SuperType = element.m_SuperType;
        container.m_colour = element.m_colour;
        container.m_gunDescription = element.m_gunDescription;
        container.m_stoneLevel = element.m_stoneLevel;
        container.m_levelChipMoves = element.m_levelChipMoves;
        container.m_pearlCount = element.m_pearlCount;
        container.m_flowerLevel = element.m_flowerLevel;
    }
}

public sealed record GunDescription
{
    public GunType Type;
    public GunRotate Rotate;
    /// <summary>The colour whose match beside the gun charges it.</summary>
    public Color TouchColor;
    /// <summary>Hits for one shot.</summary>
    public int ChargeCount;
}

public sealed record GiftDescription
{
    public Color[]? Colors;
    public GiftCellDescription? TopLeftCell, TopRightCell, BottomRightCell, BottomLeftCell;
}

public sealed record GiftCellDescription
{
    public int Row, Column;
}

public sealed record CatcherDescription
{
    public int m_Column, m_Row;
    public bool m_HasTopCatcher, m_HasBottomCatcher;
}

/// <summary>Ties two cells together.</summary>
public sealed record ChainDescription
{
    public ChainLevels m_Level;
    public int m_FirstElementRow, m_FirstElementColumn, m_SecondElementRow, m_SecondElementColumn;
}

/// <summary>Stands between two neighbouring cells.</summary>
public sealed record FenceDescription
{
    public FenceType m_Type;
    public int m_FirstElementRow, m_FirstElementColumn, m_SecondElementRow, m_SecondElementColumn;
}

public sealed record IceDescription
{
    public IceLevels m_Level;
    public int m_row, m_column;
}

public sealed record PortalDescription
{
    public int m_EntryRow, m_EntryColumn, m_ExitRow, m_ExitColumn;
}

public sealed record RandomColorDescription
{
    public Color m_color;
    public int m_weight;
}

/// <summary>How many of an element are in the bag for random elements.</summary>
public sealed record RandomElementDescription
{
    public ElementDescription? Description;
    public int Quantity;
}

public sealed record LevelSettingsDescription
{
    public LevelType m_Type;
    public int m_Turns;
    /// <summary>The move at which the starting boosters come.</summary>
    public int _introBonuses;
    /// <summary>How many light stars a lamp throws.</summary>
    public int m_LightStarsCount;
    /// <summary>The most bears that cells with a chip or a bear may bring.</summary>
    public int m_BearCount;
    public TargetDescription[]? m_targets;
    /// <summary>Which of the ten amounts of energy a bonus star costs.</summary>
    public int m_IndexOfTier;
    public Match3StartingBonusType m_MostEffectiveIntroBonus;
    public bool m_IsPlaceStarNearTarget;
}

public sealed record TargetDescription
{
    public int m_quantity;
    public TargetBase.Type m_type;
    public Color m_color;

    /// <summary>No goal is made of it.</summary>
    [JsonIgnore] public bool IsNothing => m_type is TargetBase.Type.None or TargetBase.Type.Unicorn;
}
