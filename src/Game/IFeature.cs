using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.TownMap;

namespace SparkVale.Game;

/// <summary>
/// How a part of the game joins the rest: one class in its own folder, and one line in <see cref="Features"/>. Features hear of
/// each moment in the order of that list. An error in one is logged, and the others go on.
/// </summary>
public interface IFeature
{
    /// <summary>Once, before the first frame: registers windows, signs and services, and subscribes to events. No town is loaded yet.</summary>
    void Install(Main game) { }

    /// <summary>
    /// The profile on show is ready or was replaced: at the start, for a visit, at the return from one, after a reset or the choice of
    /// another profile. Its town is not loaded yet. Whatever was read from an earlier profile must be read anew.
    /// </summary>
    void ProfileReady(GameState shown) { }

    /// <summary>The map objects stand, still behind clouds or suitcase: after <see cref="ProfileReady"/>, and after each level.</summary>
    void TownLoaded(Town town) { }

    /// <summary>The town was saved and its map objects are gone. Follows each <see cref="TownLoaded"/> once, in reverse order.</summary>
    void TownCleared() { }

    /// <summary>
    /// Its turn to greet the player in their own town: at each arrival, when a minimised window comes back, and as a new day begins.
    /// A turn begins when no window is open and touches are free; the next feature waits until this script has ended. Leaving the town
    /// stops it.
    /// </summary>
    IEnumerable<Wait> Greet(Arrival arrival) => [];
}
