using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;
using SparkVale.Tutorials;

namespace SparkVale.TownMap.MapPrizes;

/// <summary>
/// Something that lands in the town and lies there until it is clicked, its map object is selected, or its time is up. It is credited
/// no later than the frame in which it is picked up; the flight to the HUD only shows that.
/// </summary>
/// <param name="identifier">Its kind, as the saved town names it.</param>
public abstract class Prize(string identifier) : Component, IFrame
{
    /// <summary>The z that stands in a saved position.</summary>
    const float Depth = -2;

    /// <summary>Seconds for which one lies that is the player's already, but can't be seen.</summary>
    const float UnseenTime = 0.8f;

    Payout? payout;
    IDisposable? touches;
    float lain;
    bool isCollected;

    public string Identifier => identifier;

    /// <summary>Where it comes to rest, in the town's plane.</summary>
    public Vector2 InitialPosition { get; internal set; }

    /// <summary>Selecting this picks it up.</summary>
    public MapObject? MapObject { get; internal set; }

    /// <summary>An arrow points at it, and touches are locked while it flies.</summary>
    public bool IsTutorial { get; set; }

    /// <summary>
    /// Seconds after which it collects itself; 0 if it has no time of its own. Only the time in which it could be clicked counts.
    /// </summary>
    public float AutoCollectTime { get; set; }

    /// <summary>It is on its way, or needs no click to be. See <see cref="Prizes.Autocollect{T}"/>.</summary>
    public bool CollectsItself => CollectInProgress || Patience > 0;

    /// <summary>It has been picked up.</summary>
    public bool CollectInProgress { get; private set; }

    /// <summary>It has arrived, or has gone with the town.</summary>
    public event Action? Complete;

    /// <summary>It is the player's. Until then it stays in the saved town.</summary>
    internal bool IsCredited => payout != null;

    internal Prizes Owner { get; set; } = null!;
    internal PrizeLook Look { get; set; } = null!;

    /// <summary>The game day on which it fell.</summary>
    internal float CreatedOn { get; set; }

    /// <summary>Points of the canvas.</summary>
    internal virtual float Width => 56;

    /// <summary>Written beside its icon; 0 for nothing.</summary>
    internal virtual int Amount => 0;

    /// <summary>It is credited as it falls, not when it is picked up.</summary>
    internal virtual bool IsPaidAtOnce => true;

    internal abstract string Icon { get; }

    /// <summary>The term of what a new player reads below it; null for what they know already.</summary>
    internal virtual string? Caption => null;

    protected virtual string ClickSound => "magic_07";
    protected virtual Tutorial.Signal Signal => Tutorial.Signal.None;

    /// <summary>Nobody clicks what they can't see, and its counter would show too little until then.</summary>
    float Patience => IsCredited && !IsTutorial && !Look.IsInSight ? UnseenTime
        : AutoCollectTime > 0 ? AutoCollectTime : Owner.IsAutocollected(this) ? Prizes.AutocollectTimeout : 0;

    protected abstract Award ToAward();

    internal void Credit() => payout ??= Payout.Begin(Node, [ToAward()]);

    public void OnFrame(float seconds)
    {
        if (Patience <= 0 || CollectInProgress || !Look.IsShown || !Owner.TakeClicks) return;
        if ((lain += Scene.Clock.RealDelta) >= Patience) Collect();
    }

    /// <summary>It will collect itself so many seconds from now.</summary>
    public void SetupAutocollect(float seconds)
    {
        (AutoCollectTime, lain) = (seconds, 0);
        Sound.Play("FlyToIntefaceButton");
    }

    public void ShowArrow() => Look.ShowArrow();

    internal void OnClick()
    {
        if (CollectInProgress) return;
        Sound.Play(ClickSound);
        Collect();
    }

    /// <summary>A second call is ignored.</summary>
    public void Collect()
    {
        if (CollectInProgress || !IsAwake) return;
        CollectInProgress = true;
        if (!IsCredited)
        {
            Credit();
            Owner.Save();
        }
        if (IsTutorial) touches = TouchLocker.Lock("prize");
        payout!.Landed += Land;
        payout.Fly(Look.TakeOff(), Width, Arrive);
    }

    /// <summary>Ends its flight, also before its time.</summary>
    internal void Arrive()
    {
        if (!isCollected) Sound.Play("FlyEnd"); // its flight was cut off
        Land();
        Node.DestroyNow();
    }

    /// <summary>The player has their hands free and the town has one prize less, while its counter still runs.</summary>
    void Land()
    {
        if (isCollected) return;
        isCollected = true;
        touches?.Dispose();
        OnCollect();
        Leave();
    }

    void Leave()
    {
        Log.Guard(Complete);
        Owner.Forget(this);
    }

    /// <summary>It is at its target.</summary>
    protected virtual void OnCollect()
    {
        if (Signal != Tutorial.Signal.None) Tutorial.Trigger(Signal);
        Owner.EndAutocollect(this);
    }

    protected override void OnDestroyed()
    {
        touches?.Dispose();
        payout?.Dispose();
        if (!isCollected) Leave();
    }

    internal virtual Table ToHashtable()
    {
        var table = new Table
        {
            ["type"] = identifier,
            ["position"] = new Vector3(InitialPosition, Depth),
            ["curentPosition"] = new Vector3(Look.Position, Depth),
            ["createdon"] = CreatedOn,
            ["istutorial"] = IsTutorial,
        };
        if (MapObject is { IsAlive: true } thing) table["mapobject"] = thing.UniqueIdentifier;
        return table;
    }
}
