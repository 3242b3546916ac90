using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Bench;

sealed class SavingFrame : Measurement
{
    public override string Name => "save";
    public override string About => "a frame in which a player with 1,000 things in town earns something";

    public override int Run(string[] arguments)
    {
        string home = Directory.CreateTempSubdirectory("spark-vale-").FullName;
        var files = new Folder(home);
        Context.Current = new Context();
        Context.Current.Add<IFiles>(files);
        Prefs.Save("gamestate", SampleProfile.WithTown(objects: 1_000));
        Players.Begin();

        Time("a quiet frame", Players.EndFrame, times: 2000);
        Time("a frame that saves", () =>
        {
            State.Player.GameCurrency++;
            Players.EndFrame();
        }, times: 2000);
        files.Settle();
        Directory.Delete(home, recursive: true);
        return 0;
    }
}
