/*
 * Builds a table for each start, failure, win and finish of a level and hands it to the callback
 * under the event's name. Between events the Add methods count purchases and hammer uses. Start,
 * win and finish clear these counts and the level's destruction statistics after sending; a
 * failure clears nothing, so bonuses bought after it are still there for the next start event.
 */
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Adapters;

/// <summary>Tells of levels that begin and end. What was bought counts on through a lost level and its next try.</summary>
/// <param name="send">Takes the level's name and the event.</param>
public sealed class AnalyticsAdapter(Action<string, Table> send)
{
    readonly Table buyBonusesCount = [];
    int countUseBombBonus, buyStepsCount;

    public void AddUseBombBonys() => countUseBombBonus++;
    public void AddBuySteps() => buyStepsCount++;
    public void AddBuyBonuses(string typeName) => buyBonusesCount[typeName] = buyBonusesCount.GetInt(typeName) + 1;

    /// <summary>
    /// Reports the full number of turns, where the later events report the current turn.
    /// </summary>
    public void SendStartEvent(GameController game)
    {
        var bonuses = game.IntroductoryBonusesController;
        var data = GetStandardTable(game, game.Turns);
        data["StartBonuses"] = new Table
        {
            ["First"] = bonuses.IsTaken(Match3StartingBonusType.Lightnings),
            ["Second"] = bonuses.IsTaken(Match3StartingBonusType.Star),
            ["Third"] = bonuses.IsTaken(Match3StartingBonusType.ExplosionAndStar),
        };
        // Copied because the clearing below empties this same table, and a receiver that keeps the
        // event would lose its counts.
        data["BuyBonusesCount"] = Copy(buyBonusesCount);
        if (game.Player.IsEnergyInfinity) data["Lives"] = game.Player.GetGameLife();
        Send(game, "StartGame", data);
        // Must follow the send: the bonuses reported are those gathered before the start, and the
        // level then counts from zero.
        ClearAnalyticData(game);
    }

    /// <summary>
    /// Leaves the counts standing, so a second failure in the same level includes what the first
    /// one reported.
    /// </summary>
    public void SendFailEvent(GameController game)
    {
        var data = GetPlayedTable(game);
        data["Lives"] = game.Player.GetGameLife();
        // The event name carries the extra steps bought so far: after two purchases it is
        // FailGame_2.
        Send(game, $"FailGame_{buyStepsCount}", data);
    }

    public void SendCompleteEvent(GameController game)
    {
        var data = GetPlayedTable(game);
        data["GameCurrencyCount"] = CheckGameCurrency(game.GetGameCurrencyCount());
        Send(game, "CompleteTargets", data);
        ClearAnalyticData(game);
    }

    /// <summary>
    /// Takes the standard table, without destroyed elements, hammer uses or bought steps; what has
    /// gathered of these since the last clearing is dropped unsent.
    /// </summary>
    public void SendFinishLevelEvent(GameController game)
    {
        var data = GetStandardTable(game, game.CurrentTurn);
        data["GameCurrencyCount"] = CheckGameCurrency(game.GetGameCurrencyCount());
        Send(game, "FinishGame", data);
        ClearAnalyticData(game);
    }

    void ClearAnalyticData(GameController game)
    {
        game.GameFieldControllerStats.ClearStatDestroy();
        countUseBombBonus = buyStepsCount = 0;
        buyBonusesCount.Clear();
    }

    void Send(GameController game, string name, Table data) => send(game.LevelID, new Table { [name] = data });

    /// <summary>
    /// What a failure and a win have in common. The destruction statistics are copied too, since
    /// clearing them follows a win.
    /// </summary>
    Table GetPlayedTable(GameController game)
    {
        var data = GetStandardTable(game, game.CurrentTurn);
        data["ElementsCount"] =
            Copy(game.GameFieldControllerStats.StatsDestroy.Select(entry => KeyValuePair.Create<object, object?>(entry.Key, entry.Value)));
        data["InGameBonuses"] = new Table { ["Hammer"] = countUseBombBonus };
        data["BuyStepsCount"] = buyStepsCount;
        return data;
    }

    /// <summary>
    /// With fewer than two targets the missing ones stay in the table as null entries, so the keys
    /// are the same for every level.
    /// </summary>
    static Table GetStandardTable(GameController game, int turns) => new()
    {
        ["FirstTarget"] = GetTargetInfo(game.TargetController.Targets.ElementAtOrDefault(0)),
        ["SecondTarget"] = GetTargetInfo(game.TargetController.Targets.ElementAtOrDefault(1)),
        ["TurnCount"] = turns,
        ["LevelSessionID"] = game.LevelSessionID,
    };

    /// <summary>
    /// For Color6 the type alone would not tell which colour is wanted, so the colour is appended
    /// after a colon.
    /// </summary>
    static Table? GetTargetInfo(TargetBase? target) => target == null ? null : new()
    {
        ["Target"] = target.TargetType == TargetBase.Type.Color6 ? $"Color6:{target.Color}" : target.TargetType.ToString(),
        ["TargetCount"] = target.Quantity,
        ["OverflowTargetCount"] = target.CountLogic,
    };

    /// <summary>
    /// A negative amount means that there is no count, while zero is a real one and gives "0". The
    /// result is text in both cases.
    /// </summary>
    static string CheckGameCurrency(int amount) => amount < 0 ? "not calculate points" : amount.ToString();

    static Table Copy(IEnumerable<KeyValuePair<object, object?>> entries)
    {
        var copy = new Table();
        foreach (var (key, value) in entries) copy[key] = value;
        return copy;
    }
}
