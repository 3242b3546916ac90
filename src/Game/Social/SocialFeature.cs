using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Tutorials;

namespace SparkVale.Game.Social;

/// <summary>Starts the social service and the platform's achievements, and notices when the player's account has gone on elsewhere.</summary>
public sealed class SocialFeature : IFeature
{
    readonly Achievements achievements = new([Achievements.PlayTwoDays]);

    public void Install(Main game)
    {
        game.Scene.Root.Add(Context.Current.Add(achievements));
        AttributionManager.Start(Context.Current.Get<IAnalytics>());
        Context.Current.Get<State>().Forgotten += Friends.ClearCache;
        game.Synchronizer.TownShown += CheckAccount;
    }

    public void ProfileReady(GameState shown)
    {
        if (!shown.IsAlien) achievements.Initialize();
        SocialService.CurrentSocial.Init();
    }

    /// <summary>The player may have gone on elsewhere while the window was minimised.</summary>
    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        if (arrival == Arrival.Reopened) CheckAccount(arrival);
        yield break;
    }

    /// <summary>Nobody waits for the server's answer.</summary>
    static void CheckAccount(Arrival arrival)
    {
        if (arrival == Arrival.FromLevel || State.Current.IsAlien || Tutorial.IsTutorialActive()) return;
        if (SocialService.CurrentSocial is { IsLoggedIn: true } service) service.CheckLogout(hasMoved =>
        {
            if (hasMoved) service.OpenSelectGameStateWindow();
        });
    }
}
