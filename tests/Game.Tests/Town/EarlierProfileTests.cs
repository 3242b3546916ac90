/*
 * Turns a fresh profile into one as the first version saved it, starts the game from it and checks
 * what has become of town, level and story. StartFromFirstVersion rewrites the town's records and
 * the player's fields, settles them on disk and cuts the game off, so the next start must convert
 * them. The test then starts once more to see that the conversion was saved, and lets a bot play
 * until the story has caught up.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Town;

public sealed class EarlierProfileTests : PlayedGame
{
    const int Level = 19;

    Map Map => Game.Town.Map;

    /// <summary>As the first version saved it: a level's number, no story, no tutorials, and something where a street is now.</summary>
    void StartFromFirstVersion()
    {
        Start();
        var records = Map.Content.GetTown(TownContent.BrokenTown).Cast<Table>().ToList();
        // Takes away two streets. (36, 40) stays empty, while (36, 22) gets something else below,
        // so both cases are met.
        records.RemoveAll(record => (record.GetText("identifier"), record.GetInt("x"), record.GetInt("y")) is ("road", 36, 40 or 22));
        // Gives the four master houses their earlier names, for example b_masterHouse_ruby becomes
        // b_workshop.
        foreach (var (now, then) in ((string, string)[])[("ruby", "workshop"), ("gold", "bakery"), ("emerald", "school"), ("water", "watchHouse")])
            records.Find(record => record.GetText("identifier") == $"b_masterHouse_{now}")!["identifier"] = $"b_{then}";
        records.Add(new MapObjectRecord("unavailableCell", 36, 22).Write());
        var player = State.Player;
        Map.Close();
        player.Map = new() { ["objects"] = records.ToList<object?>() };
        player.MapVersion = "";
        player.UsedQuests = [];
        player.Level = Level;
        player.QuestStars = Level - 1;
        player.LastOpenLocationId = 30;
        player.Set("tutorials", Array.Empty<int>());
        // Must come before the cut, which would lose whatever is not yet on disk.
        Assert.True(Prefs.Settle());
        // Tutorials are on for the next start, or finding none active would prove nothing.
        HasTutorials = true;
        CutOff();
    }

    [Fact]
    public void A_profile_from_before_the_story_keeps_its_levels_and_its_town_and_the_story_catches_up()
    {
        StartFromFirstVersion();
        Pass(1);
        Assert.Equal((Level, false), (State.Player.Level, Tutorial.IsTutorialActive()));
        CutOff();
        Assert.False(EarlierTown.IsSavedIn(State.Player.Map));
        Assert.Equal(4, Map.Objects.MapObjects.Count(thing => thing.Identifier.StartsWith("b_masterHouse")));
        // The street that was missing is back on the empty cell, but where something stood the old
        // thing stays.
        Assert.Equal(("road", "unavailableCell"), (Map.Cells[36, 40]?.Identifier, Map.Cells[36, 22]?.Identifier));

        var story = GameQuestsSingleton.Instance.QuestsManager;
        // Quests whose levels the player already has are passed by, until one asks for a level
        // still to be played. The player's own level must not rise on the way.
        new PlayerBot(this).PlayUntil(() => story.CurrentQuest?.Levels.Exists(level => !level.IsDone) == true);
        Assert.Equal(1, Map.Objects.GetMaxLevel("b_masterHouse_ruby"));
        Assert.Equal(Level, State.Player.Level);
    }
}
