using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.MatchGame;
using GameConfig = SparkVale.MatchGame.GameConfig;

namespace SparkVale.Game.Board;

public enum Match3PurchaseableBonusType : byte { Bomb, FirstIntroductory, SecondIntroductory, ThirdIntroductory }

/// <summary>So many boosters of a kind, for so many coins.</summary>
public sealed record Match3PurchaseableBonusItem(Match3PurchaseableBonusType Type, int CountInPack, int Price)
{
    public const string UnknownBonus = "Tried to buy an unknown bonus";

    static readonly Match3PurchaseableBonusItem[]
        packs = [new(Match3PurchaseableBonusType.Bomb, 3, 120), new(Match3PurchaseableBonusType.FirstIntroductory, 3, 120),
            new(Match3PurchaseableBonusType.SecondIntroductory, 3, 170), new(Match3PurchaseableBonusType.ThirdIntroductory, 3, 220)],
        singles = [new(Match3PurchaseableBonusType.FirstIntroductory, 1, GameConfig.FirstIntroductoryBonusOnePiecePrice),
            new(Match3PurchaseableBonusType.SecondIntroductory, 1, GameConfig.SecondIntroductoryBonusOnePiecePrice),
            new(Match3PurchaseableBonusType.ThirdIntroductory, 1, GameConfig.ThirdIntroductoryBonusOnePiecePrice)];

    /// <summary>Null for what the shop does not sell.</summary>
    public static Match3PurchaseableBonusItem? Pack(Match3PurchaseableBonusType type) => Array.Find(packs, pack => pack.Type == type);

    /// <summary>For the next try of a level that was lost.</summary>
    public static Match3PurchaseableBonusItem Single(Match3StartingBonusType type) => singles[(int)type];

    public static Match3PurchaseableBonusType StartingBonusToPurchaseableBonus(Match3StartingBonusType type) => type switch
    {
        Match3StartingBonusType.Lightnings => Match3PurchaseableBonusType.FirstIntroductory,
        Match3StartingBonusType.Star => Match3PurchaseableBonusType.SecondIntroductory,
        Match3StartingBonusType.ExplosionAndStar => Match3PurchaseableBonusType.ThirdIntroductory,
        _ => Unknown(),
    };

    /// <summary>Of the boosters beside the board only the hammer is sold.</summary>
    public static Match3PurchaseableBonusType GameBonusToPurchaseableBonus(BonusController.BonusType type) =>
        type == BonusController.BonusType.BombBonus ? Match3PurchaseableBonusType.Bomb : Unknown();

    static Match3PurchaseableBonusType Unknown()
    {
        Log.Error(UnknownBonus);
        return Match3PurchaseableBonusType.Bomb;
    }

    /// <summary>It is bought in the window with the level's goals.</summary>
    public bool ShouldReturnToTaskWindow => Type != Match3PurchaseableBonusType.Bomb;

    /// <summary>What the terms of the booster begin with.</summary>
    public string Term => Type switch
    {
        Match3PurchaseableBonusType.Bomb => "booster_hammer",
        Match3PurchaseableBonusType.FirstIntroductory => "booster_first",
        Match3PurchaseableBonusType.SecondIntroductory => "booster_second",
        _ => "booster_third",
    };

    public string Picture => Type == Match3PurchaseableBonusType.Bomb ? "icon/mallet" : Term;

    /// <summary>
    /// A player with too few coins is led to the shop, and from there to this purchase or back to the window. If the pack from there has
    /// brought the booster itself, nothing is paid.
    /// </summary>
    /// <param name="bought">What the player wanted it for.</param>
    public void Buy(GameController game, WindowAnimationController window, Action bought)
    {
        int before = Owned();
        PurchaseManager.Buy(Price, () =>
        {
            if (!HasCome()) Give();
            bought();
        }, back: window, HasCome);

        int Owned() => Stock is { } stock ? State.Player[stock] : 0;
        bool HasCome() => Owned() > before;

        void Give()
        {
            IncrementInState();
            Context.Current.Get<ISound>().Play("map_coins_use");
            game.Player.Analytics?.AddBuyBonuses($"{Type}");
        }
    }

    public void IncrementInState()
    {
        if (Stock is { } stock) State.Player.Earn(stock, CountInPack);
    }

    Stock? Stock => Type switch
    {
        Match3PurchaseableBonusType.Bomb => Player.Stock.Hammers,
        Match3PurchaseableBonusType.FirstIntroductory => Player.Stock.FirstBooster,
        Match3PurchaseableBonusType.SecondIntroductory => Player.Stock.SecondBooster,
        Match3PurchaseableBonusType.ThirdIntroductory => Player.Stock.ThirdBooster,
        _ => null,
    };
}
