/*
 * Keeps the player's boosters as numbers in two tables of the profile, one for those that are
 * spent and one for those that are learned. Both stores share a base that turns a kind into its
 * number and sends each change through one setter, which limits the count and marks the profile as
 * changed. The laboratories hand finished units back through a callback into that setter, and they
 * advance only while the store's update is called.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Boosters that are spent. Their numbers stand in profiles, so retired kinds keep theirs.</summary>
public enum BonusType
{
    /// <summary>
    /// A kind's number is its place in this list: ScoreX2Step2 is 16 because sixteen names precede
    /// it. A new kind belongs at the end, since one put in between would shift the counts already
    /// saved.
    /// </summary>
    __OBSOLETE_LevelUpMetal, __OBSOLETE_LevelUpMushroom, __OBSOLETE_LevelUpStone, __OBSOLETE_LevelUpWater,
    __OBSOLETE_GenesisMetal, __OBSOLETE_GenesisMushroom, __OBSOLETE_GenesisStone, __OBSOLETE_GenesisWater,
    __OBSOLETE_CollectionMetal, __OBSOLETE_CollectionMushroom, __OBSOLETE_CollectionStone, __OBSOLETE_CollectionWater,
    __OBSOLETE_CollectionMetalTop, __OBSOLETE_CollectionMushroomTop, __OBSOLETE_CollectionStoneTop, __OBSOLETE_CollectionWaterTop,
    ScoreX2Step2, ScoreX3Step3, ScoreX5Step3, __OBSOLETE_LevelByStep,
    __OBSOLETE_BombCollect, __OBSOLETE_RemoveElement, __OBSOLETE_RemoveBomb, RemoveCloud,
    __OBSOLETE_RemoveGround, __OBSOLETE_RemoveLock, __OBSOLETE_RemoveChain, RemoveAllObstacles,
    __OBSOLETE_StepPlus5, __OBSOLETE_StepPlus3, StepPlus1, __OBSOLETE_Dynamite, BombCross, LevelUpAll,
}

/// <summary>Boosters that are learned once and stay, up to a highest level.</summary>
public enum PassiveBonusType
{
    StepPlus, ScoreMultiply, LessGrounds, TimePlus, Mining, NegativeElementsScore, Glow6X,
    __OBSOLETE_LevelUp2, __OBSOLETE_ComboStepBonus, __OBSOLETE_LessLocks, __OBSOLETE_LessClouds, __OBSOLETE_LessChains, __OBSOLETE_LessBombs,
    __OBSOLETE_TopCombo2Metal, __OBSOLETE_TopCombo2Water, __OBSOLETE_TopCombo2Stone, __OBSOLETE_TopCombo2Mushroom,
}

public sealed class Bonuses(GameState owner) : BonusStore<BonusType>(owner, "bonuses", most: int.MaxValue, laboratories: 2, postfix: "");

/// <summary>
/// The postfix keeps its laboratory 0 apart from laboratory 0 of the other store, whose profile
/// keys would otherwise be the same.
/// </summary>
public sealed class PassiveBonuses(GameState owner)
    : BonusStore<PassiveBonusType>(owner, "bonuses-passive", MAX_LEVEL, laboratories: 1, postfix: "_passive")
{
    public const int MAX_LEVEL = 3;
}

/// <summary>How many the player has of each kind, and the laboratories that make more. It lists the kinds that the profile knows.</summary>
public abstract class BonusStore<TKind> : IEnumerable<KeyValuePair<TKind, int>> where TKind : struct, Enum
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

    public IEnumerator<KeyValuePair<TKind, int>> GetEnumerator()
    {
        // A kind whose count has fallen to 0 is still listed, because the setter stores the 0 and
        // does not remove the entry.
        foreach (var (kind, count) in counts)
            if (kind is int number && count is int own) yield return new(Unsafe.BitCast<int, TKind>(number), own);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Each frame.</summary>
    public void Update(bool isHeld)
    {
        foreach (var laboratory in Craftings) laboratory.Update(isHeld);
    }

    void Credit(int kind, int count) => Set(kind, counts.Get(kind, 0) + count);

    void Set(int kind, int count)
    {
        // A learned booster at level 3 that is credited one more stays at 3.
        counts[kind] = Math.Clamp(count, 0, most);
        owner.MarkAsDirty();
    }

    /// <summary>
    /// The cast needs an enum that is as large as an int; one declared over byte would throw here.
    /// </summary>
    static int Number(TKind kind) => Unsafe.BitCast<TKind, int>(kind);
}
