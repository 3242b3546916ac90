using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>One laboratory: a queue of orders that goes on while the game is closed. An order begins at the moment the one before it ended.</summary>
public sealed partial class BonusesCrafting
{
    const int DefaultQueueSize = 2, Many = 9;

    readonly GameState owner;
    readonly string id;
    readonly Action<int, int> credit;
    readonly List<object?> stored;
    readonly List<Craft> craftings;
    bool pauseCraft;

    /// <summary>A unit has been made.</summary>
    public event Action<Craft>? BonusCrafted;

    /// <param name="postfix">Follows the number in the profile's keys.</param>
    /// <param name="credit">Gives the player so many of a kind.</param>
    public BonusesCrafting(GameState owner, int instanceId, string postfix, Action<int, int> credit)
    {
        this.owner = owner;
        InstanceId = instanceId;
        id = $"{instanceId}{postfix}";
        this.credit = credit;
        string key = $"bonuses-craftings-{id}";
        if (owner.Get<List<object?>?>(key, null) is not { } orders) owner.Set(key, orders = []);
        stored = orders;
        // What cannot be made costs its place, not the others theirs.
        if (stored.RemoveAll(order => !Craft.IsWhole(order)) > 0) owner.MarkAsDirty();
        craftings = [.. stored.Select(order => new Craft((Table)order!, owner))];
        if (craftings.Count > 0) craftings[0].Settle();
    }

    public int InstanceId { get; }
    public IReadOnlyList<Craft> Craftings => craftings;

    public int QueueSize
    {
        get => owner.Get($"bonuses-queue-size-{id}", DefaultQueueSize);
        set => owner.Set($"bonuses-queue-size-{id}", value);
    }

    public bool CanCraft() => craftings.Count < QueueSize;
    public bool IsCrafting() => craftings is [{ Started: true }, ..];
    public bool IsCrafting(int type) => craftings.Exists(order => order.BonusType == type);
    public bool IsMaxCrafting(int type) => craftings.Count >= Many && !IsCrafting(type);

    /// <summary>Seconds until everything is made.</summary>
    public int GetCraftTotalTime() => (int)Math.Round(craftings.Sum(order => order.TotalTime));

    /// <summary>Orders one unit. Whoever calls has asked <see cref="CanCraft"/> before.</summary>
    public void Add(int bonusType, int craftTime)
    {
        var order = Craft.New(bonusType, craftTime);
        stored.Add(order);
        craftings.Add(new(order, owner));
        owner.MarkAsDirty();
    }

    public void Cancel(int bonusType)
    {
        int place = craftings.FindIndex(order => order.BonusType == bonusType);
        if (place < 0) return;
        if (--craftings[place].Count < 1) RemoveAt(place);
    }

    public void FinishFirst()
    {
        if (craftings.Count == 0) return;
        credit(craftings[0].BonusType, craftings[0].Count);
        RemoveAt(0);
    }

    public void FinishAll()
    {
        Log.Info("FinishAll");
        while (craftings.Count > 0) FinishFirst();
    }

    public void PauseCraft()
    {
        if (craftings.Count == 0 || pauseCraft) return;
        if (craftings[0].StartPause == 0) craftings[0].StartPause = owner.Time.RealTime;
        pauseCraft = true;
    }

    public void ResuseCarft()
    {
        if (craftings is [{ StartPause: not 0 } head, ..])
        {
            head.PauseTime += owner.Time.RealTime - head.StartPause;
            head.StartPause = 0;
        }
        pauseCraft = false;
    }

    /// <summary>Each frame. One unit at most is finished, so a long absence is caught up one frame after the other.</summary>
    /// <param name="isHeld">A tutorial runs: nothing is finished meanwhile.</param>
    public void Update(bool isHeld)
    {
        if (craftings is not [var head, ..]) return;
        // The order knows of a pause from before the game was closed. It outlasts the order, should that be taken back.
        pauseCraft |= head.StartPause != 0;
        if (pauseCraft) return;
        if (!head.Started)
        {
            head.Started = true;
            if (head.StartTime == 0) head.StartTime = owner.Time.RealTime;
        }
        if (isHeld || head.End > owner.Time.RealTime) return;

        double end = head.End;
        credit(head.BonusType, 1);
        if (--head.Count > 0) head.Begin(end);
        else
        {
            RemoveAt(0);
            if (craftings.Count > 0) craftings[0].Begin(end);
        }
        BonusCrafted?.Invoke(head);
    }

    void RemoveAt(int place)
    {
        craftings.RemoveAt(place);
        stored.RemoveAt(place);
        owner.MarkAsDirty();
    }
}
