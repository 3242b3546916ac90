using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.Game.Ui;
using SparkVale.MatchGame;
using GameConfig = SparkVale.Game.Player.GameConfig;

namespace SparkVale.Game.Board;

/// <summary>Out of moves: what is missing, and some more moves for coins.</summary>
public sealed class Match3GameLostWindow : LevelWindow
{
    /// <summary>What the next moves cost, each, and the boosters that come with them. The last line holds from then on.</summary>
    static readonly (int StepCost, bool First, bool Second)[] offers =
    [
        (GameConfig.m_oneStepCostFirstPurchase, false, false),
        (GameConfig.m_oneStepCostSecondPurchase, true, false),
        (GameConfig.m_oneStepCostThirdAndFurtherPurchase, false, true),
    ];

    static readonly SKColor missing = new(0xA3, 0x20, 0x3A);

    readonly Node goals = new("goals");
    Label title = null!;
    Node buy = null!, warning = null!, ring = null!, star = null!;
    (int StepCost, bool First, bool Second) offer = offers[0];

    int Price => offer.StepCost * GameConfig.m_additionStepsAmount;

    protected override void Build()
    {
        Frame(new(375, 84, 905, 644), "ui_m3_out_of_moves");
        Fsm.ClosesOnEscape = false; // closing gives up, and that costs a life
        title = Page.Ink("ui_m3_so_close", Middle, 168, 28, 430);
        Page.Add(goals);
        warning = Page.Ink("ui_m3_event_warning", Middle, 350, 19, 430, color: Kit.Heading, lines: 2).Node;
        ring = Page.Put("fire-ring", Middle, 352, 0.9f).Node;
        star = Page.Put("bonus-star", 676, 352, 0.9f).Node;
        buy = Page.Add(new Node("buy"));
        buy.TaggedKey(Middle, 440, 330, "ui_m3_more_moves", () => Price, BuySteps);
        Page.Key(Middle, 558, 220, "ui_m3_give_up", GiveUp, Tone.Rose, isSmall: true);
        Fsm.AddTopPanel().CoinSign();
    }

    protected override void OnOpening()
    {
        offer = offers[Math.Min(Dialogs.AdditionalStepsBoughtTimes, offers.Length - 1)];
        GoalDish.Fill(goals, Dialogs.Level, missing);
        title.Say(!Game.CanBuyTurns ? "ui_m3_no_way_on" : Game.TargetController.Targets.All(IsNearlyReached) ? "ui_m3_so_close" : "ui_m3_far_off");
        warning.IsActive = false;
        buy.IsActive = Game.CanBuyTurns;
        ring.IsActive = buy.IsActive && (offer.First || offer.Second);
        ring.Position = new(offer.Second ? 604 : Middle, 352);
        star.IsActive = buy.IsActive && offer.Second;
    }

    protected override void OnCloseClicked() => GiveUp();

    /// <summary>A few more moves could do it.</summary>
    static bool IsNearlyReached(TargetBase goal) => (goal.Quantity - goal.CountView) * 4 <= goal.Quantity;

    void BuySteps() => PurchaseManager.Buy(Price, () =>
    {
        Game.Player.Analytics?.AddBuySteps();
        Dialogs.AdditionalStepsBoughtTimes++;
        Context.Current.Get<ISound>().Play("map_coins_use");
        Hide();
        Game.BuyTurns(GameConfig.m_additionStepsAmount, offer.First, offer.Second);
    });

    void GiveUp()
    {
        Game.DecrementPlayerEnergy();
        Dialogs.AdditionalStepsBoughtTimes = 0;
        bool isChain = Game.MatchParams.QuestType is QuestType.Finisher or QuestType.GameEvent;
        if (isChain && !warning.IsActive)
        {
            // There is more to lose than a life, so it takes a second word.
            (warning.IsActive, ring.IsActive, star.IsActive) = (true, false, false);
            return;
        }
        Hide();
        if (Game.MatchParams.QuestType != QuestType.PlayLine) Game.OnBackToTownClick();
        else if (Game.Player.IsEnergyInfinity)
        {
            Game.SendLevelResult();
            Dialogs.Restart();
        }
        else Dialogs.ShowLostLife();
    }
}
