namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>Clears a thing away, at once or over time.</summary>
public sealed class Destroyable(MapObject thing) : TimedWork(thing)
{
    public bool Destroying => Work != null;

    /// <summary>The player may clear it away.</summary>
    public bool IsAllowed => Thing is { Kind.Destroyable: true, CurrentLevel.DestroyCost.DisableCost: false, IsEntryStreet: false };

    /// <param name="isForce">At once, whatever the prices say.</param>
    public void DestroyObject(bool isForce = false)
    {
        double now = Thing.Map.Owner.Now;
        Work = new(now, isForce ? now : now + Thing.CurrentLevel.DestroyCost.CreateTime(Thing.Map.Objects.WonderTower));
        Thing.Select.UnSelect();
        Thing.Map.Changes();
        if (TimeLeft <= 0) Done();
        else Thing.Map.Tell(TownNews.WorkStarted, Thing);
    }

    internal void Resume(WorkTime work)
    {
        if (Thing.Kind.Destroyable) Work = work.Resumed(Thing.Map.Owner.Now);
    }

    /// <summary>It is gone.</summary>
    public void Done()
    {
        Cancel();
        Thing.Map.Objects.Remove(Thing);
        Thing.Map.Tell(TownNews.Demolished, Thing);
    }

    public void FinishNow()
    {
        if (Destroying) Done();
    }

    /// <summary>It may stay.</summary>
    public void Cancel()
    {
        if (!Destroying) return;
        Work = null;
        Thing.Select.UnSelect();
        Thing.Map.Changes();
    }
}
