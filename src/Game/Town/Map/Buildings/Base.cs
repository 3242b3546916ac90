using SparkVale.TownMap.Signs;
using SparkVale.Tutorials;

namespace SparkVale.TownMap.Buildings;

/// <summary>
/// What is special about a kind of building. The town calls these at fixed moments; a kind that has something to do then
/// overrides them, and is named in <see cref="BuildingKinds"/>.
/// </summary>
public class Base(MapObject thing)
{
    protected MapObject MapObject => thing;
    protected ITownOwner Owner => thing.Map.Owner;

    /// <summary>It shows the sign of a missing connection for a reason of its own.</summary>
    public bool IsCutOff { get; protected set; }

    /// <summary>The bubble that hangs over it because it has something for the player.</summary>
    public Informer? Informer { get; private set; }

    /// <summary>Once, when it stands in a town that is complete.</summary>
    public virtual void OnStart() => ShowInformer();

    /// <summary>Twice a second. It must make no garbage while nothing changes.</summary>
    public virtual void UpdateBuilding() { }

    /// <summary>Anything in town has been raised.</summary>
    public virtual void OnLevelUp() => ShowInformer();

    /// <summary>False keeps it from being selected.</summary>
    public virtual bool OnSelect()
    {
        HideInformer();
        return true;
    }

    public virtual void OnUnselect() => ShowInformer();

    /// <summary>It has its first level.</summary>
    public virtual void OnBuild() { }

    public virtual void OnUpgradeStart() => HideInformer();
    public virtual void OnUpgrade() => ShowInformer();
    public virtual void OnUpgradeCancel() => ShowInformer();

    /// <summary>It is carried over a cell.</summary>
    public virtual void OnDrag(int x, int y) { }

    /// <summary>It has been lifted, or leaves the town.</summary>
    public virtual void OnPick() { }

    /// <summary>It stands on its cells: after loading, a first placing or a move.</summary>
    public virtual void OnPlace() { }

    /// <summary>No street leads to it any more.</summary>
    public virtual void OnStopWork() { }

    /// <summary>A street leads to it again, or it has been raised.</summary>
    public virtual void OnStartWork() { }

    public virtual void OnRemove() { }

    /// <summary>Shows none itself: it takes the informer away from a working building that can't be raised now.</summary>
    public virtual void ShowInformer()
    {
        if (Informer == null || Owner.IsVisited || Tutorial.IsTutorialActive()) return;
        if (thing is not { NewCreated: false, IsBrokenNow: false, Kind.Upgradeable: true, IsInClosedLocation: false, Connect.IsWork: true }) return;
        if (thing.GetNextLevel() is not { } next || !thing.Map.Objects.IsAffordable(next.Cost) || thing.Upgrade.Upgrading) HideInformer();
    }

    public virtual void HideInformer()
    {
        Informer?.Remove();
        Informer = null;
    }

    public virtual void OnInformerClicked() { }

    /// <summary>For <see cref="ShowInformer"/>: hangs the informer of that name in place of any other. One that hangs already stays.</summary>
    protected T HangInformer<T>(string name) where T : Informer
    {
        if (Informer?.Name != name) Informer?.Remove();
        return (T)(Informer = thing.CreateHUD<T>(name));
    }
}

/// <summary>Which kinds of building are special. Whoever brings one adds it before the town loads.</summary>
public sealed class BuildingKinds
{
    readonly Dictionary<string, Func<MapObject, Base>> special = [];

    public void Add(string identifier, Func<MapObject, Base> create) => special.Add(identifier, create);

    internal Base Create(MapObject thing) => special.TryGetValue(thing.Identifier, out var create) ? create(thing) : new(thing);
}
