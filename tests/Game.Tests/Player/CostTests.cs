/*
 * Checks how a price is read from a table, used for calculations and written back. Price supplies
 * a complete, valid table in which single values can be replaced, so each case differs from a
 * readable price only in what it names. Unreadable conditions must end in a FormatException, while
 * some lesser values merely fall back to 0.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Tests.Player;

public sealed class CostTests
{
    static Table Price(params (string Key, object Value)[] changes)
    {
        var table = (Table)Json.Parse("""
            {"sis":false,"sn":3,"rul":1,"currency":{"cost":"250","type":1},"bcl":[50,1,120,2],"rqi":"loc01q02",
             "rpr":"0","dc":false,"fct":1,"nuwe":false,"ct":3600,"sucs":"30","p":"15","bc":"x"}
            """)!;
        foreach (var (key, value) in changes) table[key] = value;
        return table;
    }

    [Fact]
    public void A_price_is_read_with_its_conditions()
    {
        var cost = Cost.Read(Price());
        // The sort number is -1 although "sn" is 3, because "sis" is false; with true it is 3. The
        // unreadable "bc" merely gives 0 bonus coins.
        Assert.Equal((CurrencyType.Premium, -1, "loc01q02", 15, 0),
            (cost.Currency, cost.SortNumber, cost.RequiredQuestId, cost.Prestige, cost.BonusCoins));
        // The "bcl" list is read in pairs of an extra charge and the argument it belongs to: 250 +
        // 50 for 1 and 250 + 120 for 2. Arguments without a pair cost the plain 250, and a list
        // with half a pair is refused.
        Assert.Equal([250, 300, 370, 250], new[] { 0, 1, 2, 3 }.Select(cost.GetCoinsCost));
        Assert.Equal(3, Cost.Read(Price(("sis", true))).SortNumber);
        Assert.Throws<FormatException>(() => Cost.Read(Price(("bcl", new List<object?> { 5.0 }))));
    }

    /// <summary>
    /// A null result means that reading must throw. A fraction shows the difference: 15.5 for "p"
    /// becomes 0, but 7.5 for "rul" is refused.
    /// </summary>
    [Theory]
    [InlineData("p", "15.5", 0), InlineData("p", -3.0, -3), InlineData("rul", "7", 7), InlineData("rul", 7.5, null)]
    [InlineData("ct", "", null), InlineData("ct", -1.0, -1), InlineData("sis", "perhaps", null), InlineData("dc", "TRUE", 1)]
    public void Only_whole_numbers_count_and_a_condition_must_be_readable(string key, object value, int? read)
    {
        Cost Read() => Cost.Read(Price((key, value)));
        if (read == null) Assert.Throws<FormatException>(Read);
        else Assert.Equal(read, key switch
        {
            "p" => Read().Prestige,
            "rul" => Read().RequiredUserLevel,
            "ct" => Read().BuildTime,
            _ => Read().DisableCost ? 1 : 0,
        });
    }

    /// <summary>
    /// The cost is the whole price times the share of time left: 30 * 900 / 3600 = 7.5, which comes
    /// out as 8. A price of -1 and a duration of 0 both cost nothing, so there is no division by
    /// zero.
    /// </summary>
    [Theory]
    [InlineData(3_600, 900, "30", 8)]
    [InlineData(3_600, 3_600, "30", 30)]
    [InlineData(3_600, 0, "30", 0)]
    [InlineData(3_600, 900, "-1", 0)]
    [InlineData(0, 900, "30", 0)]
    public void Coins_end_a_work_for_what_is_left_of_it(int seconds, int left, string whole, int coins) =>
        Assert.Equal(coins, Cost.Read(Price(("ct", (double)seconds), ("sucs", whole))).LastTimeToCoins(left));

    [Fact]
    public void A_price_is_written_as_it_is_read_and_an_unreadable_condition_is_refused()
    {
        const string Entry = """{"sis":true,"sn":4,"rul":3,"currency":{"cost":"250","type":1},"bcl":[50,1,120,2],"rqi":"loc01q02",""" +
            """ "rpr":"2","dc":false,"fct":1.5,"nuwe":true,"ct":300,"sucs":"-1","p":"15","bc":"7"}""";
        static Cost Read(string text) => Cost.Read((Table)Json.Parse(text)!);
        Assert.Equal(Entry.Replace(" ", ""), Json.Write(Read(Entry).ToHashtable()));
        // "false" and, below, "300" each occur once in the entry, so each replacement spoils a
        // single condition.
        Assert.Throws<FormatException>(() => Read(Entry.Replace("false", "\"maybe\"")));
        Assert.Throws<FormatException>(() => Read(Entry.Replace("300", "\"soon\"")));
    }
}
