namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>What building and clearing away share: a work on a map object that takes time.</summary>
public abstract class TimedWork(MapObject thing)
{
    /// <summary>The work that is going on.</summary>
    public WorkTime? Work { get; internal set; }

    public double TimeLeft => Work?.Left(Thing.Map.Owner.Now) ?? 0;

    /// <summary>In game time; 0 without a work. The developers' console moves it.</summary>
    public double EndTime
    {
        get => Work?.End ?? 0;
        set
        {
            Work = Work?.EndingAt(value);
            Thing.Map.MarkDirty();
        }
    }

    protected MapObject Thing { get; } = thing;
}
