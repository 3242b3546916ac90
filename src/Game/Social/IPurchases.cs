namespace SparkVale.Game.Social;

/// <summary>The shop in which coins are bought for money.</summary>
public interface IPurchases
{
    bool IsAvailable(string product);

    /// <summary>As the player reads it.</summary>
    string GetFormattedPrice(string product);

    /// <summary>Answers exactly once, also when the purchase cannot begin.</summary>
    /// <param name="done">Whether it has been paid for.</param>
    void Buy(string product, Action<bool> done);
}

public sealed class NoPurchases : IPurchases
{
    public bool IsAvailable(string product) => false;
    public string GetFormattedPrice(string product) => "---";
    public void Buy(string product, Action<bool> done) => done(false);
}
