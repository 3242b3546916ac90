using SparkVale.Game.Player;

namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>Builds a thing and raises it to its next level, at once or over time.</summary>
public sealed class Upgradeable(MapObject thing)
{
    /// <summary>The work that is going on.</summary>
    public WorkTime? Work { get; internal set; }

    public bool Upgrading => Work != null;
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

    Cost Next => thing.GetNextLevel()?.Cost ?? thing.CurrentLevel.Cost;

    /// <summary>Coins that end the work now.</summary>
    public int SpeedUpPrice => Next.LastTimeToCoins(Math.Round(TimeLeft), thing.Map.Objects.WonderTower, thing.Map.Objects.RoundsToDays);

    /// <summary>The work begins with its first place in the town. Ruins stay as they are until the story raises them.</summary>
    internal void Build()
    {
        var site = thing.Kind.GetLevel(0);
        if (site != null && (thing.Kind.Broken || thing.Kind.GetLevel(1)?.Cost.BuildTime > 0))
        {
            thing.Show(site);
            if (!thing.Kind.Broken) Upgrade();
        }
        thing.Building.OnBuild();
    }

    /// <summary>Begins the work on the next level, if there is one.</summary>
    /// <param name="makeInvisible">A scene will let the new level appear.</param>
    public void Upgrade(bool makeInvisible = false)
    {
        if (Upgrading || thing.GetNextLevel() == null) return;
        thing.Select.UnSelect();
        thing.Building.OnUpgradeStart();
        thing.Map.Tell(TownNews.UpgradeOrdered, thing);
        double now = thing.Map.Owner.Now;
        Begin(new(now, now + Next.RoundedTime(thing.Map.Objects.WonderTower, thing.Map.Objects.RoundsToDays)), makeInvisible);
    }

    /// <summary>Goes on with a work that began before the town was closed. One that has ended meanwhile is done with the town's next step.</summary>
    internal void Resume(WorkTime work)
    {
        if (thing.Kind.Upgradeable && thing.GetNextLevel() != null) Work = work.Resumed(thing.Map.Owner.Now);
    }

    void Begin(WorkTime work, bool makeInvisible)
    {
        Work = work;
        thing.Map.Changes();
        if (work.Left(thing.Map.Owner.Now) <= 0) Done(makeInvisible);
        else thing.Map.Tell(TownNews.WorkStarted, thing);
    }

    /// <summary>The next level stands.</summary>
    public void Done(bool makeInvisible = false)
    {
        if (thing.GetNextLevel() is not { } next) return;
        var before = thing.CurrentLevel;
        End();
        if (makeInvisible) thing.Alpha = 0;
        thing.Show(next);
        thing.Map.CheckRoads(); // the player's house opens its door with its first level
        thing.Map.Settle(thing);
        thing.Building.OnUpgrade();
        thing.Building.OnStartWork();
        thing.Select.UnSelect();
        foreach (var other in thing.Map.Objects.MapObjects.ToArray()) other.Building.OnLevelUp();
        thing.Map.SetUpCitizens(thing, areNew: makeInvisible);
        thing.Map.Tell(before.Level > 0 ? TownNews.Upgraded : TownNews.Built, thing);
    }

    /// <summary>Shows another level at once, without work or celebration. A kind without that level shows level 1.</summary>
    /// <param name="makeInvisible">A scene will let the level appear.</param>
    public void SetActiveLevel(int level, bool isNewCitizen = false, bool makeInvisible = false)
    {
        if ((thing.Kind.GetLevel(level) ?? thing.Kind.GetLevel(1)) is { } shown && shown != thing.CurrentLevel)
        {
            if (makeInvisible) thing.Alpha = 0;
            thing.Building.HideInformer();
            thing.Show(shown);
            if (thing.GetNextLevel() == null) Cancel();
            thing.Map.CheckRoads();
            thing.Map.Settle(thing);
            thing.Building.ShowInformer();
        }
        thing.Map.SetUpCitizens(thing, isNewCitizen);
    }

    /// <summary>Ends the work now, whoever has paid for it.</summary>
    public void FinishNow()
    {
        if (Upgrading) Done();
    }

    /// <summary>Gives the work up: the thing keeps its level, and what was never built leaves the town.</summary>
    public void Cancel()
    {
        if (!Upgrading) return;
        End();
        thing.Map.Tell(TownNews.WorkCancelled, thing);
        thing.Select.UnSelect();
        if (thing.CurrentLevel.Level == 0 && !thing.Kind.Broken) thing.Map.Objects.Remove(thing);
        else thing.Building.OnUpgradeCancel();
    }

    void End()
    {
        Work = null;
        thing.Map.Changes();
    }
}
