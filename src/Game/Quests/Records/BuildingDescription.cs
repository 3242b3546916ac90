using System.Numerics;

namespace SparkVale.Quests;

/// <summary>A map object that is given as a reward.</summary>
public sealed class BuildingDescription : StoryRecord
{
    /// <summary>Empty for none.</summary>
    public string Id { get; set; } = "";

    public int Level { get; set; } = 1;

    /// <summary>How many of a decoration may be built from now on.</summary>
    public int Count { get; set; }

    /// <summary>In cells.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The one that stands in town is raised, and no new one built.</summary>
    public bool IsUpgrade { get; set; }

    public bool DropScroll { get; set; }
    public int PremiumCoinsCount { get; set; }

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("id");
        Id = keys.Text("id", Id);
        Level = keys.Int("level", Level);
        Count = keys.Int("count", Count);
        Position = keys.Place("positionX", "positionY", Position);
        IsUpgrade = keys.Bool("isupgrade", IsUpgrade);
        DropScroll = keys.Bool("m_dropScroll", DropScroll);
        PremiumCoinsCount = keys.Int("premiumCoinsCount", PremiumCoinsCount);
    }
}

/// <summary>What the rewards of quests and puzzles share: a building, the ground that is cleared for it, and the view of it.</summary>
public abstract class TownRewardDescription : StoryRecord
{
    public BuildingDescription BuildingInfo { get; set; } = new();
    public bool IsCleanTerritory { get; set; }
    public bool DoFillCleanedCells { get; set; }

    /// <summary>The cells whose map objects go, when <see cref="IsCleanTerritory"/> is set.</summary>
    public List<Vector2> CleanTerritoryPositions { get; set; } = [];

    /// <summary>The cells that are in fact cleared.</summary>
    public IReadOnlyList<Vector2> CleanPositions => IsCleanTerritory ? CleanTerritoryPositions : [];

    public Vector2 ZoomPosition { get; set; }
    public float PinchZoom { get; set; } = 1;

    protected override void Describe(RecordKeys keys)
    {
        keys.Flat(BuildingInfo);
        IsCleanTerritory = keys.Bool("isclean", IsCleanTerritory);
        DoFillCleanedCells = keys.Bool("fillCleanedCells", DoFillCleanedCells);
        CleanTerritoryPositions = keys.Cells("ctpositions", CleanTerritoryPositions);
        ZoomPosition = keys.Cell("zoomX", "zoomY", ZoomPosition);
        PinchZoom = keys.Float("pinch", PinchZoom);
    }
}
