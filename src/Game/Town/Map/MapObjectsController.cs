using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.TownMap;

/// <summary>Everything that stands in the town, in the order in which it came.</summary>
public sealed class MapObjectsController(Map map)
{
    readonly List<MapObject> all = [];

    /// <summary>Records that cannot be shown, as they came: what this version does not know may be known to the next.</summary>
    readonly List<object?> unread = [];

    readonly Dictionary<string, (int Count, int MaxLevel)> counts = [];
    int countedVersion = -1;

    public IReadOnlyList<MapObject> MapObjects => all;

    public MapObject? SelectedObject { get; internal set; }

    /// <summary>In the player's hand, or selected and ready to be moved.</summary>
    public MapObject? MovingObject { get; internal set; }

    /// <summary>While it is set, nothing can be dragged beyond these cells.</summary>
    public ((int X, int Y) Min, (int X, int Y) Max)? ForceBoundsLimit { get; set; }

    // To and from the profile

    /// <summary>A record costs no more than its own place when it is damaged, unknown, or stands where it cannot.</summary>
    internal void Load(IEnumerable<object?> records)
    {
        foreach (object? saved in records)
            if (Create(saved) == null) unread.Add(saved);
    }

    MapObject? Create(object? saved)
    {
        var record = MapObjectRecord.Read(saved);
        var kind = record == null ? null : map.Content.KindOf(record.Identifier);
        if (record == null || kind == null || !map.Cells.IsFree(kind, record.X, record.Y)) return null;
        var thing = new MapObject(map, kind, record.X, record.Y, record.Level, record.CurrentSprite)
        {
            Instance = record.Instance,
            Unknown = record.Unknown,
        };
        if (thing.CurrentLevel.Level != record.Level) (thing.Unknown ??= [])["level"] = record.Level;
        if (record.Upgrading is { } upgrading) thing.Upgrade.Resume(upgrading);
        if (record.Destroying is { } destroying) thing.Destroy.Resume(destroying);
        Add(thing);
        return thing;
    }

    internal List<object?> ToArrayList() =>
        [.. all.Where(thing => !thing.NewCreated).Select(thing => thing.ToRecord().Write()), .. unread];

    /// <summary>The town is closed: nothing that stood in it is any more.</summary>
    internal void DestroyAll()
    {
        foreach (var thing in all) thing.IsAlive = false;
        all.Clear();
        unread.Clear();
        (SelectedObject, MovingObject) = (null, null);
        map.Cells.Clear();
    }

    // Coming and going

    /// <summary>Something new in the player's hand, above a cell where it has room. Nothing on a visit, or while the hand is full.</summary>
    /// <param name="forceBuild">It stands there at once instead.</param>
    public MapObject? AddObject(MapObjectKind kind, int x, int y, bool forceBuild = false)
    {
        if (SelectedObject != null || MovingObject != null || map.Owner.IsVisited) return null;
        if (forceBuild)
        {
            var built = Build(kind, x, y, level: 1);
            map.Arrive(built, isNewCitizen: false, TownNews.Given);
            map.BuildingProcess.BuildingProcessStarted(built);
            return built;
        }
        var thing = new MapObject(map, kind, x, y, level: 1) { Instance = NextInstance(kind.Identifier), NewCreated = true };
        all.Add(thing);
        thing.Move.Pick(lift: true);
        map.Changes();
        return thing;
    }

    /// <summary>
    /// Something that stands at once, where the story wants it. What is in its way steps aside; a decoration for which the whole town has no room
    /// is paid back.
    /// </summary>
    public MapObject Build(MapObjectKind kind, int x, int y, int level)
    {
        var inTheWay = kind.Footprint.Select(step => map.Cells[x + step.X, y + step.Y]).OfType<MapObject>().Where(other => !other.Kind.IsGroundObject)
            .Distinct().ToArray();
        foreach (var other in inTheWay) Free(other);
        var thing = new MapObject(map, kind, x, y, level) { Instance = NextInstance(kind.Identifier) };
        Add(thing);
        foreach (var other in inTheWay)
        {
            if (map.Cells.GetSpace(other.Kind, other.X, other.Y, other.LocationId) is { } place) other.Place(place.X, place.Y);
            else if (other.Kind.IsDecoration)
            {
                map.BuildingProcess.PayBack(other);
                map.Navigation.AddOnNavMap(thing); // what goes has opened the ground that they share
                continue;
            }
            Take(other);
        }
        return thing;
    }

    void Add(MapObject thing)
    {
        all.Add(thing);
        Take(thing);
        map.Changes();
    }

    void Take(MapObject thing)
    {
        foreach (var cover in map.Cells.Take(thing) ?? []) Remove(cover);
        thing.Building.OnPlace();
        if (map.Loaded) map.Navigation.AddOnNavMap(thing);
    }

    void Free(MapObject thing)
    {
        map.Cells.Free(thing);
        map.Navigation.RemoveOnNavMap(thing);
    }

    /// <summary>Stands a thing on another cell; whoever stood there goes where it came from.</summary>
    internal void Put(MapObject thing, (int X, int Y) to, MapObject? partner, (int X, int Y) from)
    {
        if (thing.NewCreated) thing.NewCreated = false;
        else Free(thing);
        if (partner != null) Free(partner);
        thing.Place(to.X, to.Y);
        partner?.Place(from.X, from.Y);
        Take(thing);
        if (partner != null) Take(partner);
        map.Changes();
        map.CheckRoads();
    }

    /// <summary>Takes a thing out of the town for good.</summary>
    public void Remove(MapObject thing)
    {
        if (!thing.IsAlive) return;
        thing.Select.UnSelect();
        if (MovingObject == thing) MovingObject = null;
        if (!thing.NewCreated) Free(thing);
        all.Remove(thing);
        thing.IsAlive = false;
        thing.Building.OnPick();
        thing.Building.OnRemove();
        map.Changes();
        map.CheckRoads();
        map.Settle(thing);
        map.Tell(TownNews.Removed, thing);
    }

    /// <summary>Puts the player's hands down: what is selected is let go, what is carried is put down, what is new is sent back.</summary>
    public void CancelMovingAndSelection()
    {
        SelectedObject?.Select.UnSelect();
        if (MovingObject is not { } carried) return;
        if (carried.NewCreated) map.BuildingProcess.Cancel(carried);
        else carried.Move.Release();
    }

    // Looking for something

    public MapObject? FindExistingObject(string identifier)
    {
        foreach (var thing in all)
            if (thing.Identifier == identifier && !thing.NewCreated) return thing;
        return null;
    }

    /// <summary>The one that is seen best; the first of several.</summary>
    public MapObject? FindExistingObjectInOpenLocations(string identifier) =>
        all.Where(thing => thing.Identifier == identifier && !thing.NewCreated && !thing.IsInClosedLocation)
            .OrderBy(thing => map.Cells.HiddenPart(thing.Kind, thing.X, thing.Y, itself: thing)).FirstOrDefault();

    /// <summary>False for a building that needs a street to the player's house and has none. Until that house stands, nobody asks for one.</summary>
    public bool IsConnectedBuilding(string uniqueIdentifier) =>
        FindExistingObject(MapObjectBehaviours.Connectable.MainHouse) is not { CurrentLevel.Level: > 0 }
        || all.Find(thing => thing.UniqueIdentifier == uniqueIdentifier) is not { Kind.IsNeedRoadConnect: true, Connect.IsConnected: false };

    /// <summary>How many of a kind stand in town.</summary>
    public int GetBuildingCount(string identifier) => Counted(identifier).Count;

    /// <summary>The highest level among those of a kind; 0 when there is none.</summary>
    public int GetMaxLevel(string identifier) => Counted(identifier).MaxLevel;

    internal int WonderTower => GetMaxLevel("b_wonderTower");

    /// <summary>Long works take whole days until a wonder stands; no town has one yet.</summary>
    internal bool RoundsToDays => GetMaxLevel("wonder") < 1;

    /// <summary>All conditions of a price are met; whether the money is there is not asked.</summary>
    public bool IsAffordable(Cost cost) => map.Owner.Meets(cost) && EnoughBuildings(cost);

    bool EnoughBuildings(Cost cost)
    {
        foreach (var (building, level) in cost.RequiredBuildings)
            if (GetBuildingCount(building) == 0 || GetMaxLevel(building) < level) return false;
        return true;
    }

    (int Count, int MaxLevel) Counted(string identifier)
    {
        if (countedVersion != map.Version)
        {
            countedVersion = map.Version;
            counts.Clear();
            foreach (var thing in all)
            {
                if (thing.NewCreated) continue;
                var (count, level) = counts.GetValueOrDefault(thing.Identifier);
                counts[thing.Identifier] = (count + 1, Math.Max(level, thing.CurrentLevel.Level));
            }
        }
        return counts.GetValueOrDefault(identifier);
    }

    /// <summary>The count of its kind, or the next number that none of them has.</summary>
    int NextInstance(string identifier)
    {
        var taken = all.Where(thing => thing.Identifier == identifier).Select(thing => thing.Instance).ToHashSet();
        int next = taken.Count;
        while (taken.Contains(next)) next++;
        return next;
    }

    /// <summary>How many of a kind may stand, with what the player's level and other buildings add. Without a limit: the largest number.</summary>
    /// <param name="addLevel">As if the player were so many levels further.</param>
    /// <param name="toAccountBuild">False counts as if the other buildings stood.</param>
    public int GetMaxCount(MapObjectKind kind, int addLevel = 0, bool toAccountBuild = true)
    {
        if (kind.MaxCount == int.MaxValue) return int.MaxValue;
        int level = map.Owner.Level + addLevel;
        return kind.MaxCount + kind.CountDependLevels.Count(from => level >= from)
            + kind.CountDependBuildings.Count(other => level >= other.UserLevel && (!toAccountBuild || Stands(other)));

        bool Stands(CountDependBuilding other) => GetMaxLevel(other.Building) >= other.Level && GetBuildingCount(other.Building) >= other.Count;
    }

    /// <summary>The level of the master house that opens the looks of a colour's chips.</summary>
    public int GetLevelOfColorMasterHouse(Color color)
    {
        string? house = color switch { Color.Green => "emerald", Color.Red => "ruby", Color.Yellow => "gold", Color.Blue => "water", _ => null };
        return house == null || !map.Owner.IsTownBroken ? 0 : FindExistingObject($"b_masterHouse_{house}")?.CurrentLevel.Level ?? 0;
    }
}
