/*
 * Runs one routine that counts short rounds and, on every sixtieth, asks the server which device
 * holds the profile. StartPing replaces a running loop. Only a failure leaves the loop in Ping,
 * and it is then handed to the caller's callback.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Server;

/// <summary>Asks about every two minutes whether the profile has been taken over by another device. It runs only for whoever starts it.</summary>
public sealed class PingServer(ServerIO server)
{
    const float Round = 2, Rest = 10;
    const int RoundsToPing = 60;

    static readonly Wording wording = new(
        "PingServer: error connecting to server", "PingServer: error server - server return null data", "PingServer: error server - ");

    Routine? running;

    /// <param name="isInTown">Nothing is asked during a level.</param>
    /// <param name="failed">The first failure ends the pinging.</param>
    public void StartPing(Func<bool> isInTown, Action<ServerException>? failed = null)
    {
        // Ends the former loop first, or two would ping side by side.
        StopPing();
        running = server.Scene.Routines.Start(server, Ping(isInTown, failed));
    }

    public void StopPing()
    {
        running?.Stop();
        running = null;
    }

    IEnumerable<Wait> Ping(Func<bool> isInTown, Action<ServerException>? failed)
    {
        ServerException? failure = null;
        // Rounds spent resting count too: if round 60 falls within a level, the next question
        // comes at round 120.
        for (int round = 1; failure == null; round++)
        {
            yield return Wait.Seconds(Round);
            if (!isInTown() || !State.Player.Synchronized || TouchLocker.Locked) yield return Wait.Seconds(Rest);
            else if (!server.IsReachable) failure = wording.NoConnection("");
            else if (round % RoundsToPing == 0)
            {
                bool isAnswered = false;
                server.Ask(new("ping", new() { ["id"] = State.GameID }) { Wording = wording, IsPatient = true },
                    CheckDevice, _ => isAnswered = true, error => failure = error);
                // Either callback ends the wait, so the next round starts only after this question
                // is settled.
                yield return Wait.Until(() => isAnswered || failure != null);
            }
        }
        failed?.Invoke(failure);
    }

    /// <summary>
    /// A missing or empty device id passes; only a different, non-empty one throws.
    /// </summary>
    static Table CheckDevice(Table reply) =>
        reply["deviceid"] is string { Length: > 0 } device && device != State.DeviceID ? throw new ServerAnotherDeviceConnectedException() : reply;
}
