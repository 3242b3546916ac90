/*
 * Looks up the profile behind a social account, and links, moves or unlinks such an account for
 * the current player. Every request goes through ServerIO.Ask, which answers in a later frame, or
 * fails at once when no server is set. No link is remembered here between calls.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;
using static SparkVale.Game.Server.ServerModels;

namespace SparkVale.Game.Server;

/// <summary>Links accounts of a social network to profiles.</summary>
public sealed class ServerSocialController(ServerIO server)
{
    static readonly Wording wording = Wording.Of("ServerSocialController");

    /// <param name="done">Gets null when the account is linked to no profile.</param>
    public void TryGetGameState(string socialNetwork, string socialId, Action<GameStateSocial?> done, Action<ServerException> failed) =>
        server.Ask(Request("loadgamestatesbytype", socialNetwork, socialId, gameId: null) with { IsPatient = true },
            GameStateSocial.Read, done, failed);

    /// <summary>Moves the account from whichever profile it has to the player's.</summary>
    public void ReplaceSocialState(string socialNetwork, string socialId, Action<bool>? done = null) =>
        server.Ask(Request("replacesocialid", socialNetwork, socialId, State.GameID), _ => true, done, _ => done?.Invoke(false));

    /// <summary>
    /// A refusal by the server and a failed request both arrive as false, so the caller cannot tell
    /// them apart.
    /// </summary>
    public void TryConnectToSocial(string socialNetwork, string socialId, Action<bool>? done = null) =>
        ChangeLink("social_connect", socialNetwork, socialId, done, _ => done?.Invoke(false));

    /// <summary>
    /// Here a refusal reaches done as false, while a request that fails goes to failed instead.
    /// </summary>
    public void TryDisconnectFromSocial(string socialNetwork, string socialId, Action<bool> done, Action<ServerException> failed) =>
        ChangeLink("social_disconnect", socialNetwork, socialId, done, failed);

    /// <summary>
    /// Only a missing, null or false "successful" counts as refusal; a reply with 0 there still
    /// gives true.
    /// </summary>
    void ChangeLink(string method, string socialNetwork, string socialId, Action<bool>? done, Action<ServerException> failed) =>
        server.Ask(Request(method, socialNetwork, socialId, State.GameID) with { IsPatient = true },
            reply => reply["successful"] is not (null or false), done, failed);

    /// <summary>
    /// The game id is null only for the lookup, which has yet to learn whose profile it is.
    /// </summary>
    static ServerRequest Request(string method, string socialNetwork, string socialId, string? gameId) =>
        new(method, new Table { ["social_type"] = socialNetwork, ["social_id"] = socialId, ["game_state_id"] = gameId }) { Wording = wording };
}
