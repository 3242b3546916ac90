using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Server;

namespace SparkVale.Game.Social;

/// <summary>The kinds of log-in for which the game can be built.</summary>
public enum SocialType { Odnoklassniki, Facebook, NoneSocialType }

/// <summary>Which kind of log-in this game has. Accounts live on the server, so without one there is none.</summary>
public sealed class SocialPlatformSelector
{
    public static SocialPlatformSelector Instance => Context.Current.Get(static () => new SocialPlatformSelector());

    public SocialType socialType { get; set; } = ServerIO.Instance.IsConfigured ? SocialType.Facebook : SocialType.NoneSocialType;
}

/// <summary>The door to the social service of this game.</summary>
public sealed class SocialService
{
    public static SocialService Instance => Context.Current.Get(static () => new SocialService());

    public static SocialServiceBase CurrentSocial =>
        SocialPlatformSelector.Instance.socialType == SocialType.Facebook ? FacebookService.Instance : NoneSocialService.Instance;

    /// <summary>What a button does that links or unlinks the account.</summary>
    public static Words ConnectWords => new(() => Terms.Text(CurrentSocial switch
    {
        { IsBusy: true } => "settings_fb_busy",
        { IsLoggedIn: true } => "settings_fb_disconnect",
        _ => "settings_fb_connect",
    }));

    /// <summary>Whether the player is offered a log-in.</summary>
    public static bool IsOffered => CurrentSocial is not NoneSocialService;

    /// <summary>The player's own profile has been linked to their account, and bears its name.</summary>
    public event Action? Linked;

    /// <summary>The check of <see cref="SocialServiceBase.OpenSelectGameStateWindow"/>, for any service. A failure also ends the link.</summary>
    public static void OpenSelectGameStateWindow(Action<bool>? done = null) =>
        new ProfileCheck(CurrentSocial, onLinked: null, onFailure: _ => CurrentSocial.Disconnect()).Run(done);

    internal void TellLinked() => Log.Guard(Linked);
}
