using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Quests;

namespace SparkVale.Game.Hud;

public sealed class HudFeature : IFeature
{
    public void Install(Main game)
    {
        var quests = Context.Current.Get<GameQuestsManager>();
        var hud = Context.Current.Add(new UguiHud(game.Scene, game.Town, Play));
        Context.Current.Add<Ui.ITownHud>(hud);
        game.Synchronizer.TownShown += _ => hud.Activate();
        game.Synchronizer.TownLeft += hud.Hide;

        void Play()
        {
            if (State.Player.EnergyState.IsEnergyOver()) LifesUI.Open(bought: Play);
            else quests.StartFirstPossibleMatch3Level();
        }
    }
}
