/*
 * Tells which panel keys to hide, from the tutorials active at the moment of asking; nothing is
 * cached, so the answer can change when a tutorial starts or ends.
 */
using SparkVale.Tutorials;
using static SparkVale.Tutorials.Tutorial.Type;

namespace SparkVale.TownMap.Panels;

/// <summary>The keys of the panel that would lead the player out of a tutorial, and stay away while it runs.</summary>
static class TutorialKeys
{
    static readonly Tutorial.Type[] noWindows = [ToDoList, Decoration, RewardHouses, Puzzle, Dust, Restoration, Prestige, PuzzleCompleted];

    static readonly Tutorial.Type[] noLocationInfo =
        [MapIntro, MapFlashback, ToDoList, FirstQuestNew, RestoreAllDecoration, SecondQuestNew, ThirdQuestNew];

    static readonly Dictionary<string, Tutorial.Type[]> hiddenBy = new()
    {
        ["info"] = noWindows,
        ["puzzle"] = noWindows,
        ["garden"] = [RewardHouses],
        ["remove"] = [Restoration, Puzzle, Dust, Decoration, Prestige, SecondQuestNew, ThirdQuestNew, RestoreAllDecoration, FirstQuestNew],
    };

    public static bool AreSkinsHidden => Tutorial.IsTutorialActive(Prestige);

    /// <summary>
    /// For a location the key is ignored and one list decides. Otherwise "garden" is hidden only
    /// during RewardHouses, and a key without an entry gets an empty list, so it stays.
    /// </summary>
    public static bool IsHidden(string key, bool ofLocation) =>
        (ofLocation ? noLocationInfo : hiddenBy.GetValueOrDefault(key, [])).Any(Tutorial.IsTutorialActive);
}
