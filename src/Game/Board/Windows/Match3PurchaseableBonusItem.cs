using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

public enum Match3PurchaseableBonusType : byte { Bomb, FirstIntroductory, SecondIntroductory, ThirdIntroductory }

/// <summary>So many boosters of a kind, for so many coins.</summary>
public sealed record Match3PurchaseableBonusItem(Match3PurchaseableBonusType Type, int CountInPack, int Price)
{
    static readonly Match3PurchaseableBonusItem[]
        packs = [new(Match3PurchaseableBonusType.Bomb, 3, 120), new(Match3PurchaseableBonusType.FirstIntroductory, 3, 120),
            new(Match3PurchaseableBonusType.SecondIntroductory, 3, 170), new(Match3PurchaseableBonusType.ThirdIntroductory, 3, 220)],
        singles = [new(Match3PurchaseableBonusType.FirstIntroductory, 1, 50), new(Match3PurchaseableBonusType.SecondIntroductory, 1, 70),
            new(Match3PurchaseableBonusType.ThirdIntroductory, 1, 90)];

    public static Match3PurchaseableBonusItem Pack(Match3PurchaseableBonusType type) => packs[(int)type];

    /// <summary>For the next try of a level that was lost.</summary>
    public static Match3PurchaseableBonusItem Single(Match3StartingBonusType type) => singles[(int)type];

    public static Match3PurchaseableBonusType StartingBonusToPurchaseableBonus(Match3StartingBonusType type) => singles[(int)type].Type;

    /// <summary>What the terms of the booster begin with.</summary>
    public string Term => Type switch
    {
        Match3PurchaseableBonusType.Bomb => "booster_hammer",
        Match3PurchaseableBonusType.FirstIntroductory => "booster_first",
        Match3PurchaseableBonusType.SecondIntroductory => "booster_second",
        _ => "booster_third",
    };

    public string Picture => Type == Match3PurchaseableBonusType.Bomb ? "icon/mallet" : Term;

    /// <summary>A player with too few coins is led to the shop, and from there to this purchase or back to the window.</summary>
    public void Buy(GameController game, WindowAnimationController window, Action bought) => PurchaseManager.Buy(Price, () =>
    {
        IncrementInState();
        game.Player.Analytics?.AddBuyBonuses($"{Type}");
        Context.Current.Get<ISound>().Play("map_coins_use");
        bought();
    }, back: window);

    public void IncrementInState() => State.Player.Earn(Stock, CountInPack);

    Stock Stock => Type switch
    {
        Match3PurchaseableBonusType.Bomb => Stock.Hammers,
        Match3PurchaseableBonusType.FirstIntroductory => Stock.FirstBooster,
        Match3PurchaseableBonusType.SecondIntroductory => Stock.SecondBooster,
        _ => Stock.ThirdBooster,
    };
}
