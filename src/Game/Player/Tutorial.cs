using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Tutorials;

/// <summary>
/// Which tutorials run and which are played, and the channel that carries signals to their scripts. It lies this low because nearly
/// every feature asks it; the scripts lie high above, behind <see cref="ITutorialScripts"/>.
/// </summary>
public sealed partial class Tutorial
{
    public static Tutorial Instance => Context.Current.Get(static () => new Tutorial());

    /// <summary>The tutorial that runs in the town.</summary>
    public Type InTown { get; set; }

    /// <summary>The tutorial that runs beside a level.</summary>
    public Type InMatch3 { get; set; }

    /// <summary>A signal is told at once and is not kept.</summary>
    public event Action<Signal>? Signalled;

    static ITutorialScripts? Scripts => Context.Current.Find<ITutorialScripts>();

    /// <summary>Any tutorial runs in the town.</summary>
    public static bool IsTutorialActive() => Instance.InTown != Type.None;

    /// <param name="type"><see cref="Type.None"/> asks for any, in the town or beside a level.</param>
    public static bool IsTutorialActive(Type type) => type == Type.None
        ? Instance.InTown != Type.None || Instance.InMatch3 != Type.None
        : Instance.InTown == type || Instance.InMatch3 == type;

    /// <summary>The one that runs in the town counts as played. That of the starting boosters never does.</summary>
    public static bool IsTutorialPlayed(Type type) =>
        type == Type.None || Instance.played is not { } played || Instance.InTown == type || (!ShouldRestartEverytime(type) && played.Contains(type));

    /// <summary>It is played, and does not run any more: what it introduces is the player's.</summary>
    public static bool IsTutorialOver(Type type) => IsTutorialPlayed(type) && !IsTutorialActive(type);

    public static bool ShouldRestartEverytime(Type type) => type == Type.Match3IntroBonus;

    /// <summary>
    /// False when it is played, when another runs, in a visited town, or while the town is being left. The star alert gives way, even to
    /// one that is refused.
    /// </summary>
    public static bool StartTutorial(Type type)
    {
        if (Instance.InTown == Type.StarAlert) ForceStopTutorial();
        return !IsTutorialPlayed(type) && StartInfinityTutorial(type);
    }

    /// <summary>The same for one that may be played any number of times.</summary>
    public static bool StartInfinityTutorial(Type type) => !IsTutorialActive() && !State.Current.IsAlien && Scripts?.StartInTown(type) == true;

    /// <summary>False when another runs beside the level.</summary>
    public static bool StartMatch3Tutorial(Type type) => Instance.InMatch3 == Type.None && Scripts?.StartInMatch3(type) == true;

    /// <summary>For developers: cancels what runs in the town, and starts this one whether it is played or not.</summary>
    public static bool DebugTutorial(Type type)
    {
        CancelTutorial();
        return Scripts?.StartInTown(type) == true;
    }

    /// <summary>Starts the part of the onboarding that is due, if any.</summary>
    public static void LaunchTutorialsOnTownLoad() => Scripts?.LaunchOnTownLoad();

    /// <summary>Skips the town's tutorial: it is noted as played, and the one that follows it starts.</summary>
    public static void ForceStopTutorial() => Scripts?.Complete();

    /// <summary>Ends the town's tutorial without noting it as played.</summary>
    public static void CancelTutorial() => Scripts?.CancelInTown();

    public static void CancelMatch3Tutorial() => Scripts?.CancelInMatch3();

    /// <summary>Runs the town's tutorial again from its start. During a synchronisation that is left to the launch in the next town.</summary>
    public static void RestartTutorial() => Scripts?.Restart();

    /// <summary>The player asks what to do: what arrow and bubble show already is shown with emphasis.</summary>
    public static void PointAgain() => Scripts?.PointAgain();

    public static void Trigger(Signal signal) => Log.Guard(Instance.Signalled, signal);
}

/// <summary>Runs the tutorials' scripts, one in the town and one beside a level. A game without it has no tutorials.</summary>
public interface ITutorialScripts
{
    /// <returns>False for an id that has no script, and while the town is being left.</returns>
    bool StartInTown(Tutorial.Type type);

    /// <returns>False for an id that has no script.</returns>
    bool StartInMatch3(Tutorial.Type type);

    void LaunchOnTownLoad();
    void Complete();
    void Restart();
    void CancelInTown();
    void CancelInMatch3();
    void PointAgain();
}
