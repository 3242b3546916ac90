using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>
/// The same player, whose game is cut off or closed, and started again from the disk. The rarer a situation is, the likelier it is
/// cut, at any of its frames: so most cuts fall into dialogs, flights, scenes, chests and shops, and few into the levels.
/// </summary>
/// <param name="eagerness">The chance of a cut in a situation that is met for the first time.</param>
public sealed class CutStoryPlayer(ulong seed, float eagerness, LocalServer? server = null) : StoryPlayer(seed, server)
{
    /// <summary>One level in so many is played move by move.</summary>
    const int ByHand = 4;

    /// <summary>The game is closed politely once in so many cuts.</summary>
    const int Politely = 3;

    /// <summary>Seconds for which a situation is taken to last when it is first met.</summary>
    const double Shortest = 0.4;

    const string Way = "start, or way between town and board", Level = "level", Town = "town";

    /// <summary>These come after each cut, and little happens in them.</summary>
    static readonly string[] plain = [Way, Level, Town];

    readonly RandomSource random = new(~seed);

    /// <summary>How often each situation was met, and for how many seconds it lasted the last time.</summary>
    readonly Dictionary<string, (int Times, double Length)> met = [];

    string situation = "";
    double since, cutAt = double.MaxValue;

    /// <summary>How often each situation was cut.</summary>
    public SortedDictionary<string, int> Cuts { get; } = [];

    string Present => Game.Synchronizer.IsSynchronizeStarted || Screen == null && !Game.Town.Map.Loaded ? Way
        : Screen != null ? Screen.Game.IsLevelWin ? "won level" : Level
        : DialogsManager.GetActiveWindow() is { } window ? window.Node.Name
        : CutSceneManager.Instance.IsDialogPlaying ? "dialog"
        : Game.Town.Camera.IsZooming ? "flight"
        : Game.Town.Prizes.All.Count > 0 ? "prizes"
        : Game.Town.Map.Objects.MovingObject is { NewCreated: true } ? "placing"
        : OpenHolds.Any(hold => hold.Contains("puzzle's end")) ? "digging, or the chest's building"
        : GameQuestsSingleton.Instance.QuestObjects.IsRewarding ? "reward scene"
        : Tutorial.IsTutorialActive() ? $"tutorial {Tutorial.Instance.InTown}"
        : Town;

    bool IsCutDue => Played.TotalSeconds >= cutAt;

    protected override void PlayUntil(Func<bool> condition)
    {
        while (true)
        {
            base.PlayUntil(() => IsCutDue || condition());
            if (!IsCutDue) return;
            Cuts[situation] = Cuts.GetValueOrDefault(situation) + 1;
            (situation, cutAt) = ("", double.MaxValue);
            if (random.Next(Politely) == 0)
            {
                if (!Game.MayClose()) Pass(random.NextFloat()); // they have been asked, and mean it
                Quit();
            }
            Wall += TimeSpan.FromSeconds(random.Next(120));
            Launch();
        }
    }

    protected override void Step(double seconds)
    {
        base.Step(seconds);
        if (Screen == null) Bot.IsQuick = false;
        if (IsCutDue || Present == situation) return;

        double now = Played.TotalSeconds;
        if (situation != "") met[situation] = (met[situation].Times, now - since);
        (situation, since) = (Present, now);
        var (times, length) = met.GetValueOrDefault(situation, (0, Shortest));
        met[situation] = (++times, length);
        float chance = eagerness / MathF.Sqrt(1 + times / 4f) / (plain.Contains(situation) ? 3 : 1);
        cutAt = random.NextFloat() < chance ? now + random.NextFloat() * length : double.MaxValue;
        if (situation == Level) Bot.IsQuick = !Bot.WantsToLose && random.Next(ByHand) > 0;
    }
}
