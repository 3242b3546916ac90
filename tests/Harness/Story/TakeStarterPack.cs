using SparkVale.Engine;
using SparkVale.Game.Offers;
using SparkVale.Game.Shops.Store;

namespace SparkVale.Harness;

/// <summary>Takes the starter pack when it is offered. The ledger hears of the click that buys.</summary>
sealed class TakeStarterPack(Ledger ledger) : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (!DialogsManager.IsWindowActive(nameof(StarterPackWindow)) || StarterPackWindow.IsBoughtItemPack()) return false;
        if (bot.TryPress(DialogsManager.Get<StarterPackWindow>().AcceptButton))
        {
            var offer = GameCoinsConfig.Instance.GetModelByID(StarterPackWindow.ID)!;
            ledger.Note(offer.inAppPurchaseSKU, offer.storeRewards);
        }
        else bot.Game.Advance();
        return true;
    }
}
