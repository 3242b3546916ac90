namespace SparkVale.Game;

/// <summary>How the player has come to the town.</summary>
public enum Arrival
{
    /// <summary>Through the clouds: at the start, home from a visit, or with another profile.</summary>
    Synchronized,

    FromLevel,
}
