/*
 * Checks how queued bonus orders are worked off while frames pass, while the game is closed, and
 * when the clock is moved. A test fills the first laboratory with Add, or through Order, which
 * starts the game from a stored queue; Pass or StartAfter then moves the time, and finished units
 * are counted in Player.Bonuses. A restart replaces what was loaded, so Laboratory looks up the
 * player's first laboratory at each use.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Player;

public sealed class BonusesTests : PlayerTest
{
    const int Step = (int)BonusType.StepPlus1, Cross = (int)BonusType.BombCross;

    static BonusesCrafting Laboratory => Player.Bonuses.Craftings[0];

    [Fact]
    public void Orders_are_made_one_after_the_other_without_a_gap()
    {
        var made = new List<int>();
        Laboratory.BonusCrafted += order => made.Add(order.BonusType);
        Laboratory.Add(Step, 60);
        Laboratory.Add(Cross, 30);
        Assert.Equal((false, true, 90), (Laboratory.CanCraft(), Laboratory.IsCrafting(Cross), Laboratory.GetCraftTotalTime()));
        // Together with the next step this makes 59.5 seconds, just short of the 60 that the first
        // order takes.
        Pass(0.5, frame: 0.5);
        Pass(59);
        Assert.Empty(made);
        // The frame ends at 66.5 seconds, and the 6.5 left over must go to the second order. That
        // one then ends at 90 seconds; if the rest were lost, it would end at 96.5 and miss the
        // last check at 91.5.
        Pass(7, frame: 7); // a long frame
        Assert.Equal((1, 0), (Player.Bonuses[BonusType.StepPlus1], Player.Bonuses[BonusType.BombCross]));
        Pass(23);
        Assert.Empty(Player.Bonuses.Craftings[0].Craftings.Skip(1));
        Pass(2);
        Assert.Equal([Step, Cross], made);
        Assert.Equal(1, Player.Bonuses[BonusType.BombCross]);
    }

    [Fact]
    public void Work_goes_on_while_the_game_is_closed_and_waits_while_it_is_held()
    {
        Order(count: 3, craftTime: 60);
        Pass(31);
        Laboratory.PauseCraft();
        // Pausing twice must do no more than pausing once. Neither the 40 seconds in play nor the
        // 20 while closed may shorten the work.
        Laboratory.PauseCraft();
        Pass(40);
        StartAfter(20);
        Pass(1);
        Assert.Equal(30, Laboratory.Craftings[0].CurentLeftTime, 3);

        Laboratory.ResuseCarft();
        Pass(29);
        Assert.Equal(0, Player.Bonuses[BonusType.StepPlus1]);
        Pass(2);
        Assert.Equal(1, Player.Bonuses[BonusType.StepPlus1]);

        // Three days are far more than the two remaining units need, yet the count must stop at
        // the three ordered.
        StartAfter(86_400 * 3);
        Pass(3);
        Assert.Equal(3, Player.Bonuses[BonusType.StepPlus1]);
        Assert.False(Laboratory.IsCrafting());
    }

    [Fact]
    public void A_held_laboratory_begins_nothing_new_also_after_a_restart()
    {
        Laboratory.Add(Step, 60);
        Laboratory.Add(Cross, 10);
        Pass(1);
        Laboratory.PauseCraft();
        StartAfter(5);
        Pass(1);
        // Taking the order in work away puts the second one first. It must not begin while the
        // laboratory is held, so 20 seconds change nothing; after the release its 10 seconds do
        // pass.
        Laboratory.Cancel(Step);
        Pass(20);
        Assert.False(Laboratory.IsCrafting());
        Laboratory.ResuseCarft();
        Pass(12);
        Assert.Equal([new(BonusType.BombCross, 1)], Player.Bonuses);
    }

    [Fact]
    public void A_clock_set_back_delays_no_unit_beyond_its_time()
    {
        Order(count: 1, craftTime: 60);
        Pass(5);
        StartAfter(-86_400 * 30);
        // The clock is now 30 days behind. The unit may at worst start again with its full 60
        // seconds, never wait out the 30 days.
        Assert.Equal(60, Laboratory.GetCraftTotalTime());
        Pass(62);
        Assert.Equal(1, Player.Bonuses[BonusType.StepPlus1]);
    }

    [Fact]
    public void A_lesson_holds_back_what_is_finished()
    {
        Order(count: 1, craftTime: 10);
        // The order is done after 10 seconds, but the unit is handed over only once the lesson has
        // ended.
        Tutorial.Instance.InTown = Tutorial.Type.Decoration;
        Pass(20);
        Assert.Equal(0, Player.Bonuses[BonusType.StepPlus1]);
        Tutorial.Instance.InTown = Tutorial.Type.None;
        Pass(1);
        Assert.Equal(1, Player.Bonuses[BonusType.StepPlus1]);
    }

    [Fact]
    public void Orders_can_be_taken_back_or_finished_at_once_and_levels_have_an_end()
    {
        Laboratory.QueueSize = 9;
        Laboratory.Add(Step, 60);
        Laboratory.Add(Cross, 60);
        Laboratory.Cancel(Step);
        Laboratory.FinishAll();
        // The queue is already empty here, and finishing the first order must then do nothing.
        Laboratory.FinishFirst();
        Assert.Equal((0, 1), (Player.Bonuses[BonusType.StepPlus1], Player.Bonuses[BonusType.BombCross]));
        Pass(1);

        // Both levels are out of range; after the restart they read 3 and 0, while the queue size
        // of 9 is kept.
        Player.PassiveBonuses[PassiveBonusType.Mining] = 5;
        Player.PassiveBonuses[PassiveBonusType.TimePlus] = -1;
        Pass(1);
        Start();
        Assert.Equal((3, 0, 9), (Player.PassiveBonuses[PassiveBonusType.Mining], Player.PassiveBonuses[PassiveBonusType.TimePlus],
            Laboratory.QueueSize));
    }

    /// <summary>
    /// Puts one order of several units into the stored profile and starts the game from it.
    /// </summary>
    void Order(int count, int craftTime)
    {
        var order = new Table { ["bonustype"] = Step, ["count"] = count, ["crafttime"] = craftTime };
        StartWith(new Table { ["bonuses-craftings-0"] = new List<object?> { order } });
    }
}
