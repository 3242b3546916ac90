namespace SparkVale.Game.Shell;

/// <summary>How the player comes to the town and leaves it: from above, through the clouds.</summary>
public interface ITownFlight
{
    /// <summary>Up to where all of the town is seen.</summary>
    void Rise(float seconds);

    /// <summary>Down to what the player should look at first.</summary>
    void Land(float seconds);
}
