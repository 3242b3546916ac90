using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>What the player has chosen for this computer, beside the sounds.</summary>
public static class DeviceSettings
{
    /// <summary>Of the store "defaults", with those of the sounds: a reset of the profile leaves these alone.</summary>
    public static IReadOnlyList<string> Keys { get; } =
        ["language", "isFullScreen", "windowPlace", "areRemindersMuted", "isMusicMuted", "isSoundMuted", "musicLevel",
        "soundLevel"];

    /// <summary>Empty until the player chooses one: then it is that of the system.</summary>
    public static string Language
    {
        get => Prefs.defaultPrefs.Get("language", "");
        set
        {
            Prefs.defaultPrefs.Set("language", value);
            Context.Current.Get<Terms>().Language = value;
        }
    }

    public static bool IsFullScreen
    {
        get => Prefs.defaultPrefs.Get("isFullScreen", false);
        set => Prefs.defaultPrefs.Set("isFullScreen", value);
    }

    /// <summary>The desktop shows no reminders. What the player wants to be reminded of stays noted in the profile.</summary>
    public static bool AreRemindersMuted
    {
        get => Prefs.defaultPrefs.Get("areRemindersMuted", false);
        set => Prefs.defaultPrefs.Set("areRemindersMuted", value);
    }

    /// <summary>The window's size and place, in numbers that only the desktop reads.</summary>
    public static int[] WindowPlace
    {
        get => Prefs.defaultPrefs.Get<int[]>("windowPlace", []);
        set => Prefs.defaultPrefs.Set("windowPlace", value);
    }
}
