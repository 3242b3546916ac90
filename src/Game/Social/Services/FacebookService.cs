using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Social;

/// <summary>The service that profiles and the server know under <see cref="SocialKey"/>. Its accounts are the <see cref="TestAccounts"/>.</summary>
public sealed class FacebookService : SocialServiceBase
{
    public const string SocialKey = "facebook";

    const string LoginAction = "facebook-login";

    /// <summary>A log-in or log-out is under way: a second click starts no other.</summary>
    bool isBusy;

    string userName = "";

    public static FacebookService Instance => Context.Current.Get(static () => new FacebookService());

    static TestAccounts Accounts => TestAccounts.Instance;
    static ServerSocialController Server => ServerIO.Instance.ServerSocialController;

    public override bool IsLoggedIn => Accounts.User != null;
    public override bool IsInit => true;
    public override string UserId => Accounts.User?.Id ?? "";

    /// <summary>As the last log-in of this run has brought it: after a restart it is empty, and no profile is renamed after it.</summary>
    public override string UserName => userName;

    public override string SocialType => SocialKey;
    public override bool IsBusy => isBusy;

    /// <summary>Whoever is still logged in finds their friends again.</summary>
    public override void Init()
    {
        if (IsLoggedIn && Friends.Get() == null) Friends.Prepare();
    }

    public void Login(Action<bool> onComplete) => Accounts.LogIn(isLoggedIn =>
    {
        if (isLoggedIn) userName = Accounts.User?.Name ?? "";
        onComplete(isLoggedIn);
    });

    public void Logout() => Accounts.LogOut();

    public override void Connect(Action<bool>? done = null) => Alone(!IsLoggedIn, done, end => Login(isLoggedIn =>
    {
        if (!isLoggedIn)
        {
            end(false);
            return;
        }
        State.Player.LinkService(SocialKey, UserName);
        State.Player.GiveRewardForAction(LoginAction);
        Friends.Prepare();
        CheckProfile(end, TestAccounts.ShowFault);
    }));

    public override void Disconnect(Action<bool>? done = null) => Alone(IsLoggedIn, done, end =>
        Server.TryDisconnectFromSocial(SocialKey, UserId, isUnlinked =>
        {
            if (isUnlinked) Unlink();
            else TestAccounts.ShowFault(new ServerErrorException());
            end(isUnlinked);
        }, error =>
        {
            TestAccounts.ShowFault(error);
            end(false);
        }));

    void Unlink()
    {
        var player = State.Player;
        player.LinkService(SocialKey, null);
        if (player.EnteredName == "") player.EnteredName = UserName;
        if (player.EnteredName != "") player.Name = player.EnteredName;
        player.Save();
        Logout();
    }

    public override void CheckLogout(Action<bool> done) => Server.TryGetGameState(SocialKey, UserId,
        linked => done(linked is { deviceid: { } device, stateid: { } gameId } && device != State.DeviceID && gameId != State.GameID),
        _ => done(false));

    public override void OpenSelectGameStateWindow(Action<bool>? done = null) => CheckProfile(done, onFailure: null);

    /// <param name="onComplete">Gets null when they cannot be had.</param>
    public void GetFriends(Action<Friend[]?> onComplete) => Accounts.GetFriends(SocialKey, onComplete);

    /// <summary>Shares the game's page under a title. Like <see cref="Like"/>, it logs in first where that is needed.</summary>
    public void PostScore(string name) => LoggedIn(() => Accounts.Post("feed", State.AppURL, name));

    public void Like(string likeID) => LoggedIn(() => Accounts.Post("likes", likeID));

    void LoggedIn(Action action)
    {
        if (IsLoggedIn) action();
        else Login(isLoggedIn =>
        {
            if (isLoggedIn) action();
        });
    }

    void CheckProfile(Action<bool>? done, Action<ServerException>? onFailure) => new ProfileCheck(this, SocialService.Instance.TellLinked, error =>
    {
        Logout();
        onFailure?.Invoke(error);
    }).Run(done);

    void Alone(bool isPossible, Action<bool>? done, Action<Action<bool>> operation)
    {
        if (!isPossible || isBusy)
        {
            done?.Invoke(false);
            return;
        }
        isBusy = true;
        operation(result =>
        {
            isBusy = false;
            done?.Invoke(result);
        });
    }
}
