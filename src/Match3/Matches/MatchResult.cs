namespace SparkVale.MatchGame;

/// <param name="MatchedCells">The middle first.</param>
/// <param name="SuperSellReward">The super chip that the match earns.</param>
public sealed record MatchResult(CellView[] MatchedCells, SuperElementType SuperSellReward);
