using SparkVale.Foundation;

namespace SparkVale.Game.Server;

/// <summary>For the makers of the game: puts the built-in configurations on the server. The secret is theirs to give; the game knows none.</summary>
public static class TestZipData
{
    public static IReadOnlyList<string> LoadConfigs { get; } =
    [
        "default-puzzle_gameachivment", "default-characters_desires", "default-mapobjects", "default-coinssettings", "default_quests",
        "default-gamecurrency",
    ];

    public static void uploadOnServer(string secretKey)
    {
        foreach (string name in LoadConfigs) Send(Content.Text(name) ?? "", name, secretKey);
    }

    public static void Send(string data, string name, string secretKey)
    {
        Log.Info($"PUT {name}");
        ServerIO.Instance.Tell(new("saveConfig", new() { ["name"] = name, ["secretkey"] = secretKey }) { Bytes = CompressData.Zip(data) });
    }
}
