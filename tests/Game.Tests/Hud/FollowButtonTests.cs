/*
 * Checks the button that points at a bubble outside the view and leads the camera to it. A test
 * adds a plain node to the land, hangs a bubble with a PopupVisible over it, and lets some time
 * pass so that the bubble enters Signs.OutOfSight and the button finds its place. Then it reads
 * the button's angle and position. Where the story's own bubble could come first, the list is
 * cleared before the test's bubble is hung.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.TownMap.Signs;

namespace SparkVale.Game.Tests.Hud;

public sealed class FollowButtonTests : PlayedGame
{
    /// <summary>
    /// Angles are in degrees and grow clockwise, because y grows downward: 0 is right, 90 down, 180
    /// left and -90 up. A bubble at (1600, 1000), beyond the lower right corner, therefore gives
    /// 45.
    /// </summary>
    [Theory]
    [InlineData(-500, 300, 180)]
    [InlineData(1900, 400, 0)]
    [InlineData(500, -400, -90)]
    [InlineData(-400, -400, -135)]
    [InlineData(1600, 1000, 45)]
    [InlineData(1150, 620, 90)] // under the play button
    public void It_points_at_a_bubble_out_of_sight_from_a_free_place_and_leads_there(float x, float y, float angle)
    {
        Start(Profiles.AtLevel(10));
        var (follow, land) = (Game.Hud.FollowButton, Game.Town.Land);
        Game.Town.Camera.Look(2.5f, new(2, -1)); // so that all these places lie in the town
        Pass(0.2);
        Game.Town.Signs.OutOfSight.Clear(); // the story's own bubble came first
        var popup = new PopupVisible();
        popup.SetType(FollowingButtonType.Puzzle);
        var bearer = land.Add(new Node("bearer"));
        // The bearer stands 50 below the tested point, as the bubble appears above it.
        bearer.WorldPosition = new Vector2(x, y + 50);
        var bubble = Game.Town.Signs.Over(bearer, height: 0).Hang(new Bubble("Test", "icon/jigsaw") { PopupVisible = popup });
        Pass(0.6);

        // While the button speaks for it, the bubble itself is invisible and takes no touches.
        Assert.Equal((0, false), (bubble.Node!.Alpha, bubble.Node.TakesTouches));
        Assert.True(follow.IsFollowing);
        bool isBeyond = !Scene.View.Contains(x, y);
        // IEEERemainder folds the difference, so 180 against -180 gives 360 and then 0 instead of
        // a full turn. A bubble within the view but covered by a key is near the button, so its
        // angle may differ by up to 25.
        Assert.InRange(Math.Abs(Math.IEEERemainder(follow.Angle - angle, 360)), 0, isBeyond ? 0.01 : 25);
        Assert.False(Game.Hud.Covers(follow.Key.Node.WorldPosition, margin: 33));
        if (x > Scene.View.Right) Assert.InRange(follow.Key.Node.WorldPosition.X, Scene.View.Right - 75, Scene.View.Right); // also over the play button
        Click(follow.Key);
        WaitUntilNoHolds();
        Pass(0.1);
        // The click has moved the camera, so the bubble is now in sight. It leaves the list and
        // then shows itself again.
        Assert.DoesNotContain(popup, Game.Town.Signs.OutOfSight);
        WaitUntil(() => bubble.Node is { Alpha: 1, TakesTouches: true });
    }

    [Theory, InlineData(-400, -400), InlineData(500, -400), InlineData(1600, -400), InlineData(1900, 400)]
    public void The_progress_of_the_quest_does_not_hide_its_arrow(float x, float y)
    {
        Start(Profiles.AtLevel(10));
        Game.Town.Camera.Look(2.5f, new(2, -1));
        Pass(0.2);
        Game.Town.Signs.OutOfSight.Clear();
        var popup = new PopupVisible();
        popup.SetType(FollowingButtonType.Star);
        var bearer = Game.Town.Land.Add(new Node("bearer"));
        bearer.WorldPosition = new(x, y);
        Game.Town.Signs.Over(bearer, height: 0).Hang(new Bubble("Test", "icon/star") { PopupVisible = popup });
        Pass(0.6);
        var button = Game.Hud.FollowButton.Key.Node;
        // Measured at the sprite that is drawn, and not at the node that turns it.
        var arrow = button.Parent!.Find("arrow")!.GetInChildren<Sprite>().Single().Node;
        var badge = button.Children.Single(node => node is { Name: "badge", IsActive: true });
        // Too near and the badge would cover the arrow; the upper bound keeps both at the same
        // button.
        Assert.InRange(Vector2.Distance(arrow.WorldPosition, badge.WorldPosition), 40, 100);
    }

    [Fact]
    public void It_stays_with_the_first_bubble_until_that_is_in_sight()
    {
        Start(Profiles.AtLevel(10));
        var first = Hang(FollowingButtonType.Question, x: -400);
        Pass(0.2);
        Hang(FollowingButtonType.Puzzle, x: 1900);
        Pass(0.2);
        // Abs, since 180 and -180 both mean left. The second bubble, on the right, must not take
        // over yet.
        Assert.Equal(180, Math.Abs(Game.Hud.FollowButton.Angle), precision: 2);
        // Brings the first bubble into the view, which frees the button to turn to the second at
        // angle 0.
        first.WorldPosition = new(640, 400);
        Pass(0.2);
        Assert.Equal(0, Game.Hud.FollowButton.Angle, precision: 2);

        Node Hang(FollowingButtonType type, float x)
        {
            var popup = new PopupVisible();
            popup.SetType(type);
            var bearer = Game.Town.Land.Add(new Node("bearer"));
            bearer.WorldPosition = new(x, 400);
            Game.Town.Signs.Over(bearer, height: 0).Hang(new Bubble("Test", "icon/jigsaw") { PopupVisible = popup });
            return bearer;
        }
    }

    [Fact]
    public void It_leaves_the_keys_of_the_bottom_panel_free()
    {
        Start(Profiles.AtLevel(10));
        var popup = new PopupVisible();
        popup.SetType(FollowingButtonType.Puzzle);
        var bearer = Game.Town.Land.Add(new Node("bearer"));
        Game.Town.Signs.Over(bearer, height: 0).Hang(new Bubble("Test", "icon/jigsaw") { PopupVisible = popup });
        Game.Town.Map.Objects.FindExistingObject("b_fountain")!.Select.Select();
        Pass(1);
        var key = Game.Hud.BottomPanel.GetButton("info")!.Node;
        // Straight below the info key and out of the view, so that the shortest way for the button
        // would end on that key. It has to stop 120 to 160 above it.
        bearer.WorldPosition = key.WorldPosition with { Y = 1200 };
        Pass(1);
        Picture("follow-over-panel");
        Assert.InRange(key.WorldPosition.Y - Game.Hud.FollowButton.Key.Node.WorldPosition.Y, 120, 160);
    }

    [Fact]
    public void It_leaves_the_keys_of_what_waits_for_its_place_free()
    {
        Start(Profiles.AtLevel(30));
        var bench = Choose("d_bench");
        var keys = (BuildKeys)bench.GetHUD("Build")!;
        // Shifts the camera in steps of 0.1 until the keys of the bench are close to the upper
        // edge, where the button will want to be. The frame in each round is needed, because the
        // keys take their new position only then.
        for (float below = 0; keys.Node!.WorldPosition.Y > 125; below += 0.1f)
        {
            Game.Town.Camera.Look(4.7f, bench.Middle - new Vector2(0, below));
            Advance();
        }
        var popup = new PopupVisible();
        popup.SetType(FollowingButtonType.Star);
        var bearer = Game.Town.Land.Add(new Node("bearer"));
        Game.Town.Signs.OutOfSight.Clear();
        Game.Town.Signs.Over(bearer, height: 0).Hang(new Bubble("Test", "icon/star") { PopupVisible = popup });
        // Right above the No key and beyond the upper edge, which draws the button towards the
        // keys.
        bearer.WorldPosition = keys.NoButton!.Node.WorldPosition with { Y = -500 };
        Pass(1);
        Assert.True(Game.Hud.FollowButton.IsFollowing);
        var follow = Game.Hud.FollowButton.Key.Node.WorldPosition;
        // Far enough from both keys to leave them free to click, yet still in their neighbourhood.
        // The bench itself also keeps a margin of 40.
        Assert.All([keys.NoButton, keys.YesButton!], key => Assert.InRange(Vector2.Distance(key.Node.WorldPosition, follow), 70, 250));
        Assert.False(SKRect.Inflate(Game.Town.BoxOf(bench), 40, 40).Contains(follow.X, follow.Y));
    }
}
