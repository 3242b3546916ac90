namespace SparkVale.Game.Social;

public enum AdvertResult { Failed, Skipped, Finished }

/// <summary>Whatever the platform advertises, and for which the player gets something.</summary>
public interface IAdverts
{
    bool IsSupported => true;

    /// <summary>Once in each run. A service that needs no start leaves it out.</summary>
    /// <param name="isTest">The service's own flag for trying it out.</param>
    void Initialize(string id, bool isTest) { }

    bool IsReady(string id);

    /// <param name="done">Only its first call counts, however late it comes.</param>
    void Show(string id, Action<AdvertResult> done);
}

public sealed class NoAdverts : IAdverts
{
    public bool IsSupported => false;
    public bool IsReady(string id) => false;
    public void Show(string id, Action<AdvertResult> done) => done(AdvertResult.Failed);
}
