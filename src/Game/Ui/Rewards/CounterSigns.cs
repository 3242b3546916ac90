using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>Counters on signs of parchment, along the upper edge. They stand at the same places in the HUD and in every window.</summary>
public static class CounterSigns
{
    /// <summary>How much a number grows while it runs. One of five digits has no room for more beside the plus.</summary>
    const float Swell = 1.25f;

    /// <summary>Of each sign: its left end and its width.</summary>
    static readonly Dictionary<RewardBase.Target, (float X, float Width)> places = new()
    {
        [RewardBase.Target.Lives] = (36, 124),
        [RewardBase.Target.Coins] = (212, 144),
        [RewardBase.Target.Dust] = (408, 136),
        [RewardBase.Target.Stars] = (596, 90),
    };

    /// <summary>A counter for lives, coins, dust or stars at its usual place, with its icon as the target for rewards.</summary>
    public static Node Counter(this Node on, BalanceCounter counter, Action? pressed = null)
    {
        var (x, width) = places[counter.Target];
        return on.Counter(x, width, counter.Icon, counter, pressed, counter.Target, counter.Hint);
    }

    /// <summary>Any counter on a sign.</summary>
    /// <param name="x">Of its left end.</param>
    /// <param name="icon">The icon's short name.</param>
    /// <param name="pressed">What a click does. Without it, the player reads the hint.</param>
    /// <param name="hint">Where this comes from. Without it, the icon names the term: "hud_…_hint".</param>
    public static Node Counter(this Node on, float x, float width, string icon, Counter counter, Action? pressed, RewardBase.Target? target = null,
        Words? hint = null)
    {
        var sign = on.Fill("ui/counter", x, 14, width, 40).Node;
        var picture = sign.Put($"icon/{icon}-40", 8 - width / 2, 0, 1.15f).Node;
        if (target != null) picture.Add(new PrizeTarget(target.Value));
        counter.Scale = Swell;
        counter.Label = sign.Ink(new(() => counter.Text), 13, 0.5f, 22, width - 44).Node;
        sign.Add(counter);
        sign.Add(new Button(new(-width / 2 - 18, -24, width / 2 + 4, 24)));
        hint ??= new($"hud_{icon}_hint");
        sign.Add(new UISimpleButton { NotFsmAction = pressed ?? Explain, ToolTipText = hint, ToolTipDelay = 0.8f });
        return sign;

        void Explain() => ToolTip.Instance.Tell(sign, hint.Value);
    }
}
