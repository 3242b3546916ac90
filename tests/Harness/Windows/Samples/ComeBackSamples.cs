/*
 * Supplies samples of the daily bonus, the library with its scroll window, and the achievements.
 * Each sample pairs a window name and a label with an action that first puts the game into the
 * needed state and then shows the window. The library samples go through FillShelves first,
 * because both the tabs and the story lists depend on which quests count as used. Variants reuse
 * the same helpers and yield a label after each window they show.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Daily;
using SparkVale.Game.Library;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Harness;

sealed class ComeBackSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new(DailyBonusWindow.WindowName, "third", game =>
        {
            game.Wall -= TimeSpan.FromDays(2); // so that the town sees no new day, and offers nothing by itself
            for (int day = 0; day < 2; day++)
            {
                // The clock starts two days back and moves on one day per pass, so it is at its
                // starting time again with two rewards taken, and the last Init meets the third.
                DailyController.Instance.Init(isTutorial: true);
                DailyController.Instance.TakeReward(game.Game.Town.Node)!.Dispose();
                game.Wall += TimeSpan.FromDays(1);
            }
            DailyController.Instance.Init(isTutorial: false);
        }),
        new(LibraryWindow.WindowName, "empty", _ => DialogsManager.Show<LibraryWindow>()),
        new(LibraryWindow.WindowName, "pictures", _ => OpenLibrary(tab: 0)),
        new(LibraryWindow.WindowName, "books", _ => OpenLibrary(tab: 1)),
        new(LibraryWindow.WindowName, "scrolls", _ => OpenLibrary(tab: 2)),
        new(LibraryScrollWindow.WindowName, "book", _ => Read(Stories(LibraryTabs.Citizens)[0])) { Variants = _ => ReadAll(LibraryTabs.Citizens) },
        new(LibraryScrollWindow.WindowName, "scroll", _ => Read(Stories(LibraryTabs.Tales)[1])) { Variants = _ => ReadAll(LibraryTabs.Tales) },
        new(AchievementsUI.WindowName, "", _ =>
        {
            GameQuestsSingleton.Instance.AchievementManager.Add(GameAchievementType.Buildings, 5);
            GameQuestsSingleton.Instance.AchievementManager.Add(GameAchievementType.BuildingsUpgrate, 8);
            DialogsManager.Show<AchievementsUI>();
        }),
    ];

    /// <summary>All but the current puzzle count as finished, which is enough for the shelves.</summary>
    static void FillShelves()
    {
        // The same value is written by key each time, so the helpers may call this repeatedly.
        foreach (string id in GameQuestsSingleton.Instance.QuestsManager.Config.GetListIds().Skip(1)) State.Player.UsedQuests[id] = "1";
    }

    static void OpenLibrary(int tab)
    {
        FillShelves();
        DialogsManager.Show<LibraryWindow>();
        DialogsManager.Get<LibraryWindow>().Tabs.Open(tab);
    }

    /// <summary>
    /// Keeps the order of LibraryItems. Callers index the result, so Citizens needs at least one
    /// story and Tales at least two.
    /// </summary>
    static LibraryStories[] Stories(LibraryTabs tab)
    {
        FillShelves();
        return [.. Context.Current.Get<LibraryManager>().LibraryItems.Where(item => item.Tab == tab).Select(item => item.Story!)];
    }

    static void Read(LibraryStories story)
    {
        // The story is set before Show, so that the window has it when it appears.
        DialogsManager.Get<LibraryScrollWindow>().CurrentStory = story;
        DialogsManager.Show<LibraryScrollWindow>();
    }

    static IEnumerable<string> ReadAll(LibraryTabs tab)
    {
        foreach (var story in Stories(tab))
        {
            // The iterator pauses at the yield with this story on view, and the next step replaces
            // it.
            Read(story);
            yield return story.Title;
        }
    }
}
