/*
 * Shows the lives windows at a given number of lives, at the full number and with unlimited lives;
 * LifesUI.Open chooses the window from the player's energy, so the energy must be set first.
 */
using SparkVale.Game.Player;
using SparkVale.Game.Shops;

namespace SparkVale.Harness;

sealed class LivesSamples : IWindowSamples
{
    public IEnumerable<WindowSample> Samples =>
    [
        new("HealthInProgressWindow", "none", _ => Open(lives: 0)) { Variants = SomeLives },
        new("HealthCompleteWindow", "full", _ => LifesUI.Open()),
        new("HealthCompleteWindow", "unlimited", _ =>
        {
            State.Player.EnergyState.OnEnergyInfinity(7200);
            LifesUI.Open();
        }),
    ];

    static IEnumerable<string> SomeLives(PlayedGame game)
    {
        // Zero is the sample itself, and the maximum belongs to the other window, so both ends are
        // left out: a maximum of 5 would give 1 to 4.
        for (int lives = 1; lives < GameConfig.MaxLifeCount; lives++)
        {
            Open(lives);
            yield return $"{lives} lives";
        }
    }

    static void Open(int lives)
    {
        State.Player.EnergyState.ChangeEnergy(lives, forceDropTimer: false);
        LifesUI.Open();
    }
}
