using SparkVale.Game.Player;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Ui;

/// <summary>One line of a reward: what flies, to which target, and how it is credited.</summary>
/// <param name="Credit">Writes it into the profile, and returns by how much the target's counter has grown.</param>
public sealed record Award(Target Target, string Icon, Func<int> Credit)
{
    /// <summary>The laurel stands for an amount of prestige, the seal for a rank.</summary>
    public const string PrestigeIcon = "prestige_icon";

    /// <summary>The motion in which it flies.</summary>
    public const string UsualFlight = "Prize.Collect";

    /// <summary>So many pieces of coins or dust fly at most, however much it is.</summary>
    const int Handful = 6;

    /// <summary>How many icons fly.</summary>
    public int Pieces { get; init; } = 1;

    public string Flight { get; init; } = UsualFlight;

    public static Award Coins(int amount) => Of(new(StoreReward.coin, amount));
    public static Award Dust(int amount) => Of(new(StoreReward.dust, amount));
    public static Award Stars(int amount) => new(Target.Stars, "icon/star", () => State.Player.Earn(Stock.Stars, amount));

    /// <summary>Prestige that a building stands for. What belongs to no building is a <see cref="StoreReward.Presige"/> line.</summary>
    public static Award Prestige(int amount) => new(Target.Prestige, PrestigeIcon, () => State.Player.Earn(Stock.Prestige, amount));

    /// <summary>A line of a pack, a chest, a daily bonus or a mail.</summary>
    public static Award Of(Rewards line) => new(FlyRewards(line.Reward) ?? Target.Prestige, IconOf(line.Reward), () => Apply(line))
    {
        Pieces = line.Reward is StoreReward.coin or StoreReward.dust ? Math.Clamp(line.countS, 1, Handful) : 1,
    };

    public static string IconOf(StoreReward reward) => reward switch
    {
        StoreReward.Bonus_001 => "booster_first",
        StoreReward.Bonus_002 => "booster_second",
        StoreReward.Bonus_003 => "booster_third",
        StoreReward.Bonus_sladge => "icon/mallet",
        StoreReward.coin => "icon/coin",
        StoreReward.dust => "icon/dust",
        StoreReward.heart => "icon/heart",
        StoreReward.heart_infinite => "heart_inf",
        _ => PrestigeIcon,
    };
}
