using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.TownMap;

namespace SparkVale.Desires;

/// <summary>The to-do lists, one at a time. Each broken map object that leaves the town counts, whether it was mended or cleared away.</summary>
public sealed class CharacterLocationDesiresManager(Map map) : QuestDesiresManager<CharacterLocationDesire>(activeDesiresMax: 1)
{
    public static CharacterLocationDesiresManager Instance => Context.Current.Get<CharacterLocationDesiresManager>();

    /// <summary>The list in hand; without one, the last whose chest was taken. Null before the first, and in a visited town.</summary>
    public CharacterLocationDesire? ActiveDesire => ActiveDesires.Count > 0 ? ActiveDesires[0] : LastRewarded;

    public bool EverHadActiveDesires => UsedList.Count > 0;

    protected override Table Saved { get => State.Player.UsedLocationDesires; set => State.Player.UsedLocationDesires = value; }

    /// <summary>Counts a map object that has left the town, and all that the list asks for but the town no longer has.</summary>
    /// <param name="destroyedBuilding">Null only looks for what is missing, as after a load.</param>
    public void UpdateActiveDesires(MapObject? destroyedBuilding)
    {
        if (ActiveDesire is not { } list) return;
        if (destroyedBuilding == null ? list.State != CharacterDesireState.Active : !list.IsBuildingInDesire(destroyedBuilding.Identifier)) return;
        int before = Counted(list);
        if (IsCounting(list))
        {
            if (destroyedBuilding != null) list.CountDestroyedBuilding(destroyedBuilding.Identifier);
            CheckSatisfaction(list);
        }
        if (destroyedBuilding != null || Counted(list) != before || list.State == CharacterDesireState.Satisfied) Progress(list);
    }

    /// <summary>Notes that the chest is taken. Call it in the write that credits the prizes.</summary>
    public void OnGatheredDesireReward(CharacterLocationDesire desire)
    {
        if (desire.State == CharacterDesireState.Satisfied && Finish(desire, CharacterDesireState.Rewarded)) TryToPopDesire();
    }

    protected override void GenerateDesire(CharacterLocationDesire desire)
    {
        desire.State = CharacterDesireState.Active;
        foreach (var entry in desire.Entries) entry.CurrentProgress = 0;
        CheckSatisfaction(desire);
    }

    /// <summary>A list never asks for more than stands in the open locations, so it can always be finished.</summary>
    void CheckSatisfaction(CharacterLocationDesire list)
    {
        if (!map.Loaded) return;
        foreach (var entry in list.Entries)
        {
            int standing = map.Objects.MapObjects.Count(thing =>
                thing.Identifier == entry.BuildingId && !thing.NewCreated && !thing.IsInClosedLocation);
            entry.CurrentProgress = Math.Max(entry.CurrentProgress, entry.CountInLocation - standing);
        }
        if (list.IsEverythingComplete()) list.State = CharacterDesireState.Satisfied;
    }

    static int Counted(CharacterLocationDesire list) => list.Entries.Sum(entry => entry.CurrentProgress);
}
