using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Shops.Store;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Shops;

/// <summary>A window that sells something. It stays closed in a visited town.</summary>
public abstract class ShopWindow : GameWindow
{
    const float WaitingFade = 0.45f;

    /// <summary>Lies over the page while the store has not answered.</summary>
    Node? veil;

    protected sealed override void OnOpening()
    {
        veil?.Destroy();
        if (State.Current.IsAlien) Hide();
        else OnEntered();
    }

    /// <summary>Called before each opening at home.</summary>
    protected abstract void OnEntered();

    /// <summary>Closes the window and goes on at once, while the goods fly to their counters.</summary>
    protected void HandOver(Payout payout, Node from, Action? then)
    {
        Hide();
        payout.Fly(from.WorldPosition);
        then?.Invoke();
    }

    /// <summary>
    /// Buys an offer in the store. Until that answers, only the close button takes clicks: a store that never does must not hold the player.
    /// </summary>
    /// <param name="report">Hears of the end, with the reason of a failure or null.</param>
    /// <param name="then">Follows the goods, unless the player has left meanwhile.</param>
    protected void Checkout(Coins offer, Node from, Action<PurchaseFailureReason?> report, Action? then)
    {
        var waiting = veil = Dusk.Over(Page, WaitingFade);
        Fsm.CloseKey?.Node.ToFront();
        IAPManager.Instance.BuySubscription(offer.inAppPurchaseSKU, OnPurchaceDone, OnPurchaceFailed);

        void OnPurchaceDone(Payout payout)
        {
            report(null);
            ABTestingData.Instance.AddBuyPremiumCoin();
            if (waiting.IsAlive && IsOpen) HandOver(payout, from, then);
            else IAPManager.TellOfLateGoods(payout);
            waiting.Destroy();
        }

        void OnPurchaceFailed(PurchaseFailureReason reason)
        {
            report(reason);
            waiting.Destroy();
            if (reason is PurchaseFailureReason.UserCancelled or PurchaseFailureReason.Unknown) return; // the latter has a message box
            AlertMessage.Show(Terms.Text(reason == PurchaseFailureReason.ExistingPurchasePending ? "ui_store_busy" : "ui_store_failed"));
        }
    }

    /// <summary>The end of a purchase's event, which says how it went.</summary>
    protected static Table Outcome(PurchaseFailureReason? failure) =>
        failure == null ? new() { ["Status"] = "Success" } : new() { ["Status"] = "Fail", ["Reason"] = $"{failure}" };
}
