#pragma warning disable CS9113 // Each class moves into a file of its own when it is written, and this file goes with the last one.
namespace SparkVale.MatchGame;

public sealed class PossibleMatchController(GameControllerBase game)
{
    public bool HasPossibleMatches() => true;
}

public sealed class GeneratorController(GameControllerBase game);
public sealed class PortalsController(GameControllerBase game);

public sealed class RandomColorsController(GameControllerBase game)
{
    /// <summary>What a random colour, a colour or a bear, or a random element turns out to be, in the same place.</summary>
    public ElementDescription Resolve(ElementDescription description) => description;
}

public sealed class RandomElementController(GameControllerBase game);

public sealed class TargetController(GameControllerBase game)
{
    /// <summary>A hit that counts for the goals with this key. The only count that rules read.</summary>
    public void UpdateLogicStateTargets(string key) { }

    /// <summary>The same hit has arrived at its counter. For the eye only.</summary>
    public void UpdateViewStateTargets(string key) { }

    /// <summary>The goals with this key ask for one more.</summary>
    public void UpdatePenaltyTargetState(string key) { }

    /// <summary>The first goal with this key that the rules have not seen reached.</summary>
    public TargetBase? FindOpenTarget(string key) => null;
}

public sealed class StarBonusController(GameControllerBase game)
{
    public void AddReward(int points) { }
    public void CalculateReward(CellView cell, VisualState? state) { }
}

public sealed class Matcher(GameControllerBase game)
{
    /// <summary>The largest match on the board, the lowest and leftmost of equals.</summary>
    public MatchResult? FindMatch() => null;

    /// <summary>The match through one of two cells, the first one's before the second's.</summary>
    public MatchResult? FindMatch(CellView first, CellView second) => null;
}
