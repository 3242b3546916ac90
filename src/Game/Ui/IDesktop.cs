namespace SparkVale.Game.Ui;

/// <summary>The player's desktop, on which the game has a window. There is none where nobody looks, as in tests.</summary>
public interface IDesktop
{
    bool IsFullScreen { get; set; }

    /// <summary>As if the player had closed the window.</summary>
    void Quit();
}
