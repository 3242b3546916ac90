using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Game.Tests.Online;

/// <summary>The whole game with a server of its own.</summary>
public abstract class OnlineTest : PlayedGame
{
    /// <summary>With the seed of the ready profiles, a new player would draw the same ids again.</summary>
    protected OnlineTest() => Server.Serve(this).Seed = 5;

    protected LocalServer Server { get; } = new();

    protected static ServerIO Io => ServerIO.Instance;
    protected static GameState Me => State.Player;

    /// <summary>In a town where the story asks for nothing.</summary>
    protected void Begin() => Start(Profiles.AtLevel(10));

    /// <summary>Until all replies are there and nothing is held.</summary>
    protected void Settle()
    {
        for (int round = 0; round < 2; round++)
        {
            Pass(0.1);
            WaitUntil(() => !Io.IsWaiting);
            WaitUntilNoHolds();
        }
    }
}
