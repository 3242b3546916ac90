using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>One goal of a level: so many of something. It counts twice: hits for the rules, arrivals for the eye.</summary>
public sealed class TargetBase(TargetDescription description)
{
    public enum Type
    {
        None = 0, Balloon = 1, Box = 2, Carpet = 3, Color6 = 4, Stone = 5, Unicorn = 6, Weight = 7, LightStar = 8, Diamond = 9,
        Sand = 10, CrystalBall = 11, PearlBank = 12, Bear = 13, MultilevelStone = 14, Flower = 15, Gift = 16,
    }

    public event Action? OnUpdateCount, OnTargetComplete;

    public Type TargetType => description.m_type;
    public Color Color => description.m_color;

    /// <summary>The statistic key of what it counts. What has layers counts with the last of them.</summary>
    public string Key { get; } = description.m_type switch
    {
        Type.Color6 => GenerateKey(ElementType.Color6, description.m_color),
        Type.Box => GenerateKey(BoxLevels.Level1),
        Type.Carpet => GenerateKey(CarpetLevels.Level1),
        Type.MultilevelStone => GenerateKey(StoneLevels.Level1),
        var type => type.ToString(),
    };

    /// <summary>How many the level asks for.</summary>
    public int Quantity => description.m_quantity;

    /// <summary>How many it takes besides: sand that has grown.</summary>
    public int Penalty { get; private set; }

    public int Required => Quantity + Penalty;

    public int CountLogic { get; private set; }

    /// <summary>Never read by a rule.</summary>
    public int CountView { get; private set; }

    /// <summary>Reached as far as the rules know; the last of it may still be flying.</summary>
    public bool IsLogicComplete => CountLogic >= Required;

    /// <summary>Reached for everybody to see.</summary>
    public bool IsComplete => CountView >= Required;

    /// <summary>All hits have arrived.</summary>
    public bool IsViewUpdated => CountView >= Math.Min(CountLogic, Required);

    public void UpdateLogicTargetState() => CountLogic++;

    public void UpdateViewTargetBase()
    {
        if (IsViewUpdated) return;
        CountView++;
        (IsComplete ? OnTargetComplete : OnUpdateCount)?.Invoke();
    }

    /// <summary>It takes one more, unless it is reached.</summary>
    public void UpdatePenaltyTargetState()
    {
        if (IsLogicComplete || Required == int.MaxValue) return;
        Penalty++;
        OnUpdateCount?.Invoke();
    }

    public void ForceComplete()
    {
        Penalty = 0;
        CountLogic = CountView = Quantity;
        OnTargetComplete?.Invoke();
    }
}
