using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Shops;
using SparkVale.MatchGame;
using GameConfig = SparkVale.Game.Player.GameConfig;

namespace SparkVale.Game.Board;

/// <summary>Out of moves: what is missing, what coins would buy, and what giving up costs.</summary>
public sealed class Match3GameLostWindow : LevelWindow, IFrame
{
    /// <summary>What the next moves cost, each, and the boosters that come with them. The last line holds from then on.</summary>
    static readonly (int StepCost, bool First, bool Second)[] offers =
    [
        (GameConfig.m_oneStepCostFirstPurchase, false, false),
        (GameConfig.m_oneStepCostSecondPurchase, true, false),
        (GameConfig.m_oneStepCostThirdAndFurtherPurchase, false, true),
    ];

    static readonly SKColor missing = new(0xA3, 0x20, 0x3A);

    const float TitleY = 134, GoalsY = 214, OfferY = 321, BuyY = 460, GiveUpY = 555, CostY = 619;
    const float OfferApart = 140, NameBelow = 53, NameRoom = 116;

    static readonly SKRect card = SKRect.Create(425, 284, 430, 118);

    readonly Node goals = new("goals"), goods = new("goods"), buy = new("buy");
    Label title = null!, cost = null!;
    Node noWayOn = null!, stuck = null!;
    string loss = "ui_m3_give_up_life";
    bool isWarned, isAnswered;
    (int StepCost, bool First, bool Second) offer = offers[0];

    int Price => offer.StepCost * GameConfig.m_additionStepsAmount;

    protected override void Build()
    {
        Frame(new(375, 60, 905, 672), "ui_m3_out_of_moves");
        Fsm.ClosesOnEscape = false; // closing gives up, and that costs a life
        title = Page.Ink("ui_m3_so_close", Middle, TitleY, 26, Room);
        title.Node.Add(new Uncovered(Kit.Around(Room, 30)));
        Page.Add(goals);
        Page.Fill("ui/card", card);
        Page.Add(goods);
        noWayOn = Page.Ink(Reason("ui_m3_no_way_on", "ui_event_over"), Middle, card.MidY, 23, card.Width - 40, color: missing, lines: 3).Node;
        Page.Add(buy).TaggedKey(Middle, BuyY, 290, "ui_m3_play_on", () => Price, BuySteps);
        stuck = Page.Ink(Reason("ui_m3_fresh_board", "ui_m3_too_late"), Middle, BuyY, 22, Room, color: Kit.Heading, lines: 2).Node;
        Page.Key(Middle, GiveUpY, 220, new(() => Terms.Text(isWarned ? "ui_m3_give_up_sure" : "ui_m3_give_up")), GiveUp, Tone.Rose, isSmall: true);
        cost = Page.Ink(new(() => Terms.Text(loss)), Middle, CostY, 20, Room, lines: 2);
        Fsm.AddCoins();
    }

    /// <summary>Once for each defeat: who comes back from the shop, and has thought of giving up before, finds the same.</summary>
    public void ChooseOffer() => offer = offers[Math.Min(Dialogs.AdditionalStepsBoughtTimes, offers.Length - 1)];

    protected override void OnOpening()
    {
        GoalDish.Fill(goals, Dialogs.Level, GoalsY, missing, isDivided: true);
        title.Say(Game.CanBuyTurns && Game.TargetController.Targets.All(IsNearlyReached) ? "ui_m3_so_close" : "ui_m3_far_off");
        isWarned = isAnswered = false;
        cost.Ink = new(Kit.Heading);
        FillGoods();
        OnFrame(0);
    }

    protected override void OnClosing() => isAnswered = true;

    /// <summary>A life may come back while the window is open, or an event end: then giving up costs something else, and moves are of no use.</summary>
    public void OnFrame(float seconds)
    {
        if (isAnswered) return;
        goods.IsActive = buy.IsActive = Game.CanBuyTurns;
        noWayOn.IsActive = stuck.IsActive = !Game.CanBuyTurns;
        loss = ChainWarning ?? (!Game.AtStake.HasFlag(LevelLoss.Life) ? "ui_m3_give_up_free"
            : Game.Player.GetGameLife() == 0 ? "ui_m3_give_up_last" : "ui_m3_give_up_life");
    }

    Words Reason(string isStuck, string isTooLate) => new(() => Terms.Text(Game.IsTooLate ? isTooLate : isStuck));

    /// <summary>Each thing that the coins buy, with its name and a plus between two.</summary>
    void FillGoods()
    {
        goods.Clear();
        int count = offer.Second ? 3 : offer.First ? 2 : 1;
        string onlyMoves = Game.BonusController.BombBonus is { IsOffered: true, Count: > 0 } ? "ui_m3_offer_hammers" : "ui_m3_offer_only_moves";
        Add(0, count == 1 ? onlyMoves : "ui_m3_offer_moves")
            .Put("ui/slot", 0, 0, 0.76f).Node.Edged($"+{GameConfig.m_additionStepsAmount}", 0, 0, 44, 70, Kit.Plum);
        if (count > 1) Add(1, "ui_m3_offer_ring").Put("fire-ring", 0, 0, 0.85f);
        if (count > 2) Add(2, "ui_m3_offer_star").Put("bonus-star", 0, 0, 0.68f);

        Node Add(int place, string name)
        {
            var good = goods.Add(new Node(name, Middle + (place - (count - 1) / 2f) * OfferApart, OfferY));
            good.Ink(name, 0, NameBelow, size: count == 1 ? 19 : 17, room: count == 1 ? card.Width - 40 : NameRoom, lines: 2);
            if (place > 0) good.Ink("+", -OfferApart / 2, 0, 34, 30, color: Kit.Heading).Weight = Weight.Black;
            return good;
        }
    }

    protected override void OnCloseClicked() => GiveUp();

    /// <summary>A few more moves could do it.</summary>
    static bool IsNearlyReached(TargetBase goal) => (goal.Required - goal.CountView) * 4 <= goal.Required;

    /// <summary>An event may end while the player looks for coins: then none are taken.</summary>
    void BuySteps() => PurchaseManager.Buy(Price, () =>
    {
        if (!Game.CanBuyTurns)
        {
            Show();
            return;
        }
        Game.Player.Analytics?.AddBuySteps();
        Dialogs.AdditionalStepsBoughtTimes++;
        Context.Current.Get<ISound>().Play("map_coins_use");
        Hide();
        Game.BuyTurns(GameConfig.m_additionStepsAmount, offer.First, offer.Second);
    }, back: Fsm, hasCome: () => !Game.CanBuyTurns);

    /// <summary>Points at what giving up costs, once in each showing. The key then asks for the second word.</summary>
    /// <returns>False when the player has been warned before.</returns>
    public bool Warn()
    {
        if (isWarned) return false;
        isWarned = true;
        cost.Ink = new(missing);
        Motions.Play("Counter-Change", [cost.Node]);
        Page.Settle(WarningTime);
        return true;
    }

    void GiveUp()
    {
        var loss = Game.AtStake;
        Dialogs.AdditionalStepsBoughtTimes = 0; // who then plays on pays what is shown, and after that as after a first purchase
        if (Game.MatchParams.QuestType is QuestType.Finisher or QuestType.GameEvent && Warn()) return; // a chain is given up on the second word
        Game.DecrementPlayerEnergy();
        Hide();
        if (Game.MatchParams.QuestType != QuestType.PlayLine) Game.OnBackToTownClick();
        else if (loss.HasFlag(LevelLoss.Life)) Dialogs.ShowLostLife();
        else
        {
            Game.SendLevelResult();
            Dialogs.Restart();
        }
    }
}
