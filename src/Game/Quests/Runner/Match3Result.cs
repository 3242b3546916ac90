using SparkVale.Adapters;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.MatchGame;

namespace SparkVale.Quests;

/// <summary>What one visit to the board has left in its store.</summary>
public sealed record Match3Result(QuestType QuestType, string EventId, int UsedLives, LevelResult[] CompletedGames, LevelResult[] FailedGames)
{
    /// <summary>In the profile: the result that is paid, until its store is gone.</summary>
    const string Paid = "paidMatch3Result";

    /// <summary>
    /// Has a waiting result paid, exactly once wherever the program may be killed. The pay and a note of what was paid reach the disk in
    /// one piece, and only then the result is deleted; a result that is found once more is known by the note.
    /// </summary>
    public static void Take(Action<Match3Result> pay)
    {
        var player = State.Player;
        var table = Prefs.Load(Match3ResultAdapter.Store).GetData();
        if (table.Has("QuestType"))
        {
            string note = Json.Write(table);
            if (player.Get(Paid, "") != note)
            {
                player.Set(Paid, note);
                Log.Guard(pay, Read(table));
            }
            if (!Prefs.Settle()) return; // the disk is full: the note stays, and with it the result
            Prefs.Remove(Match3ResultAdapter.Store);
        }
        if (player.Get(Paid, "") != "") player.Set(Paid, "");
    }

    static Match3Result Read(Table table)
    {
        return new((QuestType)table.GetInt("QuestType"), table.GetText("EventId"), table.GetInt("UsedLives"),
            Levels("LevelsComplete"), Levels("LevelsFail"));

        LevelResult[] Levels(string key) => JsonHelper.FromJson<LevelResult>(table.GetText(key)) ?? [];
    }
}
