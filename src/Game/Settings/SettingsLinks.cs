using System.Runtime.InteropServices;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;

namespace SparkVale.Game.Settings;

/// <summary>Where the buttons of the settings lead. Each is null when its address is not set, and then has no button.</summary>
public static class SettingsLinks
{
    static GameSettings Settings => Context.Current.Get<GameSettings>();

    public static string? Community => Settings.Site;

    /// <summary>In the player's language.</summary>
    public static string? Licence =>
        (Settings.Site?.TrimEnd('/'), Context.Current.Get<Terms>().Language) switch
        {
            ({ } site, "ru-RU") => $"{site}/licence-agreement-ru/",
            ({ } site, "en") => $"{site}/licence-agreement-en/",
            _ => null,
        };

    /// <summary>A mail that tells the makers whose game it is about.</summary>
    public static string? FormErrorReport()
    {
        if (Settings.Reports is not { } address) return null;
        string body = Terms.Text("report_error_body", Version.Application, State.Current.GameId, RuntimeInformation.OSDescription,
            SocialPlatformSelector.Instance.socialType, ServerUtils.Text(State.Current.Level), State.DeviceID,
            RuntimeInformation.OSArchitecture);
        return $"mailto:{address}?subject={ConvertToUrl(Terms.Text("report_error_title"))}&body={ConvertToUrl(body)}";
    }

    /// <summary>A mail program reads a plus sign as it stands.</summary>
    public static string ConvertToUrl(string value) => ServerUtils.EscapeQuery(value).Replace("+", "%20");
}
