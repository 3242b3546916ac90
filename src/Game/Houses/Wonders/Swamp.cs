/*
 * Keeps at most one fog going on the swamp's ground, and decides with each update of the building
 * whether the owner has come far enough for it.
 */
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap.Buildings;

/// <summary>Fog rises from it once the location that its kind names is open.</summary>
public sealed class Swamp(MapObject thing, Town town) : Adorned(thing, town)
{
    readonly int locationId = thing.Kind.Data.GetInt("swampLocationId");
    Node ground = null!;
    Playing? fog;

    public bool HasFog => fog != null;

    public override void UpdateBuilding()
    {
        base.UpdateBuilding();
        if (Owner.OpenLocation < locationId) HideFog();
        else ShowFog();
    }

    public void ShowFog() => fog ??= Context.Current.Get<Motions>().Play("Swamp.Fog", [ground]);

    public void HideFog()
    {
        fog?.DieOut();
        fog = null;
    }

    protected override void Adorn(Node foot)
    {
        // The old fog was started on the former ground; with the field cleared, ShowFog can start
        // one on the new.
        HideFog();
        ground = foot;
    }
}
