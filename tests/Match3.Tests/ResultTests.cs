/*
 * Checks what Match3ResultAdapter stores when results of levels are sent, by reading the stored
 * values back through Prefs. The context is begun on a temporary folder before the adapter is
 * made, so what it writes lands there; the folder goes when the test is disposed of.
 */
using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

public sealed class ResultTests : IDisposable
{
    readonly TempFolder home = new();

    public void Dispose() => home.Dispose();

    [Fact]
    public void The_town_finds_the_latest_result_of_each_level()
    {
        FreshContext.Begin(files: home.Files);
        var results = new Match3ResultAdapter();
        results.SendLevelResult(new() { LevelId = "12", StarCount = 2 }, QuestType.PlayLine, usedLives: 1, eventId: "");
        var lost = new LevelResult { LevelId = "13" };
        for (int i = 0; i < 2; i++) results.SendLevelResult(lost, QuestType.PlayLine, usedLives: 1, eventId: ""); // one and the same counts once
        // Level 12 was lost before and is won now, so it must leave LevelsFail and stand in
        // LevelsComplete alone.
        results.SendLevelResult(new() { LevelId = "12", Result = 1, GameCurrencyCount = 57, StarCount = 2 },
            QuestType.GameEvent, usedLives: 0, eventId: "spring");

        var store = Prefs.Load("match3Result");
        // Quest type and event are those of the last result. The lives add up: 1 for level 12, 1
        // for level 13, which was sent twice as the same object, and 0 for the win.
        Assert.Equal((3, 2, "spring"), (store.Get<int>("QuestType"), store.Get<int>("UsedLives"), store.Get<string>("EventId")));
        Assert.Equal("""{"Items":[{"LevelId":"12","Result":1,"GameCurrencyCount":57,"StarCount":2}]}""", store.Get<string>("LevelsComplete"));
        Assert.Equal("""{"Items":[{"LevelId":"13","Result":0,"GameCurrencyCount":0,"StarCount":0}]}""", store.Get<string>("LevelsFail"));

        results.ClearData();
        // Sending another lost level shows that neither the two lives nor the won level 12 come
        // back after clearing.
        results.SendLevelResult(new() { LevelId = "14" }, QuestType.PlayLine, usedLives: 0, eventId: "");
        store = Prefs.Load("match3Result");
        Assert.Equal((0, """{"Items":[]}"""), (store.Get<int>("UsedLives"), store.Get<string>("LevelsComplete")));
    }
}
