using SparkVale.Foundation;
using SparkVale.Tutorials;

namespace SparkVale.Game.Player;

// Another profile in place of the player's. That happens behind the clouds: a town that stands would write itself into the new one.
// The old one is kept among the debug saves.
public sealed partial class State
{
    /// <summary>The player has been forgotten: whoever keeps something about them outside the profile drops it.</summary>
    public event Action? Forgotten;

    /// <summary>A reset: what this computer keeps for whoever plays on it begins anew too.</summary>
    public event Action? WasReset;

    /// <summary>The game id stays that of this device.</summary>
    /// <param name="onReplaced">Called before the new profile is synchronised.</param>
    /// <returns>False, and nothing changes, when there is no profile or an empty one.</returns>
    public static bool ReplaceProfile(Table? profile, Action? onReplaced = null)
    {
        if (profile is not { Count: > 0 }) return false;
        Change(() =>
        {
            Player.SetStateData(profile);
            onReplaced?.Invoke();
        });
        return true;
    }

    /// <summary>Goes on with a profile that <see cref="GameState.SaveGameState"/> has kept.</summary>
    /// <returns>Whether there is such a save, and it is a whole profile and no other store.</returns>
    public static bool LoadDebugSave(string name, Action? onReplaced = null) =>
        Prefs.ReadOtherPath(name) is { } save && save.Has(ItemLevel.Key) && ReplaceProfile(save, onReplaced);

    /// <summary>Forgets the player, on the server too, and begins anew under a new game id.</summary>
    /// <returns>False, and nothing changes, during a synchronisation, a visit or a tutorial, and on a bot's device.</returns>
    public static bool Reset()
    {
        if (!Player.Synchronized || Current.IsAlien || IsBOT || Tutorial.IsTutorialActive()) return false;
        Notifications.Instance.CancelAll();
        Change(() =>
        {
            Server.SaveGameState([]);
            LocalGameStateController.Clear();
            Forget();
            Log.Guard(Only.WasReset);
            Only.player = new GameState(Only.clock, GameID);
        });
        return true;
    }

    /// <summary>Forgets the player at once and on this device only. Nothing is saved any more: the next start begins anew.</summary>
    public static void SilentReset()
    {
        LocalGameStateController.Clear();
        Forget();
        Only.player = Only.current = new GameState(Only.clock, "", new VisitedProfile([], Player.Time.RealTime, IsBot: false));
    }

    /// <summary>Begins anew under the same game id, as another device.</summary>
    /// <param name="deviceId">Null draws a new one.</param>
    public static void ChangeDeviceID(string? deviceId)
    {
        if (Current.Synchronized) Change(() =>
        {
            Forget();
            if (deviceId != null) Prefs.defaultPrefs.Set(DeviceKey, deviceId);
            Only.player = new GameState(Only.clock, GameID);
        });
    }

    static void Change(Action change)
    {
        // A tutorial holds the touches, for which the clouds would wait.
        Tutorial.CancelTutorial();
        Synchronizer.ShowSync(done =>
        {
            if (IsKept())
            {
                Player.Synchronized = false;
                change();
                Only.current = Player;
            }
            done();
        });
    }

    /// <summary>Nothing takes the place of a profile that cannot be kept.</summary>
    static bool IsKept()
    {
        try
        {
            string name = $"replaced-{Only.clock.UtcNow:yyyyMMdd-HHmmss}", free = name;
            for (int i = 2; Prefs.DebugSaveNames().Contains(free); i++) free = $"{name}-{i}";
            Player.SaveGameState(free);
            return true;
        }
        catch (Exception error) when (Folder.IsRefusal(error))
        {
            Log.Warning($"The profile cannot be replaced: {error.Message}");
            Synchronizer.ShowRefusal(error);
            return false;
        }
    }

    /// <summary>What the player has chosen for this computer stays.</summary>
    static void Forget()
    {
        Player.Empty();
        var device = Prefs.defaultPrefs;
        foreach (string key in device.GetData().Keys.OfType<string>().Except(DeviceSettings.Keys).ToArray()) device.DeleteKey(key);
        Log.Guard(Only.Forgotten);
        Prefs.SaveChanged();
    }
}
