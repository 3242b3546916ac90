using System.Text;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>
/// The base of the named configurations: story, prices, offers. Each ships with the game, and a downloaded trial may take its place.
/// A configuration reads its table in its constructor and throws where it is wrong, so that none is ever half read.
/// </summary>
public abstract class BaseGameConfig(string name, Table data)
{
    /// <summary>Where downloaded configurations lie in the player's folder.</summary>
    public const string TrialFolder = "ab_testing_CONFIGs";

    /// <summary>Its feature has nothing to offer, and stays away.</summary>
    protected virtual bool OffersNothing => false;

    public string GetName() => name;

    /// <summary>The configuration as JSON, in the form in which it is read. One whose records can be changed overrides this.</summary>
    public virtual string GetJsonData() => Json.Write(data, pretty: true);

    /// <summary>As JSON, for a configuration that is one list of records.</summary>
    protected static string Write(IEnumerable<Table> records) => Json.Write(new Table { ["data"] = records.ToList<object?>() }, pretty: true);

    /// <summary>For developers: writes the configuration to "Resources" in the working folder, or in the one given.</summary>
    public void SaveToJson(string folder = ".") => new Folder(folder).Replace($"Resources/{name}.json", Encoding.UTF8.GetBytes(GetJsonData()));

    /// <summary>The server's or the trial's if there is a sound one, else what ships with the game.</summary>
    /// <param name="parse">The constructor; it gets an empty table when there is no such configuration.</param>
    public static T LoadInGame<T>(string name, Func<Table, T> parse) where T : BaseGameConfig
    {
        try
        {
            if (Context.Current.Find<IGameServer>()?.GetConfig(name) is { Length: > 0 } served) return ParseJsonData(served, parse);
            if (TryGetFromAbTest(name) is { Length: > 0 } trial) return ParseJsonData(trial, table => parse(Whole(name, table)));
        }
        catch (Exception error) { Log.Error($"The downloaded {name} is left out: {error.Message}"); }
        return LoadInEditor(name, parse);
    }

    /// <summary>For a feature that the game can do without: a missing or damaged configuration is logged, and read as an empty one.</summary>
    public static T LoadOrNone<T>(string name, Func<Table, T> parse) where T : BaseGameConfig
    {
        T config;
        try
        {
            if (TryGetFromResources(name) == "") Log.Error($"The configuration {name} is missing");
            config = LoadInGame(name, parse);
        }
        catch (Exception error)
        {
            Log.Error($"The configuration {name} is left out: {error.Message}");
            config = parse([]);
        }
        if (config.OffersNothing) Log.Warning($"The configuration {name} offers nothing");
        return config;
    }

    /// <summary>As <see cref="LoadOrNone"/>, but read only once in a run: a trial that begins or ends later counts from the next start.</summary>
    public static T LoadOnce<T>(string name, Func<Table, T> parse) where T : BaseGameConfig =>
        (T)(Kept.All.GetValueOrDefault(name) ?? (Kept.All[name] = LoadOrNone(name, parse)));

    /// <summary>With the run's first synchronisation a trial may have begun or ended, and some were read before it.</summary>
    public static void ForgetKept() => Kept.All.Clear();

    /// <summary>What ships with the game, whatever has been downloaded.</summary>
    public static T LoadInEditor<T>(string name, Func<Table, T> parse) where T : BaseGameConfig => ParseJsonData(TryGetFromResources(name), parse);

    public static T ParseJsonData<T>(string jsonData, Func<Table, T> parse) where T : BaseGameConfig =>
        parse(jsonData == "" ? [] : Json.Parse(jsonData) as Table ?? throw new FormatException("A configuration is a table"));

    /// <summary>Empty when no trial has been downloaded.</summary>
    public static string TryGetFromAbTest(string name) =>
        Encoding.UTF8.GetString(Context.Current.Get<IFiles>().Read($"{TrialFolder}/{name}.json") ?? []);

    /// <summary>Empty when the game has no configuration of that name.</summary>
    public static string TryGetFromResources(string name) => Content.Text(name) ?? "";

    /// <summary>A list or table that is missing would read as empty, and a damaged trial would take a shop or the presents away.</summary>
    static Table Whole(string name, Table trial)
    {
        foreach (var (key, value) in Json.TryParse(TryGetFromResources(name)) as Table ?? [])
            if (value is List<object?> or Table && trial[key]?.GetType() != value.GetType()) throw new FormatException($"It lacks its \"{key}\"");
        return trial;
    }

    sealed class Kept : Dictionary<string, BaseGameConfig>
    {
        public static Kept All => Context.Current.Get(static () => new Kept());
    }
}
