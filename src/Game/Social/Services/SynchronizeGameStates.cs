using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Social;

/// <summary>The choice between the profile on this device and the one to which the player's account is linked.</summary>
public static class SynchronizeGameStates
{
    /// <param name="onLoad">Called behind the clouds, when the account's profile has become the player's.</param>
    public static void OpenSelectStateWindow(string network, ServerModels.GameStateSocial social, Action onKeep, Action onLoad) =>
        TestAccounts.Windows.ChooseProfile(social.level, keepCurrent: () =>
        {
            SetUserName(network);
            State.Player.Save(force: true);
            Achievements.ReportAllAchievements();
            onKeep();
        }, loadSocial: () => State.ReplaceProfile(social.gameState, () =>
        {
            SetUserName(network);
            State.Player.IsSynchronizedWithFb = true;
            Friends.ClearCache();
            onLoad();
        }));

    /// <summary>The player takes the name of their account, if that has one.</summary>
    public static void SetUserName(string network)
    {
        var (player, service) = (State.Player, SocialService.CurrentSocial);
        string name = network == service.SocialType && player.ConnectedServices.Has(network) ? service.UserName : SocialServiceOld.UserName;
        if (name != "") player.Name = name;
        player.Save();
    }
}
