using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.TownMap;

namespace SparkVale.Game.Cutscenes;

/// <summary>Whom a reward scene answers. Each is called exactly once and in this order, whatever is missing, unless the town is left first.</summary>
/// <param name="NotePaid">In the frame in which the town changes: a note in the profile reaches the disk together with the change.</param>
/// <param name="Middle">The reward can be seen.</param>
/// <param name="Final">The scene has given back what it held.</param>
public sealed record SceneCalls(Action? NotePaid = null, Action? Middle = null, Action? Final = null);

/// <summary>The town, as reward scenes find it.</summary>
sealed record RewardStage(Town Town);

/// <summary>What all reward scenes share. A scene runs beside any other, and ends with the town.</summary>
public abstract class AbstractRewardScene
{
    /// <summary>Seconds in which a map object fades.</summary>
    protected const float FadeTime = 0.6f;

    const string RewardWindow = "QuestRewardWindow";
    const float SqueezeTime = 0.5f;

    SceneCalls calls = new();

    protected static Town Town => Context.Current.Get<RewardStage>().Town;
    protected internal static Map Map => Town.Map;
    protected static Motions Motions => Context.Current.Get<Motions>();

    /// <summary>The story gives this reward, and will not give it again.</summary>
    protected bool IsNoted => calls.NotePaid != null;

    public void Run(SceneCalls answers)
    {
        calls = answers;
        Town.Scene.Routines.Start(Town, Whole(), rescue: End);

        IEnumerable<Wait> Whole()
        {
            yield return Wait.Run(Play());
            End();
        }
    }

    protected abstract IEnumerable<Wait> Play();

    /// <summary>Call it in the frame in which the town has changed.</summary>
    protected void Commit()
    {
        Map.Save();
        Log.Guard(calls.NotePaid);
        calls = calls with { NotePaid = null };
    }

    protected void TellMiddle()
    {
        Commit();
        var middle = calls.Middle;
        calls = calls with { Middle = null };
        Log.Guard(middle);
    }

    void End()
    {
        TellMiddle();
        Log.Guard(calls.Final);
    }

    /// <summary>Draws the reward window into a place of the town's plane. Where none is open, the town only waits as long.</summary>
    protected static IEnumerable<Wait> SqueezeRewardWindow(Vector2 target)
    {
        if (DialogsManager.IsWindowActive(RewardWindow)) Town.Scene.Routines.Start(Town, Squeeze());
        yield return Wait.Seconds(SqueezeTime);

        IEnumerable<Wait> Squeeze()
        {
            var window = DialogsManager.GetWindowFSMUI(RewardWindow);
            var squeeze = Motions.Play("SqueezeRewardWindow", [window.Page, Spot.In(Town.Land, Ground.OfWorld(target))]);
            yield return Wait.Until(() => squeeze.IsOver);
            window.Hide();
            yield return Wait.Closed(window);
            squeeze.Stop(0);
        }
    }

    protected static void FadeBuilding(MapObject thing, float startAlpha, float endAlpha)
    {
        thing.Alpha = startAlpha;
        Tween.Value(FadeTime).From(startAlpha).To(endAlpha).OnUpdate(alpha => thing.Alpha = alpha).RealTime.Start();
    }

    /// <inheritdoc cref="TownContent.FindObject"/>
    protected static MapObjectKind? FindObject(string id) => Map.Content.FindObject(id);

    /// <summary>
    /// Builds at the cell, and lets it fade in. If that is not on the land, or there is none, it takes the nearest free place; null when there
    /// is none.
    /// </summary>
    protected static MapObject? BuildReward(MapObjectKind kind, (int X, int Y)? cell, int level = 1)
    {
        var (x, y) = cell ?? Map.ViewCentre;
        if (cell == null || !Array.TrueForAll(kind.Footprint, step => Map.Content.Plan.LocationOf(x + step.X, y + step.Y) > 0))
        {
            if (Map.Cells.GetSpace(kind, x, y, Map.Cells.IsOpen(x, y) ? Map.Content.Plan.LocationOf(x, y) : Map.Owner.OpenLocation) is not { } free)
            {
                Log.Error($"There is no room for {kind}");
                return null;
            }
            (x, y) = free;
        }
        foreach (var other in kind.Footprint.Select(step => Map.Cells[x + step.X, y + step.Y]).Distinct())
            if (other is { Kind.IsGroundObject: false }) Log.Warning($"{other.Identifier} at {other.X}, {other.Y} makes way for {kind}");
        var built = Map.BuildReward(kind, x, y, level, isNewCitizen: true);
        FadeBuilding(built, 0, 1);
        return built;
    }

    /// <summary>Takes a map object away without its own farewell.</summary>
    protected static void Remove(MapObject thing)
    {
        Town.Things.LetGo(thing).DestroyNow();
        Map.Objects.Remove(thing);
    }

    /// <summary>Closes the cells that a map object stood on, as far as nothing else has taken them.</summary>
    internal static void MakeCellsUnavailable(MapObject gone)
    {
        if (FindObject("unavailableCell") is not { } filler) return;
        foreach (var (x, y) in gone.Kind.Footprint)
            if (Map.Cells.IsEmpty(gone.X + x, gone.Y + y)) Map.Objects.Build(filler, gone.X + x, gone.Y + y, level: 1);
    }

    /// <summary>The middle of a map object's ground, for motions.</summary>
    protected static Spot SpotOf(MapObject thing) => Spot.In(Town.Land, Ground.OfWorld(thing.Middle));
}
