using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Board;

/// <summary>Before the last life is played for: the starting booster that helps most in this level.</summary>
public sealed class Match3UseIntroBonusOnReplayWindow : LevelWindow
{
    static readonly string[] motivations = ["m3_motivation_first", "m3_motivation_second", "m3_motivation_third"];

    Node use = null!, buy = null!;
    Sprite icon = null!;

    MatchGame.Match3StartingBonusType Advised => Game.IntroductoryBonusesController.MostEffectiveBonus;
    Match3PurchaseableBonusItem Item => Match3PurchaseableBonusItem.Single(Advised);

    public override WindowAnimationController Build(string name)
    {
        var window = Frames.Window(name, new(395, 128, 885, 592), new(() => Terms.Text(Item.Term + "_name")));
        window.CloseKey!.NotFsmAction = Leaving(() => Dialogs.Restart());
        var page = window.Page;
        page.Put("ui/glow", 640, 268, 1.1f);
        icon = page.Put("booster_first", 640, 268, 2);
        page.Ink(new(() => Terms.Text(motivations[(int)Advised])), 640, 388, 22, 410, lines: 2);
        use = page.Key(640, 502, 260, "ui_take", Take).Node;
        buy = page.TaggedKey(640, 502, 260, "ui_take", () => Item.Price, () => Item.Buy(Game, Take)).Node;
        window.AddTopPanel().CoinSign();
        return window;
    }

    public override void Show()
    {
        icon.Picture = Item.Picture;
        use.IsActive = Game.IntroductoryBonusesController.IsBonusLeft(Advised);
        buy.IsActive = !use.IsActive;
        base.Show();
    }

    void Take()
    {
        Fsm.Hide();
        Dialogs.Restart(withBonus: true);
    }
}
