using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shell;

namespace SparkVale.Game;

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
            yield return Wait.Until(IsCalm);
            yield return Wait.Run(Turn(feature), rescue: static () => { }); // an error costs no other feature its turn
        }

        IEnumerable<Wait> Turn(IFeature feature)
        {
            yield return Wait.Run(feature.Greet(arrival));
        }
    }

    static bool IsCalm() => TouchLocker.IsOpen && DialogsManager.GetActiveWindow() == null;
}
