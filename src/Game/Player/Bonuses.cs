using System.Runtime.CompilerServices;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Boosters that are spent. Their numbers stand in profiles; those of retired kinds stay free.</summary>
public enum BonusType
{
    ScoreX2Step2 = 16, ScoreX3Step3 = 17, ScoreX5Step3 = 18, RemoveCloud = 23, RemoveAllObstacles = 27,
    StepPlus1 = 30, BombCross = 32, LevelUpAll = 33,
}

/// <summary>Boosters that are learned once and stay, up to a highest level.</summary>
public enum PassiveBonusType { StepPlus, ScoreMultiply, LessGrounds, TimePlus, Mining, NegativeElementsScore, Glow6X }

public sealed class Bonuses(GameState owner) : BonusStore<BonusType>(owner, "bonuses", most: int.MaxValue, laboratories: 2, postfix: "");

public sealed class PassiveBonuses(GameState owner)
    : BonusStore<PassiveBonusType>(owner, "bonuses-passive", MAX_LEVEL, laboratories: 1, postfix: "_passive")
{
    public const int MAX_LEVEL = 3;
}

/// <summary>How many the player has of each kind, and the laboratories that make more.</summary>
public abstract class BonusStore<TKind> where TKind : struct, Enum
{
    readonly GameState owner;
    readonly Table counts;
    readonly int most;

    /// <summary>By the instance of their building.</summary>
    public IReadOnlyList<BonusesCrafting> Craftings { get; }

    protected BonusStore(GameState owner, string key, int most, int laboratories, string postfix)
    {
        (this.owner, this.most) = (owner, most);
        counts = owner.Keep(key);
        Craftings = [.. Enumerable.Range(0, laboratories).Select(number => new BonusesCrafting(owner, number, postfix, Credit))];
    }

    public int this[TKind kind]
    {
        get => counts.Get(Number(kind), 0);
        set => Set(Number(kind), value);
    }

    /// <summary>Each frame.</summary>
    public void Update(bool isHeld)
    {
        foreach (var laboratory in Craftings) laboratory.Update(isHeld);
    }

    void Credit(int kind, int count) => Set(kind, counts.Get(kind, 0) + count);

    void Set(int kind, int count)
    {
        counts[kind] = Math.Clamp(count, 0, most);
        owner.MarkAsDirty();
    }

    static int Number(TKind kind) => Unsafe.BitCast<TKind, int>(kind);
}
