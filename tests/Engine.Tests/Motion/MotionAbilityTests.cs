/*
 * Plays small motions from a book held in the class and checks what they do to a node. The
 * constructor adds a Motions of its own to the scene that SceneTest has set up, so the expected
 * numbers follow from the Book below. A test plays a motion by name, lets time pass with Advance,
 * then reads the node's World matrix or counts the answers. The last tests run no frames: they ask
 * VectorField and Gradient directly.
 */
using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine.Tests.Motion;

public sealed class MotionAbilityTests : SceneTest
{
    const string Book = """
        {
            "rules": { "cell": 10, "cascadeSpeed": [1], "ripple": 0, "lastBlasts": 0,
                "landStart": 0, "landEach": 0, "landPower": [1], "stretch": [0, 0], "blend": 0.05, "particles": 20 },
            "colours": { "gold": ["#FFFFFF", "#FFFFFF", "#FFFFFF"] },
            "sprays": { "spark": { "pictures": ["spark"], "count": 1, "life": [1], "size": [1] } },
            "motions": {
                "dart": { "roles": "item, target", "length": 1, "parts": [
                    { "move": "item", "to": "target", "face": 1, "headroom": 100,
                        "way": [[0, 0], [1, 1, "linear"]], "lift": [[0, 0], [0.5, 50, "linear"], [1, 0, "linear"]] }] },
                "swing": { "roles": "item", "length": 1, "loop": true,
                    "parts": [{ "move": "item", "x": [[0, 0], [0.5, 10, "linear"], [1, 0, "linear"]] }] },
                "sail": { "roles": "item, target", "length": 1, "pace": [100, 1, 500, 2], "parts": [
                    { "move": "item", "to": "target", "way": [[0, 0], [1, 1, "linear"]] }] },
                "race": { "roles": "item, target", "length": 1, "pace": [0, 0, 2000, 10], "parts": [
                    { "move": "item", "to": "target", "way": [[0, 0], [1, 1, "linear"]] }] },
                "edges": { "roles": "items, target", "length": 1, "parts": [
                    { "move": "items", "to": "target", "outermost": true, "way": [[0, 0], [1, 1, "linear"]] }] },
                "sparks": { "roles": "items, target", "length": 1, "parts": [
                    { "spray": "spark", "at": "items", "to": "target", "outermost": true }] },
                "flash": { "roles": "item", "length": 0, "parts": [{ "move": "item", "scale": 2 }] },
                "shot": { "roles": "gun, cells", "length": 1, "wave": { "start": 0, "time": 0.8 }, "parts": [] }
            }
        }
        """;

    readonly Motions motions;
    readonly Node item;

    public MotionAbilityTests() => (motions, item) = (Scene.Root.Add(new Motions(MotionBook.Read(Book))), Add());

    /// <summary>
    /// Taken from the drawn matrix, in degrees. As y grows downwards, a negative angle points up
    /// the canvas.
    /// </summary>
    float Heading => MathF.Atan2(item.World.M12, item.World.M11) * 180 / MathF.PI;

    Playing Dart(float y)
    {
        item.Position = new(0, y);
        return motions.Play("dart", [item, new Vector2(100, y)]);
    }

    /// <summary>
    /// In its first half second the dart goes 50 sideways and 50 up, hence 45 degrees. From y 40 it
    /// has less room above it than its headroom of 100 and must fly level.
    /// </summary>
    [Theory, InlineData(300, -45, 45), InlineData(40, 0, 0)]
    public void A_flight_turns_along_its_arc_which_is_flat_at_the_top_of_the_canvas(float y, float rising, float falling)
    {
        Dart(y);
        Advance(0.25f);
        Assert.Equal(rising, Heading, 0.5f);
        Advance(0.5f);
        Assert.Equal(falling, Heading, 0.5f);
    }

    /// <summary>
    /// A pace holds two pairs of distance and seconds. Between them it is interpolated, beyond them
    /// held: sail takes 1 s for 50, 1 + 200 / 400 = 1.5 s for 300, and 2 s for 900.
    /// </summary>
    [Theory]
    [InlineData("sail", 50, 1), InlineData("sail", 300, 1.5f), InlineData("sail", 900, 2)]
    [InlineData("race", 100, 0.5f), InlineData("race", 300, 1.5f), InlineData("race", 0, 0)]
    public void A_flight_lasts_as_its_way_is_long(string motion, float way, float seconds)
    {
        int arrivals = 0;
        motions.Play(motion, [item, new Vector2(way, 0)]).OnArrival(_ => arrivals++);
        // Brackets the arrival between two frames before and two after its time. For a length of 0
        // this passes a negative time, which runs no frame.
        Advance(seconds - 2 * Frame);
        Assert.Equal(0, arrivals);
        Advance(4 * Frame);
        Assert.Equal((1, Matrix3x2.CreateTranslation(way, 0)), (arrivals, item.World));
    }

    [Fact]
    public void A_loop_moves_as_evenly_after_days_as_at_first()
    {
        motions.Play("swing", [item]);
        // One step of 0.1 s becomes a million seconds, over eleven days. Floats of that size lie
        // 1/16 s apart, coarser than a frame, so a motion timed in them would jerk.
        motions.OwnScale = 1e7f;
        Scene.Advance(0.1);
        motions.OwnScale = 1;
        float before = item.World.M31;
        for (int frame = 0; frame < 120; frame++)
        {
            Scene.Advance(Frame);
            // The swing covers 10 in half a second, so a frame may move it by 20 * Frame; the 1 %
            // is for rounding.
            Assert.InRange(MathF.Abs(item.World.M31 - before), 0, 1.01f * 20 * Frame);
            before = item.World.M31;
        }
    }

    [Fact]
    public void A_motion_without_a_length_ends_at_once_and_holds_up_no_other()
    {
        int ends = 0;
        motions.Play("flash", [item]).OnEnd(() => ends++);
        Dart(300).OnEnd(() => ends++);
        Scene.Advance(Frame);
        // Only flash has ended by now. Its scale of 2 stays while dart turns the node, so M11 is 2
        // times the cosine of the heading, and the division gives the scale back.
        Assert.Equal((1, 2), (ends, item.World.M11 / MathF.Cos(Heading * MathF.PI / 180)));
        Advance(1.1f);
        Assert.Equal(2, ends);
    }

    [Fact]
    public void A_part_can_be_for_the_outermost_alone()
    {
        Assert.Equal([0, 2], Moved(new(-60, 0), new(-120, 0), new(-180, 0)));
        Assert.Equal([1, 2], Moved(new(-60, 0), new(-120, 0), new(0, -60), new(0, 10))); // the last is as good as there

        int[] Moved(params Vector2[] places)
        {
            Node[] items = [.. places.Select(place => Add())];
            for (int i = 0; i < items.Length; i++) items[i].Position = places[i];
            motions.Play("edges", [items, default(Vector2)]);
            Advance(0.5f);
            return [.. Enumerable.Range(0, items.Length).Where(i => items[i].World.Translation != places[i])];
        }
    }

    /// <summary>
    /// A spray is one particle that lives 1 s, so the count is the number of showings. A single
    /// spot is both leftmost and rightmost and shows twice, two spots share those sides, and the
    /// third adds the side below.
    /// </summary>
    [Theory, InlineData(1, 2), InlineData(2, 2), InlineData(3, 3)]
    public void What_lies_outermost_shows_its_part_once_for_each_side(int items, int shown)
    {
        Vector2[] places = [new(-60, 0), new(-120, 0), new(-120, 60)]; // the last lies furthest down, and no further left than another
        motions.Play("sparks", [Array.ConvertAll(places[..items], place => (Spot)place), default(Vector2)]);
        Advance(0.1f);
        Assert.Equal(shown, motions.ParticleCount);
    }

    [Fact]
    public void What_flows_drifts_by_chance_but_alike_at_any_frame_rate()
    {
        // The same seed must give the same way whether it is asked once or 60 times a second, and
        // most limits the change within one second.
        Drift slow = new(seed: 3, most: 2), quick = new(seed: 3, most: 2);
        float before = 0, change = 0;
        for (int second = 1; second <= 10; second++)
        {
            for (int frame = 1; frame < 60; frame++) quick.At(second - 1 + frame / 60f);
            float way = slow.At(second);
            Assert.Equal(way, quick.At(second), 0.001f);
            Assert.InRange(way - before, -2, 2);
            (change, before) = (Math.Max(change, Math.Abs(way - before)), way);
        }
        Assert.True(change > 0.1f);
    }

    [Fact]
    public void A_frozen_motion_holds_its_node_until_the_owner_moves_it_and_answers_no_more()
    {
        var flight = Dart(300).OnEnd(() => Assert.Fail("It was frozen"));
        Advance(0.3f);
        var seen = item.World;
        flight.Freeze();
        Advance(2);
        Assert.Equal(seen, item.World);
        item.Position = new(7, 7);
        Assert.Equal(Matrix3x2.CreateTranslation(7, 7), item.World);
    }

    [Fact]
    public void A_motion_that_is_played_out_ends_its_round_in_silence()
    {
        var swing = motions.Play("swing", [item]);
        Advance(1.2f);
        // At 0.2 s into its second round, the swing must still pass its peak at 1.5 s, finish at 2
        // s and not begin a third.
        swing.PlayOut();
        Advance(0.3f);
        Assert.Equal(10, item.World.M31, 0.5f);
        Advance(1);
        Assert.True(swing.IsOver);
        Assert.Equal(0, item.World.M31);

        swing = motions.Play("swing", [item], delay: 0.5f);
        // Played out before it has begun, it keeps its delay and plays one whole round, with the
        // peak at 0.5 + 0.5 s.
        swing.PlayOut();
        Advance(1);
        Assert.Equal(10, item.World.M31, 0.5f);
        Advance(0.6f);
        Assert.True(swing.IsOver);

        Dart(300).OnEnd(() => Assert.Fail("It was to be silent")).PlayOut();
        int reached = 0;
        motions.Play("shot", [item, new Spot[] { item, new Vector2(30, 0) }]).OnReach(_ => reached++).PlayOut();
        Advance(2);
        Assert.Equal((100, 2), (item.World.M31, reached));
    }

    [Theory, InlineData(0, 2), InlineData(0.5f, 0)]
    public void A_wave_that_runs_reaches_its_cells_though_its_motion_is_stopped(float delay, int cells)
    {
        int reached = 0;
        var shot = motions.Play("shot", [item, new Spot[] { item, new Vector2(30, 0) }], delay);
        shot.OnReach(_ => reached++).OnEnd(() => Assert.Fail("It was stopped"));
        // Without a delay the wave is already running and no longer depends on its motion. With
        // 0.5 s of delay it has not begun, so no cell is reached.
        Advance(0.2f);
        shot.Stop();
        Advance(2);
        Assert.Equal(cells, reached);
    }

    [Theory, InlineData(1), InlineData(1.25f)]
    public void A_wave_without_an_end_reaches_its_furthest_cell_at_its_time_on_a_board_of_any_size(float zoom)
    {
        (item.Scale, var times) = (new(zoom), new List<double>());
        item.Add(new MotionLayers());
        // With no end given, the furthest cell sets the speed: 40 away at 0.8 s, so 10 away at 0.2
        // s. Zoom stretches both distances alike.
        Spot[] cells = [Spot.In(item, new(10, 0)), Spot.In(item, new(40, 0))];
        motions.Play("shot", [Spot.In(item, default), cells]).OnReach(_ => times.Add(Math.Round(motions.Now, 3)));
        Advance(1);
        Assert.Equal([0.2, 0.8], times);
    }

    /// <summary>
    /// (3, 4) lies 5 from the centre. A force of 100 is cut to the 5 left before the edge at 10,
    /// and -100 to 4.9, so a pull stops just short of the centre. On the edge and at the centre
    /// nothing moves.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 4, 0.6f, 0.8f), InlineData(1, 6, 8, 0, 0), InlineData(1, 0, 0, 0, 0)]
    [InlineData(100, 3, 4, 3, 4), InlineData(-100, 3, 4, -2.94f, -3.92f)]
    public void A_field_moves_what_is_within_it_and_no_further_than_its_edges(float force, float x, float y, float byX, float byY) =>
        Assert.True(Vector2.Distance(new(byX, byY), new VectorField(Always(force), Always(10)).GetVector(new(x, y), 0, seconds: 1)) < 0.001f);

    static Curve Always(float value) => Line(value, value);

    static Curve Line(float from, float to) => new(new(0, from, Ease.linear), new(1, to, Ease.linear));

    /// <summary>
    /// byX is the strength times the half second, before distance counts. At time 0.5 the strength
    /// is -2 and the size 8, so x 4 has a share of 0.5 and moves by -0.5.
    /// </summary>
    [Theory]
    [InlineData(0, 8, 0), InlineData(0.5f, 4, -1), InlineData(1, 4, -2), InlineData(1, 8, 0)] // the field grows stronger and smaller
    public void A_field_changes_over_time_and_distance(float time, float x, float byX)
    {
        var field = new VectorField(Line(0, -4), Line(10, 6), ByDistance: Line(0, 1));
        float share = x / (10 - 4 * time);
        Assert.Equal(byX * share, field.GetVector(new(x, 0), time, seconds: 0.5f).X, 0.001f);
    }

    /// <summary>
    /// The strength's last key, at 1, ends the field: born at 0.4, a thing moves for 0.6 and then
    /// stands still. A strength with a single key has no end, so the whole age counts.
    /// </summary>
    [Theory]
    [InlineData(0, 0.8f, 0.8f), InlineData(0, 3, 1), InlineData(0.4f, 3, 0.6f), InlineData(1.5f, 3, 3)] // the last is born after its end
    public void What_a_field_moves_stands_still_when_the_field_ends(float born, float age, float moving)
    {
        Assert.Equal(moving, new VectorField(Line(0, -4), new(new Curve.Key(0, 10, Ease.linear))).Moving(born, age), 0.001f);
        Assert.Equal(age, new VectorField(new(new Curve.Key(0, 5, Ease.linear)), new(new Curve.Key(0, 10, Ease.linear))).Moving(born, age));
    }

    /// <summary>
    /// Three colours make two gaps, so a share of 0.25 lies halfway from red to lime.
    /// </summary>
    [Theory, InlineData(-1, "#ffff0000"), InlineData(0.25f, "#ff808000"), InlineData(1, "#ff0000ff"), InlineData(2, "#ff0000ff")]
    public void A_gradient_runs_through_its_colours_and_holds_at_its_ends(float share, string colour) =>
        Assert.Equal(colour, Gradient.At([SKColors.Red, SKColors.Lime, SKColors.Blue], share).ToString());
}
