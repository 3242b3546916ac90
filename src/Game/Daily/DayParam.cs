using SparkVale.Engine;
using SparkVale.Game.Ui;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Daily;

/// <summary>One day of the calendar, with its presents.</summary>
public sealed class DayParam : Component
{
    public enum When { Past, Today, Coming }

    /// <summary>From the card's upper edge.</summary>
    const float NameLine = 26, IconLine = 84, TickLine = 134, AmountLine = 142;

    const float WidestPresent = 104, SharedSize = 0.8f, PastAlpha = 0.43f;

    readonly Node amounts;
    readonly float top;

    /// <param name="node">At the middle of the card.</param>
    public DayParam(Node node, SKSize size, int index, DailyBonusDescription day, When when)
    {
        top = -size.Height / 2;
        node.Fill($"ui/day-{when.ToString().ToLowerInvariant()}", Kit.Around(size.Width, size.Height));
        node.Ink(new("ui_daily_day", index + 1), 0, top + NameLine, size: 20, size.Width - 30, color: Kit.Heading).Weight = Weight.Black;
        amounts = node.Add(new Node("amounts"));
        int count = day.Rewards.Length;
        float apart = Math.Min(WidestPresent, (size.Width - 12) / Math.Max(1, count));
        Icons = [.. day.Rewards.Select((line, i) =>
        {
            float x = (i - (count - 1) / 2f) * apart;
            string amount = line switch
            {
                { Reward: StoreReward.heart_infinite } => RewardParams.Duration(line.countS),
                { countS: 1 } => "", // a single thing shows no number
                _ => Terms.Number(line.countS),
            };
            amounts.Ink(Words.Plain(amount), x, top + AmountLine, size: 22, apart - 6).Weight = Weight.Black;
            string icon = line.SpriteID == "" ? Award.IconOf(line.Reward) : $"Prizes/{line.SpriteID}";
            return node.Put(icon, x, top + IconLine, count == 1 ? 1 : SharedSize).Node;
        })];
    }

    /// <summary>One for each present.</summary>
    public Node[] Icons { get; }

    /// <summary>The presents are taken: they pale, and a tick stands in place of their amounts.</summary>
    /// <returns>The tick.</returns>
    public Node Close()
    {
        foreach (var icon in Icons) icon.Alpha = PastAlpha;
        amounts.IsActive = false;
        return Node.Put("icon/done-40", 0, top + TickLine).Node;
    }
}
