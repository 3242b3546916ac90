/*
 * Checks how lives return at one per 1500 seconds up to five, and how unlimited lives run out.
 * Time moves in three ways: Pass runs frames, StartAfter closes the game for a while and starts it
 * again, and setting Wall moves the clock under a running game. The tests compare lives and
 * remaining seconds after each, since waiting must be neither lost nor counted twice.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Tests.Player;

public sealed class EnergyStateTests : PlayerTest
{
    static EnergyState Lives => Player.EnergyState;

    [Fact]
    public void A_lost_life_comes_back_after_25_minutes()
    {
        Lives.ChangeEnergy(3, false);
        // Two lives are missing, so the next needs 1500 seconds and both need 3000.
        Assert.Equal((3, 2, 1500, 3000), (Lives.GetCurrentEnergy(), Lives.ToMaxEnergyLeft, Lives.TimeLeftToZero(), Lives.TimeLeftForFullEnergy));
        Pass(500);
        Assert.Equal((1000, 2500), (Lives.TimeLeftToZero(), Lives.TimeLeftForFullEnergy));
        Pass(1001);
        // 1501 seconds have passed in all: one life is back, and one second of the next wait is
        // used up.
        Assert.Equal((4, 1499), (Lives.GetCurrentEnergy(), Lives.TimeLeftToZero()));
        Pass(1500);
        Assert.True(Lives.IsEnergyFull);
        Assert.Equal(0, Lives.TimeLeftForFullEnergy);
    }

    /// <summary>
    /// After 4,000 seconds two lives are back and 1,000 of the next 1,500 are done, which leaves
    /// 500. With the clock set back, the wait begins anew at 1,500 instead of lasting a year.
    /// </summary>
    [Theory]
    [InlineData(600, 2, 900)]
    [InlineData(4_000, 4, 500)]
    [InlineData(86_400 * 5, 5, 1500)]
    [InlineData(-86_400 * 400 - 100, 2, 1500)] // the clock was set back by more than a year
    public void Lives_come_back_while_the_game_is_closed(double closed, int lives, int untilNext)
    {
        Lives.ChangeEnergy(2, false);
        Pass(1e-3);
        StartAfter(closed);
        Assert.Equal((lives, untilNext), (Lives.GetCurrentEnergy(), Lives.TimeLeftToZero()));
        Pass(untilNext + 1);
        Assert.Equal(Math.Min(5, lives + 1), Lives.GetCurrentEnergy());
    }

    [Fact]
    public void After_a_minimised_hour_the_countdown_is_right_from_the_first_frame_on()
    {
        Lives.ChangeEnergy(0, false);
        // A single frame of 4,000 seconds must give back two lives at once and carry the rest
        // over.
        Pass(4_000, frame: 4_000);
        Assert.Equal((2, 500), (Lives.GetCurrentEnergy(), Lives.TimeLeftToZero()));
    }

    [Fact]
    public void Unlimited_lives_last_exactly_as_long_as_was_given()
    {
        Lives.ChangeEnergy(0, false);
        Assert.True(Lives.IsEnergyOver());
        Lives.OnEnergyInfinity(3600);
        Pass(600, frame: 1 / 30.0);
        // A second gift adds to what is left: 3600 - 600 + 1800 = 4800 seconds. The short frames
        // before it would show any loss from rounding each one.
        Lives.OnEnergyInfinity(1800);
        Assert.Equal((5, 4800, "1h 20min"), (Lives.GetCurrentEnergy(), Lives.TimeLeftToZero(), Lives.InfinitySecond));
        // Lives set during unlimited time leave no trace: there are five when it ends.
        Lives.ChangeEnergy(4, false);
        Pass(1);

        StartAfter(2399);
        Assert.Equal(2400, Lives.TimeLeftToZero());
        Pass(2399);
        Assert.True(Lives.IsEnergyInfinity);
        Pass(2);
        Assert.Equal((false, 5), (Lives.IsEnergyInfinity, Lives.GetCurrentEnergy()));
    }

    [Fact]
    public void A_clock_set_back_neither_ends_nor_renews_unlimited_lives()
    {
        Lives.OnEnergyInfinity(3600);
        Pass(1000);
        Context.Current.Get<State>().Pause();
        StartAfter(-86_400);
        // 3600 - 1000 = 2600 remain, although the clock now stands a day earlier. The later jump
        // forward does use them up.
        Assert.Equal(2600, Lives.TimeLeftToZero());
        StartAfter(86_400 * 3);
        Assert.False(Lives.IsEnergyInfinity);
    }

    [Fact]
    public void Nothing_is_left_of_unlimited_time_that_is_over()
    {
        // A timer without its flag is a leftover. It must be cleared to 0, or the next gift of 100
        // seconds would begin at 600.
        StartWith(new() { ["infinity_timer"] = 500 });
        Assert.Equal((false, 0), (Player.Get<bool>("is_infinity_energy"), Player.Get("infinity_timer", -1)));
        Lives.OnEnergyInfinity(100);
        Assert.Equal((100, "01:40"), (Lives.TimeLeftToZero(), Lives.InfinitySecond));
        // Added to the time still running, this exceeds the range of int, and the sum must not
        // turn negative and end the unlimited time.
        Lives.OnEnergyInfinity(int.MaxValue); // more than can be counted
        Pass(1);
        Assert.True(Lives.IsEnergyInfinity);
    }

    [Fact]
    public void A_second_restart_costs_no_waiting()
    {
        Lives.ChangeEnergy(0, false);
        Pass(1);
        StartAfter(2901);
        Pass(1);
        // 1 + 2901 + 1 = 2903 seconds are one life and 1403 seconds of the next, so 97 remain. The
        // second restart takes off just its own 7.
        Assert.Equal((1, 97), (Lives.GetCurrentEnergy(), Lives.TimeLeftToZero()));
        StartAfter(7);
        Assert.Equal((1, 90), (Lives.GetCurrentEnergy(), Lives.TimeLeftToZero()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Lives_come_back_after_a_clock_that_was_a_year_ahead_is_put_right(bool isPutRightInPlay)
    {
        const int Year = 365 * 86_400;
        StartAfter(Year);
        Lives.ChangeEnergy(0, false);
        Pass(1);
        // The waiting began on a clock a year ahead. Whether the correction comes in play or
        // between two starts, the 3100 seconds that follow must give two lives, not wait for the
        // year to pass.
        Wall = Wall.AddSeconds(-Year);
        if (!isPutRightInPlay) Start();
        Pass(1);
        Context.Current.Get<State>().Pause();
        StartAfter(3100);
        Assert.Equal(2, Lives.GetCurrentEnergy());
    }

    [Theory]
    [InlineData(2_900)]
    [InlineData(86_400)]
    public void Unlimited_time_runs_on_after_a_kill_and_a_clock_set_back(int back)
    {
        Lives.OnEnergyInfinity(3600);
        Pass(3000);
        // Pause is not called first, so up to a minute of play may be lost: 600 seconds are really
        // left and at most 661 are accepted.
        StartAfter(-back);
        int left = Lives.TimeLeftToZero();
        Assert.InRange(left, 600, 661);
        Pass(1);
        StartAfter(299);
        Assert.Equal(left - 300, Lives.TimeLeftToZero());

        // This outlasts what is left, at most 361 seconds, so the next hour starts from nothing
        // and has 3500 seconds after 100 have passed.
        Pass(400);
        Lives.OnEnergyInfinity(3600); // nothing of the last hour is counted against the new one
        Pass(1);
        StartAfter(99);
        Assert.Equal(3500, Lives.TimeLeftToZero());
    }
}
