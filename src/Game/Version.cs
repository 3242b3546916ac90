namespace SparkVale.Game;

/// <summary>Which build this is.</summary>
public static class Version
{
    /// <summary>The server names its newest build for each of these.</summary>
    public enum Store { apple, amazon, google }

    public const Store store = Store.google;

    /// <summary>Compared with the server's number: a higher one there asks for an update.</summary>
    public const int version = 1;

    public const string BundleVersion = "1";

    /// <summary>As the player reads it. A trial lasts only as long as this stays the same.</summary>
    public static string Application { get; } = typeof(Version).Assembly.GetName().Version!.ToString(3);
}
