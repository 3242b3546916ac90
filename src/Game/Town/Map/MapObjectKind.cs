using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap;

/// <summary>One more of a kind may stand from a level of the player on, once so many of another building stand, one of them at a level.</summary>
public sealed record CountDependBuilding(string Building, int Level, int UserLevel, int Count);

/// <summary>A kind of thing that can stand in the town. All things of a kind share it, and only its prices ever change.</summary>
public sealed class MapObjectKind
{
    public string Identifier { get; }

    /// <summary>As it begins in the town: a ruin goes by the name of one.</summary>
    public string NameTerm => TermOf("name", Broken);

    public string DescriptionTerm => TermOf("description", Broken);

    /// <summary>Cells of the map along x and along y.</summary>
    public int Columns { get; }

    public int Rows { get; }

    /// <summary>The cells that it covers, as steps from its own cell, which is the one with the lowest x and y.</summary>
    public (int X, int Y)[] Footprint { get; }

    /// <summary>From the lowest on; level 0 is a ruin or a building site.</summary>
    public MapObjectLevel[] Levels { get; }
    public int TopLevel => Levels[^1].Level;

    /// <summary>Its level 0 is what the curse has left of it.</summary>
    public bool Broken { get; }

    public bool Road { get; }
    public bool Selectable { get; }

    /// <summary>It has no height that could hide what stands behind it.</summary>
    public bool IsLow { get; }

    public bool Moveable { get; }

    /// <summary>Built and raised over time.</summary>
    public bool Upgradeable { get; }

    /// <summary>Can be made into one of <see cref="PossibleUpgrades"/>.</summary>
    public bool Reconstructable { get; }

    public bool Destroyable { get; }
    public bool IsDecoration { get; }

    /// <summary>Cover that people walk over, and that gives way to whatever is put on it.</summary>
    public bool IsGroundObject { get; }

    /// <summary>A decoration that the story brings, and no shop.</summary>
    public bool IsAppearing { get; }

    /// <summary>The set of pictures that it belongs to; the grey decorations have one of their own.</summary>
    public string CollectionID { get; }

    public bool ShowLevel { get; }

    /// <summary>The town celebrates when it has been built or raised.</summary>
    public bool NeedSalute { get; }

    /// <summary>Works only with a street to the player's house.</summary>
    public bool IsNeedRoadConnect { get; }

    /// <summary>Any street along its edges will do, not only the one before its door.</summary>
    public bool ConnectionFromEitherSide { get; }

    public (int X, int Y) RoadConnect { get; }
    public MapObjectRoadConnection[] RoadConnections { get; }
    public MapObjectSharedLevels[] SharedLevels { get; }
    public string[] PossibleUpgrades { get; }
    public string[] PossibleSkins { get; }

    /// <summary>What is heard when it is clicked, if its name alone doesn't tell.</summary>
    public string? ClickSound { get; }

    /// <summary>What else the data say of it, for buildings that do something special.</summary>
    public Table Data { get; }

    /// <summary>How many may stand; without a limit the largest number.</summary>
    public int MaxCount { get; }

    public CountDependBuilding[] CountDependBuildings { get; }

    /// <summary>With each of these levels of the player one more may stand.</summary>
    public int[] CountDependLevels { get; }

    public bool IsFlat => Road || IsGroundObject;

    /// <param name="shared">What the data say of several kinds at once.</param>
    public MapObjectKind(Table data, GameMapObjectsConfig prices, Table shared)
    {
        Data = data;
        Identifier = data.GetText("identifier");
        (Columns, Rows) = (Math.Max(1, data.GetInt("columns", 1)), Math.Max(1, data.GetInt("rows", 1)));
        Broken = data.GetBool("broken");
        Road = data.GetBool("road");
        Selectable = data.GetBool("selectable");
        IsLow = data.GetBool("low");
        Moveable = data.GetBool("moveable");
        Upgradeable = data.GetBool("upgradeable");
        Reconstructable = data.GetBool("reconstructable");
        Destroyable = data.GetBool("destroyable");
        IsDecoration = data.GetBool("isDecoration");
        IsGroundObject = data.GetBool("isGroundObject");
        IsAppearing = data.GetBool("isAppearing");
        CollectionID = data.Get("collection", "");
        ShowLevel = data.GetBool("showLevel", true);
        NeedSalute = data.GetBool("needSalute", true);
        IsNeedRoadConnect = data.GetBool("isNeedRoadConnect");
        ConnectionFromEitherSide = data.GetBool("connectionFromEitherSide");
        RoadConnect = (data.GetInt("xRoadConnect"), data.GetInt("yRoadConnect"));
        MaxCount = data.GetInt("maxCount", 1) is var most and >= 0 ? most : int.MaxValue;
        CountDependBuildings = [.. data.GetAll<Table>("countDependBuildings").Select(other =>
            new CountDependBuilding(other.GetText("building"), other.GetInt("level"), other.GetInt("userLevel"), other.GetInt("count")))];
        CountDependLevels = [.. data.GetAll<double>("countDependLevels").Select(level => (int)level)];
        PossibleUpgrades = [.. data.GetAll<string>("possibleUpgrades")];
        PossibleSkins = [.. data.GetAll<string>("possibleSkins")];

        // Rows of a text from the far one to the near one, as on the map; a dot is no part of the thing.
        string[] shape = [.. data.GetAll<string>("shape")];
        Footprint = [.. from y in Enumerable.Range(0, Rows)
                        from x in Enumerable.Range(0, Columns)
                        where shape.Length == 0 || shape[Rows - 1 - y][x] != '.'
                        select (x, y)];

        Levels = [.. data.GetAll<Table>("levels").Select(level => Read(level, prices, shared.Get<Table?>("manners", null))).OrderBy(level => level.Level)];
        if (Levels.Length == 0) throw new FormatException($"{Identifier} has no levels");
        RoadConnections = MapObjectRoadConnection.Read(data, Levels[^1].NavigationGrid);
        ClickSound = shared.Get<Table?>("clicks", null) is { } clicks ? SoundIn(clicks) : null;
        SharedLevels = Levels[^1] is { IsCursed: false, Frames: [var look, ..] } && shared.Get<Table?>("sharedLevels", null) is { } sharedLevels
            ? [.. sharedLevels.GetAll<Table>(look.Split(':')[0]).Select(MapObjectSharedLevels.Read)] : [];
    }

    string? SoundIn(Table clicks)
    {
        foreach (var (name, sound) in clicks)
            if ((string)name == Identifier || name is string begin && begin.EndsWith('*') && Identifier.StartsWith(begin[..^1], StringComparison.Ordinal))
                return (string?)sound;
        return null;
    }

    MapObjectLevel Read(Table data, GameMapObjectsConfig prices, Table? manners)
    {
        int level = data.GetInt("level", 1);
        var turned = data["turned"] is string only ? [only] : data.GetAll<string>("turned");
        string[] frames = [.. ((string[])[data.GetText("picture"), .. turned]).Where(picture => picture != "")];
        int[] citizens = [.. data.GetAll<double>("citizens").Select(number => (int)number)];
        (string, int)[] required = [.. data.GetAll<Table>("requiredBuildings").Select(other => (other.GetText("building"), other.GetInt("level")))];
        return new(level, frames, citizens, BuildCost(prices, level, required), prices.GetCost(Identifier, level, isDestr: true))
        {
            NavigationGrid = MapObjectNavigationGrid.Read(data.Has("steps") ? data : Data, Columns, Rows),
            Storage = StorageLevel.Read(data),
            Manner = MapObjectManner.Read(manners, frames),
        };
    }

    Cost BuildCost(GameMapObjectsConfig prices, int level, (string, int)[] required) =>
        prices.GetCost(Identifier, level, isDestr: false) with { RequiredBuildings = required };

    internal void SetPrices(GameMapObjectsConfig prices)
    {
        foreach (ref var level in Levels.AsSpan())
            level = level with
            {
                Cost = BuildCost(prices, level.Level, level.Cost.RequiredBuildings),
                DestroyCost = prices.GetCost(Identifier, level.Level, isDestr: true),
            };
    }

    /// <summary>The level with which it is bought.</summary>
    public MapObjectLevel GetFirstLevel() => GetLevel(1) ?? Levels[0];

    /// <summary>Null when there is no such level.</summary>
    public MapObjectLevel? GetLevel(int level)
    {
        foreach (var known in Levels)
            if (known.Level == level) return known;
        return null;
    }

    internal string TermOf(string text, bool isBroken) => $"obj_{Identifier}_{text}{(isBroken ? "_broken" : "")}";

    public override string ToString() => Identifier;
}
