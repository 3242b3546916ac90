using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shell;

/// <summary>Tells the features of the game's moments, one after the other.</summary>
public sealed class FeatureHost(Main game, IReadOnlyList<IFeature> features) : Component
{
    Routine? greetings;

    /// <summary>A feature greets the player, or waits for its turn to.</summary>
    public bool IsGreeting => greetings is { IsRunning: true };

    protected override void OnCreated()
    {
        Tell(features, feature => feature.Install(game));
        game.Synchronizer.ProfileReady += () => Tell(features, feature => feature.ProfileReady(State.Current));
        game.Town.Loaded += () => Tell(features, feature => feature.TownLoaded(game.Town));
        game.Town.Cleared += () => Tell(features.Reverse(), feature => feature.TownCleared());
        game.Synchronizer.TownLeft += () => greetings?.Stop();
        game.Synchronizer.TownShown += arrival =>
        {
            greetings?.Stop();
            if (!State.Current.IsAlien) greetings = Scene.Routines.Start(this, Greet(arrival));
        };
    }

    static void Tell(IEnumerable<IFeature> features, Action<IFeature> moment)
    {
        foreach (var feature in features) Log.Guard(moment, feature);
    }

    IEnumerable<Wait> Greet(Arrival arrival)
    {
        foreach (var feature in features)
        {
            if (!IsCalm()) yield return Wait.Until(IsCalm);
            // A routine of its own, so that an error in it costs nobody else their turn.
            var turn = Scene.Routines.Start(this, Turn(feature));
            try { if (turn.IsRunning) yield return Wait.For(turn); }
            finally { turn.Stop(); }
        }

        IEnumerable<Wait> Turn(IFeature feature)
        {
            foreach (var wait in feature.Greet(arrival)) yield return wait;
        }
    }

    static bool IsCalm() => TouchLocker.IsOpen && DialogsManager.GetActiveWindow() == null;
}
