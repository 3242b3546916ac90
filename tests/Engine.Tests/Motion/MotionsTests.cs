/*
 * Checks when motions report, arrive and end, and what they leave on a node once they are over,
 * cut off or stopped. Most tests play from the Book below through their own Motions, collect the
 * callbacks as text in heard, and compare order and times with motions.Now. One test goes to the
 * Motions in the context instead, which SceneTest has loaded from the motion folder.
 */
using System.Numerics;

namespace SparkVale.Engine.Tests.Motion;

public sealed class MotionsTests : SceneTest
{
    const string Book = """
        {
            "rules": { "cell": 10, "cascadeSpeed": [1], "ripple": 0, "lastBlasts": 0,
                "landStart": 0, "landEach": 0, "landPower": [1], "stretch": [0, 0], "blend": 0.1, "particles": 20 },
            "colours": { "gold": ["#FFFFFF", "#FFFFFF", "#FFFFFF"] },
            "sprays": { "dust": { "pictures": ["dust"], "count": 12, "life": [0.5, 0.5], "size": [8, 8] } },
            "motions": {
                "fly": { "roles": "items, target", "length": 1, "report": 0.25, "parts": [
                    { "move": "items", "to": "target", "way": [[0, 0], [0.5, 1, "linear"]],
                        "lift": [[0, 0], [0.25, 20, "linear"], [0.5, 0, "linear"]] }] },
                "wave": { "roles": "target, cells", "length": 1, "wave": { "start": 0.1, "time": 0.4, "end": 4 }, "parts": [],
                    "events": [["half", 0.5]] },
                "grow": { "roles": "thing", "group": "size", "length": 0.2, "parts": [{ "move": "thing", "scale": [[0, 1], [0.2, 3, "linear"]] }] },
                "shrink": { "roles": "thing", "group": "size", "length": 0.2,
                    "parts": [{ "move": "thing", "scale": [[0, 1], [0.2, 0.5, "linear"]] }] },
                "shake": { "roles": "thing", "length": 0.1, "loop": true,
                    "parts": [{ "move": "thing", "x": [[0, 0], [0.05, 8, "linear"], [0.1, 0, "linear"]] }] },
                "stars": { "roles": "from, targets", "length": 2,
                    "parts": [{ "show": "star", "play": "fly", "at": "from", "to": "targets", "each": 0.1 }] }
            }
        }
        """;

    readonly Motions motions;
    readonly List<string> heard = [];

    public MotionsTests() => motions = Scene.Root.Add(new Motions(MotionBook.Read(Book)));

    static float Size(Node node) => node.World.M11;

    void Hear(string what) => heard.Add(what);

    /// <summary>
    /// A callback must see the time at which its event was due, not the end of the frame. So a wave
    /// begun in the report at 0.25 has its half at 0.75, even if one frame covers 0.09 s, or 20 /
    /// 60 s on the fast clock.
    /// </summary>
    [Theory]
    [InlineData(1 / 60f, 1)]
    [InlineData(0.09f, 1)]
    [InlineData(1 / 60f, 20)]
    public void Slow_frames_and_fast_clocks_change_neither_the_picture_nor_the_times(float frame, float speed)
    {
        var (thing, goal) = (Add(), Add());
        goal.Position = new(100, 0);
        double Time() => Math.Round(motions.Now, 3);
        motions.Play("fly", [thing, goal])
            .OnReport(() => motions.Play("wave", [goal]).On("half", () => Hear($"half {Time()}")))
            .OnArrival(i => Hear($"arrived {i} {Time()}")).OnEnd(() => Hear($"end {Time()}"));

        // The last step is cut so that the clock stops at 0.2. The extra 1e-6 carries it just
        // past, or rounding could leave it below 0.2 and the loop creeping.
        Scene.Clock.Scale = speed;
        while (motions.Now < 0.2) Scene.Advance(Math.Min(frame, (0.2 - motions.Now) / speed + 1e-6));
        if (speed == 1)
        {
            // At 0.2 of 0.5 s the way is 40 of 100, and the lift 0.2 / 0.25 * 20 = 16, which is
            // negative as up is towards smaller y.
            Assert.Equal(40, thing.World.M31, 0.01f);
            Assert.Equal(-16, thing.World.M32, 0.01f);
        }
        while (motions.Now < 1.5) Scene.Advance(frame);
        Assert.Equal(new(100, 0), thing.World.Translation);
        Assert.Equal(["arrived 0 0.5", "half 0.75", "end 1"], heard);
    }

    [Fact]
    public void A_thing_stays_where_its_owner_has_put_it()
    {
        var (thing, goal) = (Add(), Add());
        goal.Position = new(100, 0);
        motions.Play("fly", [thing, goal]);
        Advance(1.2f);
        Assert.Equal(default, thing.Position);
        Assert.Equal(default, thing.WorldPosition);
        Assert.Equal(new(100, 0), thing.World.Translation); // held, as nobody has taken it back

        // Motions change only the drawn World, not Position. Setting Position lets go of that
        // hold, and TakeBack does so without moving the thing.
        thing.Position = new(50, 0);
        Assert.Equal(new(50, 0), thing.World.Translation);

        motions.Play("grow", [thing]);
        Advance(0.3f);
        Assert.Equal(3, Size(thing));
        Motions.TakeBack(thing);
        Assert.Equal(1, Size(thing));
    }

    /// <summary>
    /// The wave's end of 4 cells of 10 is reached 0.4 s after its start at 0.1, so each 10 takes
    /// 0.1 s. What lies 500 away is reached with the end, at 0.5.
    /// </summary>
    [Fact]
    public void A_wave_reaches_the_nearest_first_and_also_what_lies_beyond_its_end()
    {
        var centre = Add();
        Spot[] cells = [new Vector2(20, 0), Spot.In(centre, new(0, 10)), new Vector2(500, 0), centre];
        motions.Play("wave", [centre, cells]).OnReach(i => Hear($"{i} {motions.Now:0.0}"));
        Advance(1);
        Assert.Equal(["3 0.1", "1 0.2", "0 0.3", "2 0.5"], heard);
    }

    [Fact]
    public void A_motion_goes_on_from_where_it_cuts_another_off()
    {
        var thing = Add();
        motions.Play("grow", [thing]).OnEnd(() => Hear("grown"));
        Advance(0.1f);
        float before = Size(thing);
        // Both motions are of the group size, so this one ends grow, at about 2. Its own curve
        // begins at 1, and the blend must hide that jump.
        motions.Play("shrink", [thing]);
        Scene.Advance(0.0001);
        Assert.Equal(before, Size(thing), 0.05f);
        Advance(0.3f);
        Assert.Equal(0.5f, Size(thing));
        Assert.Equal(["grown"], heard); // who waits for it must not wait for ever
    }

    [Fact]
    public void What_is_stopped_fades_and_answers_no_more()
    {
        var (thing, goal) = (Add(), Add());
        var shake = motions.Play("shake", [thing]);
        Advance(1.05f);
        float shaken = thing.World.M31;
        Assert.Equal(8, shaken, 0.1f);
        // Stopped at its peak of 8, the shake would be back at 0 after another 0.05 s. Half of 8
        // shows that the displacement itself fades, over the blend of 0.1 s.
        shake.Stop();
        Scene.Advance(0.05);
        Assert.Equal(shaken / 2, thing.World.M31, 0.1f);
        Advance(0.1f);
        Assert.Equal(0, thing.World.M31);

        var flight = motions.Play("fly", [thing, goal], delay: 0.1f).OnReport(() => Hear("report")).OnEnd(() => Hear("end"));
        Scene.Advance(0.05);
        flight.Stop();
        Advance(2);
        Assert.True(flight.IsOver);
        Assert.Empty(heard);
    }

    [Fact]
    public void A_picture_goes_to_each_of_many_places_and_leaves_nothing_behind()
    {
        var (from, a, b) = (Add(), Add(), Add());
        int Pictures() => Scene.Root.GetInChildren<Sprite>().Count();
        motions.Play("stars", [from, new[] { a, b }]).OnArrival(i => Hear($"{i} {motions.Now:0.0}"));
        Advance(0.3f);
        Assert.Equal(2, Pictures());
        Advance(2);
        // The second star sets off 0.1 s after the first, as each says, and so arrives that much
        // later.
        Assert.Equal(["0 0.5", "1 0.6"], heard);
        Assert.Equal(0, Pictures());
    }

    [Fact]
    public void A_motion_of_the_game_tells_of_its_events()
    {
        var gift = Add();
        // This needs Gift.OffItem in the loaded book, with an event called look before its end.
        SparkVale.Foundation.Context.Current.Get<Motions>().Play("Gift.OffItem", [gift]).On("look", () => Hear("look")).OnEnd(() => Hear("end"));
        Advance(0.06f);
        Assert.True(Size(gift) < 1);
        Advance(0.6f);
        Assert.Equal(["look", "end"], heard);
    }

    [Fact]
    public void Things_may_vanish_while_they_are_moved()
    {
        var (thing, goal) = (Add(), Add());
        motions.Play("fly", [thing, goal]).OnEnd(() => Hear("end"));
        motions.Play("stars", [thing, new[] { goal, thing }], delay: 0.2f);
        Advance(0.1f);
        // The thing goes while it flies and before stars sets out from it; the goal goes while a
        // star is on its way. The end must still be told, and SceneTest fails the test if an error
        // is logged.
        thing.DestroyNow();
        Advance(0.2f);
        goal.DestroyNow();
        Advance(3);
        Assert.Equal(["end"], heard);
    }
}
