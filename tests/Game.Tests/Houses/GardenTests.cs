/*
 * Follows the harvest of the water mill from growing through the bubble to the player's dust, and
 * tries to lose it or get it twice. StartRipe brings a game to the point where the bubble is
 * shown, and most steps after it compare the dust with the amount noted in the mill's saved
 * record. Restarts and cuts with a time span stand for the time in which the game is closed. The
 * amount must be read before the harvest, as the mill begins to grow the next one at once.
 */
using System.Numerics;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Buildings;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Houses;

public sealed class GardenTests : PlayedGame
{
    /// <summary>
    /// In seconds, so two hours.
    /// </summary>
    const double MillTime = 7200;

    MapObject Mill => Game.Town.Map.Objects.FindExistingObject("b_waterMill")!;
    PrizeBuilding Garden => (PrizeBuilding)Mill.Building;
    static int Dust => State.Player.GameCurrency;
    /// <summary>
    /// Picks the mill's entry out of the saved list, passing over entries that are no tables.
    /// Single throws if the mill has no record or more than one.
    /// </summary>
    static Table Record => State.Player.Map.GetAll<Table>("gardens").Single(record => record.GetText("identifier") == "b_waterMill");

    void StartRipe()
    {
        Start(Profiles.AtLevel(20));
        WaitUntil(() => Garden.Informer is { IsShown: true });
    }

    void ClickBubble()
    {
        var bot = new PlayerBot(this) { IsHelpful = true };
        // The bot keeps just its harvesting steps, so nothing else it might do can change the
        // dust.
        bot.Steps.RemoveAll(step => step is not Harvest);
        bot.PlayUntil(() => !Garden.IsReadyToDrop);
    }

    [Fact]
    public void The_mill_pays_what_it_grew_and_grows_on_while_the_game_is_closed()
    {
        StartRipe();
        int before = Dust, grown = Record.GetInt("craft_count");
        var signals = new List<Tutorial.Signal>();
        Tutorial.Instance.Signalled += signals.Add;
        ClickBubble();
        Assert.Contains(grown, (int[])[12, 16, 20]);
        Assert.Equal(before + grown, Dust);
        Assert.Contains(Tutorial.Signal.GardenPrizeDropped, signals);
        Assert.Null(Garden.Informer);

        Restart(after: TimeSpan.FromHours(1));
        // Of 7200 seconds 3600 have passed while the game was closed. The 20 seconds of room are
        // for the time played before and after the restart.
        Assert.InRange(Garden.TimeLeft, 3580, 3600);
        Restart(after: TimeSpan.FromDays(3));
        Assert.NotNull(Garden.Informer);
        // Three days ripen the mill again, but the harvest waits to be fetched and is not paid by
        // itself.
        Assert.Equal(before + grown, Dust);
    }

    [Fact]
    public void The_key_harvests_once_and_then_tells_the_time()
    {
        StartRipe();
        int after = Dust + Record.GetInt("craft_count");
        ClickObject(Mill);
        Assert.Null(Garden.Informer);
        Click(Game.Hud.BottomPanel.GetButton("garden")!);
        Pass(1);
        Click(Game.Hud.BottomPanel.GetButton("garden")!);
        Assert.Equal(after, Dust);
        Assert.StartsWith("01:59:5", Garden.TimerText);
        // Two clicks on the key, one message: the first click harvests and the second, with
        // nothing ripe, tells the time.
        Assert.Single(AlertMessage.All);
        Pass(0.5);
        Picture("garden-key");
        Skip(TimeSpan.FromMinutes(119));
        // After 119 of the 120 minutes less than one is left, and the text has dropped the hours:
        // 00:5 is the start of minutes and seconds here, where 01:59:5 began with hours.
        Assert.StartsWith("00:5", Garden.TimerText);
    }

    [Fact]
    public void A_harvest_that_falls_beyond_the_windows_edge_does_not_wait_there()
    {
        StartRipe();
        var camera = Game.Town.Camera;
        // Zooms in beside the mill, so that what it drops lands outside the view.
        camera.ZoomTo(3, Map.Cell2WorldPosition(Mill.X, Mill.Y) + new Vector2(0, 3), time: 0.1f);
        Pass(0.5);
        Garden.OnInformerClicked();
        Assert.Single(Game.Town.Prizes.All);
        // The short patience is the point of the test: the prize has to be collected within it
        // although it cannot be seen.
        WaitUntil(() => Game.Town.Prizes.All.Count == 0, patience: 3);
    }

    [Fact]
    public void A_harvest_collects_itself_while_the_hint_for_a_star_is_up()
    {
        StartRipe();
        int after = Dust + Record.GetInt("craft_count");
        Tutorial.Instance.InTown = Tutorial.Type.StarAlert;
        Garden.OnInformerClicked();
        Tutorial.Instance.InTown = Tutorial.Type.None;
        Advance();
        // A day is long enough for the next harvest to ripen, so the sum also shows that just the
        // first one was collected.
        CutOff(after: TimeSpan.FromDays(1));
        Assert.Equal(after, Dust);
    }

    [Fact]
    public void A_mill_without_a_street_says_so_and_keeps_its_harvest()
    {
        StartRipe();
        int before = Dust;
        var map = Game.Town.Map;
        var house = map.Objects.FindExistingObject("b_playerHouse")!;
        // Takes away the piece of street where the player's house connects, found by adding the
        // offset of its kind to its own cell.
        map.Objects.Remove(map.Cells[house.X + house.Kind.RoadConnect.X, house.Y + house.Kind.RoadConnect.Y]!);
        ClickObject(Mill); // which says so, too
        Click(Game.Hud.BottomPanel.GetButton("garden")!);
        // Both clicks complain, yet a single message is up.
        Assert.Equal((before, true, 1), (Dust, Garden.IsReadyToDrop, AlertMessage.All.Count));
        Pass(0.5);
        Picture("garden-cut-off");
    }

    /// <summary>
    /// The frames decide how far the harvest has come when the game is cut: not yet moved on, one
    /// frame later, or well on its way.
    /// </summary>
    [Theory]
    [InlineData(0, false), InlineData(1, false), InlineData(40, false), InlineData(0, true), InlineData(1, true)]
    public void After_a_cut_the_harvest_is_there_exactly_once(int frames, bool inTutorial)
    {
        StartRipe();
        int total = Dust + Record.GetInt("craft_count");
        if (inTutorial) Tutorial.Instance.InTown = Tutorial.Type.RewardHouses;
        Garden.OnInformerClicked();
        for (int i = 0; i < frames; i++) Advance();
        CutOff();
        // After the cut the harvest may still be in the mill, lie in the town as a prize or be
        // paid already. Both places are emptied, so a lost harvest gives less than the total and a
        // doubled one more.
        if (Garden.IsReadyToDrop) Garden.DropPrize();
        Game.Town.Prizes.Collect(Mill);
        Assert.Equal(total, Dust);
    }

    [Fact]
    public void Neither_a_new_street_nor_a_clock_set_back_changes_the_wait()
    {
        StartRipe();
        ClickBubble();
        // Stands for a street that is lost and built again; the wait goes on from where it was.
        Mill.Building.OnStopWork();
        Mill.Building.OnStartWork();
        Assert.InRange(Garden.TimeLeft, MillTime - 10, MillTime);

        Restart(after: TimeSpan.FromDays(-30));
        Pass(2);
        // A clock 30 days back could make the end seem a month away, but the time left stays
        // within one full wait of 7200 seconds.
        Assert.InRange(Garden.TimeLeft, MillTime - 10, MillTime);
        Restart(after: TimeSpan.FromSeconds(MillTime));
        Assert.True(Garden.IsReadyToDrop);
    }

    [Fact]
    public void Damaged_records_cost_no_more_than_one_wait_and_unknown_ones_are_kept()
    {
        StartRipe();
        (string Key, object? Value)[] damages =
        [
            ("craft_end", double.NaN), ("craft_end", 1e18), ("craft_start", "x"),
            ("craft_count", -4), ("craft_resource", 7), ("identifier", "b_other"),
        ];
        foreach (var (key, value) in damages)
        {
            // Damages one field at a time: times that are no number, absurdly late or text, a
            // negative amount, a value of another type and a foreign name.
            Record[key] = value;
            // Put in front, so that reading has to get past an entry that is no table before it
            // reaches the mill's.
            State.Player.Map.Get<List<object?>>("gardens")!.Insert(0, "junk");
            Game.Town.Map.MarkDirty();
            Restart();
            Pass(1.5);
            Skip(TimeSpan.FromSeconds(MillTime));
            int before = Dust;
            Garden.DropPrize();
            // After one full wait there must be something to harvest, and no more than 20, the
            // largest amount the mill grows in the first test.
            Assert.InRange(Dust - before, 1, 20);
        }
        Assert.Contains(State.Player.Map.GetAll<Table>("gardens"), record => record.GetText("identifier") == "b_other");
        Assert.Contains("junk", State.Player.Map.GetAll<string>("gardens"));

        // Here the whole list is replaced by text, and the mill still becomes ripe without any
        // time being skipped.
        State.Player.Map["gardens"] = "no list";
        Game.Town.Map.MarkDirty();
        Restart();
        WaitUntil(() => Garden.IsReadyToDrop);
    }

    [Fact]
    public void A_sleeping_garden_grows_nothing_and_no_bubble_comes_during_the_onboarding()
    {
        StartRipe();
        Assert.DoesNotContain(State.Player.Map.GetAll<Table>("gardens"), record => record.GetText("identifier") == "b_greenhouse");
        Tutorial.Instance.InTown = Tutorial.Type.Decoration;
        Garden.HideInformer();
        // Long enough for the bubble to come back if the tutorial did not hold it off.
        Pass(2);
        Assert.Null(Garden.Informer);
        Tutorial.Instance.InTown = Tutorial.Type.None;
        WaitUntil(() => Garden.Informer != null);
    }

    [Fact]
    public void A_tutorial_can_hide_the_bubble_and_point_at_it_where_its_kind_puts_it()
    {
        string kinds = ShippedData.Text("town/objects.json");
        // Adds a position to the kind's own data, so the shift found below can come from nowhere
        // else.
        OverrideContent("town/objects.json", kinds.Replace("\"garden\": {", "\"garden\": {\"bubblePosition\": [30, -8], "));
        StartRipe();
        Assert.Equal(new(30, -8), Garden.Informer!.Shift);
        Garden.MakeInformerInvisible(visible: false);
        Pass(2); // the ticks leave it hidden
        // Made invisible, the bubble still exists; after HideInformer, in the test above, it is
        // null.
        Assert.False(Garden.Informer!.IsShown);
        Garden.MakeInformerInvisible(visible: true);
        Garden.ShowInformerHelperArrow();
        WaitUntil(() => Garden.Informer.IsShown);
        // The bonus starts over after 3, so an input of 4 gives 0 again.
        Assert.Equal([0, 1, 2, 3, 0], Enumerable.Range(0, 5).Select(PrizeBuilding.GetBonusValue));
    }
}
