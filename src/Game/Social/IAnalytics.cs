using SparkVale.Foundation;

namespace SparkVale.Game.Social;

/// <summary>Tells the makers of the game how it is played.</summary>
public interface IAnalytics
{
    void TagEvent(string categoryName, string subCategoryName, Table attributes);
}

public sealed class NoAnalytics : IAnalytics
{
    public void TagEvent(string categoryName, string subCategoryName, Table attributes) { }
}
