using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.Game.Server;

namespace SparkVale.Bench;

/// <summary>A player without a screen.</summary>
static class Players
{
    /// <summary>Puts what a player needs beside the services that are there.</summary>
    public static void Begin()
    {
        Context.Current.Add<IGameServer>(new NoServer());
        Context.Current.Add(new Content(Path.Combine(AppContext.BaseDirectory, "content")));
        var scene = Context.Current.Add(new Scene(() => DateTime.UtcNow));
        Context.Current.Add(new State(scene.Clock));
    }

    /// <summary>What a frame does for the player once everything else has had its turn.</summary>
    public static void EndFrame()
    {
        Context.Current.Get<Scene>().Advance(1 / 60f);
        Context.Current.Get<State>().Update();
        Prefs.SaveChanged();
    }
}
