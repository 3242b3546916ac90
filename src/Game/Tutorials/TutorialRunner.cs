using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Ui;
using SparkVale.Tutorials.Scripts;

namespace SparkVale.Tutorials;

/// <summary>
/// Runs one script in the town and one beside a level. A script lives on a node of its own: however it ends, that node is destroyed,
/// so that its routines stop and give back all that they hold.
/// </summary>
public sealed class TutorialRunner(Main game, TutorialOverlay overlay) : ITutorialScripts
{
    public static TutorialRunner Instance => Context.Current.Get<TutorialRunner>();

    /// <summary>The script that runs in the town.</summary>
    public Base? CurrentTutorial { get; private set; }

    public Base? CurrentMatch3Tutorial { get; private set; }

    /// <summary>Raised for both kinds of script.</summary>
    public event Action? OnTutorialStarted, OnTutorialEnded;

    public bool StartInTown(Tutorial.Type type)
    {
        if (TutorialScripts.AddTutorialOfType(type) is not { } script) return false;
        StartInTown(script, type);
        return true;
    }

    /// <summary>Also for a script that has no id of its own. One that runs is cancelled.</summary>
    public void StartInTown(Base script, Tutorial.Type type)
    {
        CancelInTown();
        if (DialogsManager.GetActiveWindow() is { Node.Name: not MessageBox.WindowName } window) window.Hide();
        game.Town.Camera.ReleaseTouches();
        (CurrentTutorial, Tutorial.Instance.InTown) = (script, type);
        Start(script, type, ended: ForceStop);
    }

    public bool StartInMatch3(Tutorial.Type type)
    {
        if (TutorialScripts.AddTutorialOfType(type) is not { } script) return false;
        (CurrentMatch3Tutorial, Tutorial.Instance.InMatch3) = (script, type);
        Start(script, type, ended: CancelInMatch3);
        return true;
    }

    public void LaunchOnTownLoad() => TutorialOnTownLoadLauncher.TryToLaunchTutorials();

    /// <summary>The same happens when the script has run to its end, or has failed: nobody is kept in a tutorial that is broken.</summary>
    public void ForceStop()
    {
        if (CurrentTutorial is not { } script) return;
        Tutorial.NotePlayed(script.Type);
        CancelInTown();
        Log.Guard(script.Complete);
    }

    public void Restart()
    {
        if (CurrentTutorial is not { Type: var type }) return;
        Log.Info($"RestartTutorial {type}");
        CancelInTown();
        Tutorial.ResetTutorial(type);
        if (!game.Synchronizer.IsSynchronizing) Tutorial.StartTutorial(type);
    }

    public void CancelInTown()
    {
        if (CurrentTutorial is not { } script) return;
        (CurrentTutorial, Tutorial.Instance.InTown) = (null, Tutorial.Type.None);
        End(script);
    }

    public void CancelInMatch3()
    {
        if (CurrentMatch3Tutorial is not { } script) return;
        (CurrentMatch3Tutorial, Tutorial.Instance.InMatch3) = (null, Tutorial.Type.None);
        End(script);
    }

    void Start(Base script, Tutorial.Type type, Action ended)
    {
        script.Prepare(type, game, overlay);
        game.Scene.Root.Add(new Node($"{type}")).Add(script);
        Log.Guard(OnTutorialStarted);
        game.Scene.Routines.Start(script, Play(), rescue: End);

        IEnumerable<Wait> Play()
        {
            yield return Wait.Run(script.Run());
            End();
        }

        void End()
        {
            if (script.IsAlive) ended();
        }
    }

    void End(Base script)
    {
        script.Node.DestroyNow();
        overlay.Clear();
        Log.Guard(OnTutorialEnded);
    }
}
