/*
 * Plays the town and checks how it looks and moves, by comparing snapshots of the screen or, where
 * these suffice, positions and states. Moves and the local Pixels functions take pictures before
 * and after a step and count the colour bytes that differ by more than a limit, so slight
 * differences are tolerated. The constructor starts the game and skips the rank-ups before a test
 * begins. Several tests switch Sky off first, because its drifting shadows would count as change.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.TownMap;
using SparkVale.TownMap.Panels;

namespace SparkVale.Game.Tests.Town;

public sealed class SceneryTests : PlayedGame
{
    public SceneryTests()
    {
        Start();
        SkipRankUps();
    }

    TownMap.Town Town => Game.Town;
    Map Map => Town.Map;
    /// <summary>
    /// Built anew at each read, so it shows the birds of that moment; OfType drops the nulls of
    /// nodes that carry no Pigeon.
    /// </summary>
    Pigeon[] Pigeons => [.. Town.Picture.People.Children.Select(node => node.Get<Pigeon>()).OfType<Pigeon>()];

    /// <summary>Whether a small spot so high above a cell looks different a moment later.</summary>
    bool Moves(float x, float y, float height)
    {
        Town.Land.Find("Sky")!.IsActive = false; // the shadow of a cloud is no movement
        Town.Camera.Look(2, Map.Cell2WorldPosition(x, y));
        Pass(0.05);
        var at = Town.Land.ToWorld(Ground.OfCell(x, y) - new Vector2(0, height));
        byte[] before = Pixels();
        Pass(0.3);
        // The two shots lie 0.3 seconds apart, and more than 20 bytes have to differ by more than
        // 20 each, so a faint shimmer does not pass for movement.
        return before.Zip(Pixels()).Count(pair => Math.Abs(pair.First - pair.Second) > 20) > 20;

        byte[] Pixels()
        {
            // Hidden again for each shot, since a walker who crosses the spot, or has just
            // arrived, would look like movement.
            foreach (var walker in Town.Picture.People.Children) walker.Alpha = 0;
            using var image = Snapshot(SKRect.Create(at.X - 30, at.Y - 30, 60, 60));
            using var pixels = SKBitmap.FromImage(image);
            return pixels.Bytes;
        }
    }

    [Fact]
    public void What_sleeps_lies_still_and_moves_when_it_is_awake()
    {
        (float X, float Y, float Height)[] wheelFountainAndSmoke = [(12.1f, 39.6f, 100), (45.5f, 57.5f, 80), (44, 67.9f, 480)];
        State.Player.LastOpenLocationId = 80;
        Town.Veil.Jump();
        using var bare = Town.Signs.HideAll("test");
        Pass(2);
        // Copied first, because Remove changes the list that is being walked through.
        foreach (var tree in Map.Objects.MapObjects.Where(thing => thing.Identifier.StartsWith("dl_")).ToArray()) Map.Objects.Remove(tree);
        Assert.All(wheelFountainAndSmoke, spot => Assert.False(Moves(spot.X, spot.Y, spot.Height)));
        Assert.Empty(Pigeons);

        Map.Arrangement.LoadTownFlashback();
        Assert.All(wheelFountainAndSmoke, spot => Assert.True(Moves(spot.X, spot.Y, spot.Height)));
        // A bird on the ground is chosen, as one already in the air would pass the check without
        // being startled. A plain node placed where it stands is enough to make it fly.
        var pigeon = Pigeons.First(bird => !bird.IsFlying);
        Town.Picture.People.Add(new Engine.Node("walker") { Position = pigeon.Node.Position });
        Pass(0.1);
        Assert.True(pigeon.IsFlying);

        Map.Arrangement.LoadTownDestruction();
        Pass(0.05);
        Assert.Empty(Pigeons);
    }

    [Fact]
    public void The_haze_never_jumps_however_fast_one_location_closes_after_the_other()
    {
        const double Closing = 0.28;
        State.Player.LastOpenLocationId = 80;
        Town.Veil.Jump();
        Town.Land.Find("Sky")!.IsActive = false;
        Town.Camera.Look(Town.Camera.PinchMax, Map.Cell2WorldPosition(50, 50));
        Pass(Closing);
        // Six locations close, from 80 down to 20, 0.28 seconds apart. The two shots of a round
        // are one frame apart, so a sudden jump of the haze would exceed the 2000 bytes allowed.
        for (; State.Player.LastOpenLocationId > 20; Pass(Closing))
        {
            byte[] before = Pixels();
            State.Player.LastOpenLocationId -= 10;
            Advance();
            Assert.InRange(before.Zip(Pixels()).Count(pair => Math.Abs(pair.First - pair.Second) > 10), 0, 2000);
        }

        byte[] Pixels()
        {
            using var image = Snapshot(zoom: 0.25f);
            using var pixels = SKBitmap.FromImage(image);
            return pixels.Bytes;
        }
    }

    [Fact]
    public void A_tree_that_will_hide_the_thing_in_hand_is_seen_over_it_and_lets_it_through()
    {
        Town.Land.Find("Sky")!.IsActive = false;
        var (x, y) = Map.RoomFor(Map.Content.FindObject("d_picnic")!);
        var tree = Map.BuildReward(Map.Content.FindObject("d_tree_poplar")!, x, y, level: 1, isNewCitizen: false, isInvisible: false);
        var sheep = Map.AddObject(Map.Content.FindObject("d_sheep")!)!;
        sheep.Move.Drag(x + 2, y + 2);
        Town.Camera.Look(2, tree.Middle);
        var behind = Fleece();
        Map.Objects.Remove(tree);
        // Without the tree the spot turns bluer. A gain under 20 would mean that the tree hardly
        // showed over the sheep, one over 80 that it hid the sheep too well.
        Assert.InRange(Fleece() - behind, 20, 80);

        double Fleece()
        {
            Pass(1);
            var at = Town.Land.ToWorld(Town.Things.NodeOf(sheep).Position - new Vector2(0, 90));
            using var image = Snapshot(SKRect.Create(at.X - 10, at.Y - 10, 20, 20));
            using var pixels = SKBitmap.FromImage(image);
            return pixels.Pixels.Average(pixel => pixel.Blue);
        }
    }

    [Fact]
    public void Eagles_set_out_one_after_the_other_and_fly_on_straight()
    {
        var eagles = Town.Land.Find("Sky/Eagles")!.Children;
        var (first, second) = (eagles[0].Position, eagles[1].Position);
        Pass(10);
        Assert.Equal(10 * Scene.Clock.Scale * Ground.Unit, Vector2.Distance(first, eagles[0].Position), 5f);
        Assert.Equal(second, eagles[1].Position);
        Pass(15);
        // The eagle covers one unit per second of scaled time. After 25 seconds its distance from
        // the start still equals the whole way flown, and a curved path would fall short of that.
        Assert.Equal(25 * Scene.Clock.Scale * Ground.Unit, Vector2.Distance(first, eagles[0].Position), 10f);
        Assert.NotEqual(second, eagles[1].Position);
    }

    [Fact]
    public void The_picture_of_the_town_hall_has_its_flag()
    {
        Map.Arrangement.LoadTownFlashback();
        Assert.True(Map.Objects.FindExistingObject("b_townHall")!.Select.Select());
        DialogsManager.Show<BuildInformationUUI>();
        Pass(1);
        using var image = Snapshot(new(432, 222, 456, 242)); // over the spire
        using var pixels = SKBitmap.FromImage(image);
        Assert.Contains(pixels.Pixels, pixel => pixel is { Red: > 200, Green: < 120 });
    }

    [Fact]
    public void A_tree_that_was_clicked_sways_on()
    {
        var tree = Map.Cells[33, 66]!;
        tree.Select.OnClick();
        tree.Select.UnSelect();
        Pass(1.5);
        // A look takes 0.35 seconds, and one of four is enough, since a single one can fall on a
        // moment with little motion.
        Assert.Contains(true, Enumerable.Range(0, 4).Select(_ => Moves(33.5f, 66.5f, 240)));
    }

    [Fact]
    public void The_wind_blows_on_in_a_town_that_is_left_open_for_a_week()
    {
        // Hands over 604,800 seconds in one frame. A float of that size moves in steps of 0.0625,
        // too coarse for a smooth sway, so a long time is worth testing.
        Town.Things.OnFrame(7 * 86_400);
        Assert.Contains(true, Enumerable.Range(0, 4).Select(_ => Moves(33.5f, 66.5f, 240)));
    }

    [Fact]
    public void Every_door_of_the_feast_has_a_street_up_to_it()
    {
        Map.Arrangement.LoadTownFlashback();
        // Single also demands that a kind with a door has exactly one road connection.
        Assert.All(Map.Objects.MapObjects.Where(thing => thing.HasDoor), house => Assert.True(house.Kind.RoadConnections.Single().IsShown(house)));
    }

    [Fact]
    public void The_way_into_town_and_what_cannot_be_had_again_stay()
    {
        var entry = Map.Cells[41, 77]!;
        entry.Move.Pick(lift: true);
        Assert.False(entry.Move.Moving);
        Assert.False(Map.BuildingProcess.Demolish(entry));
        Assert.All((string[])["d_watchBench", "d_letterbox", "d_nightLamp"], name => Assert.False(Map.Content.FindObject(name)!.Destroyable));
    }

    [Fact]
    public void The_wheel_stops_before_the_blur_and_the_land_fills_every_window()
    {
        Turn(30);
        Assert.Equal(MapPanZoom.Nearest, Town.Camera.GetPinch(), 0.01);
        foreach (var (width, height) in new[] { (1280, 720), (960, 1040), (500, 1040), (1900, 400), (1280, 1024) })
        {
            // Zooms out as far as it goes before the window changes, so the new shape meets the
            // widest view. The camera then has one frame to bring the visible corners back inside
            // the land.
            Turn(-30);
            Resize(width, height);
            Pass(Frame);
            var (low, high) = (Town.Land.ToLocal(new(Scene.View.Left, Scene.View.Top)), Town.Land.ToLocal(new(Scene.View.Right, Scene.View.Bottom)));
            Assert.True(new SKRect(-5360, 2120, 5200, 8060).Contains(new SKRect(low.X, low.Y, high.X, high.Y)), $"{width} x {height}");
        }

        void Turn(int notches)
        {
            Town.Camera.OnScroll(notches);
            Pass(1);
        }
    }

    [Fact]
    public void After_the_first_win_the_next_goal_is_in_sight()
    {
        SkipToLevel(2);
        Pass(1.5);
        Assert.Empty(Town.Signs.OutOfSight);
    }
}
