using SparkVale.Game.Player;
using SparkVale.StandIn;

namespace SparkVale.Harness;

/// <summary>Runs errands against a server that fails, and holds the game to ending in the player's own town with nothing held.</summary>
public sealed class FaultTable : IDisposable
{
    /// <summary>By these the player's own profile is known again.</summary>
    const int OwnDust = 4321;

    public LocalServer Server { get; } = new();
    public PlayedGame Game { get; }

    public FaultTable(ulong seed = 1)
    {
        Game = Server.Serve(new PlayedGame { Seed = seed });
        Game.Start(Profiles.AtLevel(10));
        State.Player.GameCurrency = OwnDust;
    }

    public void Run(Errands.Errand errand, Fault fault)
    {
        Server.Faults.Set(errand.Method, fault);
        Run(errand, $"{fault}");
    }

    /// <param name="trouble">Names what the server has been told to do.</param>
    public void Run(Errands.Errand errand, string trouble)
    {
        try
        {
            Game.Enter();
            int before = Server.Count(errand.Method);
            errand.Begin(Game, Server);
            Errands.Finish(Game, Server);
            if (Server.Count(errand.Method) == before) throw new InvalidOperationException("The method was not called");
            if (State.Player.GameCurrency != OwnDust) throw new InvalidOperationException("The player's profile was replaced");
            if (Game.Errors.Warnings.Find(line => line.Contains(LocalServer.Key) || line.Contains("127.0.0.1")) is { } leak)
                throw new InvalidOperationException($"The log tells a secret: {leak}");
        }
        catch (Exception error) { throw new InvalidOperationException($"{errand.Method}, {trouble}: {error.Message}", error); }
    }

    public void Dispose() => Game.Dispose();
}
