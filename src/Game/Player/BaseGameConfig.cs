using System.Text;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>
/// The named configurations: stories, prices, offers. Each ships with the game, and a trial of another one may have been
/// downloaded, which then counts in its place.
/// </summary>
public static class BaseGameConfig
{
    /// <summary>Where downloaded configurations lie in the player's folder.</summary>
    public const string TrialFolder = "ab_testing_CONFIGs";

    /// <param name="parse">Makes what the game needs of the table; it gets an empty one when there is no such configuration.</param>
    public static T Load<T>(string name, Func<Table, T> parse)
    {
        if (Context.Current.Get<IFiles>().Read($"{TrialFolder}/{name}.json") is { Length: > 0 } trial)
        {
            try { return parse(Read(Encoding.UTF8.GetString(trial))); }
            catch (Exception error) { Log.Error($"The downloaded {name} is left out: {error.Message}"); }
        }
        return parse(Content.Text(name) is { } text ? Read(text) : []);
    }

    static Table Read(string text) => Json.Parse(text) as Table ?? throw new FormatException("A configuration is a table");
}
