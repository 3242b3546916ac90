using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Library;
using SparkVale.Game.Player;
using SparkVale.Quests;

namespace SparkVale.Game.Tests.Quests;

public sealed class LibraryAndAchievementTests : PlayedGame
{
    static GameQuestsSingleton Quests => GameQuestsSingleton.Instance;

    [Fact]
    public void The_library_has_what_is_finished_and_watching_it_again_leaves_the_story_alone()
    {
        Start(Profiles.AtLevel(10));
        Assert.Equal(["comics00_title", "book_sleep_title", "book_labels_title", "book_pigeons_title", "Quests/loc00_scroll"],
            Context.Current.Get<LibraryManager>().LibraryItems.Select(item => item.Title));
        var before = (Quests.QuestsManager.CurrentQuest, Quests.QuestsManager.CurrentState);
        DialogsManager.Show<LibraryWindow>();
        Press("watch_button_library_window");
        Click(DialogsManager.Get<ComicsWindowUGUI>().ComicsButton);
        Press("ui_library_books");
        Press("read_button_library_window");
        Click(DialogsManager.Get<LibraryScrollWindow>().Fsm.CloseKey!);
        Click(DialogsManager.Get<LibraryWindow>().Fsm.CloseKey!);
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(before, (Quests.QuestsManager.CurrentQuest, Quests.QuestsManager.CurrentState));
    }

    [Fact]
    public void Woken_houses_count_once_and_a_missing_configuration_forgets_nothing()
    {
        Start(Profiles.AtLevel(10));
        var achievements = Quests.AchievementManager;
        Assert.Equal(5, achievements.GetValue("built")); // house, town hall, tavern, fountain and the goddess
        Assert.Equal(1, achievements.Reached(achievements.Config.GetDesc("BUILDER")!));
        Assert.Equal(GameAchievement.AchievemenStatus.Active, achievements.Status(achievements.Config.GetDesc("builder")!));
        Assert.Equal(GameAchievement.AchievemenStatus.Closed, achievements.Status(new()));
        achievements.AddConnectCount("b_tavern", 1);
        achievements.AddConnectCount("b_tavern", 1);

        OverrideContent("default-puzzle_gameachivment.json", "{");
        Errors.Expect("default-puzzle_gameachivment");
        Restart();
        Quests.AchievementManager.Add(GameAchievementType.Decor);
        Assert.Equal(1, ((Table)State.Player.UsedGameAchivments!["status"]!)["builder_0"]);
        Assert.Equal(1, Quests.AchievementManager.GetValue("connected"));
    }
}
