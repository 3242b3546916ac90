/*
 * Registers the rating window; the map is read when the factory runs.
 */
using SparkVale.Engine;

namespace SparkVale.Game.Rating;

public sealed class RatingFeature : IFeature
{
    public void Install(Main game) => DialogsManager.Register("RateTheGameWindow", () => new RateTheGameWindow(game.Town.Map));
}
