using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap.MapPrizes;

/// <summary>All prizes that lie in the town or fly from it: <c>town.Prizes.Create(new Dust(12), mill)</c>.</summary>
public sealed class Prizes(Town town) : Component
{
    /// <summary>Seconds for which prizes lie that collect themselves.</summary>
    public const float AutocollectTimeout = 5;

    /// <summary>Seconds after which a player who doesn't click a scroll or a letter has it anyway.</summary>
    public const float ScrollLies = 3.5f;

    /// <summary>Seconds between prizes that fall at once.</summary>
    const float Apart = 0.12f;

    /// <summary>The leaps of prizes that fall at the same place, so that none lies on another.</summary>
    static readonly float[] fan = [1, -1, 2, -2, 0.2f];

    readonly List<Prize> prizes = [];
    readonly HashSet<Type> autocollected = [];
    readonly Hold overLock = new("clicks on prizes");
    double nextTurn;

    /// <summary>In the order of their creation, with those that are flying.</summary>
    public IReadOnlyList<Prize> All => prizes;

    /// <summary>False hides all that lie, and their time stands still.</summary>
    public bool AreShown
    {
        get => Node.TakesTouches;
        set => (Node.TakesTouches, Node.Alpha) = (value, value ? 1 : 0);
    }

    internal Town Town => town;

    /// <summary>The player could click a prize now.</summary>
    internal bool TakeClicks => AreShown && TouchLocker.IsOpen || overLock.IsHeld;

    protected override void OnCreated()
    {
        town.Owner.Drop = (from, kind, amount) =>
        {
            Prize prize = kind == PrizeKind.Prestige ? new Prestige(amount) : new Coins(amount);
            autocollected.Add(prize.GetType());
            Create(prize, from);
            if (prize is Coins && TownHolds.Coins.IsHeld) prize.Collect();
        };
        town.Map.Saving += saved => saved["prizes"] = SavedPrizes.ToArrayList(prizes);
        town.Map.Happened += (news, thing) =>
        {
            if (news == TownNews.Selected) Collect(thing);
        };
        // A town that is swapped has its prestige counted anew; all else stays on the ground.
        town.Map.Destroyed += isSwapped => DestroyAll(prize => !isSwapped || prize is Prestige);
    }

    /// <summary>Lets all prizes of a kind collect themselves, until the first of them has arrived: the others then wait for a click.</summary>
    public void Autocollect<T>() where T : Prize => autocollected.Add(typeof(T));

    internal bool IsAutocollected(Prize prize) => autocollected.Contains(prize.GetType());
    internal void EndAutocollect(Prize arrived) => autocollected.Remove(arrived.GetType());

    /// <summary>Lets the prize leap out of a map object.</summary>
    public T Create<T>(T prize, MapObject from, float animationFactor = 1) where T : Prize
    {
        prize.MapObject = from;
        return Create(prize, Map.Cell2WorldPosition(from.X, from.Y), animationFactor);
    }

    /// <summary>Lets the prize leap from a place of the town's plane.</summary>
    /// <param name="animationFactor">
    /// Stretches the leap: 1 to the right and 0.4 down; below 0 it goes left. Where another prize lies there, it leaps elsewhere.
    /// </param>
    public T Create<T>(T prize, Vector2 position, float animationFactor = 1) where T : Prize
    {
        var (factor, most) = (0f, -1f);
        foreach (float leap in fan)
            if (Room(position + PrizeLook.Way(leap * animationFactor)) is var room && room > most) (factor, most) = (leap * animationFactor, room);
        return Drop(prize, position + PrizeLook.Way(factor), Landing.Leap, factor);
    }

    /// <summary>Lets the prize fall to a place, and hop on from there.</summary>
    public T CreateAndDropFromSky<T>(T prize, Vector2 position) where T : Prize => Drop(prize, position, Landing.FromSky, factor: 1);

    /// <summary>The distance to the nearest prize, up to what is enough.</summary>
    float Room(Vector2 place)
    {
        float room = 0.7f;
        foreach (var other in prizes) room = Math.Min(room, Vector2.Distance(other.InitialPosition, place));
        return room;
    }

    T Drop<T>(T prize, Vector2 position, Landing landing, float factor) where T : Prize
    {
        prize.CreatedOn = State.Player.Today;
        Lay(prize, position, landing, factor);
        town.Map.MarkDirty();
        if (prize.IsPaidAtOnce) prize.Credit();
        else Save();
        return prize;
    }

    internal void Lay(Prize prize, Vector2 position, Landing landing, float factor)
    {
        (prize.Owner, prize.InitialPosition) = (this, position);
        prizes.Add(prize);
        var node = Node.Add(new Node(prize.Identifier));
        node.Add(prize);
        prize.Look = node.Add(new PrizeLook(prize, landing, factor));
    }

    /// <summary>Picks up all prizes of a map object, the newest first.</summary>
    public void Collect(MapObject thing)
    {
        for (int i = prizes.Count - 1; i >= 0; i--)
            if (prizes[i].MapObject == thing) prizes[i].Collect();
    }

    /// <summary>Until the token is given back, prizes can be clicked although touches are locked.</summary>
    public IDisposable KeepClickable(string reason)
    {
        var catcher = Scene.Get(Layer.TouchBlocker).Add(new Node("Prizes"));
        PrizeLook.TakeClicks(catcher.Add(new Catcher(this)), hand => At(hand.Position));
        return overLock.Take(reason, catcher.Destroy);
    }

    Prize? At(Vector2 canvas)
    {
        for (int i = prizes.Count - 1; i >= 0; i--)
            if (prizes[i].Look.Covers(canvas)) return prizes[i];
        return null;
    }

    /// <summary>Whether a prize that waits to be shown may be now.</summary>
    internal bool TryTakeTurn()
    {
        if (Scene.Clock.Now < nextTurn) return false;
        nextTurn = Scene.Clock.Now + Apart;
        return true;
    }

    /// <summary>What falls now leaps only after so many seconds: where it comes from must be seen first.</summary>
    public void HoldBack(float seconds) => nextTurn = Math.Max(nextTurn, Scene.Clock.Now + seconds);

    /// <summary>At once, so that the list reaches the disk together with whatever else has changed in this frame.</summary>
    internal void Save()
    {
        town.Map.MarkDirty();
        town.Map.Save();
    }

    internal void Forget(Prize prize)
    {
        prizes.Remove(prize);
        town.Map.MarkDirty();
    }

    /// <summary>The newest first.</summary>
    void DestroyAll(Func<Prize, bool> which)
    {
        foreach (var prize in prizes.Where(which).Reverse())
        {
            if (prize.CollectInProgress) prize.Arrive();
            else prize.Node.DestroyNow();
        }
    }

    /// <summary>Lies over the touch blocker, and is there only where a prize is.</summary>
    sealed class Catcher(Prizes all) : TouchArea(default)
    {
        public override bool Hits(Vector2 at) => all.At(at) != null;
    }
}
