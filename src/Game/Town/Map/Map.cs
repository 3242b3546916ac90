using System.Numerics;
using SparkVale.Foundation;
using SparkVale.TownMap.Buildings;
using SparkVale.TownMap.Signs;

namespace SparkVale.TownMap;

/// <summary>
/// The town: what stands where, and all that can be done with it. It knows no picture; who shows it looks at the things
/// again whenever <see cref="Version"/> has grown.
/// </summary>
public sealed class Map
{
    /// <summary>Here the tutorial about decorations lets the player put the first one, while all of it is empty.</summary>
    static readonly (int X, int Y)[] tutorialGround = [(42, 72), (42, 73), (43, 72), (43, 73)];

    /// <summary>Half a cell's diamond on the town's plane.</summary>
    internal const float HalfWidth = 0.36f, HalfHeight = 0.21f;

    /// <summary>The plane's origin lies so many half cells above cell (0, 0), which is so far in its own units.</summary>
    const float HalvesToOrigin = 99, ToOrigin = 20.79f;

    bool isDirty;

    public ITownOwner Owner { get; }
    public TownContent Content { get; }
    public BuildingKinds Buildings { get; } = new();
    public SignBoard Signs { get; } = MapObjectSigns.NewBoard();
    public MapCellsController Cells { get; }
    public MapObjectsController Objects { get; }
    public MapRoadPathFinder Roads { get; }
    public MapMinionNavigation Navigation { get; }
    public MapArrangementActionsController Arrangement { get; }
    public MapBuildingProcessController BuildingProcess { get; }

    /// <summary>The town of the profile stands.</summary>
    public bool Loaded { get; private set; }

    /// <summary>Grows with every change of what stands where and how it looks.</summary>
    public int Version { get; private set; }

    /// <summary>The cell in the middle of the player's view: new things come there.</summary>
    public (int X, int Y) ViewCentre { get; set; } = (45, 66);

    public event Action<TownNews, MapObject>? Happened;

    /// <summary>Others put into the saved town what lies and grows in it.</summary>
    public event Action<Table>? Saving;

    /// <summary>
    /// All map objects are gone. True when others come at once, as in a load or the swap of the whole town: what lies on the ground
    /// stays then.
    /// </summary>
    public event Action<bool>? Destroyed;

    /// <summary>The whole town has been swapped for one that ships with the game.</summary>
    public event Action? Replaced;

    /// <summary>The people of a thing may come: new ones through the gate, known ones at their door.</summary>
    public event Action<MapObject, bool>? CitizensEnter;

    public Map(ITownOwner owner, TownContent content)
    {
        (Owner, Content) = (owner, content);
        Cells = new(content.Plan, () => owner.OpenLocation);
        Objects = new(this);
        Roads = new(Cells);
        Navigation = new(Cells, Objects);
        Arrangement = new(this);
        BuildingProcess = new(this);
    }

    // Places: y goes up, a cell is a flat diamond

    /// <summary>From a cell, or a place between cells, to the town's plane.</summary>
    public static Vector2 Cell2WorldPosition(float x, float y) => MapCellsController.CreateCellByWorldPosition(x, y) - new Vector2(0, ToOrigin);

    public static (int X, int Y) World2CellPosition(Vector2 place)
    {
        float y = (place.Y / HalfHeight - place.X / HalfWidth + HalvesToOrigin) * 0.5f;
        return ((int)MathF.Round(place.X / HalfWidth + y), (int)MathF.Round(y));
    }

    // Opening and closing

    /// <summary>Builds the town as the profile has it.</summary>
    public void Load()
    {
        DestroyAll(onMapLoad: true);
        var (records, prestige) = (Owner.Map.Get<List<object?>?>("objects", null), Owner.Prestige);
        bool isEarlier = EarlierTown.IsSavedIn(Owner.Map);
        Rebuild(isEarlier ? () => EarlierTown.Load(this, records!) : () => Objects.Load(records ?? []));
        if (records == null && !Owner.IsVisited) Owner.Prestige = prestige; // nothing says what the town is worth
        isDirty = isEarlier;
        if (Owner.IsVisited || !Owner.IsTownBroken) return;
        if (Owner.MapVersion != Content.Plan.Version) Arrangement.TryToUpdateByNewDefaultState(Owner.OpenLocation);
        Arrangement.CheckConsistansy();
    }

    /// <summary>Changes many things at once. Streets, ways and renown are looked at when all is in place.</summary>
    internal void Rebuild(Action change)
    {
        Loaded = false;
        change();
        FindRoads();
        Loaded = true;
        Navigation.Init();
        if (!Owner.IsVisited)
        {
            foreach (var thing in Objects.MapObjects) thing.CountedPrestige = thing.Prestige;
            Owner.Prestige = Owner.BonusPrestige + Objects.MapObjects.Sum(thing => thing.CountedPrestige);
        }
        for (int i = 0; i < Objects.MapObjects.Count; i++) Start(Objects.MapObjects[i]);
    }

    void Start(MapObject thing)
    {
        thing.Building.OnStart();
        SetUpCitizens(thing, areNew: false);
    }

    /// <summary>
    /// Writes the town into the profile, if it has changed. Each frame ends with it, so that a thing reaches the disk together with what
    /// was paid for it.
    /// </summary>
    public void Save()
    {
        if (!Loaded || !isDirty || Owner.IsVisited) return;
        // Gardens and others keep their own lists in this table; a missing one is written as such.
        var saved = new Table { ["objects"] = null, ["prizes"] = null, ["gardens"] = null, ["b_treeOfLife"] = null };
        foreach (var (key, value) in Owner.Map) saved[key] = value;
        saved["objects"] = Objects.ToArrayList();
        Saving?.Invoke(saved);
        Owner.Map = saved;
        isDirty = false;
    }

    /// <summary>The player leaves the town: whatever is in hand goes back first.</summary>
    public void Close()
    {
        if (!Loaded) return;
        Objects.CancelMovingAndSelection();
        Save();
        DestroyAll(onMapLoad: false);
    }

    void DestroyAll(bool onMapLoad)
    {
        Objects.DestroyAll();
        Signs.Clear();
        (Loaded, isDirty) = (false, false);
        Version++;
        Log.Guard(Destroyed, onMapLoad);
    }

    /// <summary>Empties the town and its record.</summary>
    public void Clear()
    {
        Objects.CancelMovingAndSelection();
        DestroyAll(onMapLoad: false);
        Owner.Map = [];
        Rebuild(Changes);
    }

    /// <summary>Swaps all map objects for those of another town.</summary>
    internal void Replace(List<object?> town)
    {
        Objects.CancelMovingAndSelection();
        DestroyAll(onMapLoad: true);
        Rebuild(() => Objects.Load(town));
    }

    /// <summary>The swap reaches the disk with the frame in which it was made.</summary>
    internal void TellReplaced()
    {
        Log.Guard(Replaced);
        Save();
    }

    /// <summary>Ends what has taken its time.</summary>
    public void Advance()
    {
        if (!Loaded) return;
        for (int i = Objects.MapObjects.Count - 1; i >= 0; i--)
        {
            if (i >= Objects.MapObjects.Count) continue;
            var thing = Objects.MapObjects[i];
            if (thing.Upgrade is { Upgrading: true, TimeLeft: <= 0 }) thing.Upgrade.Done();
            else if (thing.Destroy is { Destroying: true, TimeLeft: <= 0 }) thing.Destroy.Done();
        }
    }

    // What the rules tell

    internal void Tell(TownNews news, MapObject thing) => Happened?.Invoke(news, thing);

    /// <summary>Something looks different, or stands or lies elsewhere.</summary>
    public void Changes()
    {
        Version++;
        isDirty = true;
    }

    /// <summary>Only the saved town has changed, not its look.</summary>
    public void MarkDirty() => isDirty = true;

    internal void SetUpCitizens(MapObject thing, bool areNew)
    {
        if (Loaded && !thing.IsInClosedLocation && thing.Kind.Levels.Any(level => level.Citizens.Length > 0)) CitizensEnter?.Invoke(thing, areNew);
    }

    /// <summary>Which buildings can be reached, after streets or buildings have changed.</summary>
    internal void CheckRoads()
    {
        if (Loaded) FindRoads();
    }

    void FindRoads()
    {
        // Until the player's house stands, streets lead nowhere, and nobody is blamed for it.
        if (Objects.FindExistingObject(MapObjectBehaviours.Connectable.MainHouse) is not { CurrentLevel.Level: > 0 } house) return;
        Roads.Update((house.X + house.Kind.RoadConnect.X, house.Y + house.Kind.RoadConnect.Y));
        for (int i = 0; i < Objects.MapObjects.Count; i++)
        {
            var thing = Objects.MapObjects[i];
            if (thing.Kind.IsNeedRoadConnect && !thing.NewCreated) thing.Connect.CheckConnection();
        }
    }

    /// <summary>Brings the player's renown up to what a thing is worth now: more falls out of it as a prize, less is taken at once.</summary>
    internal void Settle(MapObject thing)
    {
        if (!Loaded || Owner.IsVisited) return;
        int gain = thing.Prestige - thing.CountedPrestige;
        thing.CountedPrestige += gain;
        if (gain > 0) Owner.DropPrize(thing, PrizeKind.Prestige, gain);
        else if (gain < 0) Owner.Prestige = Math.Max(0, Owner.Prestige + gain);
    }

    /// <summary>A location has opened or closed.</summary>
    public void OnLocationsChanged()
    {
        Version++;
        Navigation.Init();
        foreach (var thing in Objects.MapObjects.ToArray()) SetUpCitizens(thing, areNew: false);
    }

    // Something new

    /// <summary>Puts something new into the player's hand, where they are looking.</summary>
    /// <param name="forceBuild">It stands there at once instead.</param>
    /// <returns>Null while another thing is in hand or selected, or when no place is left.</returns>
    public MapObject? AddObject(MapObjectKind kind, bool forceBuild = false)
    {
        bool isTaught = Owner.IsLearningToDecorate && Array.TrueForAll(tutorialGround, cell => Cells.IsEmpty(cell.X, cell.Y));
        return (isTaught ? tutorialGround[0] : Cells.FindFreeSpaceAroundCameraViewCenter(kind, ViewCentre)) is { } place
            ? Objects.AddObject(kind, place.X, place.Y, forceBuild) : null;
    }

    /// <summary>A thing that the story gives: it stands at once, with its people.</summary>
    /// <param name="isInvisible">A scene will let it appear.</param>
    public MapObject BuildReward(MapObjectKind kind, int x, int y, int level, bool isNewCitizen, bool isInvisible = true)
    {
        var thing = Objects.Build(kind, x, y, level);
        if (isInvisible) thing.Alpha = 0;
        Arrive(thing, isNewCitizen, TownNews.Given);
        return thing;
    }

    /// <summary>A thing has its place in town from now on.</summary>
    /// <param name="bonus">Coins that fall out of it.</param>
    internal void Arrive(MapObject thing, bool isNewCitizen, TownNews news = TownNews.Placed, int bonus = 0)
    {
        CheckRoads();
        Settle(thing);
        if (bonus > 0) Owner.DropPrize(thing, PrizeKind.Coins, bonus);
        thing.Building.OnStart();
        SetUpCitizens(thing, isNewCitizen);
        Tell(news, thing);
    }
}
