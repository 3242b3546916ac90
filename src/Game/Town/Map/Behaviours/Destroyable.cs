namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>Clears a thing away, at once or over time.</summary>
public sealed class Destroyable(MapObject thing)
{
    public WorkTime? Work { get; internal set; }
    public bool Destroying => Work != null;
    public double TimeLeft => Work?.Left(thing.Map.Owner.Now) ?? 0;

    /// <summary>In game time; 0 without a work. The developers' console moves it.</summary>
    public double EndTime
    {
        get => Work?.End ?? 0;
        set
        {
            Work = Work?.EndingAt(value);
            thing.Map.MarkDirty();
        }
    }

    /// <summary>The player may clear it away.</summary>
    public bool IsAllowed => thing is { Kind.Destroyable: true, CurrentLevel.DestroyCost.DisableCost: false, IsEntryStreet: false };

    /// <param name="isForce">At once, whatever the prices say.</param>
    public void DestroyObject(bool isForce = false)
    {
        double now = thing.Map.Owner.Now;
        Work = new(now, isForce ? now : now + thing.CurrentLevel.DestroyCost.CreateTime(thing.Map.Objects.WonderTower));
        thing.Select.UnSelect();
        thing.Map.Changes();
        if (TimeLeft <= 0) Done();
        else thing.Map.Tell(TownNews.WorkStarted, thing);
    }

    internal void Resume(WorkTime work)
    {
        if (thing.Kind.Destroyable) Work = work.Resumed(thing.Map.Owner.Now);
    }

    /// <summary>It is gone.</summary>
    public void Done()
    {
        Cancel();
        thing.Map.Objects.Remove(thing);
        thing.Map.Tell(TownNews.Demolished, thing);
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
        thing.Select.UnSelect();
        thing.Map.Changes();
    }
}
