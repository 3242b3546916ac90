/*
 * Checks when the daily present is due, what it pays and when the streak starts over. The first
 * class drives a bare DailyController: each visit saves the preferences, sets the wall clock,
 * starts the game and builds a new controller, so one visit knows of the last through saved state
 * alone. The second class plays the whole game and checks when the calendar opens by itself.
 * CurrentDay counts from 0, and IsTake is true while no present is due.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Daily;
using SparkVale.Game.Player;
using SparkVale.Game.Tests.Player;

namespace SparkVale.Game.Tests.Daily;

public sealed class DailyCalendarTests : PlayerTest
{
    /// <summary>
    /// AddHours moves the local clock face and ignores daylight saving, and the change to UTC comes
    /// last, so 24 is the next local midnight wherever the test runs. Negative hours lie before the
    /// first day.
    /// </summary>
    static DateTime At(double hours) => new DateTime(2026, 6, 1, 0, 0, 0, DateTimeKind.Local).AddHours(hours).ToUniversalTime();

    /// <summary>Starts the game so many hours after a midnight.</summary>
    DailyController Come(double hours)
    {
        Prefs.SaveChanged();
        Wall = At(hours);
        Start();
        var daily = new DailyController(Scene.Clock);
        daily.LoadConfig();
        daily.Init(isTutorial: true);
        return daily;
    }

    /// <summary>
    /// TakeReward returns null when nothing is due, so a refused present fails the test here.
    /// </summary>
    void Take(double hours) => Come(hours).TakeReward(Scene.Root)!.Dispose();

    /// <summary>
    /// Taken at 23, the present is refused at 40, after 17 hours, and offered at 41.02, after
    /// 18.02. Taken at 2, it is refused at 20.5 in spite of 18.5 hours, as midnight has not come.
    /// Taken at 10, a return at 48.5 has skipped the whole second day, so index 0 is offered.
    /// </summary>
    [Theory]
    [InlineData(23, 24 + 16, null)]
    [InlineData(23, 24 + 17.02, 1)]
    [InlineData(2, 20.5, null)]
    [InlineData(2, 24, 1)]
    [InlineData(10, 24 + 14.02, 1)]
    [InlineData(10, 48.5, 0)]
    [InlineData(10, 10 - 72, null)] // the clock is set back
    public void The_next_present_comes_after_18_hours_and_a_midnight_and_a_day_left_out_ends_the_streak(double taken, double back, int? offered)
    {
        Take(taken);
        var daily = Come(back);
        Assert.Equal(offered, daily.IsTake ? null : daily.CurrentDay);
    }

    /// <summary>
    /// Two presents are taken by hour 47, so index 2 is next. A refused visit at 57 marks the third
    /// day, and the streak holds at 82, on the fourth. At 97 the fourth day has gone by empty. In
    /// the last case the visit falls on hour -24 and leaves the third day empty.
    /// </summary>
    [Theory]
    [InlineData(48 + 9, 72 + 10, 2)] // came every day, on the third too early
    [InlineData(48 + 9, 96 + 1, 0)]
    [InlineData(48 - 72, 72 + 10, 0)] // under a clock that was set back
    public void A_day_on_which_the_player_came_too_early_is_not_missed(double refused, double back, int offered)
    {
        Take(22);
        Take(24 + 23);
        Assert.True(Come(refused).IsTake);
        Assert.Equal(offered, Come(back).CurrentDay);
    }

    [Fact]
    public void Half_an_hour_after_midnight_counts_as_a_visit_on_that_day()
    {
        Take(10);
        var daily = Come(23.8);
        Wall = At(24.3);
        // This marks the second day without a new start; otherwise that day would be empty at hour
        // 52 and the streak would be over.
        daily.NoteVisit();
        Assert.Equal(1, Come(48 + 4).CurrentDay);
    }

    [Fact]
    public void A_day_whose_present_was_left_lying_is_not_missed()
    {
        Take(22);
        Assert.False(Come(24 + 21).IsTake); // and the program is closed over the calendar
        Come(48 + 23); // the clock is three hours ahead until somebody notices
        Assert.Equal(1, Come(48 + 20).CurrentDay);
        Assert.Equal(0, Come(96 + 1).CurrentDay);
    }

    [Fact]
    public void After_the_last_day_comes_the_first_and_no_day_is_paid_twice()
    {
        Take(2);
        // The 18 hours end at 20, so midnight decides, and Min gives the last second before it.
        Assert.All((double[])[3, 20.5, 23], now => Assert.Equal(At(24).AddSeconds(-1), Come(now).Min()));
        for (int day = 1; day < 7; day++) Take(day * 24 + 12);
        Assert.Equal((GameState.DEFAULT_GAMECURRENCY + 140, GameState.DEFAULT_COINS + 33), (Player.GameCurrency, Player.PremiumCurrency));

        // Killed when the profile was written, and the calendar was not.
        Come(7 * 24 + 12).TakeReward(Scene.Root);
        // Unlike in Come, no Prefs.SaveChanged runs before this start. The profile holds the 40
        // dust of the eighth present (180 - 140), and that must be enough to refuse a second
        // payment.
        Start();
        var daily = Come(7 * 24 + 13);
        Assert.Equal((true, 1, GameState.DEFAULT_GAMECURRENCY + 180), (daily.IsTake, daily.CurrentDay, Player.GameCurrency));
        Assert.Null(daily.TakeReward(Scene.Root));
    }

    [Fact]
    public void The_calendar_is_written_as_it_is_read_and_a_day_without_presents_as_one_of_no_coins()
    {
        var config = new DailyBonusConfig((Table)Json.Parse("""
            {"data": [{"Rewards": [{"RewardName": 5, "countS": "40", "SpriteID": "dust_icon"}, {"RewardName": 7, "countS": "900"}]}, {}]}
            """)!);
        Assert.Equal("""
            {"data":[{"Rewards":[{"RewardName":5,"countS":"40","SpriteID":"dust_icon"},{"RewardName":7,"countS":"900"}]},
            {"Rewards":[{"RewardName":4,"countS":"0"}]}]}
            """.ReplaceLineEndings(""), string.Concat(config.GetJsonData().Where(letter => !char.IsWhiteSpace(letter))));
    }

    [Fact]
    public void A_clock_that_was_a_year_ahead_does_not_end_the_presents()
    {
        Take(365 * 24);
        // The last present now lies a year ahead. This visit is refused, but the one 24 hours
        // later is not made to wait that year out.
        Assert.True(Come(12).IsTake);
        Assert.False(Come(36).IsTake);
    }

    [Fact]
    public void A_clock_that_is_set_far_back_and_right_again_pays_nothing_and_keeps_the_streak()
    {
        Take(10);
        // This visit must not replace the time of the present, or hour 11 would look like a month
        // later and pay again.
        Assert.True(Come(10 - 30 * 24).IsTake);
        Assert.True(Come(11).IsTake);
        Assert.Equal(1, Come(34).CurrentDay);
    }
}

public sealed class DailyBonusTests : PlayedGame
{
    [Fact]
    public void The_pond_gives_one_present_a_day_and_the_next_one_greets_the_player()
    {
        Start(Profiles.AtLevel(10));
        int dust = State.Player.GameCurrency, coins = State.Player.PremiumCurrency;
        var pond = () => Game.Town.Map.Objects.FindExistingObject("d_heartPond")!;
        ClickObject(pond());
        ClickNamed("daily");
        Press("ui_take");
        WaitUntil(() => IsTownAtRest);
        if (!pond().Select.Selected) ClickObject(pond());
        ClickNamed("daily");
        Assert.False(DialogsManager.IsAnyWindowActive());

        Restart(after: TimeSpan.FromDays(1));
        WaitUntil(() => FindButton("ui_take") != null);
        // Escape leaves the button unpressed, yet the sums below hold both presents, so closing
        // the calendar pays too.
        Type(Key.Escape);
        WaitUntil(() => IsTownAtRest);
        Assert.Equal((dust + 40, coins + 5), (State.Player.GameCurrency, State.Player.PremiumCurrency));
    }

    [Fact]
    public void The_calendar_of_a_new_day_waits_until_the_player_has_let_go_of_a_thing()
    {
        Start(Profiles.AtLevel(10));
        DailyController.Instance.Init(isTutorial: true);
        DailyController.Instance.TakeReward(Scene.Root)!.Dispose();
        ClickObject(Game.Town.Map.Objects.FindExistingObject("d_heartPond")!);
        Wall += TimeSpan.FromDays(1);
        Pass(3);
        Assert.False(DialogsManager.IsAnyWindowActive());
        Game.Town.Map.Objects.CancelMovingAndSelection();
        WaitUntil(() => FindButton("ui_take") != null, patience: 3);
    }

    [Fact]
    public void Who_is_on_the_board_each_evening_misses_no_day_and_who_stays_away_does()
    {
        Start(Profiles.AtLevel(20));
        var daily = DailyController.Instance;
        daily.Init(isTutorial: true);
        daily.TakeReward(Scene.Root)!.Dispose();
        new PlayerBot(this).PlayUntil(() => Screen != null);
        StayAway(days: 1);
        StayAway(days: 1);
        new PlayerBot(this).PlayUntil(() => Screen == null);
        WaitUntil(() => FindButton("ui_take") != null, patience: 60);
        Assert.Equal(1, daily.CurrentDay);

        StayAway(days: 3);
        Press("ui_take"); // what is on show stays as it is
        WaitUntil(() => IsTownAtRest);
        Assert.Equal(2, daily.CurrentDay);
        StayAway(days: 3);
        WaitUntil(() => FindButton("ui_take") != null, patience: 60);
        Assert.Equal(0, daily.CurrentDay);

        void StayAway(int days)
        {
            Scene.Pause(true);
            Skip(TimeSpan.FromDays(days));
            Scene.Pause(false);
            // The game has to run between two absences, so that it sees two separate returns and
            // not one long gap.
            Advance();
        }
    }

    [Theory, InlineData(false), InlineData(true), InlineData(false, true)]
    public void A_game_that_is_never_closed_offers_each_day_s_present_once(bool isInLevel, bool sleeps = false)
    {
        Start(Profiles.AtLevel(20));
        DailyController.Instance.Init(isTutorial: true);
        DailyController.Instance.TakeReward(Scene.Root)!.Dispose();
        for (int day = 0; day < 2; day++)
        {
            if (isInLevel) new PlayerBot(this).PlayUntil(() => Screen != null);
            if (sleeps) Wall += TimeSpan.FromDays(1); // the computer does, with the window open
            else
            {
                Scene.Pause(true);
                Skip(TimeSpan.FromDays(1));
                Scene.Pause(false);
            }
            if (isInLevel) new PlayerBot(this).PlayUntil(() => Screen == null);
            WaitUntil(() => FindButton("ui_take") != null, patience: 60);
            if (day == 0) Press("ui_take");
            else Type(Key.Escape);
            WaitUntil(() => IsTownAtRest);
        }
        // A pause that takes no time brings no new day, so a calendar after it would offer the
        // same present twice.
        Scene.Pause(true);
        Scene.Pause(false);
        Pass(3);
        Assert.False(DialogsManager.IsAnyWindowActive());
    }
}
