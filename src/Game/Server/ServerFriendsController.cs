using SparkVale.Foundation;

namespace SparkVale.Game.Server;

/// <summary>Finds the profiles of people whom the player knows from a social network.</summary>
public sealed class ServerFriendsController(ServerIO server)
{
    static readonly Wording wording = new(
        "GetFriends: error connecting to server:{0}", "GetFriends: server error - server return null data", "GetFriends: server error - ");

    /// <param name="request">A list of ids for each service.</param>
    /// <param name="done">Gets a table for each service, with "id", "level" and "name" under each id that has a profile.</param>
    public void GetFriends(Table request, Action<Table> done, Action<ServerException> failed) => server.Ask(
        new("get_friends", []) { Form = "data=" + ServerUtils.EscapeURL(ServerUtils.AsciiJson(request)), Wording = wording },
        reply => reply, done, failed);
}
