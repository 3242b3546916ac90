using SparkVale.Foundation;
using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>One of the things that a generator may drop.</summary>
public sealed class GeneratorSlotSettingsElement(GeneratorDropElementDescription drop)
{
    int period;

    public GeneratorDropElementDescription Drop => drop;

    /// <summary>What limits it at present; null for nothing.</summary>
    public GlobalGeneratorSlotSettingsElement? Limit { get; set; }

    /// <summary>There are enough of it.</summary>
    public bool IsMaxCount { get; set; }

    /// <summary>The text under which the drops are counted and limited; empty for what no limit can name.</summary>
    public string Key => field ??= drop.m_ElementType switch
    {
        ElementType.Color6 or ElementType.ChipMoves or ElementType.Flower => GenerateKey(drop.m_ElementType, drop.m_ElementColor),
        ElementType.Super => GenerateKey(drop.m_ElementSuperType),
        ElementType.MultilevelStone => GenerateKey(drop.m_stoneLevel),
        ElementType.Box => GenerateKey(drop.m_ElementBoxLevel),
        ElementType.Stone or ElementType.Balloon or ElementType.Weight or ElementType.Lamp or ElementType.CrystalBall or ElementType.Bear
            or ElementType.SandBank => GenerateKey(drop.m_ElementType),
        _ => MissKey(),
    };

    static string MissKey()
    {
        // No fault: a generator may drop what no limit can name.
        Log.Error("Can't init this key!! Check Generator slot settings for actual version");
        return "";
    }

    bool HasPeriod => drop.MinDropSteps != 0 || drop.MaxDropSteps != 0;

    public void InitPeriod(RandomSource random)
    {
        if (HasPeriod) period = random.Next(Math.Min(drop.MinDropSteps, drop.MaxDropSteps), Math.Max(drop.MinDropSteps, drop.MaxDropSteps) + 1);
    }

    /// <summary>How likely it is at this step of the fall, counted from 1. A period of -1 is every step, one of 0 none.</summary>
    public int Weight(int step) => IsMaxCount || HasPeriod && period != -1 && (period == 0 || step % period != 0) ? 0 : drop.m_Weight;
}

/// <summary>What a generator drops from a turn on.</summary>
public sealed class GeneratorSlotSettings(GeneratorStepElementDescription description)
{
    public int TurnToApply => description.m_Turn;

    /// <summary>The limits in which its elements have looked up their own.</summary>
    public GlobalGeneratorSlotSettings? Limits { get; set; }

    public GeneratorSlotSettingsElement[] DropElements { get; } =
        [.. (description.m_DropElements ?? []).Where(drop => drop.CanCome).Select(drop => new GeneratorSlotSettingsElement(drop))];

    public bool HasPeriods { get; } = Array.Exists(description.m_DropElements ?? [], drop => drop.MinDropSteps != 0 || drop.MaxDropSteps != 0);

    /// <summary>Null when nothing may drop at this step.</summary>
    public GeneratorSlotSettingsElement? GetWeightedRandomObjectType(int step, RandomSource random)
    {
        long sum = 0;
        foreach (var element in DropElements)
        {
            if (element.Drop.ForceOrderId == step) return element;
            sum += element.Weight(step);
        }
        if (sum == 0) return null;
        long draw = random.Next(sum);
        foreach (var element in DropElements)
            if ((draw -= element.Weight(step)) < 0) return element;
        return null;
    }
}
