using SparkVale.Engine;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Game.Cutscenes;

/// <summary>Something new comes into the player's hand, near the middle of the view.</summary>
public sealed class BuildByIdScene(string id) : AbstractRewardScene
{
    protected override IEnumerable<Wait> Play()
    {
        if (FindObject(id) is not { } kind) yield break;
        Map.Objects.CancelMovingAndSelection();
        // What is in hand is not saved, so what the story gives only once is put down at once.
        bool isNoted = IsNoted;
        var thing = isNoted ? BuildReward(kind, null) : Map.BuildingProcess.StartGift(kind);
        Commit();
        if (thing != null) yield return Wait.For(Town.LookAt(thing));
        else if (!isNoted) AlertMessage.Show(Terms.Text("ui_decor_no_room"));
    }
}

/// <summary>A map object fades out, and a skin or an upgrade fades in on its cells.</summary>
public sealed class ReplacementScene(MapObjectKind? kind, MapObject? old) : AbstractRewardScene
{
    const float Afterglow = 0.3f;

    protected override IEnumerable<Wait> Play()
    {
        if (old == null) yield break;
        yield return Wait.Run(SqueezeRewardWindow(Map.Cell2WorldPosition(old.X + 1, old.Y + 1)));
        if (kind == null) yield break;
        using var touches = TouchLocker.Lock("replacement");
        yield return Wait.Until(() => Town.Picture.IsReady(kind.Levels.SelectMany(level => level.Frames)));
        Town.Swap(old, () => Map.BuildingProcess.Replace(old, kind, isFree: true));
        Commit();
        yield return Wait.Seconds(FadeTime);
        TellMiddle();
        yield return Wait.Seconds(Afterglow);
    }
}

/// <summary>Many decorations are replaced one after the other, from the last to the first, each with a sparkle.</summary>
public sealed class RenewalScene(IReadOnlyList<MapObjectKind?> kinds, IReadOnlyList<MapObject> olds) : AbstractRewardScene
{
    /// <summary>Seconds from a sparkle to its change, and after the change for each that is still to come.</summary>
    const float Sparkle = 0.1f, AnimateFactor = 0.01f;

    protected override IEnumerable<Wait> Play()
    {
        using var touches = TouchLocker.Lock("renewal");
        yield return Wait.Until(() => Town.Picture.IsReady(kinds.SelectMany(kind => kind?.Levels ?? []).SelectMany(level => level.Frames)));
        for (int i = Math.Min(kinds.Count, olds.Count) - 1; i >= 0; i--)
        {
            if ((kinds[i], olds[i]) is not ({ } kind, { IsAlive: true } old)) continue;
            Motions.Play("decoration_upgrade_effect", [SpotOf(old)]);
            yield return Wait.Seconds(Sparkle);
            Town.Things.LetGo(old).DestroyNow();
            if (Map.BuildingProcess.Replace(old, kind, isFree: true) is { } made) FadeBuilding(made, 0, 1);
            Commit();
            yield return Wait.Seconds(i * AnimateFactor);
        }
        yield return Wait.Seconds(Sparkle);
    }
}
