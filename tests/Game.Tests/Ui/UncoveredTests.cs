/*
 * Checks that messages and tool tips stay clear of the areas listed in Uncovered.All, on a wide, a
 * tall and a very wide screen. AssertFree does the comparing: it takes the paper behind each text
 * to world coordinates and tests it against every marked area. A second test measures the gap
 * between the tool tip of the lives and their countdown.
 */
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Tests.Ui;

public sealed class UncoveredTests : PlayedGame
{
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(720, 1280)]
    [InlineData(2560, 720)]
    public void Messages_and_tool_tips_hide_neither_titles_nor_close_keys(int width, int height)
    {
        Resize(width, height);
        Start(Profiles.AtLevel(12));
        foreach (string name in (string[])["LibraryWindow", "SettingsWindow", "NoCoinsWindow", "CoinsShopWindow", "DecorShopWindow"])
        {
            var window = DialogsManager.GetWindowFSMUI(name);
            // Each window is tried in both orders: this message is up before the window opens, the
            // second comes while it is open.
            AlertMessage.Notify(Terms.Text("alert_mail_lives"));
            Pass(0.3);
            window.Show(); // under the first message
            Pass(1);
            AssertFree(AlertMessage.All);
            AlertMessage.Notify(Terms.Text("alert_mail_lives"));
            Pass(0.5);
            AssertFree(AlertMessage.All);
            if (name == "LibraryWindow") AssertFree(AlertMessage.All, GameWindow.ActiveBox); // there is room under it
            window.Hide();
            // Old messages must be gone and the town at rest, or they would be measured along with
            // the next window.
            WaitUntil(() => AlertMessage.All.Count == 0 && IsTownAtRest);
        }

        // A selected building brings up the bottom panel, whose keys are then tried one by one.
        Game.Town.Map.Objects.FindExistingObject("b_playerHouse")!.Select.Select();
        Pass(0.5);
        foreach (var key in Game.Hud.BottomPanel.Node.GetInChildren<UISimpleButton>())
        {
            ToolTip.Instance.Show(key.Node, Words.Plain("As wide as tool tips are"));
            Advance();
            AssertFree([Scene.Get(Layer.Tools).Find("tooltip")!]);
        }
    }

    [Fact]
    public void The_tool_tip_of_the_lives_leaves_their_countdown_in_sight()
    {
        Start(Profiles.AtLevel(12));
        // With only two lives and the timer dropped, a countdown runs; its label is found by the
        // colon in its text.
        State.Player.EnergyState.ChangeEnergy(2, forceDropTimer: true);
        Pass(1);
        var lives = Game.Hud[HudPlace.Lives];
        ToolTip.Instance.Show(lives.Button.Node, lives.Button.ToolTipText);
        Advance();
        var countdown = lives.Node.GetInChildren<Label>().Single(label => label.Text.Contains(':'));
        var paper = Scene.Get(Layer.Tools).Find("tooltip")!.GetInChildren<Panel>().First();
        // From the middle of the countdown to the paper's upper edge: at least about half the
        // text's height, so nothing is covered, and at most 30, so the tip stays near. For a size
        // of 20 that is 9 to 30.
        Assert.InRange(paper.Node.WorldPosition.Y + paper.Box.Top - countdown.Node.WorldPosition.Y, countdown.Size / 2 - 1, 30);
    }

    static void AssertFree(IEnumerable<Node> texts, SKRect also = default)
    {
        // Without any marked area the checks below would pass without testing anything.
        Assert.NotEmpty(Uncovered.All);
        foreach (var text in texts)
        {
            var paper = text.GetInChildren<Panel>().First();
            var (box, at) = (paper.Box, paper.Node.WorldPosition);
            // Box is relative to its node. The offset changes only the local copy, as SKRect is a
            // struct.
            box.Offset(at.X, at.Y);
            Assert.DoesNotContain(Uncovered.All, mark => mark.Box.IntersectsWith(box));
            Assert.False(also.IntersectsWith(box));
        }
    }
}
