/*
 * Checks how many particles looping sprays hold over time, with motions read from the JSON in
 * Book. After advances the scene in steps of 0.05 seconds and returns the count over all motions,
 * so successive calls in a test add up to one timeline. The expected ranges follow from birth
 * rate, lifetime and the particles still to be born in the current round.
 */
namespace SparkVale.Engine.Tests.Motion;

/// <summary>Ten puffs are born in each second and live for two. A round's puffs are counted from its start, born or not.</summary>
public sealed class LastingSprayTests : SceneTest
{
    const string Book = """
        {
            "rules": { "cell": 10, "cascadeSpeed": [1], "ripple": 0, "lastBlasts": 0,
                "landStart": 0, "landEach": 0, "landPower": [1], "stretch": [0, 0], "blend": 0.1, "particles": 200 },
            "colours": { "gold": ["#FFFFFF", "#FFFFFF", "#FFFFFF"] },
            "sprays": { "puffs": { "pictures": ["puff"], "count": 10, "over": 1, "life": [2, 2], "size": [8, 8] } },
            "motions": {
                "smoke": { "roles": "chimney", "length": 1, "loop": true, "parts": [{ "spray": "puffs" }] },
                "fog": { "roles": "swamp", "length": 1, "loop": true, "prewarm": 30, "parts": [{ "spray": "puffs" }] },
                "burst": { "roles": "place", "length": 3, "parts": [{ "spray": "puffs" }] }
            }
        }
        """;

    readonly Motions motions;

    public LastingSprayTests() => motions = Scene.Root.Add(new Motions(MotionBook.Read(Book)));

    int After(float seconds)
    {
        // Rounding absorbs float error, so that 1.1 seconds give 22 frames.
        for (int frame = 0; frame < MathF.Round(seconds * 20); frame++) Scene.Advance(0.05);
        return motions.ParticleCount;
    }

    [Fact]
    public void A_loop_sprays_while_its_node_is_active_and_ends_with_it()
    {
        var chimney = Add();
        motions.Play("smoke", [chimney]);
        Assert.Equal(10, After(0.5f));
        // At 20.5 seconds, 20 puffs are alive and 5 of the current round are still to be born,
        // which makes 25.
        Assert.InRange(After(20), 24, 26);
        chimney.IsActive = false;
        Assert.Equal(0, After(4));
        chimney.IsActive = true;
        Assert.InRange(After(4), 24, 26);
        chimney.Destroy();
        Assert.Equal(0, After(4));
    }

    [Fact]
    public void A_prewarmed_loop_is_full_in_its_first_frame()
    {
        motions.Play("fog", [Add()]);
        // The round has only just begun: about 20 living puffs from the prewarming and nearly 10
        // unborn.
        Assert.InRange(After(0.05f), 29, 30);
    }

    [Fact]
    public void Dying_out_lets_the_born_particles_live_where_stopping_takes_them_away()
    {
        var smoke = motions.Play("smoke", [Add()]);
        After(5.5f);
        smoke.DieOut();
        // The unborn are dropped. Of the 20 alive at 5.5 seconds, the 10 born in the last second
        // are left one second later.
        Assert.InRange(After(1), 9, 11);
        Assert.Equal(0, After(1.1f));

        smoke = motions.Play("smoke", [Add()]);
        After(5.5f);
        smoke.Stop();
        // After 0.2 seconds most puffs would still be alive, so zero shows that they were removed.
        Assert.Equal(0, After(0.2f));
    }

    [Fact]
    public void Many_loops_leave_room_for_a_burst()
    {
        for (int i = 0; i < 50; i++) motions.Play("smoke", [Add()]);
        // Fifty loops with over 20 particles each would want more than 1000, but the book allows
        // 200. The loops must stay well below that, so that the bursts can still add theirs.
        Assert.InRange(After(5.05f), 60, 120);
        for (int i = 0; i < 20; i++) motions.Play("burst", [Add()]);
        Assert.InRange(After(0.05f), 160, 200);
    }
}
