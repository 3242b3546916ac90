namespace SparkVale.Game.Social;

public enum AdvertResult { Failed, Skipped, Finished }

/// <summary>Short films for which the player gets something.</summary>
public interface IAdverts
{
    bool IsReady { get; }

    /// <summary>Answers exactly once.</summary>
    void Show(Action<AdvertResult> done);
}

public sealed class NoAdverts : IAdverts
{
    public bool IsReady => false;
    public void Show(Action<AdvertResult> done) => done(AdvertResult.Failed);
}
