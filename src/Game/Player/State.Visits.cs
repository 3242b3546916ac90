/*
 * Swaps the profile on show for another player's, and back. Both ways run inside ShowSync and
 * replace only `current`, so the player's own profile stays held throughout. Visit asks the server
 * and ends the synchronisation by calling done, whether a town arrived or not.
 */
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

// Other players' towns. When one cannot be reached or read, the player hears of it and is back where they were.
public sealed partial class State
{
    public static void SwitchToAlien(string gameId) => Visit(gameId, friend: null);

    public static void SwitchToFriend(Friend friend) => Visit(friend.gameId ?? "", friend);

    /// <summary>Comes home from a visit.</summary>
    public static void SwitchToPlayer()
    {
        if (Current == Player) return;
        Synchronizer.ShowSync(done =>
        {
            Only.current = Player;
            // Until this is set again, Reset returns false and ChangeDeviceID does nothing.
            Player.Synchronized = false;
            done();
        });
    }

    static void Visit(string gameId, Friend? friend)
    {
        if (gameId == Player.GameId) SwitchToPlayer();
        else if (gameId != Current.GameId)
        {
            if (Current == Player) Player.Save();
            Synchronizer.ShowSync(done => Server.GetGameState(gameId, visited =>
            {
                // A constructor that throws does so before the assignment, so the town on show
                // stays as it was.
                try { Only.current = new GameState(Only.clock, gameId, visited, friend); }
                catch (Exception exception)
                {
                    Log.Error(exception);
                    Synchronizer.ShowFault(ServerFault.Unknown);
                }
                done();
            }, fault =>
            {
                Synchronizer.ShowFault(fault);
                done();
            }));
        }
    }
}
