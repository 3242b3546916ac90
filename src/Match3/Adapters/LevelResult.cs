namespace SparkVale.Adapters;

/// <summary>How a level ended. Stored under these names.</summary>
public sealed class LevelResult
{
    public string LevelId = "";

    /// <summary>1 for a win, else 0.</summary>
    public int Result;

    public int GameCurrencyCount;
    public int StarCount;
}
