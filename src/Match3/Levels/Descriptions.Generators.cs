using System.Text.Json.Serialization;

namespace SparkVale.MatchGame;

// The records of a level file's generators and their limits, under the file's own names.

public sealed record GeneratorDescription
{
    public int m_Column, m_Row;
    public GeneratorStepElementDescription[]? m_StepElements;
}

/// <summary>What a generator drops from a turn on.</summary>
public sealed record GeneratorStepElementDescription
{
    public int m_Turn;
    public GeneratorDropElementDescription[]? m_DropElements;

    /// <summary>The two have no record in common, so either may be changed.</summary>
    public GeneratorStepElementDescription Copy() => this with
    {
        m_DropElements = [.. (m_DropElements ?? []).Select(drop => drop with
        {
            ContainerDescription = drop.ContainerDescription is { } container ? container with { } : null,
        })],
    };
}

public sealed record GeneratorDropElementDescription
{
    public int m_Weight;
    public ElementType m_ElementType;
    public Color m_ElementColor;
    public SuperElementType m_ElementSuperType;
    public BoxLevels m_ElementBoxLevel;
    public ChipMovesLevels m_chipLevel;
    public StoneLevels m_stoneLevel;
    public FLowerGrade m_flowerLevel;
    /// <summary>Bounds of the period: it drops at every second, third ... step only. Both 0: at any step.</summary>
    public int MinDropSteps, MaxDropSteps;
    /// <summary>The step at which it drops for certain.</summary>
    public int ForceOrderId;
    public GeneratorContainerElementDescription? ContainerDescription;

    /// <summary>Else it does not matter what it says.</summary>
    [JsonIgnore] public bool CanCome => m_Weight > 0 || ForceOrderId > 0;

    /// <summary>The element as it comes into a cell, in its secrets box if it has one.</summary>
    public ElementDescription Describe(int row, int column)
    {
        var element = new ElementDescription
        {
            m_Row = row,
            m_Column = column,
            m_type = m_ElementType,
            m_colour = m_ElementColor,
            m_SuperType = m_ElementSuperType,
            m_BoxLevel = m_ElementBoxLevel,
            m_levelChipMoves = m_chipLevel,
            m_stoneLevel = m_stoneLevel,
            m_flowerLevel = m_flowerLevel,
        };
        return ContainerDescription is { ContainerType: ElementType.SecretsBox } box
            ? element with { m_type = ElementType.SecretsBox, m_storedType = m_ElementType, m_containerColour = box.ContainerColor } : element;
    }
}

public sealed record GeneratorContainerElementDescription
{
    public ElementType ContainerType;
    public Color ContainerColor;
}

/// <summary>Limits that all generators share from a turn on.</summary>
public sealed record GlobalGeneratorSlotSettings
{
    public int m_turnToApply;
    public GlobalGeneratorSlotSettingsElement[]? m_DropElements;
}

public sealed record GlobalGeneratorSlotSettingsElement
{
    /// <summary>The most on the board at once, 1 unless the file says otherwise; -1 for any number, 0 for none at all.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)] public int m_Max = 1;
    /// <summary>The most that the generators drop in the whole level; -1 for any number, 0 for none at all.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)] public int m_GameMaxDrop = -1;
    public ElementType m_type;
    public Color m_colour;
    public SuperElementType m_SuperType;
    public BoxLevels m_Box;
    public ChipMovesLevels m_chipMovesLevel;
}
