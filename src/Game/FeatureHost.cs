using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Tutorials;

namespace SparkVale.Game;

/// <summary>Tells the features of the game's moments, one after the other.</summary>
public sealed class FeatureHost(Main game, IReadOnlyList<IFeature> features) : Component, IFrame
{
    /// <summary>Seconds for which the player's hand must have rested: nothing opens under a hand that reaches for something.</summary>
    const float HandRests = 0.8f;

    Routine? greetings;

    /// <summary>The town is shown; the window has come back while the greetings were going on.</summary>
    bool isShown, isReopened;

    /// <summary>The last one on which the player was here.</summary>
    DateTime day;

    Vector2 hand;
    float rest;

    /// <summary>A feature greets the player, or waits for its turn to.</summary>
    public bool IsGreeting => greetings is { IsRunning: true };

    /// <summary>Nothing goes on in the town, and the player reaches for nothing: a window or a tutorial may begin by itself.</summary>
    public bool IsTownQuiet => rest >= HandRests && game.Town.AreHandsFree && game.Hud.IsShown && !IsGreeting && !Tutorial.IsTutorialActive()
        && !DialogsManager.IsAnyWindowActive() && !Holds.All.Any(); // scenes, dialogs and transitions all hold something

    protected override void OnCreated()
    {
        Tell(features, feature => feature.Install(game));
        game.Synchronizer.ProfileReady += () => Tell(features, feature => feature.ProfileReady(State.Current));
        game.Town.Loaded += () => Tell(features, feature => feature.TownLoaded(game.Town));
        game.Town.Cleared += () => Tell(features.Reverse(), feature => feature.TownCleared());
        game.Synchronizer.TownLeft += () =>
        {
            greetings?.Stop();
            isShown = false;
        };
        game.Synchronizer.TownShown += arrival =>
        {
            isShown = true;
            Welcome(arrival);
        };
    }

    void Welcome(Arrival arrival)
    {
        greetings?.Stop();
        if (!State.Current.IsAlien) greetings = Scene.Routines.Start(this, Greet(arrival));
    }

    /// <summary>The clock counts the time away only with the next frame: whoever asked the server before that would think it late.</summary>
    protected override void OnPaused(bool isPaused)
    {
        if (!isPaused) day = default;
    }

    /// <summary>A computer that sleeps minimises no window: a new day counts as a return, too.</summary>
    public void OnFrame(float seconds)
    {
        if (Scene.Clock.LocalNow.Date != day) ComeBack();
        FollowHand();
    }

    void FollowHand()
    {
        var pointer = Scene.Input.Pointers is [var first, ..] ? first : null;
        rest = pointer is { IsPressed: true } || pointer != null && pointer.Position != hand ? 0 : rest + Scene.Clock.RealDelta;
        if (pointer != null) hand = pointer.Position;
    }

    void ComeBack()
    {
        day = Scene.Clock.LocalNow.Date;
        if (!isShown) return;
        if (IsGreeting) isReopened = true;
        else Welcome(Arrival.Reopened);
    }

    static void Tell(IEnumerable<IFeature> features, Action<IFeature> moment)
    {
        foreach (var feature in features) Log.Guard(moment, feature);
    }

    IEnumerable<Wait> Greet(Arrival arrival)
    {
        do
        {
            isReopened = false;
            foreach (var feature in features)
            {
                yield return Wait.Until(IsCalm);
                yield return Wait.Run(Turn(feature), rescue: static () => { }); // an error costs no other feature its turn
            }
            arrival = Arrival.Reopened;
        }
        while (isReopened);

        IEnumerable<Wait> Turn(IFeature feature)
        {
            yield return Wait.Run(feature.Greet(arrival));
        }
    }

    static bool IsCalm() => TouchLocker.IsOpen && DialogsManager.GetActiveWindow() == null;
}
