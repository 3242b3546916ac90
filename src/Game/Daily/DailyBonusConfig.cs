/*
 * Turns the table of daily presents into one description per day and writes those descriptions
 * back under the same "data" and "Rewards" keys.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Daily;

/// <summary>The presents of one day.</summary>
public sealed record DailyBonusDescription(Rewards[] Rewards);

public sealed class DailyBonusConfig(Table data) : BaseGameConfig(Name, data)
{
    public const string Name = "default-Dailysettings";

    /// <summary>After the last day the first one comes again.</summary>
    public DailyBonusDescription[] Days { get; } = [.. data.GetAll<Table>("data").Select(Day)];

    protected override bool OffersNothing => Days.Length == 0;

    public override string GetJsonData() => Json.Write(new Table
    {
        ["data"] = Days.Select(day => new Table { ["Rewards"] = day.Rewards.Select(line => line.ToHashtable()).ToList<object?>() }).ToList<object?>(),
    }, pretty: true);

    /// <summary>
    /// A day whose "Rewards" is missing or is no list becomes a single present of 0 coins, so it
    /// still takes up a day and the days after it keep their index.
    /// </summary>
    static DailyBonusDescription Day(Table day) =>
        new(day["Rewards"] is List<object?> ? [.. day.GetAll<Table>("Rewards").Select(Line)] : [new(StoreReward.coin, 0)]);

    static Rewards Line(Table line)
    {
        var keys = new RecordKeys(line, isWriting: false);
        keys.Require("RewardName", "countS");
        // A negative count is raised to 0, so -5 is read as 0.
        return new(keys.Choice("RewardName", StoreReward.coin), Math.Max(0, keys.Int("countS", 0)), keys.Text("SpriteID", ""));
    }
}
