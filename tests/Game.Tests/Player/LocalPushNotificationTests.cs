using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;

namespace SparkVale.Game.Tests.Player;

public sealed class LocalPushNotificationTests : PlayerTest, INotifications
{
    readonly List<(int Id, double Delay, bool IsLoud)> shown = [];

    void INotifications.Show(int id, TimeSpan delay, string title, string message, bool isLoud) => shown.Add((id, delay.TotalSeconds, isLoud));
    void INotifications.CancelAll() => shown.Clear();
    bool INotifications.IsAllowed => true;

    protected override Ports OwnPorts(Ports ports) => ports with { Notifications = this };

    [Fact]
    public void Messages_tell_what_was_asked_for_while_the_game_is_away()
    {
        var scene = Context.Current.Get<Scene>();
        scene.Root.Add(new LocalPushNotificationController { Gifts = () => [3, 15 * 3600] });
        (Player.GamePush.IsLifePushOn, Player.GamePush.IsGiftPushOn) = (true, true);
        Player.EnergyState.ChangeEnergy(3, false);

        scene.Pause(true);
        Assert.Empty(shown); // the profile is not ready yet
        scene.Pause(false);

        Player.Synchronize("", () => { });
        scene.Pause(true);
        scene.Pause(true);
        Assert.Equal([(1, 3000, true), (4, 15 * 3600, false)], shown); // three in the morning; and nothing for what is about to happen
        scene.Pause(false);
        Assert.Empty(shown);
    }
}
