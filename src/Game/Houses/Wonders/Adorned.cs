using SparkVale.Engine;

namespace SparkVale.TownMap.Buildings;

/// <summary>A building with parts of its own beside its picture. They are put on anew whenever it gets another node, as after an upgrade.</summary>
public abstract class Adorned(MapObject thing, Town town) : Base(thing)
{
    Node? foot;

    public override void OnStart()
    {
        base.OnStart();
        UpdateBuilding();
    }

    public override void UpdateBuilding()
    {
        if (MapObject.IsAlive && town.Things.NodeOf(MapObject) is var now && now != foot) Adorn(foot = now);
    }

    /// <param name="foot">Stands on the building's own cell, and goes with it.</param>
    protected abstract void Adorn(Node foot);
}
