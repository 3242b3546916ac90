namespace SparkVale.Game.Player;

/// <summary>Short messages that the device shows while the game is put aside; on a desktop, while its window is minimised.</summary>
public interface INotifications
{
    /// <summary>Whether the device shows any.</summary>
    bool IsAllowed { get; }

    /// <summary>An earlier one with the same number is replaced.</summary>
    /// <param name="isLoud">With sound, vibration and light, as the device has them.</param>
    void Show(int id, TimeSpan delay, string title, string message, bool isLoud);

    /// <summary>Takes back one that has not been shown yet.</summary>
    void Cancel(int id);

    /// <summary>Takes back all that have been shown.</summary>
    void ClearShown();
}

/// <summary>Nobody is called to the game at their desk.</summary>
public sealed class NoNotifications : INotifications
{
    public bool IsAllowed => false;
    public void Show(int id, TimeSpan delay, string title, string message, bool isLoud) { }
    public void Cancel(int id) { }
    public void ClearShown() { }
}
