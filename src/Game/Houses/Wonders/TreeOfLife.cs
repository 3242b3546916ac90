using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap.Buildings;

/// <summary>Keeps its level, and the bonuses of that level, for as long as it has working time. Then it wilts by a level with each tick.</summary>
public sealed class TreeOfLife(MapObject thing) : Base(thing)
{
    /// <summary>Also the key of its record in the saved town.</summary>
    public const string Identifier = "b_treeOfLife";

    readonly TreeItemInfo[] bonusesForLevels = [.. thing.Kind.Data.GetAll<Table>("bonuses").Select(TreeItemInfo.Read)];
    double workStartTime, workEndTime;

    /// <summary>Seconds.</summary>
    public double TimeLeftWorking => Math.Max(0, workEndTime - Owner.Now);

    public TreeItemInfo CurrentBonusesForLevel => bonusesForLevels.ElementAtOrDefault(MapObject.CurrentLevel.Level) ?? TreeItemInfo.None;

    public override void OnStart()
    {
        if (Owner.IsVisited) return;
        if (Owner.Map[Identifier] is Table record) (workStartTime, workEndTime) = (record.GetNumber("work_start"), record.GetNumber("work_end"));
        if (!double.IsFinite(workEndTime)) (workStartTime, workEndTime) = (0, 0);
        State.Player.IsTreeAvailable = false;
        PublishBonuses();
    }

    public override void OnUpgrade() => PublishBonuses();

    public override void UpdateBuilding()
    {
        if (Owner.IsVisited || MapObject.NewCreated || TimeLeftWorking > 0 || MapObject.CurrentLevel.Level < 1) return;
        MapObject.Upgrade.SetActiveLevel(MapObject.CurrentLevel.Level - 1);
        State.Player.IsTreeActive = false;
        PublishBonuses();
    }

    /// <summary>A tree whose time was over begins to grow again.</summary>
    public void ExtendWorkingTime(double additionalTime)
    {
        if (additionalTime <= 0 || Owner.IsVisited) return;
        if (workEndTime < Owner.Now)
        {
            workStartTime = workEndTime = Owner.Now;
            MapObject.Upgrade.Upgrade();
        }
        workEndTime += additionalTime;
        State.Player.IsTreeActive = true;
        Save();
    }

    void Save()
    {
        Owner.Map[Identifier] = (Owner.Map[Identifier] as Table ?? []).With(new() { ["work_start"] = workStartTime, ["work_end"] = workEndTime });
        MapObject.Map.MarkDirty();
        MapObject.Map.Save();
    }

    void PublishBonuses()
    {
        if (!Owner.IsVisited) State.Player.CurrentTreeBonus = CurrentBonusesForLevel;
    }
}
