using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Game.Shops;

public sealed class ShopsFeature : IFeature
{
    public void Install(Main game)
    {
        DialogsManager.Register<LifesUI>("HealthInProgressWindow");
        DialogsManager.Register<HealthCompleteWindow>("HealthCompleteWindow");
    }

    /// <summary>A player who comes back without a life learns when the next one comes.</summary>
    public IEnumerable<Wait> Greet(Arrival arrival)
    {
        if (arrival == Arrival.FromLevel && State.Player.EnergyState.IsEnergyOver()) LifesUI.Open();
        yield break;
    }
}
