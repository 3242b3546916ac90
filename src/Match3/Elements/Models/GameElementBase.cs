using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>What an element is, and what the rules may do with it. How it takes a hit is for its view to decide.</summary>
public abstract class GameElementBase(ElementType type, Color color = Color.None)
{
    readonly ElementAnswers answers = ElementAnswers.Of(type);
    protected Color color = color;

    public ElementType GetElementType() => type;

    /// <summary>The colour that matches; <see cref="Color.None"/> never does.</summary>
    public Color GetColorForMatch() => color;

    /// <summary>The text under which the board counts it as it is now.</summary>
    public virtual string StatisticKey => GenerateKey(type);

    /// <summary>Whether a hit removes the element.</summary>
    public virtual bool TryKill() => answers.Has(ElementTraits.Dies);

    public virtual bool CanDropDown => answers.Has(ElementTraits.DropsDown);
    public bool CanSelectable => answers.Has(ElementTraits.Selectable);
    public virtual bool CanShuffled => answers.Has(ElementTraits.Shuffled);
    public bool CanUseInTeleport => answers.Has(ElementTraits.EntersPortal);

    /// <summary>Whether it can rise, against the way things fall.</summary>
    public bool CanMoveDown => answers.Has(ElementTraits.Rises);

    /// <summary>Whether it can pass a portal backwards.</summary>
    public bool CanUseOutTeleport => answers.Has(ElementTraits.EntersExit);

    /// <summary>Whether the carpet below is hit even when the element survives.</summary>
    public bool CanDestroyElementUnder => answers.Has(ElementTraits.LetsHitsThrough);

    /// <summary>Whether its neighbours feel it when a match removes it.</summary>
    public virtual bool CanTouchOthers => answers.Has(ElementTraits.TouchesOthers);

    public bool CanBeTouched => answers.Has(ElementTraits.Touchable);
    public bool IsHammerDestroy => answers.Has(ElementTraits.TakesHammer);
    public virtual bool CanFlySunToElement => answers.Has(ElementTraits.TakesSun);
    public virtual bool CanStarFallOnThisElement => answers.Has(ElementTraits.TakesStar);
    public bool CanBeUsePossibleMatch => ElementAnswers.FitsPossibleMatch(type);

    /// <summary>Whether this element may be dragged onto the other one; not the same the other way round.</summary>
    public bool CanSwapWith(GameElementBase other) => answers.SwapsWith(other.GetElementType());

    public bool CanSwapWithViaBonus(GameElementBase other) => answers.SwapsWithViaBonus(other.GetElementType());
}
