namespace SparkVale.TownMap;

/// <summary>Lays the whole town out anew, or its closed part, from the towns that ship with the game.</summary>
public sealed class MapArrangementActionsController(Map map)
{
    static readonly (string Ruin, string Building)[] restored = [("b_tavern_broken", "b_tavern"), ("b_townHall_broken", "b_townHall")];

    /// <summary>The town as it was on the evening of the feast, for as long as the story looks back.</summary>
    public void LoadTownFlashback()
    {
        var town = map.Content.GetTown(TownContent.NiceTown);
        map.Owner.OpenLocation = map.Content.Plan.Locations[^1].Id;
        map.Replace(town);
        Finish();
        map.TellReplaced();
    }

    /// <summary>The town under the curse, as the player finds it.</summary>
    public void LoadTownDestruction()
    {
        var town = map.Content.GetTown(TownContent.BrokenTown);
        map.Owner.Map["gardens"] = null;
        map.Replace(town);
        map.Owner.Prestige = 0;
        Finish();
        map.TellReplaced();
    }

    /// <summary>A new version of the game may have laid out anew what the player has not seen yet. What they have is left alone.</summary>
    public void TryToUpdateByNewDefaultState(int lastOpenedLocation)
    {
        var town = map.Content.GetTown(TownContent.BrokenTown);
        map.Rebuild(() =>
        {
            foreach (var thing in map.Objects.MapObjects.Where(thing => !IsInGame(thing.LocationId)).ToArray()) map.Objects.Remove(thing);
            map.Objects.Load(town.Where(saved => MapObjectRecord.Read(saved) is { } record
                && map.Content.KindOf(record.Identifier) is { } kind && !IsInGame(map.Cells.LocationOf(kind, record.X, record.Y))));
        });
        Finish();

        bool IsInGame(int location) => location > 0 && location <= lastOpenedLocation;
    }

    void Finish()
    {
        map.Changes();
        map.Owner.MapVersion = map.Content.Plan.Version;
    }

    /// <summary>Earlier saves may hold a ruin whose restoring was finished long ago.</summary>
    internal void CheckConsistansy()
    {
        if (!map.Owner.HasFinished("loc00q00")) return;
        foreach (var (ruin, building) in restored)
            if (map.Objects.FindExistingObject(ruin) is { } old && map.Content.FindObject(building) is { } kind)
                map.Rebuild(() =>
                {
                    old.Destroy.DestroyObject(isForce: true);
                    map.BuildingProcess.BuildingProcessStarted(map.Objects.Build(kind, old.X, old.Y, level: 1));
                });
    }
}
