/*
 * Checks the library window and the achievements through the running game. The library tests open
 * the window, press its buttons and read the resulting rows, labels or pixels; the achievement
 * tests change counters and read back status and levels. Content and ports are overridden before
 * Start or Restart, because that is when the game takes them up. Errors that a broken
 * configuration should cause are announced to Errors beforehand.
 */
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
        // Quest and state are kept as a pair, since closing a picture story normally moves the
        // story on and must not do so from the library.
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
    public void Faces_are_read_before_their_book_opens_and_a_late_one_comes_softly()
    {
        var asked = new HashSet<string>();
        bool isRead = false;
        // Replaces the loading port before the start: every atlas asked for is noted, and
        // portraits report that they are not there until isRead is set. Other atlases are passed
        // as loaded, so the windows themselves can open.
        OwnPorts = ports => ports with
        {
            LoadAtlas = atlas =>
            {
                asked.Add(atlas);
                return isRead || !atlas.StartsWith("portrait-", StringComparison.Ordinal);
            },
        };
        Start(Profiles.AtLevel(10));
        // Forgets what the start asked for, so the check below proves that opening the library
        // requested the portrait, before the books tab is pressed.
        asked.Clear();
        DialogsManager.Show<LibraryWindow>();
        Pass(1);
        Assert.Contains(Portraits.AtlasOf(CitizenName.WarehouseKeeper), asked); // she has a line in a book

        Press("ui_library_books");
        Pass(1);
        var empty = Face();
        isRead = true;
        Pass(0.1);
        var half = Face();
        Pass(1);
        // Without a portrait, shortly after it is there, and at the end the pixel must have three
        // colours. A face that appeared at once would make the second and third equal and give 2.
        Assert.Equal(3, new[] { empty, half, Face() }.Distinct().Count());

        SKColor Face()
        {
            // Reads one pixel inside a small square of the screen where a face is drawn, so a
            // changed layout of the books page needs new coordinates.
            using var image = Snapshot(SKRect.Create(362, 250, 4, 4));
            using var bitmap = SKBitmap.FromImage(image);
            return bitmap.GetPixel(1, 1);
        }
    }

    [Fact]
    public void Woken_houses_count_once_and_a_missing_configuration_forgets_nothing()
    {
        Start(Profiles.AtLevel(20));
        var achievements = Quests.AchievementManager;
        Assert.Equal(4, achievements.GetValue("built")); // house, fountain, mill and ruby house; town hall, tavern and goddess came ready-made
        Assert.Equal(0, achievements.GetValue("decor")); // those of the story were not put there by the player
        // The name is in capitals here and in small letters on the next line; both must find the
        // same description.
        Assert.Equal(1, achievements.Reached(achievements.Config.GetDesc("BUILDER")!));
        Assert.Equal(GameAchievement.AchievemenStatus.Active, achievements.Status(achievements.Config.GetDesc("builder")!));
        // A description without any content counts as closed, so it is not offered as something to
        // reach.
        Assert.Equal(GameAchievement.AchievemenStatus.Closed, achievements.Status(new()));
        // The same building is connected twice, yet the value read after the restart must be 1.
        achievements.AddConnectCount("b_tavern", 1);
        achievements.AddConnectCount("b_tavern", 1);

        // An opening brace alone is not valid JSON, so the restart runs without a configuration.
        // Adding to a counter must still work then, and the status and connections saved earlier
        // must remain.
        OverrideContent("default-puzzle_gameachivment.json", "{");
        Errors.Expect("default-puzzle_gameachivment");
        Restart();
        Quests.AchievementManager.Add(GameAchievementType.Decor);
        Assert.Equal(1, ((Table)State.Player.UsedGameAchivments!["status"]!)["builder_0"]);
        Assert.Equal(1, Quests.AchievementManager.GetValue("connected"));
    }

    [Fact]
    public void An_item_whose_id_is_empty_or_unknown_has_no_button_and_one_without_a_tab_ends_the_list()
    {
        // The fifth item has no tab and ends the list, so the sixth gets no row although it has a
        // tab like those before it.
        OverrideContent("library.json", """
            {"items": [{"tab": "History", "type": "Story", "title": "ui_ok", "description": "ui_ok", "icon": "book"},
                       {"tab": "History", "type": "Story", "title": "ui_no", "description": "ui_ok", "icon": "book", "storyId": "lost"},
                       {"tab": "History", "type": "Comics", "title": "ui_take", "description": "ui_ok", "icon": "book"},
                       {"tab": "History", "title": "ui_ok", "description": "ui_ok"},
                       {"title": "ui_ok", "description": "ui_ok", "icon": "book"},
                       {"tab": "History", "type": "Story", "title": "ui_ok", "description": "ui_ok", "icon": "book"}]}
            """);
        Errors.Expect("no story 'lost'");
        Start();
        DialogsManager.Show<LibraryWindow>();
        var rows = DialogsManager.Get<LibraryWindow>().Page.GetInChildren<ScrollList>().Single().Content;
        // Four rows stand for the items before the gap. None has a button: the first and third
        // lack an id, the second names an unknown story, and the fourth has no type.
        Assert.Equal((4, 0), (rows.Children.Count, rows.GetInChildren<UISimpleButton>().Count()));
        string[] gaps = ["Story ID of ui_ok is null", "Comics ID of ui_take is null", "tab not selected", "Icon for", "Button for"];
        Assert.All(gaps, gap => Assert.Contains(Errors.Warnings, line => line.Contains(gap)));
    }

    [Fact]
    public void A_story_has_its_speakers_on_both_sides_and_the_first_of_an_id_is_read()
    {
        // Two stories share an id, and the second has no lines, so any text at all proves that the
        // first was taken. Of its four lines the third has side 7, which is no known side, and is
        // left out; the second has neither speaker nor side and stays.
        OverrideContent("library.json", """
            {"items": [{"tab": "Citizens", "type": "Story", "title": "ui_ok", "description": "ui_ok", "icon": "book", "storyId": "twice"}],
             "stories": [{"id": "twice", "title": "ui_no", "lines": [
                 {"text": "ui_ok", "character": "Miller", "side": "Left"}, {"text": "ui_no"}, {"text": "ui_take", "side": 7},
                 {"text": "ui_play", "character": "Miller", "side": "Right"}]},
              {"id": "twice", "title": "ui_take", "lines": []}]}
            """);
        Start();
        DialogsManager.Show<LibraryWindow>();
        Press("ui_library_books");
        Press("read_button_library_window");
        var lines = DialogsManager.Get<LibraryScrollWindow>().Page.GetInChildren<ScrollList>().Single().Content.Children;
        Assert.Equal([Terms.Text("ui_ok"), Terms.Text("ui_no"), Terms.Text("ui_play")],
            lines.Select(line => line.GetInChildren<Label>().Single().Text));
    }

    [Fact]
    public void A_level_is_done_when_it_is_reached_and_current_until_it_is_closed()
    {
        Start();
        var achievements = Quests.AchievementManager;
        achievements.Reset();
        var builder = achievements.Config.GetDesc("builder")!;
        // Sorted before comparing, because the order of the parts in the table doesn't matter.
        Assert.Equal(["connected", "status", "values"], State.Player.UsedGameAchivments!.Select(part => $"{part.Key}").Order());
        Assert.False(achievements.HasAchiev);
        // Adding the count of the second level reaches the first two at once. Both are done, but
        // the current one is still the first, because it has not been closed.
        achievements.Add(GameAchievementType.Buildings, builder.Levels[1].Count);
        Assert.True(achievements.HasAchiev);
        Assert.Equal((2, builder.Levels[0]), (achievements.GetAchievementsDoneCount(), achievements.CurentLevel(builder)));
        // The key is the achievement's id, an underscore and the level's index from 0. Closing the
        // first level leaves one done and makes the second current.
        achievements.SetStatus("builder_0", GameAchievementLevel.LevelStatus.Closed);
        Assert.Equal((1, builder.Levels[1]), (achievements.GetAchievementsDoneCount(), achievements.CurentLevel(builder)));

        // Changing the type of the loaded description makes it count wins. The third level is then
        // reached, which Reached gives as index 2; of the three levels reached one is closed, so 2
        // are done.
        builder.Type = GameAchievementType.Wins;
        achievements.Add(GameAchievementType.Wins, builder.Levels[2].Count);
        Assert.Equal((2, 2), (achievements.Reached(builder), achievements.GetAchievementsDoneCount()));
    }
}
