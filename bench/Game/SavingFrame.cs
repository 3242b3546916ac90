/*
 * Times a frame in which nothing has changed and then one in which the player has earned
 * something; the difference is what saving a large town costs the main thread.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Bench;

sealed class SavingFrame : Measurement
{
    public override string Name => "save";
    public override string About => "a frame in which a player with 1,000 things in town earns something";

    public override int Run(string[] arguments)
    {
        using var home = new TempFolder();
        using var errors = new ErrorLog();
        FreshContext.Begin(errors, home.Files);
        // The town is stored and settled before the scene begins on the same files.
        Prefs.Save("gamestate", SampleProfile.WithTown(objects: 1_000));
        Prefs.Settle();
        BareScene.Begin(BareScene.Ports(home.Files, errors));

        Time("a quiet frame", Players.EndFrame, times: 2000);
        Time("a frame that saves", () =>
        {
            // A new amount each time gives every frame something to save.
            State.Player.GameCurrency++;
            Players.EndFrame();
        }, times: 2000);
        return 0;
    }
}
