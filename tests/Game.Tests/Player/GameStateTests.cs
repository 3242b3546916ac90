/*
 * Checks what the player's profile holds at first, what it keeps over a restart, and how it deals
 * with damaged values, days and clock changes. The usual path is to change Player, let a frame
 * pass so that the change is stored, call Start, and read the newly loaded Player. Tests of the
 * first preparation set Synchronized to false and call Synchronize again. The game's ids are kept
 * apart in State, with a header in the platform preferences as a last resort.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Tests.Player;

public sealed class GameStateTests : PlayerTest
{
    [Fact]
    public void A_new_player_has_what_one_begins_with()
    {
        Assert.Equal((400, 300, 1, 0, 1, 1, (byte)80),
            (Player.GameCurrency, Player.PremiumCurrency, Player.Level, Player.Prestige, Player.PrestigeRank,
            Player.HighestPrestigeRank, Player.LastOpenLocationId));
        Assert.Equal((0, 0, 0, "", 5),
            (Player.QuestStars, Player.BombBonusCount, Player.FirstStartingBonusCount, Player.Name, Player.EnergyState.GetCurrentEnergy()));
        Assert.NotEmpty(Player.Map.Get<List<object?>>("objects")!);
        Assert.Empty(Player.UsedQuests);
    }

    [Fact]
    public void What_is_earned_in_a_frame_is_there_after_the_next_start()
    {
        Player.GameCurrency += 50;
        Player.BombBonusCount = 3;
        Player.LastOpenLocationId = 70;
        Player.UsedQuests = new Table { ["loc00q01"] = 2 };
        string id = State.GameID, device = State.DeviceID;
        // Save is not called; passing time alone has to store the changes.
        Pass(1);

        Start();
        Assert.Equal((450, 3, (byte)70, 2),
            (Player.GameCurrency, Player.BombBonusCount, Player.LastOpenLocationId, Player.UsedQuests.Get<int>("loc00q01")));
        Assert.Equal((id, device), (State.GameID, State.DeviceID));

        // Zero has to be written like any other number, or the 3 stored before would come back.
        Player.BombBonusCount = 0;
        Pass(1);
        Start();
        Assert.Equal(0, Player.BombBonusCount);
    }

    [Fact]
    public void Every_plain_value_of_the_profile_has_a_key_of_its_own()
    {
        // Finds the writable int and bool properties by reflection, so new ones are tested without
        // being listed. A setter with a single parameter rules out indexers.
        var values = typeof(GameState).GetProperties().Where(value => value.GetSetMethod()?.GetParameters() is [_])
            .Where(value => value.Name != nameof(GameState.Synchronized))
            .Where(value => value.PropertyType == typeof(int) || value.PropertyType == typeof(bool)).ToArray();
        foreach (var value in values)
        {
            object?[] wanted = [.. values.Select(each => each.GetValue(Player))];
            // The reference points into the array of expected values, so the assignment below
            // changes the property and its expected value together. If two properties shared a
            // key, the restart would show the other one changed as well.
            ref object? changed = ref wanted[Array.IndexOf(values, value)];
            value.SetValue(Player, changed = changed is int number ? number + 1 : !(bool)changed!);
            Pass(1);
            Start();
            Assert.Equal(values.Zip(wanted), values.Select(each => (each, each.GetValue(Player))));
        }
    }

    [Fact]
    public void Odd_values_cost_only_themselves()
    {
        // Nearly every key has a value of the wrong kind or out of range. Loading must replace
        // each one on its own, so that the sound name and the currency survive.
        StartWith(new Table
        {
            ["gameCurrencySafe"] = "many",
            ["gameCurrency"] = 50,
            ["premiumCurrencySafe"] = 7,
            ["level"] = "ten",
            ["lastOpenLocation"] = 70,
            ["name"] = "Ada",
            ["map"] = "nowhere",
            ["times"] = 5,
            ["bonuses"] = 1.5,
            ["citizenTasks"] = new List<object?>(),
            ["usedGameAchivments"] = true,
            ["element_levels"] = 3,
            ["bonuses-craftings-0"] = new List<object?> { 5, null, new Table { ["count"] = 1 },
                new Table { ["count"] = 2, ["bonustype"] = 30, ["crafttime"] = "?" } },
            ["user_game_message"] = "{\"Items\":[{\"Type\":99}, 7",
            ["energy"] = -3,
            ["life_energy_time"] = double.NaN,
            ["infinity_timer"] = -5,
            ["is_infinity_energy"] = true,
            ["coins4action"] = "x",
            ["resources"] = new Table { ["a"] = "b" },
            ["lastsavetime"] = "yesterday",
        });
        // The unreadable "gameCurrencySafe" gives way to the 50 in "gameCurrency". The premium
        // currency has no such second key, so it falls back to the 300 of a new player.
        Assert.Equal((50, 300, 1, (byte)80, "Ada"),
            (Player.GameCurrency, Player.PremiumCurrency, Player.Level, Player.LastOpenLocationId, Player.Name));
        Assert.NotEmpty(Player.Map);
        Assert.True(Player.IsNewDate("prize"));
        // Of the four entries only one is a usable order; the number, the null and the one without
        // a bonus type are dropped.
        Assert.Single(Player.Bonuses.Craftings[0].Craftings);
        Assert.False(Player.EnergyState.IsEnergyInfinity);
        Assert.True(Player.GiveRewardForAction("facebook-login"));
        Assert.False(Player.GiveRewardForAction("facebook-login"));
        // The damaged list of rewarded actions counts as empty, so the reward is given once: 300 +
        // 20.
        Assert.Equal(320, Player.PremiumCurrency);
        Pass(10);
    }

    [Fact]
    public void A_day_ends_at_the_players_midnight()
    {
        // From 18:00 it is six hours, or 21,600 seconds, to midnight. The two steps below stop at
        // 23:54 and at 00:06, on either side of it.
        Wall = Noon.AddHours(6); // six in the evening
        Start();
        Assert.True(Player.IsNewDate("prize"));
        Player.UpdateEventTime("prize");
        Assert.Equal((false, 21_600), (Player.IsNewDate("prize"), Player.TimeLeftForNextDay("prize")));

        Pass(5.9 * 3600, frame: 60);
        Assert.False(Player.IsNewDate("prize"));
        Pass(0.2 * 3600, frame: 60);
        Assert.Equal((true, true, 0), (Player.IsNewDate("prize"), Player.IsNextDay("prize"), Player.TimeLeftForNextDay("prize")));

        StartAfter(3 * 86_400);
        // After three days the date is new, but it is not the day after the last event, so the two
        // questions have different answers.
        Assert.Equal((true, false), (Player.IsNewDate("prize"), Player.IsNextDay("prize")));
    }

    [Fact]
    public void The_games_time_goes_on_through_sleep_and_ignores_a_clock_set_back()
    {
        double start = Player.Time.RealTime;
        Pass(5);
        Wall = Wall.AddDays(-2);
        Pass(5);
        // The clock went back two days in between, yet just the ten seconds of frames are counted.
        Assert.Equal(start + 10, Player.Time.RealTime, 3);

        // Two days undo the step back, and the eight hours are a real jump forward. Those do
        // count, in addition to the second of the frame.
        Wall = Wall.AddDays(2).AddHours(8); // the computer slept, and no frame passed
        Pass(1);
        Assert.Equal(start + 11 + 8 * 3600, Player.Time.RealTime, 3);
    }

    [Fact]
    public void Lives_come_back_when_the_profile_is_ready_and_count_the_time_before()
    {
        Player.EnergyState.ChangeEnergy(3, false);
        Player.Synchronized = false;
        // The wait for one life is over, but no life is given while the profile is not ready. The
        // time is not lost: the life comes in the first second after Synchronize.
        Pass(GameConfig.LifeRestoreTime + 1, frame: 60);
        Assert.Equal(3, Player.EnergyState.GetCurrentEnergy());
        Player.Synchronize("", () => { });
        Pass(1);
        Assert.Equal(4, Player.EnergyState.GetCurrentEnergy());
    }

    [Fact]
    public void The_profile_is_prepared_once_and_counts_its_saves()
    {
        int answers = 0;
        Player.Synchronized = false;
        Player.Synchronize("Waker", () => answers++);
        Player.Synchronize("Somebody", () => answers++);
        // Both callbacks are answered, but the second call finds the profile ready and does not
        // change the name.
        Assert.Equal((2, "Waker", 0), (answers, Player.Name, Player.Get<int>("savecounter")));

        Pass(1);
        Player.Save();
        Assert.Equal(0, Player.Get<int>("savecounter"));
        // The counter stays at 0 until something has changed; this change makes the next save
        // raise it to 1.
        Player.GameCurrency++;
        Pass(1);
        Player.Save();
        Assert.Equal(1, Player.Get<int>("savecounter"));

        Context.Current.Get<State>().Pause();
        StartAfter(7200);
        Assert.Equal(7200, Player.TimeOutsideTheGame, 3);
    }

    [Fact]
    public void The_header_says_who_the_player_is_when_the_other_stores_are_lost()
    {
        Player.Synchronized = false;
        Player.Synchronize("Ada", () => { });
        Player.LinkService("okid", "ada");
        string id = State.GameID;
        var header = (Table)Json.Parse(Prefs.Platform.Get("GameState", ""))!;
        Assert.Equal((id, State.DeviceID, "1", "1516183760"), (header["id"], header["deviceid"], header["level"], header["time"]));
        Pass(1);

        // With both stores gone, the header alone can still supply the id, the name and the linked
        // service.
        Prefs.Remove("defaults");
        Prefs.Remove("gamestate");
        Start();
        Player.Synchronized = false;
        Player.Synchronize("Somebody", () => { });
        Assert.Equal((id, "Ada", "ada"), (State.GameID, Player.Name, Player.ConnectedServices["okid"]));

        // This name in the header does not count as one. The profile's own name is emptied too, so
        // the name passed to Synchronize is taken.
        header["name"] = "Uninitialized";
        Prefs.Platform.Set("GameState", Json.Write(header));
        Player.Name = "";
        Player.Synchronized = false;
        Player.Synchronize("Somebody", () => { });
        Assert.Equal("Somebody", Player.Name);
    }

    [Fact]
    public void An_action_is_kept_as_a_number()
    {
        Assert.True(Player.GiveRewardForAction("abc"));
        // The number is made from the letters, each step multiplying by 31: (97 * 31 + 98) * 31 +
        // 99 = 96,354. Profiles store it, so another calculation would give old rewards a second
        // time.
        Assert.Equal([96_354], Player.Get<int[]>("coins4action", []));
    }
}
