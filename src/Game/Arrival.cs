namespace SparkVale.Game;

/// <summary>How the player has come to the town.</summary>
public enum Arrival
{
    /// <summary>Through the clouds: at the start, home from a visit, or with another profile.</summary>
    Synchronized,

    FromLevel,

    /// <summary>They were there all the time, and the window was minimised or the computer slept: for a minute, or for days.</summary>
    Reopened,
}
