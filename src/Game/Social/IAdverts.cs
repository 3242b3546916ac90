namespace SparkVale.Game.Social;

public enum AdvertResult { Failed, Skipped, Finished }

/// <summary>Short films for which the player gets something.</summary>
public interface IAdverts
{
    bool IsSupported => true;
    bool IsReady { get; }

    /// <param name="done">Only its first call counts, however late it comes.</param>
    void Show(Action<AdvertResult> done);
}

public sealed class NoAdverts : IAdverts
{
    public bool IsSupported => false;
    public bool IsReady => false;
    public void Show(Action<AdvertResult> done) => done(AdvertResult.Failed);
}
