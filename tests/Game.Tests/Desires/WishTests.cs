/*
 * Starts the town with wish records made by the test and follows each wish through its states, its
 * popup, its payment and its place in the save. Record builds one entry of the config, and
 * StartWith puts the entries in place before the game starts, then rewards the quests that set
 * them off. ClickPopup and Mend do the player's part afterwards. The static shortcuts look up the
 * manager, the first wish and the citizen at each use, so they can be read again after a cut or a
 * restart.
 */
using SparkVale.Citizens;
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap.Shop;
using static SparkVale.Desires.CharacterDesireState;

namespace SparkVale.Game.Tests.Desires;

/// <summary>Our story has no wishes for buildings: these bring their own.</summary>
public sealed class WishTests : PlayedGame
{
    const string Bench = "d_bench", Phrase = "help_h07_book";

    static CharacterDesiresManager Wishes => CharacterDesiresManager.Instance;
    static CharacterDesire Wish => Wishes.UsedList[0];
    static ScenarioCitizen Bertram => SpecialCitizensController.Instance.GetCitizen(CitizenName.Councillor)!;

    /// <summary>
    /// Going through ToHashtable gives the record the form that the config has. The numbers return
    /// in the checks: of 2 to 3 buildings a wish is expected to ask for 2, and the reward of 7 is
    /// what the stock must grow by.
    /// </summary>
    static Table Record(string quest, string[] buildings, CitizenName who = CitizenName.Councillor, DesireRewardType reward = default, int timeout = 1) =>
        new CharacterDesire
        {
            QuestId = quest,
            Character = who,
            Timeout = timeout,
            RewardType = reward,
            RewardAmount = 7,
            PossibleBuildings =
                [.. buildings.Select(id => new CharacterDesire.DesireBuildingDescription
                {
                    BuildingId = id, MinBuildingsCount = 2, MaxBuildingsCount = 3, CitizenPhraseLocalizationId = Phrase,
                })],
        }.ToHashtable();

    void StartWith(params Table[] records)
    {
        OverrideContent($"{GameCharacterDesiresConfig.Name}.json", Json.Write(new Table { ["data"] = records.ToList<object?>() }));
        Start(Profiles.AtLevel(20));
        SkipRankUps();
        // An id that starts with 'q' is rewarded at once, and the 4 seconds that follow outlast
        // the default timeout of 1. Ids such as "loc01q05" and "later" are left alone, so their
        // tests set them off themselves.
        foreach (var record in records.Where(record => record.GetText("questid").StartsWith('q'))) Wishes.OnQuestRewarded(record.GetText("questid"));
        Pass(4);
    }

    void ClickPopup()
    {
        WaitUntil(() => Bertram.PopupDesireTouchInstance.IsShown && IsTownAtRest);
        Game.Town.Camera.Look(3, Bertram.GetCellPosition());
        Click(Bertram.PopupDesireTouchInstance.Node!.Get<Engine.Button>()!);
    }

    void Mend()
    {
        // One call turns one replaceable thing into a bench and so counts as one building; a wish
        // for 2 needs two calls.
        var map = Game.Town.Map;
        map.BuildingProcess.Replace(Wishes.FindReplaceable(Bench).First(), map.Content.FindObject(Bench)!, isFree: true);
        Advance();
    }

    [Fact]
    public void The_reward_of_its_quest_raises_a_wish()
    {
        StartWith(Record("loc01q05", [Bench], CitizenName.Miller));
        Assert.Empty(Wishes.UsedList);
        new PlayerBot(this).PlayUntil(() => Wishes.ActiveDesires.Count > 0);
        Assert.Equal((Active, Bench, 0, 2), (Wish.State, Wish.BuildingId, Wish.BuildingsCreatedCount, Wish.BuildingsToCreateCount));
    }

    [Fact]
    public void A_muted_wish_hides_its_popup_meanwhile()
    {
        StartWith(Record("q1", [Bench]));
        WaitUntil(() => Bertram.PopupDesireTouchInstance.IsShown);
        using (Wishes.MuteDesires()) WaitUntil(() => !Bertram.PopupDesireTouchInstance.IsShown);
        WaitUntil(() => Bertram.PopupDesireTouchInstance.IsShown);
    }

    [Theory]
    [InlineData(DesireRewardType.Prestige, Stock.Prestige)]
    [InlineData(DesireRewardType.PremiumCurrency, Stock.Coins)]
    public void A_wish_counts_what_is_placed_and_pays_once_whenever_the_game_is_cut(DesireRewardType reward, Stock stock)
    {
        StartWith(Record("q1", [Bench], reward: reward));
        ClickPopup();
        Press("ui_todo_show");
        WaitUntilNoHolds();
        Assert.Equal("d_bench_broken", Game.Town.Map.Objects.SelectedObject!.Identifier);
        Mend();
        CutOff();
        Assert.Equal((Active, 1), (Wish.State, Wish.BuildingsCreatedCount));
        Mend();
        CutOff();
        Assert.Equal(Satisfied, Wish.State);
        int before = State.Player[stock];
        ClickPopup();
        // The first round cuts the game right after the click, before a prize is collected. The
        // second starts it once more and expects the same sum, so a reward that came twice would
        // show as before + 14.
        for (int start = 0; start < 2; start++)
        {
            CutOff();
            foreach (var prize in Game.Town.Prizes.All.ToArray()) prize.Collect();
            Pass(2);
            Assert.Equal((Rewarded, before + 7, false), (Wish.State, State.Player[stock], Bertram.HasDesire));
        }
    }

    [Fact]
    public void A_wish_that_waits_for_its_hour_comes_also_when_the_window_was_minimised_until_then()
    {
        StartWith(Record("later", [Bench], timeout: 3600));
        Wishes.OnQuestRewarded("later");
        Pass(2);
        // Of the 3600 seconds 2 have passed and 3568 are skipped, which leaves 30: the wish must
        // still be on its timer now and come about half a minute later.
        Skip(TimeSpan.FromSeconds(3568));
        Assert.Equal(OnTimer, Wish.State);
        Assert.InRange(WaitUntil(() => Wish.State == Active, patience: 40), 29.4, 30.6);
    }

    [Fact]
    public void Only_what_can_be_had_is_wished_for_and_each_citizen_has_one_wish_at_a_time()
    {
        Errors.Expect("AvailableObjects: d_nothing");
        Errors.Expect("contains unexisting building d_nothing");
        // q1 offers nothing that can be had and is missed, while q2 passes over the corner and
        // takes the bench. q3 queues behind q2, as both belong to the Councillor. q4 and q5 have
        // citizens of their own and begin, and q6 is expected to wait behind these three.
        StartWith(Record("q1", ["d_nothing", "d_pineCorner", "b_townHall"]), Record("q2", ["d_pineCorner", Bench]), Record("q3", [Bench]),
            Record("q4", [Bench], CitizenName.Miller), Record("q5", [Bench], CitizenName.Bernardo), Record("q6", [Bench], CitizenName.GirlAssistant));
        Assert.Equal([Missed, Active, Queued, Active, Active, Queued], Wishes.UsedList.Select(wish => wish.State));
        Assert.All(Wishes.ActiveDesires, wish => Assert.Equal(Bench, wish.BuildingId));
        // The save knows no queue: a queued wish is written as OnTimer. Its count is -1 as long as
        // no building was chosen, and 0 once the wish is active.
        Assert.Equal([(Missed, -1), (Active, 0), (OnTimer, -1), (Active, 0), (Active, 0), (OnTimer, -1)],
            State.Player.UsedDesires.GetAll<Table>("data").Select(saved => ((CharacterDesireState)saved.GetInt("state"), saved.GetInt("curbuilds"))));

        using (Wishes.MuteDesires()) WaitUntil(() => Bertram.PopupDesireTouchInstance.IsHidden);
        WaitUntil(() => !Bertram.PopupDesireTouchInstance.IsHidden);
        CharacterDesireState? heard = null;
        Wishes.OnDesireCanceled += wish => heard = wish.State;
        Wishes.CancelDesire(Wishes.UsedList[1]);
        // The handler still sees the old state, so the event has to be raised before the wish
        // turns to Canceled.
        Assert.Equal(Active, heard);
        Restart();
        Pass(2);
        Assert.Equal([Missed, Canceled, Active, Active, Active, Queued], Wishes.UsedList.Select(wish => wish.State));
    }

    [Fact]
    public void The_window_leads_to_the_shop_and_asks_before_a_wish_is_refused()
    {
        StartWith(Record("q1", [Bench]));
        // With nothing left to replace, the same button has to open the shop instead of selecting
        // a broken bench. The list is copied first because removing changes what is searched.
        Wishes.FindReplaceable(Bench).ToList().ForEach(Game.Town.Map.Objects.Remove);
        ClickPopup();
        Press("ui_todo_show");
        WaitUntil(() => DialogsManager.Get<DecorationsWindow>().IsOpen && !TownHolds.Hud.IsHeld);
        Type(Key.Escape);

        ClickPopup();
        foreach (bool isSure in (bool[])[false, true])
        {
            Press("win_cancel_desire_button");
            // The window and the question have a button of the same name. Waiting until the window
            // is closed and two keys are left makes the next press hit the question.
            WaitUntil(() => MessageBox.Visible && !DialogsManager.Get<CharacterDesireInformationWindow>().IsOpen && Clickables().Count == 2);
            if (isSure) Press("win_cancel_desire_button");
            else Type(Key.Escape);
            WaitUntil(() => isSure ? IsTownAtRest : DialogsManager.Get<CharacterDesireInformationWindow>().IsOpen);
            Assert.Equal((isSure ? Canceled : Active, !isSure), (Wish.State, Bertram.HasDesire));
        }
    }
}
