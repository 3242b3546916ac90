using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>What the profile needs of the game's server. Every question is answered exactly once, within some seconds.</summary>
public interface IGameServer
{
    /// <summary>The profile of a player whose town is visited.</summary>
    void GetGameState(string gameId, Action<VisitedProfile> done, Action<ServerFault> failed);

    /// <summary>Keeps a copy of the player's profile. Only the newest of several is sent.</summary>
    /// <param name="resourceIds">The gifts of friends that have been used; null when there are none.</param>
    void SaveGameState(Table profile, IEnumerable<string>? resourceIds = null);

    /// <summary>Looks whether the player takes part in a trial, and fetches what it tries out.</summary>
    void CheckUserIsTester(Action done);

    /// <summary>The server's text of a configuration, or an empty one.</summary>
    string GetConfig(string name);
}

/// <summary>The numbers are those of the message that the player sees.</summary>
public enum ServerFault { Unknown, Connection, Server, AnotherDevice, UpdateRequired }

/// <param name="Time">The server's time, in seconds since 1970.</param>
/// <param name="Services">The accounts to which the profile is linked.</param>
public sealed record VisitedProfile(Table Profile, double Time, bool IsBot, Table? Services = null);
