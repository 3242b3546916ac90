namespace SparkVale.MatchGame;

/// <summary>The dust that the level has earned so far.</summary>
public sealed class ScoreController(GameControllerBase game)
{
    public int Points { get; private set; }

    /// <summary>The old amount and the new one.</summary>
    public event Action<int, int>? OnUpdatePoints;

    public void Add(int points)
    {
        if (points == 0 || !game.TutorialController.IsCalculatePoints) return;
        OnUpdatePoints?.Invoke(Points, Points + points);
        Points += points;
    }
}
