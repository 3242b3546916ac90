namespace SparkVale.Game.Social;

/// <summary>Somebody whom the player knows from a social network.</summary>
public sealed record Friend(string ServiceId, string Id, string GameId, string Name, int Level);

/// <summary>The social network with which the player may be logged in. Every question is answered exactly once.</summary>
public interface ISocial
{
    bool IsLoggedIn { get; }
    string UserName { get; }

    /// <param name="done">Whether it has worked.</param>
    void Login(Action<bool> done);

    void Logout(Action<bool> done);
    void GetFriends(Action<IReadOnlyList<Friend>> done);
}

public sealed class NoSocial : ISocial
{
    public bool IsLoggedIn => false;
    public string UserName => "";
    public void Login(Action<bool> done) => done(false);
    public void Logout(Action<bool> done) => done(false);
    public void GetFriends(Action<IReadOnlyList<Friend>> done) => done([]);
}
