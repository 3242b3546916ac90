/*
 * Checks which reminders the game plans when it is put aside, and which of them it takes back. The
 * test class is its own notification port: OwnPorts hands it to the game, and Show and Cancel keep
 * a list of what is still due. The tests set up the player, pause the scene and compare that list,
 * or the stored book of reminders.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Tests.Player;

public sealed class LocalPushNotificationTests : PlayerTest, INotifications
{
    /// <summary>
    /// Delays are in seconds. Show only adds, so a reminder planned twice without a Cancel between
    /// would stand here twice.
    /// </summary>
    readonly List<(int Id, double Delay, bool IsLoud)> shown = [];

    void INotifications.Show(int id, TimeSpan delay, string title, string message, bool isLoud) => shown.Add((id, delay.TotalSeconds, isLoud));
    void INotifications.Cancel(int id) => shown.RemoveAll(message => message.Id == id);
    void INotifications.ClearShown() { }
    bool INotifications.IsAllowed => true;

    protected override Ports OwnPorts(Ports ports) => ports with { Notifications = this };

    [Fact]
    public void Messages_tell_what_was_asked_for_while_the_game_is_away()
    {
        var scene = Context.Current.Get<Scene>();
        // A gift due in 3 seconds is too near for a reminder; the one in 15 hours falls at 03:00,
        // counted from noon, and is therefore expected to be silent.
        var controller = scene.Root.Add(new LocalPushNotificationController { Gifts = () => [3, 15 * 3600] });
        (Player.GamePush.IsLifePushOn, Player.GamePush.IsGiftPushOn) = (true, true);
        Player.EnergyState.ChangeEnergy(3, false);

        Player.Synchronized = false;
        scene.Pause(true);
        Assert.Empty(shown); // the profile is not ready yet
        scene.Pause(false);

        Player.Synchronize("", () => { });
        scene.Pause(true);
        scene.Pause(true);
        Assert.Equal([(1, 3000, true), (4, 15 * 3600, false)], shown); // three in the morning; and nothing for what is about to happen
        controller.SendLocalPush(0, 5000, "", "");
        scene.Pause(false);
        Assert.Equal([(0, 5000, true)], shown); // it is none of the four that the game takes back

        DeviceSettings.AreRemindersMuted = true;
        scene.Pause(true);
        // The one left is the reminder with id 0 from before, so the muted pause has added
        // nothing.
        Assert.Single(shown);
    }

    [Fact]
    public void Of_several_gardens_the_first_to_be_ripe_calls_the_player()
    {
        Scene.Root.Add(new LocalPushNotificationController());
        Player.GamePush.IsResourcePushOn = true;
        // The ends are absolute times: one garden has been ripe for a minute and is passed over,
        // and of 2 and 8 hours the nearer counts.
        Player.Map = new()
        {
            ["gardens"] = ((double[])[-60, 2 * 3600, 8 * 3600]).Select(object? (left) => new Table { ["craft_end"] = Player.Time.RealTime + left }).ToList(),
        };
        Player.Synchronize("", () => { });
        Scene.Pause(true);
        Assert.Equal(2 * 3600, shown[^1].Delay, tolerance: 1); // each replaces the one before
    }

    [Theory]
    [InlineData(9, 30, 12), InlineData(15, 45, 15), InlineData(23, 10, 21)]
    public void The_first_call_back_is_tomorrow_at_a_decent_hour(int hour, int minute, int calledAt)
    {
        var now = new DateTime(2026, 3, 1, hour, minute, 7);
        // The hour is kept between 12 and 21 and the minutes are dropped: 9:30:07 gives 12:00
        // tomorrow, 95393 seconds away, 15:45 stays at 15, and 23:10 comes down to 21.
        Assert.Equal(new DateTime(2026, 3, 2, calledAt, 0, 0), now.AddSeconds(Notifications.FirstComeBackDelay(now)));
    }

    [Fact]
    public void The_book_forgets_reminders_that_are_over_or_planned_anew()
    {
        var book = new Table();
        // A reminder takes two keys, its name and its name with "-time". Only "over" lies in the
        // past; the last three are an hour ahead, so it is not their time that removes them.
        foreach (var (key, hours) in ((string, int)[])[("over", -1), ("later", 1), ("come-back-7", 1), ("bonus_lab_1", 1),
            ("bonus_lab_passive_0", 1)])
            (book[key], book[key + "-time"]) = (true, Wall.AddHours(hours));
        Prefs.Save("notifications", book, temporary: true);
        _ = Notifications.Instance;
        Scene.Pause(true);
        Assert.Equal(["later", "later-time"], Prefs.Load("notifications", temporary: true).GetData().Keys);
    }
}
