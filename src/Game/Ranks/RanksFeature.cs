using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Game.Ranks;

/// <summary>Puts the prestige counter into the HUD, and celebrates each new rank when nothing else is going on.</summary>
public sealed class RanksFeature : IFeature
{
    /// <summary>Seconds for the seal to show the new rank, and between two looks whether the screen is quiet.</summary>
    const float SealTime = 1, LookTime = 0.1f;

    Main game = null!;
    PrestigeRanksManager ranks = null!;
    PrestigeCounter counter = null!;
    HudElement sign = null!;
    Routine? celebration;
    bool isInIntro;

    public void Install(Main game)
    {
        this.game = game;
        ranks = Context.Current.Add(new PrestigeRanksManager(game.Town.Owner));
        game.Town.Owner.Grants.Add(kind => ranks.GetBuildingPrizeAmount(kind.Identifier));
        sign = game.Hud.Put(HudPlace.Prestige, node => counter = node.Add(new PrestigeCounter(node)), () => true);
        game.Hud.Node.Add(new Watch(Follow));
        DialogsManager.Register("RankUpWindow", () => new RankUpWindow(ranks, game.Town.Map.Content));
        Payouts.Instance.PrestigeChanged += CheckRank;
        SocialService.Instance.Linked += CheckRank;
    }

    public void ProfileReady(GameState shown)
    {
        ranks.Load();
        ServerIO.Instance.ServerPrestigeController.SetCategories(ranks.Config.GetCategories());
    }

    public void TownLoaded(Town town) => ranks.CheckRank();

    void CheckRank()
    {
        if (game.Town.IsAwake) ranks.CheckRank();
    }

    void Follow()
    {
        if (isInIntro) CheckRank(); // it does nothing until the intro is over, and then it must come once
        isInIntro = !game.Town.Owner.IsTownBroken;
        if (sign.IsInPlace) counter.NewRankReached();
        if (PrestigeRanksManager.IsRankUpDue && celebration is not { IsRunning: true })
            celebration = game.Scene.Routines.Start(game.Town, WaitAndShowRankUp());
    }

    IEnumerable<Wait> WaitAndShowRankUp()
    {
        yield return Wait.Until(() => game.Hud.IsShown);
        yield return Wait.Seconds(SealTime);
        while (!game.Features.IsTownQuiet) yield return Wait.Seconds(LookTime);
        if (!PrestigeRanksManager.IsRankUpDue) yield break; // the prestige has fallen meanwhile
        yield return Wait.Closed(RankUpWindow.ShowWindow());
        if (ranks.IsStepDue) ranks.CheckRank();
    }
}
