using SparkVale.Game.Player;

namespace SparkVale.TownMap.MapObjectBehaviours;

/// <summary>Builds a thing and raises it to its next level, at once or over time.</summary>
public sealed class Upgradeable(MapObject thing) : TimedWork(thing)
{
    public bool Upgrading => Work != null;

    Cost Next => Thing.GetNextLevel()?.Cost ?? Thing.CurrentLevel.Cost;

    /// <summary>Coins that end the work now.</summary>
    public int SpeedUpPrice => Next.LastTimeToCoins(Math.Round(TimeLeft), Thing.Map.Objects.WonderTower, Thing.Map.Objects.RoundsToDays);

    /// <summary>The work begins with its first place in the town. Ruins stay as they are until the story raises them.</summary>
    internal void Build()
    {
        var site = Thing.Kind.GetLevel(0);
        if (site != null && (Thing.Kind.Broken || Thing.Kind.GetLevel(1)?.Cost.BuildTime > 0))
        {
            Thing.Show(site);
            if (!Thing.Kind.Broken) Upgrade();
        }
        Thing.Building.OnBuild();
    }

    /// <summary>Begins the work on the next level, if there is one.</summary>
    /// <param name="makeInvisible">A scene will let the new level appear.</param>
    public void Upgrade(bool makeInvisible = false)
    {
        if (Upgrading || Thing.GetNextLevel() == null) return;
        Thing.Select.UnSelect();
        Thing.Building.OnUpgradeStart();
        Thing.Map.Tell(TownNews.UpgradeOrdered, Thing);
        double now = Thing.Map.Owner.Now;
        Begin(new(now, now + Next.RoundedTime(Thing.Map.Objects.WonderTower, Thing.Map.Objects.RoundsToDays)), makeInvisible);
    }

    /// <summary>Goes on with a work that began before the town was closed. One that has ended meanwhile is done with the town's next step.</summary>
    internal void Resume(WorkTime work)
    {
        if (Thing.Kind.Upgradeable && Thing.GetNextLevel() != null) Work = work.Resumed(Thing.Map.Owner.Now);
    }

    void Begin(WorkTime work, bool makeInvisible)
    {
        Work = work;
        Thing.Map.Changes();
        if (work.Left(Thing.Map.Owner.Now) <= 0) Done(makeInvisible);
        else Thing.Map.Tell(TownNews.WorkStarted, Thing);
    }

    /// <summary>The next level stands.</summary>
    public void Done(bool makeInvisible = false)
    {
        if (Thing.GetNextLevel() is not { } next) return;
        var before = Thing.CurrentLevel;
        End();
        if (makeInvisible) Thing.Alpha = 0;
        Thing.Show(next);
        Thing.Map.SetUpCitizens(Thing, areNew: makeInvisible);
        Thing.Building.OnUpgrade();
        Thing.Building.OnStartWork();
        Thing.Select.UnSelect();
        foreach (var other in Thing.Map.Objects.MapObjects.Where(other => !other.NewCreated).ToArray()) other.Building.OnLevelUp();
        Thing.Map.CheckRoads(); // the player's house opens its door with its first level
        Thing.Map.Settle(Thing);
        Thing.Map.Tell(before.Level > 0 ? TownNews.Upgraded : TownNews.Built, Thing);
    }

    /// <summary>Shows another level at once, without work or celebration. A kind without that level shows level 1.</summary>
    /// <param name="makeInvisible">A scene will let the level appear.</param>
    public void SetActiveLevel(int level, bool isNewCitizen = false, bool makeInvisible = false)
    {
        if (Thing.Kind.GetLevel(level) is not { } shown)
        {
            if (level != 1) SetActiveLevel(1);
            return;
        }
        if (shown != Thing.CurrentLevel)
        {
            if (makeInvisible) Thing.Alpha = 0;
            Thing.Building.HideInformer();
            Thing.Show(shown);
            if (Thing.GetNextLevel() == null) Cancel();
            Thing.Map.CheckRoads();
            Thing.Map.Settle(Thing);
            Thing.Building.ShowInformer();
        }
        Thing.Map.SetUpCitizens(Thing, isNewCitizen);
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
        Thing.Map.Tell(TownNews.WorkCancelled, Thing);
        if (Thing.CurrentLevel.Level == 0 && !Thing.Kind.Broken) Thing.Map.Objects.Remove(Thing);
        else Thing.Building.OnUpgradeCancel();
        Thing.Select.UnSelect();
    }

    void End()
    {
        Work = null;
        Thing.Map.Changes();
    }
}
