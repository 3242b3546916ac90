/*
 * Measures what a slow or absent server costs the player. The first part logs a SocketGame in to a
 * ServerProcess, orders slow replies, and takes the longest frame of each kind of request through
 * Longest. The second part starts a new game for each kind of server and prints how long the start
 * took. Both parts use the same server process, so the slow replies ordered in the first are still
 * in force in the second.
 */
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
            // Ordered only after the login has settled, so that logging in and fetching friends
            // run at full speed.
            foreach (string method in (string[])["save", "load", "activate_bonus_resource", "prestigeboards", "check_ab_testing"])
                server.Order($"fault?method={method}&fault={Fault.Slow}&times=1000");
            var io = ServerIO.Instance;
            (string What, Action Request)[] cases =
            [
                ("no request", () => { }),
                ("no request, the profile is written", () => State.Player.GameCurrency++),
                ("upload, with that writing", () => State.Player.Save(force: true)),
                ("gift, with that writing", io.ServerBonusResourcesController.CheckAddBonusResources),
                ("ranking", () => io.ServerPrestigeController.GetPrestigeboard(_ => { })),
                ("another's profile", () => io.ServerGameStateController.GetGameState(Neighbours.Bot.GameId, _ => { }, _ => { })),
            ];
            Console.WriteLine("The longest frame, without drawing, from a request to its answer: in the first round, and at best in the others.");
            foreach (var (what, request) in cases)
            {
                // ToArray plays the four rounds here, once; without it each use below would play
                // them again. The first round also pays for code that is compiled on first use.
                // The best of the others is taken separately for each figure, so the two may come
                // from different rounds.
                var rounds = Enumerable.Range(0, 4).Select(_ =>
                {
                    // Each round needs a new gift waiting at the server, ordered before the
                    // measuring begins. The case is known by the start of its name, so keep the
                    // two in step.
                    if (what.StartsWith("gift", StringComparison.Ordinal)) server.Order("gift?type=hammer&count=1");
                    return Longest(game, request);
                }).ToArray();
                Console.WriteLine($"  {what,-36} the thread's work {rounds[0].Own:0.00}, {rounds[1..].Min(round => round.Own):0.00} ms; "
                    + $"by the clock {rounds[0].Clock:0.00}, {rounds[1..].Min(round => round.Clock):0.00} ms");
            }
        }

        // Port 0 lets the system pick a free one. Nothing accepts here: the system completes the
        // connection, but no reply ever comes. After Stop the same address refuses connections, so
        // the same settings serve for both cases.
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
    static (double Clock, double Own) Longest(SocketGame game, Action request)
    {
        (game.Longest, game.IsPaced) = (default, true);
        Tween.Delay(0, request).Start();
        // Longer than the 4 s of the slow reply, so that the frame which handles the answer is
        // measured too.
        game.Pass(4.3);
        game.IsPaced = false;
        // Read before Settle, whose frames would count as well.
        var longest = game.Longest;
        game.Settle();
        return longest;
    }

    /// <summary>
    /// The time is that of the game's own clock when Start returns, not of the wall. Each call has
    /// a new game with the same seed and profile, so only the settings differ.
    /// </summary>
    static void Start(string what, GameSettings settings)
    {
        using var game = new SocketGame(settings, seed: 3);
        game.Start(Profiles.AtLevel(30));
        Console.WriteLine($"  {what,-36} {game.Scene.Clock.Now:0.00}");
    }
}
