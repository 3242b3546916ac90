using SparkVale.Foundation;
using SparkVale.Quests;

namespace SparkVale.Game.Hud;

public sealed class HudFeature : IFeature
{
    public void Install(Main game)
    {
        var quests = Context.Current.Get<GameQuestsManager>();
        var hud = Context.Current.Add(new UguiHud(game.Scene, game.Town, play: quests.StartFirstPossibleMatch3Level));
        game.Synchronizer.TownShown += _ => hud.Activate();
        game.Synchronizer.TownLeft += hud.Hide;
    }
}
