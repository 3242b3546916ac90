using SparkVale.Adapters;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Board;

public sealed class BoardFeature : IFeature
{
    /// <summary>As wide and high together as those of a lesson: Skia draws small shapes in another way.</summary>
    static readonly SKRect[] cells = [new(-190, -190, 190, -114), new(-190, -114, -114, 190)];

    public void Install(Main game)
    {
        RegisterWindows();
        game.Synchronizer.Primed.AddRange(
        [
            node => node.Add(new Spotlight(cells)),
            node => node.Add(new Rim(cells)),
            node => node.Add(new Ring(() => 0.5f)),
            node => node.Add(new Line(100)),
        ]);
    }

    /// <summary>A synchronisation ends a visit to the board too. Its results must not be stored again with those of the next.</summary>
    public void ProfileReady(GameState shown) => Context.Current.Find<Match3ResultAdapter>()?.ClearData();

    /// <summary>Also for a level that is played without the rest of the game.</summary>
    public static void RegisterWindows()
    {
        DialogsManager.Register<Match3GameTaskWindow>("M3GameTaskWindow");
        DialogsManager.Register<Match3BuyBonusesWindow>("M3BuyBonusesWindow");
        DialogsManager.Register<Match3CompleteWindow>("M3GameCompleteWindow");
        DialogsManager.Register<M3LocalPushWindow>("M3LocalPushWindow");
        DialogsManager.Register<Match3GameLostWindow>("M3GameLostWindow");
        DialogsManager.Register<LostLiveWindow>("LostLiveWindow");
        DialogsManager.Register<Match3LeaveWarningWindow>("M3LeaveWarningWindow");
        DialogsManager.Register<M3RewardGameWindow>("M3RewardGameWindow");
        DialogsManager.Register<ExitWindow>("ExitWindow");
        DialogsManager.Register<Match3UseIntroBonusOnReplayWindow>("M3UseIntroBonusOnReplayWindow");
    }
}
