using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Bench;

/// <summary>A player without a screen.</summary>
static class Players
{
    /// <summary>What a frame does for the player once everything else has had its turn.</summary>
    public static void EndFrame()
    {
        Context.Current.Get<Scene>().Advance(1 / 60f);
        Context.Current.Get<State>().Update();
        Prefs.SaveChanged();
    }
}
