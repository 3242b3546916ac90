using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>Of which things the player wants to be told while the game is closed.</summary>
public sealed class GamePushState(Prefs.Data prefs)
{
    public bool IsLifePushOn { get => Get("life"); set => Set("life", value); }
    public bool IsResourcePushOn { get => Get("resource"); set => Set("resource", value); }
    public bool IsEventPushOn { get => Get("event"); set => Set("event", value); }
    public bool IsGiftPushOn { get => Get("gift"); set => Set("gift", value); }

    public bool IsAnyOn => IsLifePushOn || IsResourcePushOn || IsEventPushOn || IsGiftPushOn;

    /// <summary>The player has been asked.</summary>
    public bool IsSettingsOn { get => Get("setting"); set => Set("setting", value); }

    bool Get(string kind) => prefs.Get($"user_is_on_{kind}_push", false);
    void Set(string kind, bool isOn) => prefs.Set($"user_is_on_{kind}_push", isOn);
}
