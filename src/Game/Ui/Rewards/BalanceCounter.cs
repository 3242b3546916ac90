using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Ui;

/// <summary>Shows a balance of the player, also in a visited town, less what is still flying to its target.</summary>
/// <param name="icon">The short name of its icon, such as "coin".</param>
public class BalanceCounter(RewardBase.Target target, string icon, Func<int> balance) : Counter
{
    readonly Payouts payouts = Payouts.Instance;

    public RewardBase.Target Target => target;
    public string Icon => icon;

    /// <summary>Null for the usual hint of its icon.</summary>
    public virtual Words? Hint => null;

    protected override int GetValue() => payouts.Shown(target, balance());
}

public sealed class CoinsCounter() : BalanceCounter(RewardBase.Target.Coins, "coin", () => State.Player.PremiumCurrency);

public sealed class GameCurrencyCounter() : BalanceCounter(RewardBase.Target.Dust, "dust", () => State.Player.GameCurrency);

public sealed class QuestStarsCounter() : BalanceCounter(RewardBase.Target.Stars, "star", () => State.Player.QuestStars);

public sealed class EnergyCounter() : BalanceCounter(RewardBase.Target.Lives, "heart", () => State.Player.EnergyState.GetCurrentEnergy())
{
    /// <summary>What a lost level costs now: nothing while the lives are endless.</summary>
    public static Words Cost => new(() => Terms.Text(State.Player.EnergyState.IsEnergyInfinity ? "hud_heart_endless_hint" : "hud_heart_hint"));

    public override Words? Hint => Cost;
}
