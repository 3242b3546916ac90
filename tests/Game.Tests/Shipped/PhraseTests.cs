/*
 * Checks the shipped phrases of the townspeople against the order of the shipped story. Moments
 * lists the start and then the quests, and a place in that list serves as the time for arrivals
 * and phrases alike. ArrivalOf finds when somebody appears, and the two tests compare this with
 * when their lines may be said and when others speak their name.
 */
using SparkVale.Citizens;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Shipped;

/// <summary>People in town speak only of what has happened, and always have something to say.</summary>
public sealed class PhraseTests : ContentTest
{
    const int FewestStories = 5;

    readonly Terms terms = ShippedData.Terms();

    /// <summary>The quests in their order, after the moment at which the story begins.</summary>
    List<string> Moments => [TalkThroughStory.Start, .. Quests.Select(quest => quest.ID)];

    static List<TalkThroughStory> People
    {
        get
        {
            var config = (Table)Json.Parse(Content.Text(CharacterPhrasesConfig.Name)!)!;
            return new RecordKeys((Table)config["data"]!, isWriting: false).Records<TalkThroughStory>("talk", []);
        }
    }

    /// <summary>The place in the story after which somebody walks about, or, being a statue, stands.</summary>
    int ArrivalOf(CitizenName name)
    {
        // The goddess comes with the reward of a whole puzzle, so her time is the puzzle's last
        // quest.
        if (name == CitizenName.Goddess)
            return Moments.IndexOf(Story.Puzzles.First(puzzle => puzzle.Reward.BuildingInfo.Id == "goddess").Quests[^1].ID);
        // These two are there from the start, which is place 0.
        if (name is CitizenName.Councillor or CitizenName.GirlAssistant) return 0;
        // Anyone else arrives with the first quest whose building, at the level given or a lower
        // one, houses them.
        return Moments.IndexOf(Quests.First(quest => quest.Reward.BuildingInfo is { Id: not "" } home
            && Town.FindObject(home.Id)!.Levels.Any(level => level.Level <= home.Level && level.Citizens.Contains((int)name))).ID);
    }

    [Fact]
    public void Each_phrase_names_the_quest_after_which_it_may_be_said_and_there_are_always_several() => Assert.All(People, one =>
    {
        int arrival = ArrivalOf(one.Name);
        Assert.All(one.Lines, line =>
        {
            // A quest id that the story lacks has the index -1 and so fails here, as it does for
            // Until below. An empty Until means that the line has no end.
            Assert.InRange(Moments.IndexOf(line.After), arrival, Moments.Count);
            Assert.True(line.Until == "" || Moments.IndexOf(line.Until) > Moments.IndexOf(line.After), $"{line.Says[0]} ends before it begins");
        });
        // Here a moment is the number of places already passed, so it begins one after the arrival
        // and includes the whole list.
        for (int moment = arrival + 1; moment <= Moments.Count; moment++)
            Assert.True(one.During(moment, Moments).Stories.Count >= FewestStories, $"{one.Name} repeats themselves in quest {moment}");
    });

    [Fact]
    public void Nobody_is_named_before_they_are_awake_nor_the_watchman_before_his_name_is_found()
    {
        // Maps each displayed name to the first place at which it may be spoken. For the warlock
        // that is loc04q03, not his arrival.
        var known = People.ToDictionary(one => terms.Find($"{one.Name}")!,
            one => one.Name == CitizenName.Warlock ? Moments.IndexOf("loc04q03") : ArrivalOf(one.Name));
        Assert.All(People.SelectMany(one => one.Lines), line => Assert.All(line.Says, term =>
            Assert.All(known.Where(name => terms.Find(term)!.Contains(name.Key, StringComparison.Ordinal)), name =>
                Assert.True(Moments.IndexOf(line.After) >= name.Value, $"{term} names {name.Key} too early"))));
    }
}
