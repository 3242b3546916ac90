/*
 * Plays the game with a new player and checks how prizes in the town are dropped, collected, paid
 * out, saved and restored. xUnit builds the class anew for each test, so the constructor gives
 * each one its own started game. Tests make prizes through Prizes, let game time pass with Pass or
 * WaitUntil, then read Purse or the saved table under "prizes". Being paid, leaving Prizes.All and
 * ceasing to be alive are separate moments, so the order of waits and assertions matters.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.MapPrizes;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Town;

public sealed class PrizeTests : PlayedGame
{
    public PrizeTests() => Start();

    Prizes Prizes => Game.Town.Prizes;
    /// <summary>
    /// Computed from the camera at each read, so it moves with the view; a test that compares
    /// places later has to keep the value in a local first.
    /// </summary>
    Vector2 Middle => Game.Town.Camera.GetPosition() - Vector2.UnitY;
    MapObject House => Game.Town.Map.Objects.FindExistingObject("b_playerHouse")!;

    /// <summary>
    /// What was gained since the start, where the player owns 300 and 400 of the two currencies:
    /// after Coins(7) alone it reads (7, 0).
    /// </summary>
    static (int Coins, int Dust) Purse => (State.Player.PremiumCurrency - 300, State.Player.GameCurrency - 400);

    static Vector2 PlaceOf(Prize prize) => prize.Node.Find("leaper/face")!.ToWorld(default);

    [Fact]
    public void A_prize_is_picked_up_once_in_mid_leap_and_under_a_scene_s_lock_and_a_drag_on_it_moves_the_land()
    {
        List<Tutorial.Signal> signals = [];
        Tutorial.Instance.Signalled += signals.Add;
        var coins = Prizes.Create(new Coins(7), Middle);
        Pass(0.2);
        var at = PlaceOf(coins);
        Hands.Press(at);
        Pass(0.6); // it has hopped away
        Hands.Release(at);
        // Collecting a second time must add nothing: the purse holds 7 rather than 14, and the
        // signal has come once.
        coins.Collect();
        Assert.Equal((7, 0), Purse);
        WaitUntil(() => !coins.IsAlive);
        Assert.Equal([Tutorial.Signal.CoinRewardCollected], signals);
        Assert.Null(State.Player.Map["prizes"]); // nothing lies there any more

        var dust = Prizes.Create(new Dust(3), Middle);
        Pass(2);
        var (from, view) = (PlaceOf(dust), Middle);
        Hands.Press(from);
        // Ten steps of 15 carry the pointer 150 to the left, which makes this a drag: the dust
        // stays uncollected and the view moves right.
        for (int i = 1; i <= 10; i++) Hover(from - new Vector2(15 * i, 0));
        LetGo();
        Pass(2);
        Assert.True(!dust.CollectInProgress && Middle.X > view.X + 1);
        float pinch = Game.Town.Camera.GetPinch();
        Hands.Wheel(PlaceOf(dust), 1);
        Pass(1);
        Assert.NotEqual(pinch, Game.Town.Camera.GetPinch());

        using (Holds.Of(TouchLocker.Lock("scene"), Prizes.KeepClickable("scene"))) Click(PlaceOf(dust));
        Assert.Equal((7, 3), Purse);
    }

    [Fact]
    public void The_amount_of_a_prize_fades_while_its_picture_flies()
    {
        var dust = Prizes.Create(new Dust(3), Middle);
        Pass(2);
        var amount = dust.Node.GetInChildren<Label>().Single().Node;
        dust.Collect();
        Pass(0.1);
        Assert.True(amount.IsActiveInScene);
        Assert.InRange(amount.Alpha, 0.2f, 0.8f);
    }

    [Fact]
    public void Coins_of_what_is_mended_are_picked_up_at_once_while_mending_is_taught()
    {
        foreach (bool isAtOnce in new[] { true, false })
        {
            // The hold lasts for the drop alone, and using accepts null, so the second round drops
            // without one. Whether the coins are collected at once is thus settled during the
            // drop.
            using (isAtOnce ? TownHolds.Coins.Take("test") : null) Game.Town.Owner.DropPrize(House, PrizeKind.Coins, 3);
            var coins = Prizes.All.OfType<Coins>().Single();
            Assert.Equal(isAtOnce, coins.CollectInProgress);
            // The coins must be gone before the next round, or Single would find two. Those of the
            // second round also go without a click, which brings the purse to 3 + 3 = 6.
            WaitUntil(() => !coins.IsAlive);
        }
        Assert.Equal((6, 0), Purse);
    }

    [Fact]
    public void Prizes_wait_in_the_saved_town_for_the_day_and_one_in_flight_is_paid_once()
    {
        Prizes.Create(new Dust(12), House);
        Prizes.Create(new Coins(4), Middle);
        Prizes.Create(new ScrollReward(), Middle);
        Prizes.Create(new Coins(100), Middle).Collect();
        Pass(0.2);
        CutOff();
        Assert.Equal(["dust", "coins"], Prizes.All.Select(prize => prize.Identifier));
        Assert.Equal((100, 0), Purse);

        House.Select.Select();
        Advance();
        // A day later the 4 coins have lapsed unpaid, hence 100 and not 104, while the 12 dust
        // made at the house were paid after the house was selected.
        CutOff(after: TimeSpan.FromDays(1));
        Assert.Equal(((100, 12), 0), (Purse, Prizes.All.Count));
        Assert.Null(State.Player.Map["prizes"]);
    }

    [Fact]
    public void Odd_records_cost_only_themselves()
    {
        Table Record(string type, string key = "count", object? value = null) =>
            new() { ["type"] = type, ["createdon"] = State.Player.Today, [key] = value };
        // Of the 29 coins, 12 and 7 come from the two records with a whole number. The dust of -5
        // takes nothing from the purse, and the null entry does not keep the others from loading.
        State.Player.Map["prizes"] = new List<object?>
        {
            null, Record("star"), Record("puzzlereward"), Record("collectionreward"), Record("coins", "countSafe", "12"), Record("coins", "count", 7),
            Record("coins", "mapobject", "gone-0"), Record("coins", "countSafe", "9.5"), Record("dust", "countSafe", "-5"),
        };
        State.Player.Map = State.Player.Map;
        Restart();
        // Runs over a copy, because a collected prize leaves Prizes.All.
        foreach (var prize in Prizes.All.ToArray()) prize.Collect();
        Assert.Equal((29, 0), Purse);
    }

    [Fact]
    public void What_a_map_object_drops_is_owned_at_once_and_shown_when_it_has_collected_itself()
    {
        int before = State.Player.Prestige;
        // Done gives the player the renown at once, so the gain can be read straight away, while
        // the shown number stays at the old value for more than 4 seconds.
        House.Upgrade.Done();
        int gain = State.Player.Prestige - before;
        Pass(4);
        Assert.True(gain > 0 && Shown() == before);
        WaitUntil(() => Shown() == before + gain, patience: 3);

        House.Upgrade.Done();
        Game.Town.Map.Arrangement.LoadTownDestruction();
        Advance();
        Assert.Equal((0, 0), (Prizes.All.Count, Shown()));

        static int Shown() => Payouts.Instance.Shown(RewardBase.Target.Prestige, State.Player.Prestige);
    }

    [Fact]
    public void What_is_owned_already_waits_for_a_click_only_where_it_can_be_seen()
    {
        // The far prize lies 40 units to the side, out of view, and goes by itself. The near one
        // outlasts 6 more seconds and goes after the camera has turned to the far place.
        var (near, far) = (Prizes.Create(new Prestige(5), Middle), Prizes.Create(new Prestige(11), Middle + 40 * Vector2.UnitX));
        WaitUntil(() => !far.IsAlive, patience: 6);
        Pass(6);
        Assert.True(near is { IsAlive: true, CollectsItself: false });
        Game.Town.Camera.Look(3, Middle + 40 * Vector2.UnitX); // the player has looked away
        WaitUntil(() => !near.IsAlive, patience: 6);
    }

    [Fact]
    public void What_collects_itself_is_out_of_sight_while_somebody_speaks()
    {
        House.Upgrade.Done();
        var (renown, dust) = (Prizes.All.OfType<Prestige>().Single(), Prizes.Create(new Dust(3), Middle));
        Pass(2);
        CutSceneManager.Instance.PlayDialog(DialogType.Event, new() { Dialog = [new(CitizenName.Councillor, "ui_ok")] }, showSkip: true);
        Pass(2);
        Assert.Equal((0, 1), (Shown(renown), Shown(dust)));
        CutSceneManager.Instance.ForceStopDialog();
        Pass(1);
        Assert.Equal((1, 1), (Shown(renown), Shown(dust)));
        WaitUntil(() => !renown.IsAlive, patience: 7);

        static float Shown(Prize prize) => prize.Node.Find("leaper/face")!.Alpha;
    }

    [Fact]
    public void Prizes_of_a_kind_collect_themselves_until_the_first_has_arrived()
    {
        var restored = Prizes.Create(new Coins(3), Middle);
        Pass(6);
        Prizes.Autocollect<Coins>();
        var dropped = Prizes.Create(new Coins(4), Middle);
        Pass(2);
        var late = Prizes.Create(new Coins(5), Middle);
        // The 9 is 4 + 5: coins made while Autocollect is on are owned from the start, but the 3
        // that lay there before are not paid yet. Those bring the purse to 12, and collecting the
        // late coins adds nothing, since their 5 are already counted.
        Assert.Equal((9, 0), Purse);
        WaitUntil(() => !restored.IsAlive && !dropped.IsAlive, patience: 7);
        Pass(6);
        Assert.True(late is { IsAlive: true, CollectsItself: false });
        late.Collect();
        Assert.Equal((12, 0), Purse);
    }

    [Fact]
    public void What_falls_from_the_sky_hops_aside_and_its_record_tells_both_places()
    {
        var (place, land) = (Middle, Game.Town.Camera);
        var dust = Prizes.CreateAndDropFromSky(new Dust(3), place);
        var piece = Prizes.Create(new PuzzleReward(), place + 3 * Vector2.UnitX);
        Pass(2.5);
        Assert.Equal(place, dust.InitialPosition);
        Assert.True(Vector2.Distance(land.ToWorld(PlaceOf(dust)), place + new Vector2(1, -0.4f)) < 0.1f);
        Game.Town.Map.MarkDirty();
        Game.Town.Map.Save();
        var records = State.Player.Map.GetAll<Table>("prizes").ToArray();
        Assert.Equal(["dust", "puzzlereward"], records.Select(record => record.GetText("type")));
        Assert.Equal(place, records[0].Get("position", Vector3.Zero).AsVector2());
        Assert.True(records[0].Get("curentPosition", Vector3.Zero).X > place.X + 0.9f);
        // The jigsaw piece was written to the records like the dust, yet loading does not bring it
        // back.
        Restart();
        Assert.Equal(["dust"], Prizes.All.Select(prize => prize.Identifier));
    }

    [Fact]
    public void The_first_jigsaw_piece_flies_in_a_wider_arc()
    {
        float usual = Highest();
        Tutorial.Init(); // nothing is played
        Game.Scene.Routines.Start(Game.Town, Game.Hud.SwitchPuzzleKey(isShown: true));
        Pass(1);
        Assert.InRange(usual - Highest(), 20, 200);

        float Highest()
        {
            var piece = Prizes.CreateAndDropFromSky(new PuzzleReward(), Middle);
            piece.Collect();
            // The flying picture is the newest child of Rewards, so it is fetched right after
            // Collect. A smaller Y is higher on the screen, which is why the minimum is kept and
            // the second flight must come out 20 to 200 lower in number.
            var flying = Game.Scene.Get(Layer.Case).Find("Rewards")!.Children[^1];
            float highest = float.MaxValue;
            while (piece.IsAlive)
            {
                Advance();
                if (flying.IsAlive) highest = Math.Min(highest, flying.ToWorld(default).Y);
            }
            return highest;
        }
    }

    [Fact]
    public void A_town_that_is_cleared_takes_the_newest_prize_first_and_ends_the_flight_of_another()
    {
        List<string> gone = [];
        foreach (var prize in (Prize[])[new Coins(1), new Dust(2), new ScrollReward()])
            Prizes.Create(prize, Middle).Complete += () => gone.Add(prize.Identifier);
        Prizes.All[0].Collect();
        Assert.DoesNotContain("FlyEnd", Sound.Asked);
        Game.Town.Map.Clear();
        Assert.Equal(["scrollreward", "dust", "coins"], gone);
        Assert.Contains("FlyEnd", Sound.Asked);
    }

    [Fact]
    public void A_tutorial_s_prize_waits_for_its_click_and_locks_touches_while_it_flies()
    {
        var coins = Prizes.CreateAndDropFromSky(new Coins(5) { IsTutorial = true }, Middle - Vector2.UnitY);
        Pass(3);
        Click(PlaceOf(coins));
        Assert.True(TouchLocker.Locked);
        WaitUntil(() => !TouchLocker.Locked);
        // The lock ends before the prize does: the coins have left Prizes.All but are still alive,
        // so the purse is read after the holds are gone.
        Assert.True(coins.IsAlive); // its counter still runs
        Assert.Empty(Prizes.All);
        WaitUntilNoHolds();
        Assert.Equal((5, 0), Purse);
    }
}
