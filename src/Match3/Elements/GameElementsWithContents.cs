using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

// Elements that hold another one, and know from their record what it is.

public sealed class BoxModel(ElementDescription description) : GameElementBase(ElementType.Box)
{
    public BoxLevels Level { get; private set; } = description.m_BoxLevel;
    public override string StatisticKey => GenerateKey(Level);

    /// <summary>Its last level has been hit.</summary>
    public bool IsKilled { get; private set; }

    public void DowngradeBoxLevel()
    {
        if (Level > BoxLevels.Level1) Level--;
        else IsKilled = true;
    }

    public override ElementDescription GetDescription() => description;
}

public sealed class IceModel(IceLevels level) : GameElementBase(ElementType.Ice)
{
    public IceLevels Level { get; private set; } = level;
    public override string StatisticKey => GenerateKey(Level);

    /// <summary>The colour of what is frozen: it still matches.</summary>
    public Color ControlColor { get; set; }

    public override Color GetColorForMatch() => ControlColor;

    public void DropDownLevel() => Level = Level > IceLevels.Kill ? Level - 1 : Level;
}

public sealed class GameElementSand(ElementDescription description) : GameElementBase(ElementType.Sand)
{
    public SandType Type => description.m_sandType;
    public override ElementDescription GetDescription() => description;
}

public sealed class GameElementSecretsBox(ElementDescription description) : GameElementBase(ElementType.SecretsBox)
{
    public Color BoxColor => description.m_containerColour;
    public override string StatisticKey => GenerateKey(ElementType.SecretsBox, BoxColor);
    public override Color GetColorForMatch() => BoxColor;
    public override ElementDescription GetDescription() => description;
}

/// <summary>One of the four cells of a gift. The top left one holds its things.</summary>
public sealed class GameElementGift(ElementDescription description) : GameElementBase(ElementType.Gift)
{
    readonly List<Color> colors = [.. description.m_giftDescription!.Colors!];

    public ElementDescription Description => description;
    public GiftDescription Gift => description.m_giftDescription!;

    /// <summary>The colours that no match has taken off yet.</summary>
    public IReadOnlyList<Color> Colors => colors;

    public bool IsMainCell => Gift.TopLeftCell is { } main && (main.Row, main.Column) == (description.m_Row, description.m_Column);

    public void DeleteColor(Color color) => colors.Remove(color);
    public override ElementDescription GetDescription() => description;
}
