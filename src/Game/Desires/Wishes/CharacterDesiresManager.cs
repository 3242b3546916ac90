using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.TownMap;
using SparkVale.TownMap.Shop;

namespace SparkVale.Desires;

/// <summary>The citizens' wishes for buildings. A wish names only what the player can get, and counts what is placed from then on.</summary>
public sealed class CharacterDesiresManager(Town town, RandomSource random) : QuestDesiresManager<CharacterDesire>(activeDesiresMax: 3)
{
    readonly Hold muted = new("desires");

    public static CharacterDesiresManager Instance => Context.Current.Get<CharacterDesiresManager>();

    public event Action<CharacterDesire>? OnDesireCanceled;

    public bool HideDesiresBubbles => muted.IsHeld;

    protected override Table Saved { get => State.Player.UsedDesires; set => State.Player.UsedDesires = value; }

    /// <summary>Hides the wishes' popups until the token is given back.</summary>
    public IDisposable MuteDesires(string reason = "muted") => muted.Take(reason);

    /// <summary>Counts a map object that has found its first place.</summary>
    public void UpdateActiveDesires(MapObject newBuilding)
    {
        foreach (var desire in ActiveDesires)
        {
            if (desire.BuildingId != newBuilding.Identifier) continue;
            if (IsCounting(desire) && ++desire.BuildingsCreatedCount >= desire.BuildingsToCreateCount) desire.State = CharacterDesireState.Satisfied;
            Progress(desire);
        }
    }

    /// <summary>Call it in the frame in which the prize is dropped.</summary>
    public void OnGatheredDesireReward(CharacterDesire desire)
    {
        if (desire.State != CharacterDesireState.Satisfied || !Finish(desire, CharacterDesireState.Rewarded)) return;
        // Each load counts the prestige anew, from the buildings and this bonus.
        if (desire.RewardType == DesireRewardType.Prestige) State.Player.Earn(Stock.BonusPrestige, desire.RewardAmount);
        TryToPopDesire();
    }

    /// <summary>A wish that has been met meanwhile keeps its reward.</summary>
    public void CancelDesire(CharacterDesire desire)
    {
        if (desire.State != CharacterDesireState.Active || !ActiveDesires.Contains(desire)) return;
        Log.Guard(OnDesireCanceled, desire);
        Finish(desire, CharacterDesireState.Canceled);
        TryToPopDesire();
    }

    /// <summary>The map objects within the player's reach that can be mended into the building, or have it as a skin.</summary>
    public IEnumerable<MapObject> FindReplaceable(string buildingId) => town.Map.Objects.MapObjects.Where(thing =>
        thing is { NewCreated: false, IsInClosedLocation: false, Destroy.Destroying: false }
        && (thing.Kind.Reconstructable && thing.Kind.PossibleUpgrades.Contains(buildingId) || thing.Kind.PossibleSkins.Contains(buildingId)));

    /// <summary>Whether it is unlocked, and so many more of it may stand.</summary>
    public bool CanDecorationBeBuilt(MapObjectKind building, int count) =>
        new DecorationDescription(town, building) is { IsLocked: false, Count: var left }
        && (left == DecorationDescription.INFINITY || left >= count);

    protected override void GenerateDesire(CharacterDesire desire)
    {
        desire.State = CharacterDesireState.Missed;
        desire.BuildingId = "";
        desire.BuildingsToCreateCount = 0;
        var candidates = desire.PossibleBuildings.ToList();
        random.Shuffle(candidates);
        foreach (var candidate in candidates)
        {
            if (town.Map.Content.FindObject(candidate.BuildingId) is not { } kind)
            {
                Log.Error($"Desire for quest {desire.QuestId} contains unexisting building {candidate.BuildingId}");
                continue;
            }
            var (least, limit) = (Math.Max(1, candidate.MinBuildingsCount), candidate.MaxBuildingsCount);
            desire.BuildingsToCreateCount = limit > least ? random.Next(least, limit) : least;
            if (!CanBeHad(kind, desire.BuildingsToCreateCount)) continue;
            (desire.State, desire.BuildingsCreatedCount) = (CharacterDesireState.Active, 0);
            (desire.BuildingId, desire.CharacterPhrase) = (kind.Identifier, candidate.CitizenPhraseLocalizationId);
            return;
        }
    }

    /// <summary>From the shop, as the skin of something from the shop, or in the place of what stands.</summary>
    bool CanBeHad(MapObjectKind kind, int count)
    {
        return CanDecorationBeBuilt(kind, count) && (IsSold(kind)
            || kind.PossibleSkins.Select(town.Map.Content.FindObject).Any(skin => skin != null && IsSold(skin) && CanDecorationBeBuilt(skin, count))
            || FindReplaceable(kind.Identifier).Count() >= count);

        bool IsSold(MapObjectKind good) => new DecorationDescription(town, good).Cost.ShowInStore;
    }
}
