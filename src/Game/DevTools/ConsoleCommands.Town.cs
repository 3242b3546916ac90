using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Settings;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.DevTools;

// The town and its selected map object.
public sealed partial class ConsoleCommands
{
    const string NoSelection = "No Selected Object";
    const int ShortWork = 30;

    bool IsTravelling => game.Synchronizer.IsSynchronizeStarted || game.Synchronizer.IsSynchronizing;

    public void Upgrade() => WithSelected(thing =>
    {
        thing.Upgrade.Upgrade();
        thing.Upgrade.FinishNow();
    });

    /// <summary>For a game that runs in an editor, which would show the map object. This one never does.</summary>
    public static void FindObjectInHierarchy() { }

    public void Downgrade() => WithSelected(thing =>
    {
        int level = thing.CurrentLevel.Level;
        if (level > 1 || level == 1 && thing.Kind.Broken) thing.Upgrade.SetActiveLevel(level - 1);
    });

    public void SetUpgradeTimeTo30Seconds()
    {
        if (!Player.Synchronized || !game.Synchronizer.IsInTown) return;
        if (game.Town.Map.Objects.SelectedObject is { Upgrade.Upgrading: true } thing) thing.Upgrade.EndTime = Player.Time.RealTime + ShortWork;
        else Log.Error(NoSelection);
    }

    public void Remove() => WithSelected(thing => thing.Destroy.Done());

    public void Finish() => WithSelected(thing =>
    {
        thing.Upgrade.FinishNow();
        thing.Destroy.FinishNow();
    });

    public void UpdateTownByDefaultState() => InTown(() => game.Town.Map.Arrangement.TryToUpdateByNewDefaultState(game.Town.Owner.OpenLocation));

    public static void OpenAllLocations() => GameQuestsSingleton.Instance.GameLocationsManager.OpenLocation(LocationNumber.Twelveth);

    void WithSelected(Action<MapObject> command)
    {
        if (!Current.Synchronized) return;
        if (game.Town.Map.Objects.SelectedObject is { } thing) command(thing);
        else Log.Error(NoSelection);
    }

    /// <summary>
    /// For what needs the player's own town: a level is left first, and in a visited town nothing happens. The settings, which are still open
    /// after the code was entered, would cover what the command shows.
    /// </summary>
    void InTown(Action command)
    {
        Scene.Routines.Start(this, Run());

        IEnumerable<Wait> Run()
        {
            for (LeaveLevel(); IsTravelling || !game.Synchronizer.IsInTown; LeaveLevel()) yield return Wait.Frame;
            if (!IsOwnProfile) yield break;
            if (DialogsManager.IsWindowActive("SettingsWindow") && DialogsManager.Get<SettingsWindow>() is var settings)
            {
                settings.Hide();
                yield return Wait.Closed(settings);
            }
            command();
        }
    }

    /// <summary>As by the pause window. A level that is just being opened is left when it is there.</summary>
    void LeaveLevel()
    {
        if (IsTravelling || game.Levels.Level is not { } level) return;
        Tutorial.CancelMatch3Tutorial();
        level.Game.OnBackToTownClick();
    }
}
