using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap.Buildings;

/// <summary>The prize that a garden grows, as the list "gardens" of the saved town keeps it. Other records there are left alone.</summary>
sealed record Crop(WorkTime Time, CurrencyType Currency, int Count)
{
    const string Key = "gardens";

    /// <summary>Null when the garden has no record. A bad time makes the crop ripe, or no later than any crop of that garden.</summary>
    public static Crop? Load(MapObject garden, GardenPlan plan)
    {
        if (RecordOf(garden) is not { } record) return null;
        double end = Moment("craft_end"), start = Math.Clamp(Moment("craft_start"), end - plan.LongestTime, end);
        var currency = (CurrencyType)record.GetInt("craft_resource", -1);
        if (!Enum.IsDefined(currency)) currency = plan.DailyPrizes.FirstOrDefault()?.PrizeType ?? default;
        return new(new(start, end), currency, Math.Max(1, record.GetInt("craft_count", 1)));

        double Moment(string key) => record.GetNumber(key) is var time && double.IsFinite(time) ? time : 0;
    }

    public void Save(MapObject garden)
    {
        var town = garden.Map.Owner.Map;
        if (RecordOf(garden) is not { } record)
        {
            record = new() { ["identifier"] = garden.Identifier, ["instance"] = garden.Instance };
            town[Key] = (List<object?>)[.. town[Key] as List<object?> ?? [], record];
        }
        (record["craft_start"], record["craft_end"]) = (Time.Start, Time.End);
        (record["craft_resource"], record["craft_count"]) = ((int)Currency, Count);
        garden.Map.MarkDirty();
    }

    static Table? RecordOf(MapObject garden) => garden.Map.Owner.Map.GetAll<Table>(Key)
        .FirstOrDefault(record => record.GetText("identifier") == garden.Identifier && record.GetInt("instance") == garden.Instance);
}
