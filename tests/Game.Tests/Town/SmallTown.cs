/*
 * Builds a real Map on a small hand-written plan with its own kinds and prices, and plays the
 * map's owner with a purse, a clock and progress that tests can set. The constructor writes the
 * wanted things into the saved table and then loads the town from it, so things come in the same
 * way as from a saved game. After that a test changes the owner's properties, moves time on with
 * Wait or sends the state through a save with Reopen. It reads the outcome from Things, News and
 * the purse.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Town;

/// <summary>A town of twelve by eight cells, with a location that is closed and a river, and a player who owns it.</summary>
sealed class SmallTown : ITownOwner
{
    /// <summary>
    /// Each string of "cells" is one row, so there must be eight strings of twelve characters. The
    /// river fills the eighth column and cuts off location 30, which stays closed while
    /// OpenLocation is 20.
    /// </summary>
    const string Plan = """
        {"version": "2", "columns": 12, "rows": 8, "firstColumn": 1, "firstRow": 1,
         "locations": [{"id": 10, "camera": [1, 1]}, {"id": 20, "camera": [4, 4]}, {"id": 30, "camera": [11, 4]}],
         "cells": ["222222.~3333", "2222222~3333", "2222222~3333", "2222222~3333", "2222222~3333", "2222222~3333", "2222222~3333", "1111111~...."]}
        """;

    // The house needs a street at its left, the forge anywhere; the forge takes a minute, the hut is a ruin that the story raises.
    const string Kinds = """
        {"kinds": {
          "house": {"columns": 2, "rows": 2, "selectable": true, "upgradeable": true, "isNeedRoadConnect": true},
          "thing": {"selectable": true, "moveable": true, "isDecoration": true, "destroyable": true, "maxCount": -1}},
         "objects": [
          {"identifier": "b_playerHouse", "kind": "house", "broken": true, "xRoadConnect": -1,
           "levels": [{"level": 0}, {"level": 1, "citizens": [13]}]},
          {"identifier": "b_forge", "kind": "house", "connectionFromEitherSide": true, "levels": [{"level": 0}, {"level": 1}, {"level": 2}]},
          {"identifier": "b_pump", "kind": "house", "connectionFromEitherSide": true, "levels": [{"level": 0}, {"level": 1}]},
          {"identifier": "b_hut", "kind": "house", "broken": true, "isNeedRoadConnect": false, "levels": [{"level": 0}, {"level": 1}]},
          {"identifier": "b_windPower", "kind": "house", "connectionFromEitherSide": true, "levels": [{"level": 1}]},
          {"identifier": "b_storage", "kind": "house", "fillingStages": ["goods"],
           "levels": [{"level": 1, "baseStorage": 10, "advancedStorage": 2, "baseStorageAdditional": 5, "advancedStorageAdditional": 1}]},
          {"identifier": "b_inn", "kind": "house", "broken": true, "connectionFromEitherSide": true,
           "roadConnections": [[0, 0], [1, 0, true]], "levels": [{"level": 0}, {"level": 1}]},
          {"identifier": "b_tavern_broken", "kind": "house", "levels": [{"level": 1}]},
          {"identifier": "b_tavern", "kind": "house", "levels": [{"level": 1}]},
          {"identifier": "wonder", "kind": "house", "levels": [{"level": 1}]},
          {"identifier": "b_dam", "kind": "house", "levels": [{"level": 1}, {"level": 2}]},
          {"identifier": "anvil", "kind": "thing", "levels": [{"level": 1, "requiredBuildings": [{"building": "b_forge", "level": 2}]}]},
          {"identifier": "tree", "kind": "thing", "levels": [{"level": 1}]},
          {"identifier": "bench", "kind": "thing", "columns": 2, "levels": [{"level": 1, "picture": "bench", "turned": "bench|"}]},
          {"identifier": "moss", "kind": "thing", "isGroundObject": true, "levels": [{"level": 1}]},
          {"identifier": "hook", "kind": "thing", "columns": 2, "rows": 2, "shape": ["x.", "xx"],
           "levels": [{"level": 1, "picture": "hook0", "turned": ["hook1", "hook2", "hook3"]}]},
          {"identifier": "well", "kind": "thing", "maxCount": 1, "levels": [{"level": 1}], "countDependLevels": [5, 9],
           "countDependBuildings": [{"building": "b_forge", "level": 2, "userLevel": 3, "count": 2}]},
          {"identifier": "road", "kind": "thing", "road": true, "levels": [{"level": 1}]}]}
        """;

    public Map Town { get; }
    /// <summary>
    /// What the map reported, in order, each as the news followed by the thing's unique identifier.
    /// </summary>
    public List<string> News { get; } = [];

    public SmallTown(params string[] things)
    {
        // Comes before the map is made, so that the map starts in a context of its own.
        FreshContext.Begin();
        // Hands out "this" before the constructor has ended. That works because property
        // initializers run first: purse, clock and table already have their values.
        Town = new Map(this, new TownContent(Read, new GameMapObjectsConfig(Prices())));
        // Attached before Load, so that news from the loading is noted too.
        Town.Happened += (news, thing) => News.Add($"{news} {thing.UniqueIdentifier}");
        // The instance counts earlier things with the same identifier: "road 4 4", "road 5 4"
        // become instances 0 and 1. The table has to be filled before Load reads it.
        Map["objects"] = things
            .Select((thing, i) => Record(thing, instance: things[..i].Count(other => other.Split(' ')[0] == thing.Split(' ')[0]))).ToList();
        Town.Load();
    }

    /// <summary>"road 4 4" or "b_forge 2 3 1": what, where and at which level.</summary>
    public static object? Record(string text, int instance = 0)
    {
        // Fewer than three parts or a word in place of a number throws, so a slip in a test's text
        // shows at once.
        string[] parts = text.Split(' ');
        return new MapObjectRecord(parts[0], int.Parse(parts[1]), int.Parse(parts[2]))
        { Level = parts.Length > 3 ? int.Parse(parts[3]) : 1, Instance = instance }.Write();
    }

    static Table Prices()
    {
        // Amounts are written as strings but times and factors as numbers, and the defaults make a
        // cost of nothing, so each entry below names only what matters to it.
        static Table Cost(int dust = 0, int prestige = 0, int seconds = 0, int coins = 0, int bonus = 0, double second = 0, CurrencyType type = CurrencyType.Game) => new()
        {
            ["rul"] = 1.0,
            ["bcl"] = new List<object?> { second, 1.0 },
            ["dc"] = false,
            ["fct"] = 1.0,
            ["nuwe"] = true,
            ["ct"] = seconds,
            ["sucs"] = $"{coins}",
            ["p"] = $"{prestige}",
            ["bc"] = $"{bonus}",
            ["currency"] = new Table { ["cost"] = $"{dust}", ["type"] = (double)type },
        };
        // The numbers are positions in "costs", in pairs, one pair for each level from 0. For the
        // forge, 1 leads level 1 to Cost(100, 20, 60, 6) and 2 leads level 2 to Cost(100, 50, 60,
        // 6).
        static Table For(string name, params double[] costs) => new() { ["name"] = name, ["desc"] = costs.Select(cost => (object?)cost).ToList() };
        // As entries are found by position, a new Cost belongs at the end of the list; one put in
        // between would shift the prices of the kinds after it.
        return new()
        {
            ["costs"] = new List<object?>
            {
                Cost(), Cost(100, 20, 60, 6), Cost(100, 50, 60, 6), Cost(10, 3, bonus: 2, second: 5), Cost(7, seconds: 30), Cost(2),
                Cost(seconds: 100_000), Cost(4, seconds: 60, type: CurrencyType.Premium),
            },
            ["descrs"] = new List<object?>
            {
                For("b_playerHouse", 0, 0, 1, 0), For("b_forge", 0, 0, 1, 0, 2, 0), For("tree", 0, 0, 3, 4), For("bench", 0, 0, 3, 4),
                For("", 0, 0), // an entry without a name costs only itself
                For("road", 0, 0, 5, 0), For("anvil", 0, 0, 0, 0), For("b_dam", 0, 0, 0, 0, 6, 0), For("b_pump", 0, 0, 7, 0),
            },
        };
    }

    /// <summary>
    /// Any name but the two JSON files gets the shipped town, so a request for another file never
    /// returns null. Shipped is still empty while the constructor runs; a value set by a test
    /// counts only for later reads.
    /// </summary>
    byte[]? Read(string file) => file switch
    {
        "town/map.json" => System.Text.Encoding.UTF8.GetBytes(Plan),
        "town/objects.json" => System.Text.Encoding.UTF8.GetBytes(Kinds),
        _ => BinMsg.Encode(new Table { ["objects"] = Shipped.Select(thing => Record(thing)).ToList() }),
    };

    /// <summary>The town that ships with the game.</summary>
    public string[] Shipped { get; set; } = [];

    /// <summary>What stands where, as <see cref="Record"/> reads it.</summary>
    public string Things => string.Join(", ", Town.Objects.MapObjects.Where(thing => !thing.NewCreated)
        .Select(thing => $"{thing.Identifier} {thing.X} {thing.Y}{(thing.CurrentLevel.Level == 1 ? "" : $" {thing.CurrentLevel.Level}")}"));

    /// <summary>
    /// The "!" does not check anything: an identifier that is not in town comes back as null.
    /// </summary>
    public MapObject Find(string identifier) => Town.Objects.FindExistingObject(identifier)!;
    public MapObjectKind Kind(string identifier) => Town.Content.FindObject(identifier)!;

    /// <summary>Closes the town and opens it again, as a level in between does.</summary>
    public void Reopen()
    {
        Town.Close();
        // Runs after Close, to include what closing writes. Encoding and decoding gives new
        // tables, so only what survives the format comes back, and no object is shared with the
        // closed town.
        Map = (Table)BinMsg.Decode(BinMsg.Encode(Map))!;
        Town.Load();
    }

    public void Wait(double seconds)
    {
        // Time moves in one jump with a single Advance after it, so works that ended at different
        // moments in between are dealt with in the same step.
        Now += seconds;
        Town.Advance();
        Town.Save();
    }

    // The player

    public bool IsVisited { get; set; }
    /// <summary>
    /// Seconds. Moves only when Wait or a test changes it, which keeps results independent of the
    /// real clock.
    /// </summary>
    public double Now { get; set; } = 1000;
    /// <summary>
    /// The saved state, not the living map, which is Town. Reopen replaces the whole table, so a
    /// reference kept from before goes stale.
    /// </summary>
    public Table Map { get; set; } = [];
    /// <summary>
    /// Agrees with "version" in Plan; change both together.
    /// </summary>
    public string MapVersion { get; set; } = "2";
    public int OpenLocation { get; set; } = 20;
    public int Prestige { get; set; }
    public int BonusPrestige => 7;
    public int Dust { get; set; } = 100;
    public int Coins { get; set; } = 10;
    public bool IsTownBroken { get; set; }

    /// <summary>
    /// Any currency other than Game counts as coins, here as in Earn.
    /// </summary>
    public int GetBalance(CurrencyType currency) => currency == CurrencyType.Game ? Dust : Coins;

    public int Level { get; set; } = 1;

    public void Earn(CurrencyType currency, int amount)
    {
        if (currency == CurrencyType.Game) Dust += amount;
        else Coins += amount;
    }

    public bool TrySpend(CurrencyType currency, int amount)
    {
        // The exact amount is enough: 100 dust pay a price of 100 and leave 0, while 101 is
        // refused and leaves the purse as it was.
        if (amount > GetBalance(currency)) return false;
        Earn(currency, -amount);
        return true;
    }

    /// <summary>
    /// Looks at this one flag only. Level and quests are not checked here, so a test that needs a
    /// refusal has to set the flag in the prices.
    /// </summary>
    public bool Meets(Cost cost) => !cost.DisableCost;
    public string FinishedQuest { get; set; } = "";
    /// <summary>
    /// Knows one quest at a time: setting another makes the former unfinished.
    /// </summary>
    public bool HasFinished(string quest) => quest == FinishedQuest;
    public bool IsLearningToDecorate => false;
    public bool MaySelect(MapObject thing) => true;

    public void DropPrize(MapObject from, PrizeKind kind, int amount)
    {
        // Credits the prize at once, with nothing left lying in town to be collected. Whatever is
        // not prestige goes to the coins.
        if (kind == PrizeKind.Prestige) Prestige += amount;
        else Coins += amount;
    }
}
