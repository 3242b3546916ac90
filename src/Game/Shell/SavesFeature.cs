using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shell;

/// <summary>Tells the player what is wrong with the saved game: damage found at the start, and a disk that refuses. Play goes on.</summary>
public sealed class SavesFeature : Component, IFeature, IFrame
{
    /// <summary>Seconds after which the player is reminded that nothing is being saved.</summary>
    const double Reminder = 60;

    StoreCondition found;
    double? alerted;

    public void Install(Main game)
    {
        found = Prefs.GameStateCondition;
        Context.Current.Get<State>().Saving += game.Town.Map.Save;
        game.Town.Map.Replaced += () => State.Player.Save();
        game.Synchronizer.TownShown += _ => CheckFile();
    }

    /// <summary>At each arrival, also in a visited town: nothing refuses to be written, and still the file is not there.</summary>
    static void CheckFile()
    {
        if (!Prefs.IsSavingFailed && !Prefs.CheckGameState()) AlertMessage.Notify(Terms.Text("check_memory"));
    }

    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        // Nobody would read an alert over the splash screen.
        if (!IsAwake) Context.Current.Get<Scene>().Root.Add(this);
        else if (Prefs.IsSavingFailed) Alert();

        if (found == StoreCondition.FromBackup) AlertMessage.Notify(Terms.Text("save_from_backup"));
        else if (found != StoreCondition.Sound) MessageBox.Show("attention_title", "save_lost", "okey", null);
        found = StoreCondition.Sound;
        yield break;
    }

    public void OnFrame(float seconds)
    {
        if (Prefs.IsSavingFailed)
        {
            if (alerted == null || Scene.Clock.Now - alerted > Reminder) Alert();
        }
        else if (alerted != null)
        {
            alerted = null;
            AlertMessage.Notify(Terms.Text("save_works_again"));
        }
    }

    void Alert()
    {
        alerted = Scene.Clock.Now;
        AlertMessage.Notify(Terms.Text("check_memory"));
    }
}
