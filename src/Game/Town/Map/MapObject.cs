using SparkVale.Foundation;
using SparkVale.TownMap.MapObjectBehaviours;
using SparkVale.TownMap.Signs;

namespace SparkVale.TownMap;

/// <summary>A thing that stands in the town, from a street to the town hall.</summary>
public sealed class MapObject
{
    SignPost? huds;

    public Map Map { get; }
    public MapObjectKind Kind { get; }
    public string Identifier => Kind.Identifier;

    /// <summary>Its number among those of its kind.</summary>
    public int Instance { get; internal set; }

    public string UniqueIdentifier => $"{Identifier}-{Instance}";

    /// <summary>Its own cell: the one with the lowest x and y of those that it covers.</summary>
    public int X { get; private set; }

    public int Y { get; private set; }

    /// <summary>The last to open of the locations on which it stands.</summary>
    public int LocationId { get; private set; }

    public MapObjectLevel CurrentLevel { get; private set; }

    /// <summary>How it is turned: the number of its picture.</summary>
    public int CurrentSprite { get; private set; }

    /// <summary>Still in the player's hand: it takes no ground, and can be sent back.</summary>
    public bool NewCreated { get; internal set; }

    /// <summary>False once it has left the town, or the town itself is gone.</summary>
    public bool IsAlive { get; internal set; } = true;

    /// <summary>What scenes use to let a building appear little by little.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>It can be neither clicked nor dragged.</summary>
    public bool DisableEvents { get; set; }

    public Selectable Select { get; }
    public Moveable Move { get; }
    public Upgradeable Upgrade { get; }
    public Destroyable Destroy { get; }
    public Connectable Connect { get; }

    /// <summary>What is special about its kind.</summary>
    public Buildings.Base Building { get; }

    /// <summary>What this version of the game does not know of its record, to be written back as it came.</summary>
    internal Table? Unknown { get; set; }

    /// <summary>What the player's renown holds for it.</summary>
    internal int CountedPrestige { get; set; }

    internal MapObject(Map map, MapObjectKind kind, int x, int y, int level, int sprite = 0)
    {
        (Map, Kind) = (map, kind);
        CurrentLevel = kind.GetLevel(level) ?? kind.GetFirstLevel();
        CurrentSprite = CurrentLevel.Frames.Length > 0 ? sprite % CurrentLevel.Frames.Length : 0;
        Select = new(this);
        Move = new(this);
        Upgrade = new(this);
        Destroy = new(this);
        Connect = new(this);
        Building = map.Buildings.Create(this);
        Place(x, y);
    }

    internal MapObjectRecord ToRecord() => new(Identifier, X, Y)
    {
        Instance = Instance,
        Level = CurrentLevel.Level,
        CurrentSprite = CurrentSprite,
        Upgrading = Upgrade.Work,
        Destroying = Destroy.Work,
        Unknown = Unknown,
    };

    internal void Place(int x, int y)
    {
        (X, Y) = (x, y);
        LocationId = Map.Cells.LocationOf(Kind, x, y);
    }

    /// <summary>The middle of its ground, in the town's plane.</summary>
    public System.Numerics.Vector2 Middle => Map.Cell2WorldPosition(X + (Kind.Columns - 1) / 2f, Y + (Kind.Rows - 1) / 2f);

    public bool IsInClosedLocation => LocationId > Map.Owner.OpenLocation;

    public bool HasDoor => CurrentLevel.NavigationGrid.Find(CellType.Door) != null;

    /// <summary>A piece of the way into town: the player can neither move it nor clear it away.</summary>
    public bool IsEntryStreet => Kind.Road && !NewCreated && Map.Content.Plan.IsEntryStreet(X, Y);

    /// <summary>Under the curse, as the story found it.</summary>
    public bool IsBrokenNow => Kind.Broken && CurrentLevel.Level == 0;

    /// <summary>What lies farther from the viewer has more, and is drawn first.</summary>
    public int Depth => Kind.IsFlat ? int.MaxValue : 2 * (X + Y) + Kind.Columns + Kind.Rows;

    // Its looks

    public MapObjectLevel? GetNextLevel() => Kind.GetLevel(CurrentLevel.Level + 1);

    /// <summary>Could be raised to a next level now.</summary>
    public bool Upgradable => Kind.Upgradeable && !NewCreated && !Upgrade.Upgrading && GetNextLevel() != null;

    internal void Show(MapObjectLevel level)
    {
        CurrentLevel = level;
        Unknown?.Remove("level");
        if (CurrentSprite >= level.Frames.Length) CurrentSprite = 0;
        if (Map.Loaded && IsAlive && !NewCreated) Map.Navigation.AddOnNavMap(this);
        Map.Changes();
    }

    public bool CanTurn => CurrentLevel.Frames.Length > 1;

    /// <summary>Turns it on to its next picture.</summary>
    public void RotateSprite()
    {
        if (!CanTurn) return;
        CurrentSprite = (CurrentSprite + 1) % CurrentLevel.Frames.Length;
        Map.Changes();
    }

    // Its signs

    /// <summary>The post over it, on which any sign can be hung.</summary>
    public SignPost Huds => huds ??= new(Map.Signs, this);

    /// <summary>The sign of that name, which is made if it has none. The kinds are those of <see cref="SignBoard.Add"/>.</summary>
    /// <returns>Null for an empty name.</returns>
    public Sign? CreateHUD(string name) => name == "" ? null : Huds.Find(name) ?? Huds.Hang(Map.Signs.Create(name, this));

    /// <inheritdoc cref="CreateHUD(string)"/>
    public T CreateHUD<T>(string name) where T : Sign => (T)CreateHUD(name)!;

    /// <summary>The first of these signs that it has.</summary>
    public Sign? GetHUD(params ReadOnlySpan<string> names)
    {
        foreach (string name in names)
            if (huds?.Find(name) is { } sign) return sign;
        return null;
    }

    public void RemoveHUD(params ReadOnlySpan<string> names)
    {
        foreach (string name in names) huds?.Find(name)?.Remove();
    }

    /// <summary>Shows or hides all its signs.</summary>
    public void SetActiveHud(bool isActive) => Huds.IsActive = isActive;

    // Its words

    public string NameTerm => Kind.TermOf("name", IsBrokenNow);
    public string DescriptionTerm => $"{Kind.TermOf("description", IsBrokenNow)}{(CurrentLevel.Level >= 2 ? $"_level{CurrentLevel.Level}" : "")}";

    // Its worth

    /// <summary>
    /// What it is worth to the player's renown: its level, and once more what this level added while a street leads to it.
    /// </summary>
    public int Prestige
    {
        get
        {
            if (NewCreated || !IsAlive) return 0;
            int own = CurrentLevel.Cost.Prestige;
            if (!Connect.IsConnected || Connect.IsMainHouse) return own;
            return own + own - (CurrentLevel.Level > 1 ? Kind.GetLevel(CurrentLevel.Level - 1)?.Cost.Prestige ?? 0 : 0);
        }
    }

    /// <summary>People may live in it, those of its first levels too.</summary>
    public IEnumerable<int> Citizens => Kind.Levels.Where(level => level.Level <= CurrentLevel.Level).SelectMany(level => level.Citizens);

    public override string ToString() => $"{UniqueIdentifier} at ({X}, {Y})";
}
