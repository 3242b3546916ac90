/*
 * Checks what happens when a map object or the whole town is exchanged in a running game: when the
 * new look may appear, what is saved, and which prizes drop. Content tests change the shipped
 * tables before Start, because the game is to begin with them; the swap is then triggered through
 * the arrangement, a cutscene or the building process.
 */
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Player;
using SparkVale.Game.Tests.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Town;

/// <summary>One map object, or the whole town, gives way to another.</summary>
public sealed class TownSwapTests : StoryInTown
{
    [Fact]
    public void Nothing_wakes_or_is_swapped_before_its_pictures_are_read()
    {
        Start();
        PlayOn();
        WinLevels();
        ClickNamed("Quest");
        Map.Changes(); // what stands is looked up anew, in the slow pictures
        // Pictures stay unread until the returned callback is called, which lets the test look at
        // the time between.
        var finishReading = Easel.DrawWhileReading(Scene, "houses");
        var isFeastReady = Game.Town.Prepare(TownContent.NiceTown);
        Pass(8);
        // Eight seconds are not enough as long as the pictures are missing: the house keeps level
        // 0 and the feast town is not ready.
        Assert.Equal((0, false), (Find("b_playerHouse")!.CurrentLevel.Level, isFeastReady()));

        finishReading();
        Pass(1.5);
        Assert.Equal((1, true), (Find("b_playerHouse")!.CurrentLevel.Level, isFeastReady()));
    }

    [Fact]
    public void A_swapped_town_is_saved_in_its_frame_has_its_haze_at_once_and_gets_its_popup_back()
    {
        Start();
        PlayOn();
        Map.Arrangement.LoadTownFlashback();
        // No time passes between the load and these two checks, so tint and saved map must both be
        // right at once.
        Assert.Equal(SKColors.White, Game.Town.Veil.TintOf(Find("b_masterHouse_water")!));
        Assert.Contains(State.Player.Map.GetAll<Foundation.Table>("objects"), record => record.GetText("identifier") == "b_tavern");
        Map.Arrangement.LoadTownDestruction();
        WaitUntil(() => Popup.IsShown, patience: 1);
    }

    [Fact]
    public void A_skin_of_the_same_worth_neither_takes_prestige_nor_drops_any()
    {
        string kinds = ShippedData.Text("town/objects.json");
        // The bench is made its own possible skin, so old and new are worth the same.
        OverrideContent("town/objects.json", kinds
            .Replace("""{"identifier": "d_bench",""", """{"identifier": "d_bench", "possibleSkins": ["d_bench"],"""));
        Start();
        var bench = Map.BuildReward(Map.Content.FindObject("d_bench")!, 42, 72, level: 1, isNewCitizen: false, isInvisible: false);
        int prestige = State.Player.Prestige;
        CutsceneCaller.Run(bench.Kind, bench, null, null);
        WaitUntilNoHolds();
        Pass(1);
        Assert.Equal((false, prestige, 1),
            (bench.IsAlive, State.Player.Prestige, Game.Town.Prizes.All.Count(prize => prize.Identifier == "prestige")));
    }

    [Fact]
    public void Only_a_decoration_that_was_paid_for_drops_its_bonus_coins()
    {
        var prices = ShippedData.Table(GameMapObjectsConfig.Name + ".json");
        // Every price gets a bonus of 3, so whether coins drop depends only on how the object is
        // replaced.
        foreach (var cost in prices.GetAll<Foundation.Table>("costs")) cost["bc"] = "3";
        OverrideContent(GameMapObjectsConfig.Name + ".json", Foundation.Json.Write(prices));
        Start(Profiles.AtLevel(30));
        SkipRankUps();
        var flowers = Map.Content.FindObject("flowerbed1")!;
        CutsceneCaller.Restore([flowers], [Find("flowerbed_broken")!]);
        WaitUntilNoHolds();
        Assert.Empty(Coins());
        // The same replacement as in the cutscene, but paid for: now exactly one coin prize lies
        // in the town.
        Assert.NotNull(Map.BuildingProcess.Replace(Find("flowerbed_broken")!, flowers, isFree: false));
        Assert.Single(Coins());

        IEnumerable<TownMap.MapPrizes.Coins> Coins() => Game.Town.Prizes.All.OfType<TownMap.MapPrizes.Coins>();
    }
}
