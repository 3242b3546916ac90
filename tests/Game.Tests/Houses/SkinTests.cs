/*
 * Checks that the master houses and the element skins chosen by the player stay in step. The skin
 * of a colour is a number in State.Player.ElementLevels, which is written when a house is raised,
 * when a skin is clicked in the window, or by a test directly. The tests change it by one of these
 * ways, often restart or cut off the game, and read it again to see what was kept. Houses are
 * named by stone and skins by colour: ruby goes with Red and gold with Yellow.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Buildings;
using static SparkVale.Game.Player.ItemLevel;

namespace SparkVale.Game.Tests.Houses;

public sealed class SkinTests : PlayedGame
{
    /// <summary>
    /// Searches anew on each call, so it also finds the right object after a restart or a cut-off,
    /// when an object kept from before would be stale.
    /// </summary>
    MapObject House(string colour) => Game.Town.Map.Objects.FindExistingObject("b_masterHouse_" + colour)!;
    static int Red => State.Player.ElementLevels.GetLevelByKey(ElementKey.Red);

    [Fact]
    public void A_woken_forge_announces_its_skin_once_and_the_board_shows_what_was_chosen()
    {
        Start(Profiles.AtLevel(20));
        Assert.Equal(1, Red);
        Assert.Null(House("gold").Building.Informer);
        var bot = new PlayerBot(this) { IsHelpful = true };
        // With the other steps removed, the bot can only answer the announcement of the skin. The
        // game ends up at skin 0, where it began at 1.
        bot.Steps.RemoveAll(step => step is not ChangeSkin);
        bot.PlayUntil(() => House("ruby").Building.Informer == null && IsTownAtRest);
        Assert.Equal(0, Red);
        CutOff();
        // After the cut-off the announcement must not come back, nor may the choice of 0 be lost.
        Assert.Null(House("ruby").Building.Informer);
        Assert.Equal(0, Red);

        ClickObject(House("ruby"));
        Pass(0.6);
        Picture("skins-key");
        Click(Game.Hud.BottomPanel.GetButton("skins")!);
        ClickNamed("yellow_1");
        var quest = Foundation.Context.Current.Get<GameQuestsConfig>().GetQuestById("loc02q01")!;
        // The yellow skin is still locked, and the alert has to name the last level of the quest
        // that opens it. The spaces around the ID make sure that it stands as a word of its own.
        Assert.Contains($" {quest.Levels[^1].ID} ", AlertMessage.All.Single().GetInChildren<Label>().Single().Text);
        (string known, quest.Levels[^1].ID) = (quest.Levels[^1].ID, "X0007");
        // The level is now called X0007, and the message must say 7, without the letter and the
        // zeros.
        ClickNamed("yellow_1");
        Assert.Contains(" 7 ", AlertMessage.All.Single().GetInChildren<Label>().Single().Text);
        // Puts the ID back, because the rest of the test plays on with the same quest data.
        quest.Levels[^1].ID = known;
        ClickNamed("red_1");
        Advance();
        CutOff();
        // The click on red was stored across the cut-off, while the two refused clicks left yellow
        // at 0.
        Assert.Equal((1, 0), (Red, State.Player.ElementLevels.GetLevelByKey(ElementKey.Yellow)));

        Click(Game.Hud.PlayKey);
        WaitUntil(() => Screen != null);
        Assert.Equal("red_1", Screen!.Looks.Chip(MatchGame.Color.Red));
    }

    [Fact]
    public void Each_skin_names_the_quest_that_raises_its_house()
    {
        Start();
        var story = Foundation.Context.Current.Get<GameQuestsConfig>();
        foreach (var kind in Game.Town.Map.Content.Kinds.Where(kind => kind.Data.Has("masterColor")))
        {
            // The quests come in story order, and the kind's openQuestIds must list the same ones
            // in that order. As each of them raises the house once, a house with three such quests
            // needs 3 as its top level.
            var raising = story.Puzzles.SelectMany(puzzle => puzzle.Quests).Where(quest => quest.Reward.BuildingInfo.Id == kind.Identifier);
            Assert.Equal(raising.Select(quest => quest.ID), kind.Data.GetAll<string>("openQuestIds"));
            Assert.Equal(kind.Levels[^1].Level, raising.Count());
        }
    }

    [Fact]
    public void A_skin_that_was_chosen_stays_while_its_house_still_has_news_and_gives_way_to_the_next_one()
    {
        Start(Profiles.AtLevel(20));
        WaitUntil(() => House("ruby").Building.Informer != null);
        // Chosen while the house still shows its news. After the restart the news appears again,
        // and it must not set the skin a second time.
        State.Player.ElementLevels.SetLevelByKey(ElementKey.Red, 0);
        Restart();
        WaitUntil(() => House("ruby").Building.Informer != null);
        Assert.Equal(0, Red);

        Assert.Equal(0, State.Player.ElementLevels.GetLevelByKey(ElementKey.Yellow));
        House("gold").Upgrade.Upgrade(makeInvisible: true); // as the story raises it
        Assert.Equal(1, State.Player.ElementLevels.GetLevelByKey(ElementKey.Yellow));
    }

    [Fact]
    public void Looking_at_the_skins_changes_none()
    {
        Start(Profiles.AtLevel(20));
        // The house sleeps at level 0 while its skin is set to 1. Opening and closing the window
        // must not bring the two into line.
        Assert.Equal(0, House("gold").CurrentLevel.Level);
        State.Player.ElementLevels.SetLevelByKey(ElementKey.Yellow, 1);
        DialogsManager.Show<SelectElementSkinWindow>();
        Pass(1);
        DialogsManager.Get<SelectElementSkinWindow>().Hide();
        Pass(1);
        Assert.Equal(1, State.Player.ElementLevels.GetLevelByKey(ElementKey.Yellow));
    }

    [Fact]
    public void A_house_that_has_woken_is_called_by_its_new_name()
    {
        Start(Profiles.AtLevel(20));
        Assert.Contains(Terms.Text("obj_b_masterHouse_gold_name_broken"), Names());
        House("gold").Upgrade.Upgrade(makeInvisible: true); // as the story raises it
        Assert.Contains(Terms.Text("obj_b_masterHouse_gold_name"), Names());

        string[] Names()
        {
            var window = DialogsManager.Get<SelectElementSkinWindow>();
            window.Show();
            Pass(1);
            // Copied into an array while the window is open, so that the texts are those shown
            // before it hides.
            string[] names = [.. window.Page.GetInChildren<Label>().Select(label => label.Text)];
            window.Hide();
            Pass(1);
            return names;
        }
    }

    /// <summary>
    /// One value below the range and one above it; both must read back as 0.
    /// </summary>
    [Theory, InlineData(-1), InlineData(99)]
    public void A_stored_skin_without_a_picture_is_the_plain_one(int stored)
    {
        Start();
        State.Player.ElementLevels.SetLevelByKey(ElementKey.Red, stored);
        Assert.Equal(0, Red);
    }
}
