/*
 * Drives a town through the scene's input and clock and checks how its camera answers to wheel,
 * keys, fingers, scripted flights, locks and the edge of the land, and how a map object is carried
 * and saved. The constructor gives the player a map, builds the town in the scene and lets a few
 * frames pass. A typical test then sends input, calls Play so that frames can spread the movement
 * out, and compares the camera before and after. The zoom starts at 4.7, and a smaller pinch value
 * means a closer view.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Tests.Player;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Town;

/// <summary>The whole awake town under the player's hands.</summary>
public sealed class TownSceneTests : PlayerTest
{
    readonly Scene scene;
    readonly TownMap.Town town;

    public TownSceneTests()
    {
        scene = Context.Current.Get<Scene>(); // not earlier: the game of this test is made by now
        // Set before Build so that the town stands with this map: the bench test counts on a
        // d_bench at cell (42, 49).
        Player.Map = (Table)BinMsg.Decode(Content.Bytes(TownContent.NiceTown))!;
        town = TownMap.Town.Build(scene.Root);
        Play(0.1f);
    }

    /// <summary>
    /// Steps the scene in whole frames, so a remainder is rounded up to one more frame; Play(1 /
    /// 60f) is exactly one.
    /// </summary>
    void Play(float seconds)
    {
        for (; seconds > 0; seconds -= 1 / 60f) scene.Advance(1 / 60.0);
    }

    /// <summary>
    /// Cells may be fractional: (42.5, 49.5) is the middle of cell (42, 49), the surest place to
    /// hit what stands there.
    /// </summary>
    Vector2 OnCanvas(float x, float y) => town.Land.ToWorld(Ground.OfCell(x, y));

    [Fact]
    public void The_middle_of_the_view_stays_there_while_the_wheel_turns()
    {
        var before = town.Camera.GetPosition();
        foreach (int notch in new[] { 1, 1, -1, 1 })
        {
            scene.Input.Wheel(new(300, 500), notch);
            Play(0.05f);
            Assert.Equal(0, Vector2.Distance(before, town.Camera.GetPosition()), 0.02);
        }
        Play(1);
        // The notches add up to 2, and each one inwards divides the zoom by 1.22: 4.7 becomes
        // about 3.16.
        Assert.Equal(4.7f / 1.22f / 1.22f, town.Camera.GetPinch(), 0.01);
    }

    [Fact]
    public void Two_fingers_hold_the_land_while_they_part_and_one_goes_on_alone()
    {
        var (one, two) = (new Vector2(500, 300), new Vector2(700, 400));
        scene.Input.Press(one, 1);
        scene.Input.Press(two, 2);
        Play(0.05f);
        var (under, beside) = (town.Camera.ToWorld(one), town.Camera.ToWorld(two));
        (one, two) = (new(400, 250), new(800, 450));
        scene.Input.Move(one, 1);
        scene.Input.Move(two, 2);
        Play(0.6f);
        // The fingers were (200, 100) apart and are now (400, 200), twice as far, so the zoom
        // halves from 4.7 to 2.35.
        Assert.Equal(2.35, town.Camera.GetPinch(), 0.05);
        Assert.Equal(0, Vector2.Distance(under, town.Camera.ToWorld(one)), 0.05);
        Assert.Equal(0, Vector2.Distance(beside, town.Camera.ToWorld(two)), 0.05);

        scene.Input.Release(one, 1);
        // Finger two still holds the land, so lifting the first must not let the view jump to a
        // new anchor.
        var left = town.Camera.GetPosition();
        Play(0.3f);
        Assert.Equal(0, Vector2.Distance(left, town.Camera.GetPosition()), 0.02);
        scene.Input.Release(two, 2);
    }

    [Theory]
    [InlineData("wheel")]
    [InlineData("drag")]
    [InlineData("key")]
    public void The_player_cannot_break_a_flight(string by)
    {
        var stored = new Table { ["posx"] = 47, ["posy"] = "59", ["zoom"] = 2.5, ["duration"] = 1 };
        // Number and text are mixed on purpose, as both must be read; the second call, with null,
        // has to leave the values as they are.
        var target = new MapPanZoom.MapPanZoomDescription().FromHashtable(stored).FromHashtable(null);
        Assert.Equal(target, new MapPanZoom.MapPanZoomDescription().FromHashtable(target.ToHashtable()));
        int answers = 0;
        town.Camera.ZoomTo(target).OnComplete(() => answers++);
        // The flight lasts one second, so the input below meets it in mid-air.
        Play(0.3f);
        if (by == "wheel") scene.Input.Wheel(new(300, 500), 1);
        if (by == "key") scene.Input.Type(Key.Plus);
        if (by == "drag")
        {
            scene.Input.Press(new Vector2(300, 500));
            scene.Input.Move(new(500, 400)); // and stays down: the view must not jump back to it on landing
        }
        Play(1.5f);
        // Exactly one answer: the input neither swallows the callback nor brings it twice.
        Assert.Equal(1, answers);
        Assert.Equal(2.5, town.Camera.GetPinch(), 0.001);
        Assert.Equal(0, Vector2.Distance(Map.Cell2WorldPosition(47, 59), town.Camera.GetPosition()), 0.001);
    }

    [Fact]
    public void A_flight_that_is_taken_over_still_answers()
    {
        int answers = 0;
        // The flight waits 0.2 seconds, so IsZooming is still false right after the call and true
        // at 0.3.
        town.Camera.ZoomTo(2, new(5, 0), time: 1, delay: 0.2f).OnComplete(() => answers++);
        Assert.False(town.Camera.IsZooming);
        Play(0.3f);
        Assert.True(town.Camera.IsZooming);
        town.Camera.ZoomTo(3, new(-4, 1), time: 0.2f).OnComplete(() => answers++);
        Play(1.5f);
        // The first flight is cut short by the second but still calls back, which makes two
        // answers; the view ends exactly at the second target.
        Assert.Equal((2, 3, new Vector2(-4, 1)), (answers, town.Camera.GetPinch(), town.Camera.GetPosition()));
    }

    [Fact]
    public void A_flight_begins_where_the_view_is_seen_though_the_wheel_has_just_turned()
    {
        scene.Input.Wheel(new(300, 500), 2);
        // Three short frames leave the wheel's movement unfinished: the zoom is on its way from
        // 4.7 to about 3.16, which the range below confirms.
        for (int i = 0; i < 3; i++) scene.Advance(1 / 144.0);
        var (zoom, place) = (town.Camera.GetPinch(), town.Camera.GetPosition());
        Assert.InRange(zoom, 3.5, 4.6);
        town.Camera.ZoomTo(zoom, place, time: 1);
        scene.Advance(1 / 144.0);
        // The flight's target is the very view on screen, so any change after one frame would mean
        // that it started from the wheel's target instead.
        Assert.Equal(zoom, town.Camera.GetPinch(), 0.001);
    }

    [Fact]
    public void Of_two_zoom_keys_plus_counts_and_the_wheel_s_lock_leaves_them()
    {
        // All three keys arrive before a frame passes. Plus wins over both minuses and counts
        // once, giving 4.7 * 0.6 = 2.82, although the wheel is locked.
        using (town.Camera.LockScroll("tree"))
            foreach (var key in (Key[])[Key.Minus, Key.Plus, Key.Minus]) scene.Input.Type(key);
        Play(1);
        Assert.Equal(4.7f * 0.6f, town.Camera.GetPinch(), 0.01);
        // The full lock, unlike LockScroll, holds the keys back as well, so the zoom stays at
        // 2.82.
        using (town.Camera.Lock("lesson"))
        {
            scene.Input.Type(Key.Minus);
            Play(1);
        }
        Assert.Equal(4.7f * 0.6f, town.Camera.GetPinch(), 0.01);
    }

    [Fact]
    public void A_new_zoom_comes_at_once_and_the_view_glides_to_the_middle()
    {
        town.Camera.Look(3, new(-4, 2));
        town.Camera.SetPinch(2);
        // Checked without a frame in between: the zoom is set at once while the place has not
        // moved yet.
        Assert.Equal((2, new Vector2(-4, 2)), (town.Camera.GetPinch(), town.Camera.GetPosition()));
        Play(3);
        Assert.Equal(0, town.Camera.GetPosition().Length(), 0.01);
    }

    [Fact]
    public void The_camera_is_locked_until_the_last_token_is_back()
    {
        var (first, second) = (town.Camera.Lock("intro"), town.Camera.Lock("dialog"));
        first.Dispose();
        // Giving back one token removes only its own hold; the camera stays locked while any other
        // is out.
        Assert.Equal(["camera: dialog"], Holds.All);
        Assert.Equal((false, false), TryToMove());
        second.Dispose();
        // The scroll lock stops the wheel but still lets a finger pan.
        using (town.Camera.LockScroll("tree")) Assert.Equal((true, false), TryToMove());
        Assert.Equal((true, true), TryToMove());

        (bool HasPanned, bool HasZoomed) TryToMove()
        {
            // Wheel and drag are tried together, so one call tells which of the two is blocked;
            // the finger is lifted again to leave the next call a clean start.
            var (position, zoom) = (town.Camera.GetPosition(), town.Camera.GetPinch());
            scene.Input.Wheel(new(300, 500), 1);
            scene.Input.Press(new Vector2(300, 500));
            scene.Input.Move(new(400, 500));
            Play(0.5f);
            scene.Input.Release(new(400, 500));
            return (position != town.Camera.GetPosition(), zoom != town.Camera.GetPinch());
        }
    }

    [Fact]
    public void An_angle_turns_the_short_way_and_comes_to_rest()
    {
        var angle = new Kinematics.Angle(-10);
        angle.SetExactTarget(380);
        // -10 is the same as 350 and 380 the same as 20, so the short way is 30 degrees forward
        // through zero.
        Assert.Equal(30, angle.GetDelta());
        for (int frame = 0; frame < 300; frame++)
        {
            angle.Update(1 / 60f);
            // The angle has to stay within 0 to 360 while it passes zero, and may overshoot 20
            // only by less than 10.
            Assert.True(angle.Current is >= 350 and < 360 or >= 0 and < 30, $"{angle.Current}");
        }
        Assert.Equal(20, angle.Current, 0.01);
        // Update returns false once nothing moves any more.
        Assert.False(angle.Update(1 / 60f));
    }

    [Fact]
    public void The_land_gives_way_at_its_edge_and_comes_back()
    {
        for (int pull = 0; pull < 12; pull++)
        {
            scene.Input.Press(new(100, 360));
            scene.Input.Move(new(1200, 360));
            Play(0.3f);
            // While held, the land may be pulled a little past its resting edge at -18.4, but
            // repeated pulls must not add up beyond -19.5.
            Assert.True(town.Camera.ToWorld(default).X > -19.5f, "beyond the painted land");
            scene.Input.Release(new(1200, 360));
        }
        Play(2);
        Assert.Equal(-18.4, town.Camera.ToWorld(default).X, 0.02);

        // A hand that has gone much too far need not come all the way back.
        scene.Input.Press(new(100, 360));
        scene.Input.Move(new(1200, 360));
        Play(0.5f);
        float beyond = town.Camera.ToWorld(default).X;
        scene.Input.Move(new(1000, 360));
        Play(0.5f);
        // Going back 200 of the 1100 pixels already moves the view, so the excess pull is not
        // stored up to be undone first.
        Assert.True(town.Camera.ToWorld(default).X > beyond + 0.3f, "the land still hangs at its edge");
    }

    [Fact]
    public void Beyond_the_edge_the_land_stays_where_it_is_when_another_finger_comes_or_goes()
    {
        // Far outside the land, so the view is pushed back to its edge before the finger pulls.
        town.Camera.Look(3, new(-100, town.Middle.Y));
        scene.Input.Press(new(300, 360), 1);
        scene.Input.Move(new(500, 360), 1);
        Play(1);
        float beyond = town.Camera.GetPosition().X;
        scene.Input.Press(new(800, 360), 2);
        scene.Input.Press(new(900, 500), 3);
        Play(0.5f);
        scene.Input.Release(new(900, 500), 3);
        Play(0.5f);
        // The finger that pulled leaves while another stays down; none has moved since, so the
        // view must not either.
        scene.Input.Release(new(500, 360), 1);
        Play(0.5f);
        Assert.Equal(beyond, town.Camera.GetPosition().X, 0.01);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_last_finger_throws_the_land_unless_it_has_pinched(bool hasPinched)
    {
        scene.Input.Press(new(600, 300), 1);
        if (hasPinched)
        {
            scene.Input.Press(new(800, 300), 2);
            Play(0.1f);
            scene.Input.Release(new(800, 300), 2);
        }
        // Even steps of 20 pixels a frame give the finger a speed at the moment of release.
        for (int x = 600; x >= 400; x -= 20)
        {
            scene.Input.Move(new(x, 300), 1);
            Play(1 / 60f);
        }
        float left = town.Camera.GetPosition().X;
        scene.Input.Release(new(400, 300), 1);
        Play(1);
        // A throw carries the view on by at least 0.5 in the next second; after a pinch it must
        // stay below that.
        Assert.Equal(hasPinched, town.Camera.GetPosition().X - left < 0.5f);
    }

    [Fact]
    public void A_bench_is_tapped_carried_away_and_stands_there_after_the_next_start()
    {
        var bench = town.Map.Cells[42, 49]!;
        Assert.Equal("d_bench", bench.Identifier);
        town.Camera.Look(3, Map.Cell2WorldPosition(43, 49));
        Play(0.1f);
        scene.Input.Click(OnCanvas(42.5f, 49.5f));
        Assert.True(bench.Select.Selected);

        scene.Input.Press(OnCanvas(42.5f, 49.5f));
        for (int step = 1; step <= 4; step++)
        {
            scene.Input.Move(OnCanvas(42.5f, 49.5f - step));
            Play(0.1f);
        }
        Assert.Same(bench, town.Map.Objects.MovingObject);
        scene.Input.Release(OnCanvas(42.5f, 45.5f)); // on the street, where it must not stay
        // The bench keeps its old cell while it hangs over the street, and it is still being
        // carried, so the next press takes hold of it there.
        Assert.Equal((42, 49), (bench.X, bench.Y));
        scene.Input.Press(OnCanvas(42.5f, 45.5f));
        scene.Input.Move(OnCanvas(42.5f, 42.5f));
        scene.Input.Release(OnCanvas(42.5f, 42.5f));
        Assert.Equal((42, 42), (bench.X, bench.Y));
        // A tap elsewhere ends the carrying.
        scene.Input.Click(OnCanvas(45, 40));
        Assert.Null(town.Map.Objects.MovingObject);

        // The map has to be written into the player's data and that data stored before the new
        // start can read it back.
        town.Map.Save();
        Prefs.SaveChanged();
        Start();
        Assert.Contains(Player.Map.Get<List<object?>>("objects")!.Cast<Table>(), thing =>
            thing.GetText("identifier") == "d_bench" && (thing.GetInt("x"), thing.GetInt("y")) == (42, 42));
    }
}
