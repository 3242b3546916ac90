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
        Context.Current.Add<ISound>(new SilentSound());
        Context.Current.Add(scene.Root.Add(new Motions(MotionBook.Load(Path.Combine(AppContext.BaseDirectory, "motion")))));
        Player.Map = (Table)BinMsg.Decode(Content.Bytes(TownContent.NiceTown))!;
        town = TownMap.Town.Build(scene.Root);
        Play(0.1f);
    }

    void Play(float seconds)
    {
        for (; seconds > 0; seconds -= 1 / 60f) scene.Advance(1 / 60.0);
    }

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
        Assert.Equal(2.35, town.Camera.GetPinch(), 0.05);
        Assert.Equal(0, Vector2.Distance(under, town.Camera.ToWorld(one)), 0.05);
        Assert.Equal(0, Vector2.Distance(beside, town.Camera.ToWorld(two)), 0.05);

        scene.Input.Release(one, 1);
        var left = town.Camera.GetPosition();
        Play(0.3f);
        Assert.Equal(0, Vector2.Distance(left, town.Camera.GetPosition()), 0.02);
        scene.Input.Release(two, 2);
    }

    [Fact]
    public void The_land_gives_way_at_its_edge_and_comes_back()
    {
        for (int pull = 0; pull < 12; pull++)
        {
            scene.Input.Press(new(100, 360));
            scene.Input.Move(new(1200, 360));
            Play(0.3f);
            Assert.True(town.Camera.ToWorld(default).X > -19.5f, "beyond the painted land");
            scene.Input.Release(new(1200, 360));
        }
        Play(2);
        Assert.Equal(-18.4, town.Camera.ToWorld(default).X, 0.02);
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
        Assert.Equal((42, 49), (bench.X, bench.Y));
        scene.Input.Press(OnCanvas(42.5f, 45.5f));
        scene.Input.Move(OnCanvas(42.5f, 42.5f));
        scene.Input.Release(OnCanvas(42.5f, 42.5f));
        Assert.Equal((42, 42), (bench.X, bench.Y));
        scene.Input.Click(OnCanvas(45, 40));
        Assert.Null(town.Map.Objects.MovingObject);

        Play(0.1f);
        Prefs.SaveChanged();
        Start();
        Assert.Contains(Player.Map.Get<List<object?>>("objects")!.Cast<Table>(), thing =>
            thing.GetText("identifier") == "d_bench" && (thing.GetInt("x"), thing.GetInt("y")) == (42, 42));
    }
}
