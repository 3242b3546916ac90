using System.Net;
using System.Net.Sockets;
using SparkVale.Engine;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.StandIn;

namespace SparkVale.Bench;

sealed class SlowServer : Measurement
{
    public override string Name => "slow-server";
    public override string About => "the longest frame while a real server answers after 4 s, and the wait for the town with a dead one";

    public override int Run(string[] arguments)
    {
        using var folder = new TempFolder();
        using var server = new ServerProcess(folder.Path);
        using (var game = new SocketGame(server.Settings, seed: 1))
        {
            game.Start(Profiles.AtLevel(30));
            game.LogIn();
            game.WaitUntil(() => Friends.Get()?.Count > 1);
            game.Settle();
            server.Order($"fault?method={Faults.All}&fault={Fault.Slow}&times=1000");
            var io = ServerIO.Instance;
            Console.WriteLine("The longest frame, without drawing, from a request to its answer:");
            Frames(game, "no request", () => { });
            for (int round = 0; round < 2; round++)
            {
                Frames(game, "upload", () => State.Player.Save(force: true));
                server.Order("gift?type=hammer&count=1");
                Frames(game, "gift", io.ServerBonusResourcesController.CheckAddBonusResources);
                Frames(game, "ranking", () => io.ServerPrestigeController.GetPrestigeboard(_ => { }));
                Frames(game, "another's profile", () => io.ServerGameStateController.GetGameState(Neighbours.Bot.GameId, _ => { }, _ => { }));
            }
        }

        using var deaf = new TcpListener(IPAddress.Loopback, 0);
        deaf.Start();
        var dead = new GameSettings { Server = $"http://{deaf.LocalEndpoint}/", Key = "any" };
        Console.WriteLine("Seconds of the game's clock until the town can be played:");
        Start("no server", new());
        Start("a server that answers after 4 s", server.Settings);
        Start("a server that never answers", dead);
        deaf.Stop();
        Start("a closed port", dead);
        return 0;
    }

    /// <summary>The request is made inside a frame, as in the game.</summary>
    static void Frames(SocketGame game, string what, Action request)
    {
        game.Longest = default;
        Tween.Delay(0, request).Start();
        game.Pass(4);
        game.Settle();
        Console.WriteLine($"  {what,-32} {game.Longest.Own:0.00} ms of the thread's work, {game.Longest.Clock:0.00} ms by the clock");
    }

    static void Start(string what, GameSettings settings)
    {
        using var game = new SocketGame(settings, seed: 3);
        game.Start(Profiles.AtLevel(30));
        Console.WriteLine($"  {what,-32} {game.Scene.Clock.Now:0.00}");
    }
}
