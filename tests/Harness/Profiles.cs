using System.Collections.Concurrent;
using SparkVale.Quests;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>The ready profiles. Each goes on from a fixed earlier one, so it is the same whichever tests have run before.</summary>
public static class Profiles
{
    /// <summary>Levels between two profiles from which others go on.</summary>
    const int Stride = 10;

    static readonly ConcurrentDictionary<int, Profile> byLevel = [];
    static readonly Lazy<Dictionary<string, int>> firstLevels = new(ReadFirstLevels);

    /// <summary>With the tutorials: the town has fallen asleep, and the arrow points at the play button.</summary>
    public static Profile AfterIntro { get; } =
        new(null, game => new PlayerBot(game).PlayUntil(() => Tutorial.IsTutorialOver(Tutorial.Type.MapFlashback)), hasTutorials: true);

    /// <summary>With the tutorials, all of which are played.</summary>
    public static Profile AfterOnboarding { get; } = new(AfterIntro,
        game => new PlayerBot(game).PlayUntil(() => Tutorial.IsTutorialOver(Pupil.Onboarding[^1]) && game.IsTownAtRest), hasTutorials: true);

    /// <summary>In the town with nothing going on; all levels before this one are won.</summary>
    public static Profile AtLevel(int level) => byLevel.GetOrAdd(level, _ =>
        new(level > Stride ? AtLevel((level - 1) / Stride * Stride) : null, game => game.SkipToLevel(level)));

    /// <summary>In the town with nothing going on; the quest is taken, and none of its levels is won.</summary>
    public static Profile AtQuest(string id) => AtLevel(firstLevels.Value[id]);

    static Dictionary<string, int> ReadFirstLevels()
    {
        using var game = new PlayedGame();
        game.Start();
        var story = GameQuestsSingleton.Instance.QuestsManager.Config;
        return story.Puzzles.SelectMany(puzzle => puzzle.Quests).Where(quest => !quest.IsEmpty)
            .ToDictionary(quest => quest.ID, quest => story.NumberOf(quest.Levels[0].ID));
    }
}
