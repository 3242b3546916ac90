using SparkVale.Game.Player;

namespace SparkVale.Game.Social;

/// <summary>The account of the platform's game services. On a desktop that is the test account, too.</summary>
public static class SocialServiceOld
{
    public const string SocialKey = "googleplayid";

    public static bool Authenticated => TestAccounts.Instance.User != null;
    public static string UserID => TestAccounts.Instance.User?.Id ?? "";
    public static string UserName => TestAccounts.Instance.User?.Name ?? "";

    public static void Login(Action<bool> onComplete) => TestAccounts.Instance.LogIn(onComplete);

    /// <inheritdoc cref="FacebookService.GetFriends"/>
    public static void GetFriends(Action<Friend[]?> onComplete) => TestAccounts.Instance.GetFriends(SocialKey, onComplete);
}

/// <summary>A service with which nobody can log in. Profiles may still name it, and can be rid of it.</summary>
public static class OKService
{
    public const string SocialKey = "okid";

    public static void GetFriends(Action<Friend[]?> onComplete) => onComplete([]);

    public static void DisconnectOK()
    {
        State.Player.LinkService(SocialKey, null);
        Friends.RemoveServiceFriends(SocialKey);
    }
}
