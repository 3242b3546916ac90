namespace SparkVale.Game.Player;

/// <summary>What <see cref="State"/> needs of the screen to put another profile on show.</summary>
public interface ISynchronizer
{
    /// <summary>Covers the town, has the profile on show replaced, and shows the town of the new one. A level is played to its end first.</summary>
    /// <param name="replace">Called behind the clouds, when the old town is saved and gone. It calls back once, whatever it does.</param>
    void ShowSync(Action<Action> replace);

    /// <summary>Tells the player why a profile could not be had.</summary>
    void ShowFault(ServerFault fault);

    /// <summary>Tells the player why the disk refuses the old profile, which therefore stays.</summary>
    void ShowRefusal(Exception refusal);
}
