using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>While its node is active, rewards for this target fly there. Put it on the icon of a counter or a button.</summary>
public sealed class PrizeTarget(RewardBase.Target target) : Component
{
    readonly Payouts payouts = Payouts.Instance;

    public RewardBase.Target Target => target;

    internal bool IsInSight => Scene.View.Contains(Node.WorldPosition.ToPoint());

    /// <summary>The place of its layer of the scene.</summary>
    internal int Layer
    {
        get
        {
            var layer = Node;
            while (layer.Parent is { Parent: not null } above) layer = above;
            return layer.Place;
        }
    }

    /// <summary>A piece has arrived.</summary>
    internal Playing Receive() => Motions.Play("Prize.Arrive", [Node]);

    protected override void OnEnabled() => payouts.Targets.Add(this);
    protected override void OnDisabled() => payouts.Targets.Remove(this);
}
