using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Accounts;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.Tutorials.Scripts;

namespace SparkVale.Tutorials;

/// <summary>
/// Runs one script in the town and one beside a level. A script lives on a node of its own: however it ends, that node is destroyed,
/// so that its routines stop and give back all that they hold.
/// </summary>
public sealed class TutorialRunner(Main game, TutorialOverlay overlay) : ITutorialScripts
{
    /// <summary>The player has to answer these. Any other window closes when a tutorial begins.</summary>
    static readonly string[] questions = [MessageBox.WindowName, nameof(ReplaceProfileWindow), nameof(ReplaceProfileConfirmWindow)];

    public static TutorialRunner Instance => Context.Current.Get<TutorialRunner>();

    /// <summary>The script that runs in the town.</summary>
    public Base? CurrentTutorial { get; private set; }

    public Base? CurrentMatch3Tutorial { get; private set; }

    /// <summary>Raised for both kinds of script: when the first stretch has run, and when the script is gone.</summary>
    public event Action? OnTutorialStarted, OnTutorialEnded;

    /// <summary>The clouds close, and another town or profile may come: what is due there is left to the launch.</summary>
    bool IsTownBeingLeft => game.Synchronizer.IsSynchronizing && !GameQuestsSingleton.Instance.QuestsManager.IsMapLoaded;

    public bool StartInTown(Tutorial.Type type)
    {
        if (IsTownBeingLeft) return false;
        if (TutorialScripts.AddTutorialOfType(type) is not { } script)
        {
            Log.Error($"No script for {type}: add it to TutorialScripts.");
            return false;
        }
        StartInTown(script, type);
        return true;
    }

    /// <summary>Also for a script that has no id of its own. One that runs is cancelled.</summary>
    public void StartInTown(Base script, Tutorial.Type type)
    {
        CancelInTown();
        State.Player.Save();
        (CurrentTutorial, Tutorial.Instance.InTown) = (script, type);
        script.Prepare(type, game, overlay);
        if (DialogsManager.GetActiveWindow() is { } window && !questions.Contains(window.Node.Name)) window.Hide();
        game.Town.Camera.ReleaseTouches();
        Start(script, type, ended: Complete);
    }

    public bool StartInMatch3(Tutorial.Type type)
    {
        if (TutorialScripts.AddTutorialOfType(type) is not { } script) return false;
        State.Player.Save();
        (CurrentMatch3Tutorial, Tutorial.Instance.InMatch3) = (script, type);
        script.Prepare(type, game, overlay);
        Start(script, type, ended: CompleteInMatch3);
        return true;
    }

    public void LaunchOnTownLoad() => TutorialOnTownLoadLauncher.TryToLaunchTutorials();

    /// <summary>A click on the overlay, for each script that waits for one.</summary>
    public void Tap()
    {
        CurrentTutorial?.Tap();
        CurrentMatch3Tutorial?.Tap();
    }

    /// <summary>
    /// The script has run to its end or is skipped: it is noted as played. So is one that has failed, as nobody is kept in a tutorial that
    /// is broken.
    /// </summary>
    public void Complete()
    {
        if (CurrentTutorial is not { } script) return;
        script.NotePlayed();
        LeaveTown();
        Log.Guard(script.Complete);
    }

    /// <summary>Nothing is noted: it may come again.</summary>
    public void CompleteInMatch3()
    {
        if (CurrentMatch3Tutorial is not { } script) return;
        (CurrentMatch3Tutorial, Tutorial.Instance.InMatch3) = (null, Tutorial.Type.None);
        End(script);
    }

    public void Restart()
    {
        if (CurrentTutorial is not { Type: var type }) return;
        Log.Info("RestartTutorial");
        Log.Info($"{type}");
        LeaveTown();
        Tutorial.ResetTutorial(type);
        if (!game.Synchronizer.IsSynchronizing) Tutorial.StartTutorial(type);
    }

    public void CancelInTown()
    {
        if (CurrentTutorial != null) overlay.ClearAtOnce();
        LeaveTown();
    }

    public void CancelInMatch3()
    {
        if (CurrentMatch3Tutorial != null) overlay.ClearAtOnce();
        CompleteInMatch3();
    }

    public void PointAgain() => overlay.PointAgain();

    void LeaveTown()
    {
        if (CurrentTutorial is not { } script) return;
        (CurrentTutorial, Tutorial.Instance.InTown) = (null, Tutorial.Type.None);
        End(script);
    }

    void Start(Base script, Tutorial.Type type, Action ended)
    {
        game.Scene.Root.Add(new Node($"{type}")).Add(script);
        bool hasStarted = false;
        game.Scene.Routines.Start(script, Play(), rescue: End);
        hasStarted = true;
        Log.Guard(OnTutorialStarted);

        IEnumerable<Wait> Play()
        {
            yield return Wait.Run(script.Run());
            yield return Wait.Until(() => hasStarted); // one that has nothing to do ends a frame later
            End();
        }

        void End()
        {
            if (script.IsAlive) ended();
        }
    }

    void End(Base script)
    {
        script.GiveBackHeld();
        script.Node.DestroyNow();
        if (!Tutorial.IsTutorialActive(Tutorial.Type.None)) overlay.Clear(); // else the other one may be showing something
        Log.Guard(OnTutorialEnded);
    }
}
