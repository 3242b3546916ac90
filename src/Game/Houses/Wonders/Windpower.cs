using SparkVale.Game.Player;

namespace SparkVale.TownMap.Buildings;

/// <summary>While it works, the town may hold more buildings. The limit is up to date before the map tells anybody of the change.</summary>
public sealed class Windpower(MapObject thing) : Base(thing)
{
    public override void OnBuild() => Count();
    public override void OnStopWork() => Count();
    public override void OnStartWork() => Count();

    void Count() => State.Current.Resources.UpdateMaxCountBuildings(MapObject.Map);
}
