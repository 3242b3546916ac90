using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Tutorials;

namespace SparkVale.Game.Social;

/// <summary>Compares the profile to which an account is linked with the one on this device.</summary>
/// <param name="onLinked">Called when the account ends up with the profile on this device.</param>
sealed class ProfileCheck(SocialServiceBase service, Action? onLinked, Action<ServerException> onFailure)
{
    readonly string network = service.SocialType, userId = service.UserId;

    static ServerSocialController Server => ServerIO.Instance.ServerSocialController;

    public void Run(Action<bool>? done)
    {
        if (!service.IsLoggedIn) done?.Invoke(false);
        else Server.TryGetGameState(network, userId, linked => Compare(linked, done), error => Fail(error, done));
    }

    void Compare(ServerModels.GameStateSocial? linked, Action<bool>? done)
    {
        bool isThisOne = linked?.deviceid == State.DeviceID && linked.stateid == State.GameID;
        if (linked is { gameState.Count: > 0 } && !isThisOne)
        {
            done?.Invoke(true);
            SynchronizeGameStates.OpenSelectStateWindow(network, linked, onKeep: () => Relink(onLinked), onLoad: () => Relink(then: null));
        }
        else
        {
            // No profile or an empty one, as after a reset, is nothing to choose.
            if (linked == null) Server.TryConnectToSocial(network, userId);
            else if (!isThisOne) Server.ReplaceSocialState(network, userId);
            if (!isThisOne) SynchronizeGameStates.SetUserName(network);
            Tutorial.Trigger(Tutorial.Signal.NameEntered);
            onLinked?.Invoke();
            done?.Invoke(true);
        }
    }

    void Relink(Action? then)
    {
        Tutorial.Trigger(Tutorial.Signal.NameEntered);
        then?.Invoke();
        Server.ReplaceSocialState(network, userId);
    }

    void Fail(ServerException error, Action<bool>? done)
    {
        onFailure(error);
        done?.Invoke(false);
    }
}
