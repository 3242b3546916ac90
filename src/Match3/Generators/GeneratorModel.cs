using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>Lets new elements into its cell.</summary>
public sealed class GeneratorModel
{
    readonly GeneratorSlotSettings[] settings;
    int step;

    public CellView Cell { get; }

    /// <summary>What it drops now.</summary>
    public GeneratorSlotSettings CurrentSettings { get; private set; }

    public GeneratorModel(CellView cell, IEnumerable<GeneratorStepElementDescription> descriptions)
    {
        Cell = cell;
        settings = [.. descriptions.Select(description => new GeneratorSlotSettings(description)).OrderBy(setting => setting.TurnToApply)];
        CurrentSettings = settings[0];
    }

    /// <summary>A new fall begins.</summary>
    public void Restart(RandomSource random)
    {
        step = 0;
        if (!CurrentSettings.HasPeriods) return;
        foreach (var element in CurrentSettings.DropElements) element.InitPeriod(random);
    }

    public GeneratorSlotSettingsElement? TakeNext(RandomSource random) => CurrentSettings.GetWeightedRandomObjectType(++step, random);

    /// <summary>Later settings count from the drop after the first one of their turn.</summary>
    public void UpdateSettings(int turn)
    {
        foreach (var setting in settings)
            if (setting.TurnToApply <= turn && setting.TurnToApply > CurrentSettings.TurnToApply) CurrentSettings = setting;
    }
}
