using SparkVale.Foundation;

namespace SparkVale.Game.Server;

/// <summary>
/// The configurations that the server keeps. The game plays with its own and those of a trial, so it never waits for these, and only
/// tools fetch them.
/// </summary>
public sealed class ServerGameConfigController(ServerIO server)
{
    static readonly Wording wording = Wording.Of("ServerGameConfigController");

    readonly Dictionary<string, string> loadedConfigs = [];
    bool isBegun;

    public bool ConfigIsLoaded => true;

    public IReadOnlyDictionary<string, string> LoadedConfigs => loadedConfigs;

    /// <summary>Counts the downloads, also those that could not be unpacked.</summary>
    public int AmountToLoad { get; private set; }

    /// <summary>Empty for every name: what was downloaded never replaces a configuration.</summary>
    public string GetConfig(string name) => "";

    /// <summary>The first call forgets what was downloaded; none starts a download.</summary>
    public void LoadGameConfigs()
    {
        if (isBegun) return;
        (isBegun, AmountToLoad) = (true, 0);
        loadedConfigs.Clear();
    }

    /// <param name="done">Whether the configuration is among the loaded ones now.</param>
    public void LoadGameConfig(string name, Action<bool>? done = null) =>
        server.Fetch(new("loadConfig", new() { ["name"] = name }) { Wording = wording }, body => Keep(name, body), done, _ => done?.Invoke(false));

    bool Keep(string name, byte[] body)
    {
        if (body.Length == 0)
            throw new ServerErrorException($"ServerGameConfigController: error load conf: {name}, result empty, check conf on server");
        if (loadedConfigs.ContainsKey(name)) return true;
        AmountToLoad++;
        string text = CompressData.UnZip(body) ?? throw new ServerErrorException("Unzip config error: the data are damaged");
        return text != "" && loadedConfigs.TryAdd(name, text);
    }
}
