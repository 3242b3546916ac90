using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Tutorials;

/// <summary>
/// Which tutorials run and which are played, and the channel that carries signals to their scripts. It lies this low because nearly
/// every feature asks it; the scripts lie high above, behind <see cref="ITutorialScripts"/>.
/// </summary>
public sealed partial class Tutorial
{
    const string PlayedKey = "tutorials";

    HashSet<Type>? played;

    public static Tutorial Instance => Context.Current.Get(static () => new Tutorial());

    /// <summary>The tutorial that runs in the town.</summary>
    public Type InTown { get; set; }

    /// <summary>The tutorial that runs beside a level.</summary>
    public Type InMatch3 { get; set; }

    /// <summary>A signal is told at once and is not kept.</summary>
    public event Action<Signal>? Signalled;

    static ITutorialScripts? Scripts => Context.Current.Find<ITutorialScripts>();

    /// <summary>Reads from the player's profile what is played. Until then everything counts as played.</summary>
    public static void Init() => Instance.played = [.. State.Player.Get<int[]>(PlayedKey, []).Select(id => (Type)id)];

    /// <summary>Any tutorial runs in the town.</summary>
    public static bool IsTutorialActive() => Instance.InTown != Type.None;

    /// <param name="type"><see cref="Type.None"/> asks for any, in the town or beside a level.</param>
    public static bool IsTutorialActive(Type type) => type == Type.None
        ? Instance.InTown != Type.None || Instance.InMatch3 != Type.None
        : Instance.InTown == type || Instance.InMatch3 == type;

    /// <summary>The one that runs in the town counts as played. That of the starting boosters never does.</summary>
    public static bool IsTutorialPlayed(Type type) =>
        type == Type.None || Instance.played is not { } played || Instance.InTown == type || (type != Type.Match3IntroBonus && played.Contains(type));

    /// <summary>False when it is played, when another runs, or in a visited town.</summary>
    public static bool StartTutorial(Type type) => Scripts?.Start(type) ?? false;

    /// <summary>The same for one that may be played any number of times.</summary>
    public static bool StartInfinityTutorial(Type type) => Scripts?.StartAgain(type) ?? false;

    /// <summary>Starts the part of the onboarding that is due, if any.</summary>
    public static void LaunchTutorialsOnTownLoad() => Scripts?.LaunchOnTownLoad();

    /// <summary>Ends the town's tutorial without noting it as played.</summary>
    public static void CancelTutorial() => Scripts?.Cancel();

    public static void Trigger(Signal signal) => Log.Guard(Instance.Signalled, signal);
}

/// <summary>Runs the tutorials' scripts. A game without it has no tutorials.</summary>
public interface ITutorialScripts
{
    bool Start(Tutorial.Type type);
    bool StartAgain(Tutorial.Type type);
    void LaunchOnTownLoad();
    void Cancel();
}
