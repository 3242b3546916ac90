using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;
using SparkVale.Game.Ui;
using SparkVale.Quests;

namespace SparkVale.Tutorials.Scripts;

// Waiting. Prefer a state to a signal: a state is still there after the game was closed.
public abstract partial class Base
{
    /// <summary>How often each signal has come, so that none is lost when two come in one frame.</summary>
    readonly int[] heard = new int[(int)Enum.GetValues<Tutorial.Signal>()[^1] + 1];

    /// <summary>The town is on show, and neither clouds nor suitcase are before it.</summary>
    protected bool IsTownInSight => Game.Synchronizer is
    {
        StaysInTown: true, cloudsTransition.AreMoving: false, caseTransition.State: CaseState.Hidden,
    };

    /// <summary>The town is in sight, and no window, dialog or scene has the player's attention. A lock of one's own ends the calm too.</summary>
    protected bool IsCalm => IsTownInSight && !TouchLocker.Locked && !WindowsLocker.Locked && !TownHolds.Scenes.IsHeld
        && !DialogsManager.IsAnyWindowActive() && !CutSceneManager.Instance.IsDialogPlaying;

    /// <summary>It is calm, and the HUD is in and stands still.</summary>
    protected bool IsHudReady => IsCalm && Hud.IsShown;

    /// <summary>A speech bubble would lie over the panel of what the player has selected.</summary>
    protected bool IsPanelIn => Town.Map.Objects.SelectedObject != null;

    protected Wait WaitForTown() => Wait.Until(() => IsTownInSight);

    protected Wait WaitForCalm() => Wait.Until(() => IsCalm);

    protected static Wait WaitForUnlock() => Wait.Until(static () => !TouchLocker.Locked && State.Current.Synchronized);

    /// <summary>Returns a question: has the signal come since this call?</summary>
    protected Func<bool> Listen(Tutorial.Signal signal)
    {
        int before = heard[(int)signal];
        return () => heard[(int)signal] > before;
    }

    /// <summary>A signal that came before this call does not count.</summary>
    protected Wait WaitForSignal(Tutorial.Signal signal) => Wait.Until(Listen(signal));

    protected Wait WaitForAnySignal()
    {
        int before = heard.Sum();
        return Wait.Until(() => heard.Sum() > before);
    }

    /// <summary>Until the condition holds, but no longer than so many seconds of game time.</summary>
    protected Wait WaitAtMost(float seconds, Func<bool> condition) => Wait.Until(() => condition() || (seconds -= Scene.Clock.Delta) <= 0);

    protected override void OnEnabled() => Tutorial.Instance.Signalled += Hear;

    protected override void OnDisabled() => Tutorial.Instance.Signalled -= Hear;

    void Hear(Tutorial.Signal signal) => heard[(int)signal]++;
}
