using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

public sealed class GameCollectionsConfig(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "default-collections";

    public List<CollectionItemDescription> SingleItemsAllList { get; } = Sorted<CollectionItemDescription>(data, "singleItems");
    public List<CollectionCompositeItemDescription> CompositeItemsAllList { get; } =
        Sorted<CollectionCompositeItemDescription>(data, "compositeItems");

    public bool IsEmpty => SingleItemsAllList.Count == 0 && CompositeItemsAllList.Count == 0;

    protected override bool OffersNothing => IsEmpty;

    public List<string> GetSingleItemsNames() => SingleItemsAllList.ConvertAll(item => item.Id);
    public List<string> GetCompositeItemsNames() => CompositeItemsAllList.ConvertAll(item => item.Id);
    public CollectionItemDescription? GetSingleItemById(string id) => SingleItemsAllList.Find(item => item.Id == id);
    public CollectionCompositeItemDescription? GetCompositeItemById(string id) => CompositeItemsAllList.Find(item => item.Id == id);

    static List<T> Sorted<T>(Table data, string key) where T : CollectionItemDescription, new() =>
        [.. new RecordKeys(data.Get("data", new Table()), isWriting: false).Records<T>(key, []).OrderBy(item => item.SortId)];
}

/// <summary>Something that can be found, such as a letter. Its id also names its picture.</summary>
public class CollectionItemDescription : StoryRecord
{
    public string Id { get; set; } = "some_thing";
    public int SortId { get; set; } = -1;

    /// <summary>The term of its description.</summary>
    public string DescId { get; set; } = "";

    /// <summary>How many the player owns.</summary>
    public int Count { get; set; }

    public string NameTerm => Id + "_name";

    /// <summary>Says where it was found, if it has such a term.</summary>
    public string PlaceTerm => Id + "_place";

    /// <summary>For an editor: the same under another id. Of a reward only the kind is kept, as its place is taken.</summary>
    public CollectionItemDescription Clone()
    {
        var copy = (CollectionItemDescription)MemberwiseClone();
        copy.SetHashtable(ToHashtable()); // gives it lists and records of its own
        copy.Id += "_clone";
        if (copy is CollectionCompositeItemDescription composite) composite.BuildingReward = new() { Id = composite.BuildingReward.Id };
        return copy;
    }

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("id", "sortid", "descid");
        Id = keys.Text("id", Id);
        SortId = keys.Int("sortid", SortId);
        DescId = keys.Text("descid", DescId);
        Count = keys.Int("count", Count);
    }
}

/// <summary>Whether the reward rises at its own place, or the player places it. With any other value there is none.</summary>
public enum CollectionBuildingReward { Auto = 1, Manual = 2 }

/// <summary>What several found items make, such as the answer to some letters. It is assembled once, and gives a building.</summary>
public sealed class CollectionCompositeItemDescription : CollectionItemDescription
{
    public List<string> Parts { get; set; } = [];
    public CollectionBuildingReward BuildingRewardType { get; set; } = CollectionBuildingReward.Auto;
    public BuildingDescription BuildingReward { get; set; } = new();
    public bool IsCleanTerritory { get; set; }
    public List<Vector2> CleanTerritoryPositions { get; set; } = [];

    protected override void Describe(RecordKeys keys)
    {
        base.Describe(keys);
        Parts = keys.Texts("parts", Parts);
        BuildingRewardType = (CollectionBuildingReward)keys.Int("buildtype", (int)BuildingRewardType);
        BuildingReward = keys.Record("building", BuildingReward);
        IsCleanTerritory = keys.Bool("isclean", IsCleanTerritory);
        CleanTerritoryPositions = keys.Cells("ctpositions", CleanTerritoryPositions);
    }
}
