using SparkVale.Engine;
using SparkVale.Game.Ui;
using GameState = SparkVale.MatchGame.GameState;

namespace SparkVale.Game.Board;

/// <summary>Sells a pack of one booster. Before the level has begun, the way back leads to its goals.</summary>
public sealed class Match3BuyBonusesWindow : LevelWindow
{
    Match3PurchaseableBonusItem item = Match3PurchaseableBonusItem.Pack(Match3PurchaseableBonusType.Bomb);
    Sprite icon = null!;

    public override WindowAnimationController Build(string name)
    {
        var window = Frames.Window(name, new(395, 128, 885, 592), new(() => Terms.Text(item.Term + "_name")));
        window.CloseKey!.NotFsmAction = Close;
        var page = window.Page;
        page.Put("ui/glow", 640, 268, 1.1f);
        icon = page.Put(item.Picture, 640, 268, 2);
        page.Ink(new(() => $"×{item.CountInPack}"), 740, 300, 40, 90).Weight = Weight.Black;
        page.Ink(new(() => Terms.Text(item.Term + "_description")), 640, 388, 22, 410, lines: 2);
        page.TaggedKey(640, 502, 260, "ui_buy", () => item.Price, Buy);
        window.AddTopPanel().CoinSign();
        return window;
    }

    public void SetBonusType(Match3PurchaseableBonusType type)
    {
        item = Match3PurchaseableBonusItem.Pack(type);
        icon.Picture = item.Picture;
    }

    void Buy() => item.Buy(Game, Close);

    void Close()
    {
        Fsm.Hide();
        if (Game.State != GameState.Playing) Dialogs.ReturnToGoals();
    }
}
