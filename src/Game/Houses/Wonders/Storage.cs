using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.TownMap.Buildings;

/// <summary>Shows by the goods at its door how full it is.</summary>
public sealed class Storage(MapObject thing, Town town) : Adorned(thing, town)
{
    /// <summary>In the order in which they appear.</summary>
    public IReadOnlyList<Node> FillingStages { get; private set; } = [];

    public override void OnUpgradeStart()
    {
        base.OnUpgradeStart();
        Update();
    }

    public override void OnUpgradeCancel()
    {
        base.OnUpgradeCancel();
        Update();
    }

    public override void OnStopWork() => Update();
    public override void OnStartWork() => Update();

    public override void UpdateBuilding()
    {
        base.UpdateBuilding();
        Update();
    }

    /// <summary>Counts the player's room for goods anew, too.</summary>
    void Update()
    {
        double share = State.Current.Resources.UpdateStorages(MapObject.Map).GetValueOrDefault(MapObject);
        int shown = TownResources.StagesShown(MapObject, share, FillingStages.Count);
        for (int i = 0; i < FillingStages.Count; i++) FillingStages[i].IsActive = i < shown;
    }

    protected override void Adorn(Node foot) =>
        FillingStages = [.. MapObject.Kind.Data.GetAll<string>("fillingStages").Select(picture => foot.Put(picture, 0, 0, Ground.PictureSize).Node)];
}
