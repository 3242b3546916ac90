/*
 * Turns the prizes lying in the town into records for the save, and back into prizes when the town
 * is loaded. FromArrayList rebuilds each record through Read, then either lays the prize out again
 * or lets it expire. It does nothing on a visit to another town, or before the map is loaded.
 */
using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap.MapPrizes;

/// <summary>The prizes in the saved town.</summary>
static class SavedPrizes
{
    /// <summary>Null when nothing lies in the town.</summary>
    public static List<object?>? ToArrayList(List<Prize> prizes)
    {
        Log.Info("save");
        var records = prizes.Where(prize => !prize.IsCredited).Select(object? (prize) => prize.ToHashtable()).ToList();
        // The count includes credited prizes, which the records leave out: one credited prize
        // alone gives an empty list, not null.
        return prizes.Count > 0 ? records : null;
    }

    /// <summary>Lays out today's prizes. Coins and dust of an earlier day have expired; a collection item is given at once.</summary>
    public static void FromArrayList(Prizes all)
    {
        var map = all.Town.Map;
        if (map.Owner.IsVisited || !map.Loaded) return;
        bool hasExpired = false;
        foreach (var record in map.Owner.Map.GetAll<Table>("prizes"))
        {
            if (Read(record) is not { } prize) continue;
            prize.CreatedOn = record.Get("createdon", 0f);
            var place = record.Get("position", Vector3.Zero).AsVector2();
            // Whole days are compared: with Today at 12.1, a prize of 12.9 stays and one of 11.9
            // expires. A place that is not a finite number counts as expired too.
            if (MathF.Floor(prize.CreatedOn) == MathF.Floor(State.Player.Today) && float.IsFinite(place.LengthSquared()))
            {
                prize.MapObject = map.Objects.MapObjects.FirstOrDefault(thing => thing.UniqueIdentifier == record.GetText("mapobject"));
                all.Lay(prize, place, Landing.None, factor: 1);
                continue;
            }
            hasExpired = true;
            if (prize is CollectionReward item) all.Town.Owner.RevealCollectionItem(item.CollectionItemId);
        }
        // Saved once after the loop, so that an item given above is not read from the old records
        // and given again.
        if (hasExpired) all.Save();
    }

    /// <summary>
    /// Null for an unknown type or a collection reward without an id; the caller skips such a
    /// record and does not count it as expired.
    /// </summary>
    static Prize? Read(Table record)
    {
        bool isTutorial = record.GetBool("istutorial");
        return record.GetText("type") switch
        {
            "coins" => new Coins(CurrencyPrizeBase.CountOf(record)) { IsTutorial = isTutorial },
            "dust" => new Dust(CurrencyPrizeBase.CountOf(record)) { IsTutorial = isTutorial },
            "collectionreward" when record.GetText("collectionid") is not "" and var id =>
                new CollectionReward(id) { IsTutorial = isTutorial, AutoCollectTime = isTutorial ? 0 : Prizes.ScrollLies },
            _ => null,
        };
    }
}
