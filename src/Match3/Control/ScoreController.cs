namespace SparkVale.MatchGame;

/// <summary>What the level has earned so far.</summary>
public sealed class ScoreController(GameControllerBase game)
{
    public int Points { get; private set; }

    public void Add(int points)
    {
        if (game.State != GameState.Inited) Points += points;
    }
}
