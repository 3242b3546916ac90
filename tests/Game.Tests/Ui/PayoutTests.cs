/*
 * Follows a reward from Payout.Give, which books it in the player's balance at once, through Fly,
 * which sends icons to the counters, to the callback at the end. Meanwhile the HUD holds back what
 * is still in the air, so balance and counter differ until the icons land. The constructor starts
 * a town with 300 coins and 400 dust, and the expected numbers build on these. Other tests cut
 * flights off, choose between two targets for one currency, and try the limits of the balances.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Tests.Ui;

public sealed class PayoutTests : PlayedGame
{
    static readonly Vector2 middle = new(640, 400);

    int answers;

    public PayoutTests()
    {
        Start(Profiles.AtLevel(10));
        (State.Player.PremiumCurrency, State.Player.GameCurrency) = (300, 400);
        // Lets the HUD take over 300 and 400 before a test reads its signs.
        Pass(1);
    }

    /// <summary>What the player reads on the HUD's sign with that icon.</summary>
    string Reads(string icon) => Scene.Get(Layer.Hud).GetInChildren<Sprite>().Single(sprite => sprite.Picture == $"icon/{icon}-40")
        .Node.Parent!.GetInChildren<Label>().First().Text;

    /// <summary>
    /// Looks at the children of "Rewards" afresh on each use and counts those that carry a sprite
    /// themselves.
    /// </summary>
    Node[] Flying => [.. Scene.Get(Layer.Case).Find("Rewards")!.Children.Where(node => node.Get<Sprite>() != null)];

    void Answer() => answers++;

    [Fact]
    public void Each_counter_shows_its_own_balance_and_writes_it_only_when_it_changes()
    {
        State.Player.PremiumCurrency = 1234;
        State.Player.GameCurrency = 56;
        State.Player.QuestStars = 7;
        State.Player.EnergyState.ChangeEnergy(3, false);
        WaitUntil(() => (Reads("coin"), Reads("dust"), Reads("star"), Reads("heart")) == ("1,234", "56", "7", "3"));
        string text = Reads("coin");
        Pass(0.5);
        // Same instead of Equal: an equal text written anew would be another string object, so
        // this shows that the label was left alone.
        Assert.Same(text, Reads("coin"));
    }

    [Fact]
    public void A_reward_is_on_the_disk_with_its_note_before_it_flies_and_in_the_counter_after()
    {
        State.Player.EnergyState.ChangeEnergy(4, false);
        Pass(1);
        // Coins go from 300 to 350 in the state right here, while the sign stays at "300" because
        // nothing has flown yet.
        var payout = Payout.Give(Game.Town.Node, [Award.Coins(50), Award.Of(new(StoreReward.heart, 3))]);
        Pass(1);
        Assert.Equal((350, "300", "4"), (State.Player.PremiumCurrency, Reads("coin"), Reads("heart")));

        payout.Fly(middle, Answer);
        Pass(0.5);
        Assert.Equal(("300", 7, 0), (Reads("coin"), Flying.Length, answers));
        WaitUntil(() => Flying.Length < 4);
        // Of the balance of 350, the shares still in the air are held back: more than 300 as some
        // have landed, less than 350 as some have not.
        Assert.InRange(Payouts.Instance.Shown(Target.Coins, 350), 301, 349); // each brings its share
        WaitUntil(() => answers > 0);
        Pass(1);
        // Four lives and three more read "5", not 7.
        Assert.Equal(("350", "5", 0, 1), (Reads("coin"), Reads("heart"), Flying.Length, answers));

        // This payout never flies. The dust (400 + 9) and the flag set by its callback must both
        // be there after CutOff, and the counter must not hold anything back.
        Payout.Give(Game.Town.Node, [Award.Dust(9)], () => State.Player.SetFlagValue(true, "paid"));
        CutOff();
        Assert.Equal((409, true, "409"), (State.Player.GameCurrency, State.Player.GetFlagValues("paid"), Reads("dust")));
    }

    [Theory]
    [InlineData("closed", 1), InlineData("destroyed", 1), InlineData("stopped", 0)]
    public void A_flight_that_is_cut_off_leaves_the_counter_right(string how, int answered)
    {
        var window = Scene.Get(Layer.Windows).Add(new Node("window"));
        State.Player.QuestStars = 0;
        var payout = Payout.Give(window, [Award.Coins(50), Award.Stars(2)]);
        payout.Fly(middle, Answer);
        Pass(0.7); // some coins have arrived
        Assert.NotEmpty(Flying);
        if (how == "closed") window.IsActive = false;
        else if (how == "destroyed") window.Destroy();
        else payout.Dispose();
        Pass(0.05);
        Assert.Empty(Flying);
        Pass(2);
        // However many icons had landed, the counters end on the full sums, 300 + 50 and 0 + 2.
        Assert.Equal(("350", "2", answered), (Reads("coin"), Reads("star"), answers));
    }

    [Fact]
    public void A_window_s_target_lies_over_the_HUD_s_while_it_is_open_and_in_sight()
    {
        var hud = Payouts.Instance.Find(Target.Coins)!;
        var own = Scene.Get(Layer.Windows).Add(new Node("coins", 900, 600)).Add(new PrizeTarget(Target.Coins));
        hud.Node.IsActive = false;
        hud.Node.IsActive = true; // coming later does not bring the HUD's on top
        Payout.Give(own.Node, [Award.Coins(1)]).Fly(middle);
        // Just before landing, the single coin must be within 40 of the window's target, which
        // shows that it did not head for the HUD.
        Pass(0.62);
        Assert.InRange(Vector2.Distance(Flying.Single().World.Translation, own.Node.Position), 0, 40);

        // Above the upper edge of the screen the window's target is out of sight, so Find falls
        // back on the HUD's although the window is still open.
        own.Node.Position = new(900, -80);
        Assert.Same(hud, Payouts.Instance.Find(Target.Coins));
    }

    [Fact]
    public void Prestige_without_a_counter_ends_well_and_is_told_once_when_it_has_arrived()
    {
        var (before, told) = (State.Player.Prestige, 0);
        Payouts.Instance.PrestigeChanged += () => told++;
        Payout.Give(Game.Town.Node, [Award.Of(new(StoreReward.Presige, 5))]).Fly(middle, Answer);
        Pass(0.3);
        // The sum rises at once, but the event waits until the flight has ended.
        Assert.Equal((before + 5, 0), (State.Player.Prestige, told));
        Pass(1);
        Assert.Equal((1, 1, 0), (told, answers, Flying.Length));

        Game.Town.Map.Load(); // counts the prestige anew, to the same sum
        Payout.Give(Game.Town.Node, []).Fly(middle, Answer);
        Pass(0.1);
        // An empty payout still answers its caller, and a recount to the same sum raises no event.
        Assert.Equal((1, 2), (told, answers));
    }

    [Fact]
    public void No_balance_wraps_or_falls_below_zero()
    {
        var player = State.Player;
        foreach (var stock in Enum.GetValues<Stock>())
        {
            // Storing -5 leaves 0. From there a negative gain adds nothing, and spending is
            // refused both for 1, which is not there, and for -1.
            player[stock] = -5;
            Assert.Equal((0, 0, false, false), (player[stock], player.Earn(stock, -3), player.TrySpend(stock, 1), player.TrySpend(stock, -1)));
            // Earn returns what was really added: after 10, only int.MaxValue - 10 still fits. The
            // tuples are evaluated from left to right, so each call builds on the one before.
            Assert.Equal((10, int.MaxValue - 10), (player.Earn(stock, 10), player.Earn(stock, int.MaxValue)));
            Assert.Equal((true, 0), (player.TrySpend(stock, int.MaxValue), player[stock]));
        }
    }
}
