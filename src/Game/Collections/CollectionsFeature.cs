/*
 * Connects the collections with the town, the dialogs and Percival's house. Install registers the
 * windows and hands the town its callbacks, and ProfileReady then loads the collections. The
 * window calls Assemble for a finished composite, which either raises the building in a cutscene
 * or lets the player place it. In the second case the manager's reward process stays open until
 * the building process completes or is cancelled, or the town is cleared.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Buildings;
using SparkVale.TownMap.Panels;
using SparkVale.TownMap.Signs;

namespace SparkVale.Game.Collections;

/// <summary>Percival's letters, and the answers that they make.</summary>
public sealed class CollectionsFeature : IFeature
{
    /// <summary>The view of a reward that rises at its own place: so many cells beyond its first one.</summary>
    const float Zoom = 4.5f, FlightTime = 0.5f, Beyond = 2;

    readonly GameCollectionsManager collections = new();
    Town town = null!;

    public void Install(Main game)
    {
        town = game.Town;
        Context.Current.Add(collections);
        DialogsManager.Register(CollectionsWindow.WindowName, () => new CollectionsWindow(collections, town.Map.Content, Assemble));
        DialogsManager.Register<CollectionItemInfoWindow>(CollectionItemInfoWindow.WindowName);
        town.Owner.RevealCollectionItem = collections.RevealNewCollectionItem;
        town.Owner.Grants.Add(kind => collections.GetBuildingPrizeAmount(kind.Identifier));
        // Null for a kind that no composite gives, so a caller can tell whether there is an offer
        // at all.
        town.Owner.CollectionPrize = kind => collections.GetCompositeItemWithBuildingPrize(kind.Identifier) is { } item ? () => Offer(item) : null;
        town.Map.BuildingProcess.OnBuildingProcessCompleted += thing => collections.CompleteRewardBuildingProcess(thing.Identifier);
        town.Map.BuildingProcess.OnBuildingProcessCanceled += _ => collections.CancelRewardBuildingProcess();

        town.Map.Buildings.Add(CollectionerHouse.Id, thing => new CollectionerHouse(thing, collections));
        // The house is looked up at each change, and nothing happens while the town has none.
        collections.Changed += () => (town.Map.Objects.FindExistingObject(CollectionerHouse.Id)?.Building as CollectionerHouse)?.UpdateInformer();
        // The key appears on the house from level 1 on, and only while there is something in the
        // collections.
        PanelKey.Add(thing => thing is not { Identifier: CollectionerHouse.Id, CurrentLevel.Level: > 0 } || collections.IsEmpty ? null
            : new("collections", on => on.ThingKey(0, 0, "mail", DialogsManager.Show<CollectionsWindow>).ToolTipText = "ui_collections_title"));
    }

    public void ProfileReady(GameState shown) => collections.Load();
    public void TownCleared() => collections.CancelRewardBuildingProcess();

    /// <summary>The player has asked the panel for the decoration that this answer gives.</summary>
    void Offer(CollectionCompositeItemDescription item)
    {
        if (!collections.CanAssembleComposite(item))
        {
            Ui.AlertMessage.Show(Terms.Text("alert_decoration_required_collection_to_assemble"));
            return;
        }
        Hud.UguiHud.Instance.StopMapInteractions();
        var window = DialogsManager.Get<CollectionsWindow>();
        // Show comes first: OnOpening creates the node that a selection draws into, and picks a
        // composite of its own, which the next line replaces.
        window.Show();
        window.SelectCompositeItemByDescription(item);
    }

    void Assemble(CollectionCompositeItemDescription item)
    {
        town.Map.Objects.CancelMovingAndSelection();
        // Auto raises the building at its fixed place; Manual goes on below; any other type does
        // nothing here.
        if (item.BuildingRewardType == CollectionBuildingReward.Auto) town.Scene.Routines.Start(town, Raise(item));
        if (item.BuildingRewardType != CollectionBuildingReward.Manual) return;
        CutsceneCaller.Run(item.BuildingReward.Id, callback: null);
        // The cutscene is expected to have put the building in the player's hand by the time Run
        // returns. The composite isn't assembled yet, only its reward process begins.
        if (town.Map.Objects.MovingObject != null) collections.StartRewardBuildingProcess(item); // else there is no room
    }

    IEnumerable<Wait> Raise(CollectionCompositeItemDescription item)
    {
        var place = item.BuildingReward.Position;
        // Touches stay locked until the camera has arrived, and are released before the cutscene
        // starts. A reward at 10, 12 is viewed at 12, 14.
        using (TouchLocker.Lock("collection's reward"))
            yield return Wait.For(town.Camera.ZoomTo(Zoom, Map.Cell2WorldPosition(place.X + Beyond, place.Y + Beyond), FlightTime));
        // The composite is assembled in the middle of the cutscene, not when the key is pressed.
        CutsceneCaller.Run(item, middleCallback: () => collections.AssembleCompositeItem(item), finalCallback: null);
    }
}

/// <summary>Percival's house: once it is awake, it shows a bubble while an answer can be assembled.</summary>
public sealed class CollectionerHouse(MapObject thing, GameCollectionsManager collections) : Base(thing)
{
    public const string Id = "b_collectorHouse";

    /// <summary>
    /// A house at level 0 is still asleep, and a visitor is shown no bubble.
    /// </summary>
    bool HasAnswer => MapObject.CurrentLevel.Level > 0 && !Owner.IsVisited && collections.CanAssembleAny;

    public void UpdateInformer()
    {
        if (HasAnswer) HangInformer<Informer>("InformerCollection");
        else HideInformer();
    }

    public override void ShowInformer() => UpdateInformer();

    public override void OnInformerClicked()
    {
        if (!Owner.IsVisited) DialogsManager.Show<CollectionsWindow>();
    }
}
