/*
 * Offers one booster pack at a time and leaves the purchase to the pack itself. Build hands the
 * page functions that read the current item for its texts and price, so SetBonusType replaces only
 * the item and the picture, which was set by value. Build must run first, since it creates the
 * icon.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shops;
using SparkVale.Game.Ui;
using GameState = SparkVale.MatchGame.GameState;

namespace SparkVale.Game.Board;

/// <summary>Sells a pack of one booster. Before the level has begun, the way back leads to its goals.</summary>
public sealed class Match3BuyBonusesWindow : LevelWindow
{
    /// <summary>
    /// Build reads this at once for the picture, so a pack must exist before SetBonusType picks
    /// another.
    /// </summary>
    Match3PurchaseableBonusItem item = Match3PurchaseableBonusItem.Pack(Match3PurchaseableBonusType.Bomb)!;
    Sprite icon = null!;

    protected override void Build()
    {
        Frame(new(395, 128, 885, 592), new(() => Terms.Text(item.Term + "_name")));
        Page.Put("ui/glow", Middle, 268, 1.1f);
        icon = Page.Put(item.Picture, Middle, 268, 2);
        Page.Ink(new(() => RewardParams.Times(item.CountInPack)), 740, 300, 40, 90).Weight = Weight.Black;
        Page.Ink(new(() => Terms.Text(item.Term + "_description")), Middle, 388, 22, Room, lines: 2);
        Page.TaggedKey(Middle, 502, 260, "ui_buy", () => item.Price, Buy);
        Fsm.AddCoins();
    }

    public void SetBonusType(Match3PurchaseableBonusType type)
    {
        // A type without a pack is logged, and the earlier pack stays on offer.
        if (Match3PurchaseableBonusItem.Pack(type) is not { } pack)
        {
            Log.Error(Match3PurchaseableBonusItem.UnknownBonus);
            return;
        }
        item = pack;
        icon.Picture = item.Picture;
    }

    void Buy() => item.Buy(Game, Fsm, () =>
    {
        Hide();
        // After a purchase the pack decides this, not the game's state as on closing.
        if (item.ShouldReturnToTaskWindow) Dialogs.ReturnToGoals();
    });

    protected override void OnCloseClicked()
    {
        Hide();
        if (Game.State != GameState.Playing) Dialogs.ReturnToGoals();
    }
}
