using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Social;

/// <summary>The choice between the profile on this device and the one to which the player's account is linked.</summary>
public static class SynchronizeGameStates
{
    /// <param name="onLoad">Called behind the clouds, when the account's profile has become the player's.</param>
    public static void OpenSelectStateWindow(string network, ServerModels.GameStateSocial social, Action onKeep, Action onLoad)
    {
        TestAccounts.Windows.ChooseProfile(social.level, keepCurrent: () => IfStillSo(_ =>
        {
            SetUserName(network);
            State.Player.Save(force: true);
            Achievements.ReportAllAchievements();
            onKeep();
        }), loadSocial: () => IfStillSo(newest => State.ReplaceProfile(newest.gameState, () =>
        {
            SetUserName(network);
            State.Player.IsSynchronizedWithFb = true;
            Friends.ClearCache();
            onLoad();
        })));

        // The choice can't be closed, so it may wait for days while the player goes on elsewhere. Then it is put anew.
        void IfStillSo(Action<ServerModels.GameStateSocial> choose)
        {
            var patience = TestAccounts.Windows.AskForPatience();
            ServerIO.Instance.ServerSocialController.TryGetGameState(network, SocialService.CurrentSocial.UserId, found =>
            {
                var newest = found is { gameState.Count: > 0 } ? found : social;
                if ((newest.stateid, newest.level) == (social.stateid, social.level))
                {
                    patience.Dispose();
                    choose(newest);
                }
                else SocialService.CurrentSocial.OpenSelectGameStateWindow(_ => patience.Dispose());
            }, error =>
            {
                // Nothing is decided: a newer town may be there, and the next look at the account asks again.
                patience.Dispose();
                TestAccounts.ShowFault(error);
            });
        }
    }

    /// <summary>The player takes the name of their account, if that has one.</summary>
    public static void SetUserName(string network)
    {
        var (player, service) = (State.Player, SocialService.CurrentSocial);
        string name = network == service.SocialType && player.ConnectedServices.Has(network) ? service.UserName : SocialServiceOld.UserName;
        if (name != "") player.Name = name;
        player.Save();
    }
}
