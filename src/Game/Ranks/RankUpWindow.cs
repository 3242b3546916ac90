/*
 * Shows the player's current rank with its reward, which is paid while the window opens. Build
 * lays out the frame, an empty prizes node and the take key; OnOpening then takes the payout from
 * the manager and fills prizes through ShowRank and ShowReward. TakeReward flies that payout from
 * the spot ShowReward noted, so it relies on an opening having come first, and hides the window
 * afterwards.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.Tutorials;

namespace SparkVale.Game.Ranks;

/// <summary>Celebrates a new rank. Its reward is credited as the window opens, so it is the player's however the window goes.</summary>
public sealed class RankUpWindow(PrestigeRanksManager ranks, TownContent content) : GameWindow
{
    const float SealLine = 232, SealSize = 2.5f, NameLine = 334, RewardLine = 416, HintLine = 488, RewardsApart = 190;

    /// <summary>
    /// Centred on RewardLine: 366 and 466 lie 50 either side of 416, so the two must move together.
    /// </summary>
    static readonly SKRect dish = new(420, 366, 860, 466);

    Node prizes = null!;
    Node? counter;
    UISimpleButton takeKey = null!;
    Payout payout = null!;
    /// <summary>
    /// A rank without currency leaves the former value here; its payout holds no award that could
    /// fly from it.
    /// </summary>
    Vector2 currencyPlace;

    public static RankUpWindow ShowWindow()
    {
        var window = DialogsManager.Get<RankUpWindow>();
        window.Show();
        return window;
    }

    /// <summary>The currency flies to its counter; then the window closes.</summary>
    public void TakeReward()
    {
        // Keeps a second press from flying the same payout again; OnOpening turns the key back on.
        takeKey.AttachedButton.interactable = false;
        payout.Fly(currencyPlace, Hide);
    }

    protected override void Build()
    {
        Frame(width: 540, height: 560, "ui_rank_title");
        var rays = Page.Add(new Node("rays"));
        Page.Add(new MotionLayers().With(rays, "under"));
        prizes = Page.Add(new Node("prizes"));
        takeKey = Page.Key(Middle, KeyLine, width: 240, "ui_take", TakeReward);
    }

    protected override void OnOpening()
    {
        var rank = ranks.CurrentRankDescription;
        payout = ranks.Reward(Fsm.Window);
        takeKey.AttachedButton.interactable = true;
        // Without this the seal and rewards of the former rank would stay beneath the new ones.
        prizes.Clear();
        ShowRank(rank.RankNumber);
        ShowReward(rank);
    }

    protected override void OnClosing()
    {
        counter?.Vanish();
        counter = null; // the next rank may bring nothing to count
    }

    void ShowRank(int number)
    {
        var glow = prizes.Put("ui/glow", Middle, SealLine, size: 1.15f).Node;
        var seal = prizes.Add(new Node("seal", Middle, SealLine));
        seal.Put("ui/seal", 0, 0, SealSize);
        seal.Edged($"{number}", 0, 0, size: 52, room: 64, Kit.Plum);
        var title = prizes.Ink(new(() => Misc.GetPrestigeRankName(number)), Middle, NameLine, size: 30, Room, color: Kit.Heading);
        title.Weight = Weight.Black;
        Motions.Play("Chest.Shine", [glow]);
        Motions.Play("RankUp.Seal", [seal, title.Node]);
    }

    void ShowReward(PrestigeRankDescription rank)
    {
        // Looked up only if the rank grants at least one; null leaves out the icon, the count and
        // the hint.
        var decoration = rank.DecorationCount > 0 ? content.FindObject(rank.DecorationId) : null;
        bool hasCurrency = rank.CurrencyAmount > 0;
        // With both rewards aside is 95: the currency icon stands at Middle - 129 and its amount
        // at Middle - 89, the decoration at Middle + 71 and its count at Middle + 105. A single
        // reward has aside 0 and sits around the middle.
        float aside = hasCurrency && decoration != null ? RewardsApart / 2 : 0;
        if (hasCurrency || decoration != null) prizes.Fill("ui/dish", dish);
        if (hasCurrency)
        {
            currencyPlace = new(Middle - aside - 34, RewardLine);
            prizes.Put($"icon/{rank.CurrencyType.Icon()}", currencyPlace.X, RewardLine);
            Amount(Terms.Number(rank.CurrencyAmount), currencyPlace.X + 40);
            counter = Node.Along(0, 0);
            counter.Counter(rank.CurrencyType == CurrencyType.Premium ? new CoinsCounter() : new GameCurrencyCounter());
            counter.Appear();
        }
        if (decoration == null) return;
        prizes.Add(new Node(decoration.Identifier, Middle + aside - 24, RewardLine)).Add(new MapObjectIcon(decoration, 1, Kit.Around(70, 84)));
        Amount($"{rank.DecorationCount}", Middle + aside + 10);
        bool hasShop = Tutorial.IsTutorialOver(Tutorial.Type.Decoration);
        prizes.Ink(hasShop ? "ui_rank_decoration" : "ui_rank_decoration_later", Middle, HintLine, size: 18, Room);

        void Amount(string text, float x) => prizes.Ink(text, x, RewardLine, size: 32, room: 90, SKTextAlign.Left).Weight = Weight.Black;
    }
}
