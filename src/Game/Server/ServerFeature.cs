using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Social;

namespace SparkVale.Game.Server;

/// <summary>Keeps the server's copy of the profile fresh, and fetches the gifts that wait there.</summary>
public sealed class ServerFeature : IFeature
{
    /// <summary>Seconds after which a won level, a purchase or a build has been sent at the latest.</summary>
    const float MirrorPause = 10;

    bool hasBegun;

    public void Install(Main game)
    {
        var server = ServerIO.Instance;
        if (!server.IsConfigured) return;
        game.Scene.Routines.Start(server, Mirror());
        JsonHelper.ToJson([new GameMails.Mail(default, "", 0)]); // the first mail that is written takes longer than a frame has to spare
    }

    public void ProfileReady(GameState shown)
    {
        if (shown.IsAlien) return;
        if (!hasBegun && ServerIO.Instance.IsConfigured) BaseGameConfig.ForgetKept();
        ServerIO.Instance.ServerBonusResourcesController.CheckAddBonusResources();
        if (!hasBegun) Analytics.SendUserResources(CityEventCategory.InitGameState, shown.PremiumCurrency, shown.GameCurrency);
        hasBegun = true;
    }

    /// <summary>A game that stays open hears of new gifts too.</summary>
    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        if (arrival != Arrival.Synchronized) ServerIO.Instance.ServerBonusResourcesController.CheckAddBonusResources();
        yield break;
    }

    /// <summary>A profile that has not changed sends nothing.</summary>
    static IEnumerable<Wait> Mirror()
    {
        while (true)
        {
            yield return Wait.RealSeconds(MirrorPause);
            if (!State.Current.IsAlien) State.Player.Save();
        }
    }
}
