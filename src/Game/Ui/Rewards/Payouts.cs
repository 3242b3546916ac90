using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Ui;

/// <summary>All rewards that are on their way, and the targets that they can fly to.</summary>
public sealed class Payouts : MonoSingleton<Payouts>, ILateFrame
{
    readonly List<Payout> underWay = [];
    int prestige;

    /// <summary>
    /// The prestige that the player sees has changed: a reward has arrived, a building has gone, or the profile is another. Raised at
    /// a frame's end, so the recount of a town that loads is one change or none; <see cref="TellPrestige"/> does not wait for that.
    /// </summary>
    public event Action? PrestigeChanged;

    /// <summary>Those that are active, the latest last.</summary>
    internal List<PrizeTarget> Targets { get; } = [];

    /// <summary>Where the icons fly, over the HUD and all windows.</summary>
    internal Node Sky { get; private set; } = null!;

    /// <summary>What a counter shows of a balance: all but what is still on its way to that target.</summary>
    public int Shown(Target target, int balance)
    {
        long shown = balance;
        foreach (var payout in underWay) shown -= payout.Held(target);
        return (int)Math.Max(0, shown);
    }

    /// <summary>The target of that name that lies on top and in sight: a window's before the HUD's.</summary>
    public PrizeTarget? Find(Target target)
    {
        PrizeTarget? top = null;
        foreach (var each in Targets)
            if (each.Target == target && each.IsInSight && (top == null || each.Layer >= top.Layer)) top = each;
        return top;
    }

    internal void Add(Payout payout) => underWay.Add(payout);
    internal void Remove(Payout payout) => underWay.Remove(payout);

    protected override void OnCreated()
    {
        Sky = Scene.Get(Layer.Case).Add(new Node("Rewards"));
        Sky.Place = 0; // under the suitcase, which may close over a flight
        Sky.Add(new MotionLayers().With(Sky.Add(new Node("trails")), "screen"));
        prestige = State.Player.Prestige;
    }

    public void OnLateFrame(float seconds)
    {
        for (int i = underWay.Count - 1; i >= 0; i--)
            if (i < underWay.Count && !underWay[i].Owner.IsActiveInScene) Log.Guard(underWay[i].End);
        TellPrestige();
    }

    /// <summary>Raises <see cref="PrestigeChanged"/> now, if it is due.</summary>
    public void TellPrestige()
    {
        int now = Shown(Target.Prestige, State.Player.Prestige);
        if (now == prestige) return;
        prestige = now;
        PrestigeChanged?.Invoke();
    }
}
