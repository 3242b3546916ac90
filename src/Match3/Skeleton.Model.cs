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
