using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Server;

/// <summary>The game's server. Every question is answered exactly once, at the latest after some seconds.</summary>
public interface IGameServer
{
    /// <summary>The profile of a player whose town is visited.</summary>
    void GetGameState(string gameId, Action<VisitedProfile> done, Action<ServerFault> failed);

    /// <summary>Keeps a copy of the player's profile. Only the newest of several is sent.</summary>
    void SaveGameState(Table profile);

    /// <summary>Looks whether the player takes part in a trial, and fetches what it tries out.</summary>
    void CheckUserIsTester(Action done);

    /// <summary>Puts gifts that wait on the server into the player's letter box. Nobody waits for them.</summary>
    void FetchGifts(GameMails mails);
}

/// <summary>The numbers are those of the message that the player sees.</summary>
public enum ServerFault { Unknown, Connection, Server, AnotherDevice, UpdateRequired }

/// <param name="Time">The server's time, in seconds since 1970.</param>
public sealed record VisitedProfile(Table Profile, double Time, bool IsBot);

/// <summary>The game is played without a server: no request is made.</summary>
public sealed class NoServer : IGameServer
{
    public void GetGameState(string gameId, Action<VisitedProfile> done, Action<ServerFault> failed) => failed(ServerFault.Connection);
    public void SaveGameState(Table profile) { }
    public void CheckUserIsTester(Action done) => done();
    public void FetchGifts(GameMails mails) { }
}
