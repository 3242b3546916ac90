using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;

namespace SparkVale.Game.Offers;

/// <summary>What the town offers by itself: the starter pack, and its posters.</summary>
public sealed class OffersFeature : IFeature
{
    StarterPackController controller = null!;
    Routine? waiting;

    public void Install(Main game)
    {
        if (GameAdsConfig.Instance.List.Count > 0) DialogsManager.Register<PosterWindow>("PosterWindow");
        controller = new(() => game.Features.IsTownQuiet);
        Context.Current.Add(game.Scene.Root.Add(new Node("_StarterPackController")).Add(controller));
        DialogsManager.Register<StarterPackWindow>("StarterPackWindow");
        Context.Current.Get<State>().Forgotten += controller.Clear;
        game.Synchronizer.TownLeft += () => waiting?.Stop();
    }

    /// <summary>The pack waits for a quiet town beside the later greetings, so it holds none of them up.</summary>
    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        if (arrival == Arrival.Synchronized) waiting = controller.Scene.Routines.Start(controller, controller.StartSynchronizer());
        yield break;
    }
}
