using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Server;

/// <summary>Answers the profile's questions through the controllers of <see cref="ServerIO"/>.</summary>
public sealed class GameServer : IGameServer
{
    /// <summary>Seconds for which the town waits for the check of trials. That takes several requests, and goes on without it.</summary>
    const float Patience = 4.5f;

    static ServerIO Server => ServerIO.Instance;

    public void GetGameState(string gameId, Action<VisitedProfile> done, Action<ServerFault> failed)
    {
        Server.PingServer.StopPing();
        Server.ServerGameStateController.GetGameState(gameId,
            reply => done(new(reply.gamestate, reply.time, State.IsBotDevice(reply.deviceid), reply.connectedServices)),
            error => failed(error.Fault));
    }

    public void SaveGameState(Table profile, IEnumerable<string>? resourceIds) =>
        Server.ServerGameStateController.SaveGameState(profile, resourceIds);

    public void CheckUserIsTester(Action done)
    {
        Server.PingServer.StopPing();
        bool isChecked = false;
        Server.ServerAbTestingController.CheckUserIsTester(() => isChecked = true);
        Server.Scene.Routines.Start(Server, Await(until: Server.Scene.Clock.Now + Patience));

        IEnumerable<Wait> Await(double until)
        {
            while (!isChecked && Server.Scene.Clock.Now < until) yield return Wait.Frame;
            done();
        }
    }

    public string GetConfig(string name) => Server.ServerGameConfigController.GetConfig(name);
}
