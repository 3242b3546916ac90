/*
 * Offers one advised starting booster before a level is tried again. Build lays two keys on the
 * same spot, and OnOpening shows just one of them: to take a booster in stock, or to buy it first.
 * Both end in Take, which restarts with the booster, while closing the window restarts without it.
 */
using SparkVale.Engine;
using SparkVale.Game.Shops;

namespace SparkVale.Game.Board;

/// <summary>Before the last life is played for: the starting booster that helps most in this level.</summary>
public sealed class Match3UseIntroBonusOnReplayWindow : LevelWindow
{
    /// <summary>
    /// Indexed by the number of the advised booster, so the order must follow that enum.
    /// </summary>
    static readonly string[] motivations = ["m3_motivation_first", "m3_motivation_second", "m3_motivation_third"];

    Node use = null!, buy = null!;
    Sprite icon = null!;

    MatchGame.Match3StartingBonusType Advised => Game.IntroductoryBonusesController.MostEffectiveBonus;
    Match3PurchaseableBonusItem Item => Match3PurchaseableBonusItem.Single(Advised);

    protected override void Build()
    {
        Frame(new(395, 128, 885, 592), new(() => Terms.Text(Item.Term + "_name")));
        Page.Put("ui/glow", Middle, 268, 1.1f);
        icon = Page.Put("booster_first", Middle, 268, 2);
        Page.Ink(new(() => Terms.Text(motivations[(int)Advised])), Middle, 388, 22, Room, lines: 2);
        use = Page.Key(Middle, 502, 260, "ui_take", Take, costs: true).Node;
        buy = Page.TaggedKey(Middle, 502, 260, "ui_take", () => Item.Price, () => Item.Buy(Game, Fsm, Take)).Node;
        Fsm.AddLivesAndCoins();
    }

    protected override void OnOpening()
    {
        // Build has put in a fixed picture, so each opening sets that of the booster advised now.
        icon.Picture = Item.Picture;
        use.IsActive = Game.IntroductoryBonusesController.IsBonusLeft(Advised);
        buy.IsActive = !use.IsActive;
    }

    protected override void OnCloseClicked()
    {
        Hide();
        Dialogs.Restart();
    }

    void Take()
    {
        Hide();
        Dialogs.Restart(withBonus: true);
    }
}
