namespace SparkVale.MatchGame;

// The layers of the blockers that are no elements. One without a level is gone.

public sealed class CarpetModel(CarpetLevels level)
{
    public CarpetLevels Level { get; private set; } = level;

    public void DowngradeCarpetLevel() => ChangeCarpetLevel(-1);
    public void UpgradeCarpetLevel() => ChangeCarpetLevel(1);
    public void ChangeCarpetLevel(int by) => Level = (CarpetLevels)Math.Clamp((int)Level + by, 0, (int)CarpetLevels.Level3);
}

public sealed class ChainModel(ChainLevels level)
{
    public ChainLevels Level { get; private set; } = level;

    public void DowngradeChainLevel() => ChangeChainLevel(-1);
    public void UpgradeChainLevel() => ChangeChainLevel(1);

    /// <summary>A change that would lead beyond the third level is ignored.</summary>
    public void ChangeChainLevel(int by)
    {
        if (Level + by <= ChainLevels.Level3) Level = (ChainLevels)Math.Max(0, (int)Level + by);
    }
}
