using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Quests;

/// <summary>What the player has found and assembled.</summary>
public sealed class GameCollectionsManager
{
    GameCollectionsConfig config = new([]);

    /// <summary>The composite whose building the player has in hand.</summary>
    CollectionCompositeItemDescription? assembling;

    /// <summary>All of the configuration, each with the player's count.</summary>
    public IReadOnlyList<CollectionItemDescription> CurrentCollectionSingleItems => config.SingleItemsAllList;

    /// <inheritdoc cref="CurrentCollectionSingleItems"/>
    public IReadOnlyList<CollectionCompositeItemDescription> CurrentCollectionCompositeItems => config.CompositeItemsAllList;

    public bool IsEmpty => config.IsEmpty;
    public bool CanAssembleAny => config.CompositeItemsAllList.Exists(CanAssembleComposite);

    /// <summary>Something was found or assembled.</summary>
    public event Action? Changed;

    static GameState Player => State.Player;

    public void Load()
    {
        (config, assembling) = (BaseGameConfig.LoadOrNone(GameCollectionsConfig.Name, data => new GameCollectionsConfig(data)), null);
        foreach (var item in config.SingleItemsAllList) item.Count = CountIn(Player.UsedSingleItemsCollections, item.Id);
        foreach (var item in config.CompositeItemsAllList) item.Count = CountIn(Player.UsedCompositeItemsCollections, item.Id);
    }

    public CollectionItemDescription? GetSingleItem(string id) => config.GetSingleItemById(id);

    /// <summary>An item that the configuration lacks is kept too: its quest will not come again.</summary>
    public void RevealNewCollectionItem(string id)
    {
        if (config.GetSingleItemById(id) is { } item)
        {
            item.Count++;
            Save();
        }
        else Save(new CollectionItemDescription { Id = id, Count = CountIn(Player.UsedSingleItemsCollections, id) + 1 });
        Log.Guard(Changed);
    }

    /// <summary>It is not assembled yet, and all its parts are found.</summary>
    public bool CanAssembleComposite(CollectionCompositeItemDescription compositeItem) =>
        compositeItem.Count <= 0 && compositeItem.Parts.TrueForAll(id => config.GetSingleItemById(id)?.Count > 0);

    /// <summary>Its parts are not used up.</summary>
    public void AssembleCompositeItem(CollectionCompositeItemDescription itemDescr)
    {
        if (config.GetCompositeItemById(itemDescr.Id) is not { } item) return;
        item.Count++;
        Save();
        Log.Guard(Changed);
    }

    /// <summary>The composite counts as assembled when its building has been put down.</summary>
    public void StartRewardBuildingProcess(CollectionCompositeItemDescription itemDescr) => assembling = itemDescr;

    /// <param name="identifier">Of what was put down: any other map object assembles nothing.</param>
    public void CompleteRewardBuildingProcess(string identifier)
    {
        if (assembling is not { } item || item.BuildingReward.Id != identifier) return;
        assembling = null;
        AssembleCompositeItem(item);
    }

    public void CancelRewardBuildingProcess() => assembling = null;

    public CollectionCompositeItemDescription? GetCompositeItemWithBuildingPrize(string buildingId) =>
        config.CompositeItemsAllList.FindLast(item => item.BuildingReward.Id == buildingId);

    /// <summary>How many such buildings the collections have given.</summary>
    public int GetBuildingPrizeAmount(string buildingId) =>
        config.CompositeItemsAllList.Sum(item => item.BuildingReward.Id == buildingId ? item.Count : 0);

    /// <summary>What is saved is owned at least once.</summary>
    static int CountIn(Table saved, string id) =>
        saved.GetAll<Table>("data").FirstOrDefault(record => record.GetText("id") == id) is { } found ? Math.Max(1, found.GetInt("count")) : 0;

    /// <param name="unknown">Single items that the configuration lacks.</param>
    void Save(params ReadOnlySpan<CollectionItemDescription> unknown)
    {
        Player.UsedSingleItemsCollections = With(Player.UsedSingleItemsCollections, [.. config.SingleItemsAllList, .. unknown]);
        Player.UsedCompositeItemsCollections = With(Player.UsedCompositeItemsCollections, [.. config.CompositeItemsAllList.Select(item =>
            new CollectionCompositeItemDescription { Id = item.Id, SortId = item.SortId, DescId = item.DescId, Count = item.Count })]);
    }

    /// <summary>The owned ones in their order, and behind them whatever else was saved.</summary>
    static Table With(Table saved, CollectionItemDescription[] items)
    {
        var others = saved.GetAll<Table>("data").Where(record => !Array.Exists(items, item => item.Id == record.GetText("id")));
        saved["data"] = items.Where(item => item.Count > 0).Select(item => item.ToHashtable()).Concat(others).ToList<object?>();
        return saved;
    }
}
