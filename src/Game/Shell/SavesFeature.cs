using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shell;

/// <summary>Tells the player what is wrong with the saved game: damage found at the start, and a disk that refuses. Play goes on.</summary>
public sealed class SavesFeature : Component, IFeature, IFrame
{
    /// <summary>Seconds of failing that nobody hears of: virus scanners and sync clients hold a file for a moment at nearly every save.</summary>
    const float Grace = 4;

    /// <summary>Seconds after which the player is reminded that nothing is being saved.</summary>
    const double Reminder = 60;

    /// <summary>In the settings of this computer: a profile was lost, and the player has not read it yet.</summary>
    const string LostKey = "isSaveLost";

    StoreCondition found;
    float failing;
    double? alerted;

    /// <summary>The sentence that asks the player to help.</summary>
    /// <param name="refusal">Null when nothing was refused, and still the file is not there.</param>
    public static string Explain(Exception? refusal) => refusal == null || Folder.IsFull(refusal) ? "check_memory" : "check_folder";

    public void Install(Main game)
    {
        found = Prefs.GameStateCondition;
        if (found is StoreCondition.Lost or StoreCondition.Unreadable) Prefs.defaultPrefs.Set(LostKey, true);
        else if (Prefs.defaultPrefs.Get(LostKey, false)) found = StoreCondition.Lost;
        Context.Current.Get<State>().Saving += game.Town.Map.Save;
        game.Town.Map.Replaced += () => State.Player.Save();
        game.Synchronizer.TownShown += _ => Arrive(game.Scene);
    }

    /// <summary>Before the intro, which would keep a greeting waiting, and also in a visited town.</summary>
    void Arrive(Scene scene)
    {
        // Nobody would read an alert over the splash screen.
        if (!IsAwake) scene.Root.Add(this);
        else if (alerted != null) Alert();
        // Nothing refuses to be written, and still the file is not there.
        if (!Prefs.IsSavingFailed && !Prefs.CheckGameState()) AlertMessage.Notify(Terms.Text(Explain(null)));

        if (found == StoreCondition.FromBackup) AlertMessage.Notify(Terms.Text("save_from_backup"));
        else if (found != StoreCondition.Sound)
            MessageBox.Show("attention_title", "save_lost", "okey", () => Prefs.defaultPrefs.DeleteKey(LostKey), citizenIcon: false);
        found = StoreCondition.Sound;
    }

    public void OnFrame(float seconds)
    {
        failing = Prefs.IsSavingFailed ? failing + seconds : 0;
        if (failing > Grace)
        {
            if (alerted == null || Scene.Clock.Now - alerted > Reminder) Alert();
        }
        else if (failing == 0 && alerted != null)
        {
            alerted = null;
            AlertMessage.Notify(Terms.Text("save_works_again"));
        }
    }

    void Alert()
    {
        alerted = Scene.Clock.Now;
        AlertMessage.Notify(Terms.Text(Explain(Prefs.Refusal)));
    }
}
