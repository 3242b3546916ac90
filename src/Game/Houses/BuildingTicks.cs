using SparkVale.Engine;

namespace SparkVale.TownMap.Buildings;

/// <summary>Calls <see cref="Base.UpdateBuilding"/> of all buildings twice a second, from a second after the town has appeared.</summary>
sealed class BuildingTicks(Map map) : Component, IFrame
{
    const float FirstDelay = 1, Interval = 0.5f;

    float left;

    protected override void OnEnabled() => left = FirstDelay;

    public void OnFrame(float seconds)
    {
        if ((left -= seconds) > 0) return;
        left += Interval;
        var all = map.Objects.MapObjects;
        for (int i = 0; i < all.Count; i++) all[i].Building.UpdateBuilding();
    }
}
