using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Shop;

namespace SparkVale.Tutorials.Scripts;

/// <summary>
/// A tutorial's script. Its <see cref="Run"/> reads like a stage direction, in the words of this class: see its other parts for
/// waiting, speaking and pointing, and for the stage. Take every token with <c>using</c>; arrow, bubble and fade go by themselves.
/// </summary>
public abstract partial class Base : Component
{
    IDisposable? held;
    bool isNoted;

    public Tutorial.Type Type { get; private set; }

    /// <summary>The number under which its steps are reported.</summary>
    public virtual int TutorialAnalyticsId => (int)Type;

    public string TutorialAnalyticsIdAsString => $"{TutorialAnalyticsId:D2}";

    /// <summary>Starts when this one has ended or is skipped, but not when it is cancelled.</summary>
    protected virtual Tutorial.Type Next => Tutorial.Type.None;

    /// <summary>Held from its start to its end. What only a part of it wants is taken there, with <c>using</c>.</summary>
    public virtual Hold[] Held => [];

    /// <summary>The panel's keys that open a window.</summary>
    protected static IEnumerable<Hold> WindowKeys => [TownHolds.Key("info"), TownHolds.Key("puzzle")];

    protected Main Game { get; private set; } = null!;
    protected TutorialOverlay Overlay { get; private set; } = null!;
    protected Town Town => Game.Town;
    protected UguiHud Hud => Game.Hud;
    protected static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    /// <summary>For the tokens that it takes.</summary>
    protected string Reason => $"tutorial {Type}";

    /// <summary>Its first stretch runs inside the call that starts the tutorial.</summary>
    protected internal virtual IEnumerable<Wait> Run()
    {
        yield return Wait.Frame;
    }

    /// <summary>Its end notes it as played. A script does so itself where that belongs into one write with what it has given.</summary>
    protected internal void NotePlayed()
    {
        if (!isNoted) Tutorial.NotePlayed(Type);
        isNoted = true;
    }

    /// <summary>Called after it has ended or was skipped, when it is noted as played and holds nothing any more.</summary>
    protected internal virtual void Complete() => Tutorial.StartTutorial(Next);

    internal void Prepare(Tutorial.Type type, Main game, TutorialOverlay overlay)
    {
        Type = type;
        Game = game;
        Overlay = overlay;
        held = Take(Held);
    }

    internal void GiveBackHeld() => held?.Dispose();

    protected IDisposable Take(Hold[] holds) => Holds.Of(Array.ConvertAll(holds, hold => hold.Take(Reason)));

    /// <summary>Runs steps beside the script, until they end or the script does.</summary>
    protected Routine Beside(IEnumerable<Wait> steps) => Scene.Routines.Start(this, steps);

    /// <summary>A map object by its identifier.</summary>
    protected MapObject? Find(string identifier) => Town.Map.Objects.FindExistingObject(identifier);

    /// <summary>The same for a tutorial that only developers start, and that ends at once without it: they are told why.</summary>
    protected MapObject? Needed(string identifier, string state = "", Predicate<MapObject>? isReady = null)
    {
        if (Find(identifier) is { } found && isReady?.Invoke(found) != false) return found;
        AlertMessage.Show($"{Type} needs {identifier} {state}".TrimEnd());
        return null;
    }

    /// <summary>For an arrow: a small map object, such as a tree.</summary>
    /// <param name="height">In points of the land.</param>
    protected ArrowTarget TargetOf(MapObject thing, float height = 150)
    {
        const float Below = 24;
        var (foot, half) = (Ground.OfWorld(thing.Middle), height / 3);
        return ArrowTarget.Of(Town.Land, new(foot.X - half, foot.Y - height, foot.X + half, foot.Y + Below));
    }

    /// <summary>The player may have, and can pay for, the first thing that a grey decoration can be made into.</summary>
    protected bool CanRestore(MapObject broken) => broken.Kind.PossibleUpgrades is [var first, ..] && Town.Map.Content.FindObject(first) is { } kind
        && new DecorationDescription(Town, kind) is { IsLocked: false, IsAffordable: true, Count: not 0 };

    /// <summary>Gives the player what they lack of the amount. A richer one keeps theirs.</summary>
    protected static void RaiseDustTo(int least) => State.Player.Earn(Stock.Dust, Math.Max(0, least - State.Player.GameCurrency));

    protected void SendPassedStepToAnalytics(int step, string id = "") =>
        Analytics.SendTutorialAnalytic(id == "" ? TutorialAnalyticsIdAsString : id, step);
}
