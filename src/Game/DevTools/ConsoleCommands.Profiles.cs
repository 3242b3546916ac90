using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Game.DevTools;

// Whole profiles. Each change happens behind the clouds, and the profile that gives way is kept among the debug saves.
public sealed partial class ConsoleCommands
{
    public void Reset()
    {
        if (!IsOwnProfile) return;
        Log.Info("GAME RESET!");
        Tutorial.CancelTutorial();
        if (!State.Reset()) return;
        MakeWayForClouds();
        ABTestingData.Instance.ClearUserData();
        ABTestingData.Instance.ClearABTestFiles();
        Context.Current.Get<IFiles>().DeleteFolder("IconFolder");
    }

    public void RestartGame()
    {
        game.Synchronizer.Synchronize();
        MakeWayForClouds();
    }

    public void MakeMeBOT() => ChangeDeviceID("[BOT][0]", "I'm a BOT!");

    public void MakeMeHuman() => ChangeDeviceID(null, "I'm a Human!");

    void ChangeDeviceID(string? id, string news)
    {
        if (!Current.Synchronized) return;
        Log.Info(news);
        State.ChangeDeviceID(id);
        MakeWayForClouds();
    }

    public void LoadLevel(string name) => SavePanel.OnDisk($"read \"{name}\"", () =>
    {
        if (State.LoadDebugSave(name, (Action)ResetDailyBonus + ForgetOffers)) MakeWayForProfile();
        else AlertMessage.Notify($"The save \"{name}\" is damaged or empty. Nothing was changed.");
    });

    public static void DeleteLevel(string name) => SavePanel.OnDisk($"delete \"{name}\"", () => Prefs.DeleteDebugSave(name));

    public void LoadLevelFromServer(string name) =>
        ServerIO.Instance.ServerLoadLevelController.LoadLevel(name, onFetched: MakeWayForProfile, onReplaced: ForgetOffers);

    static void ForgetOffers()
    {
        ClearStarterPack();
        ClearAds();
    }

    /// <summary>What the player was to be reminded of belongs to the profile that gives way.</summary>
    void MakeWayForProfile()
    {
        CancelAllNotifications();
        MakeWayForClouds();
    }

    /// <summary>The clouds wait for the level, and for whoever holds the touches: all of them are ended.</summary>
    void MakeWayForClouds()
    {
        Scene.Routines.Start(this, Clear());

        IEnumerable<Wait> Clear()
        {
            while (!game.Synchronizer.IsSynchronizing)
            {
                LeaveLevel();
                Tutorial.CancelTutorial();
                CutSceneManager.Instance.ResetManager();
                if (MessageBox.Visible) MessageBox.Close(); // it would outlive its window
                else if (game.Synchronizer.IsInTown) DialogsManager.DestroyAllWindows();
                yield return Wait.Frame;
            }
        }
    }
}
