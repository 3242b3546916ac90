/*
 * Lets scenes for rewards, the flying ship and decorations run in a started test town, then checks
 * the map, the callbacks and the game's clock. The constructor starts the game and plays the story
 * on, and because xUnit makes a new object for each test, no test sees the town or the calls of
 * another. Call makes callbacks that write their name into the shared list, so that one comparison
 * proves which came, how often and in which order. Scenes go on over many frames, so a test has to
 * wait or pass time before it reads their outcome.
 */
using SparkVale.Engine;
using SparkVale.Game.Cutscenes;
using SparkVale.Game.Player;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Quests;

/// <summary>The scenes that the game's own story has no place for, in the test town.</summary>
public sealed class RewardSceneTests : StoryInTown
{
    /// <summary>
    /// Besides the names from Call, the decoration test adds the identifiers of placed objects, so
    /// that placements and callbacks stand in one order.
    /// </summary>
    readonly List<string> calls = [];

    public RewardSceneTests()
    {
        // The test town has to be chosen before Start, which loads it.
        this.UseTestTown();
        Start();
        PlayOn();
    }

    Action Call(string name) => () => calls.Add(name);

    [Fact]
    public void The_test_town_s_story_raises_the_sphere_clears_the_statue_and_moves_the_ship()
    {
        Next();
        // The hill is looked up while it still stands. The reference outlives its removal and
        // afterwards tells both that it is gone and which cell to look at for the sphere.
        var hill = Find("b_magicSphere_hill")!;
        Next();
        Assert.Equal((false, "b_magicSphere", true), (hill.IsAlive, Map.Cells[hill.X, hill.Y]!.Identifier, CrystalStatue.HasClouds));
        Next();
        Assert.False(CrystalStatue.HasClouds);
        Next();
        Next();
        Assert.NotNull(Find("d_letterbox"));

        MoveFlyingShip.Run(Call("ship"));
        WaitUntilNoHolds();
        // The error is announced before the restart that raises it.
        Errors.Expect("Could not find quest object for quest tst00q05"); // the ship has taken the balloon's place
        Restart();
        // One entry after the restart shows that the ship's scene did not answer a second time,
        // and the map checks below read the loaded town, not the one in which the scene ran.
        Assert.Equal(["ship"], calls);
        Assert.Equal((null, 16), (Find("b_flyingShip_balloon"), Map.Objects.GetBuildingCount("unavailableCell")));
        Assert.Equal("b_flyingShip", Map.Cells[35, 57]!.Identifier);

        void Next()
        {
            WinLevels();
            PlayOn();
        }
    }

    [Fact]
    public void Each_scene_answers_once_whatever_is_missing()
    {
        // Scene s03 is run in a town from which this statue is gone, and its callback must come
        // all the same.
        Map.Objects.Remove(Find("b_mysteryStatue")!);
        CutsceneCaller.Run("s03", Call("statue"));
        CutsceneCaller.Run(null, Find("d_bench"), Call("middle"), Call("final"));
        CutsceneCaller.Run(LocationNumber.Third, Call("location"));
        CutsceneCaller.Run("s02", Call("sphere"));
        Pass(3);
        // A callback that came twice would lengthen the list, so equality also proves that each
        // came once.
        Assert.Equal(["statue", "middle", "final", "location", "sphere"], calls);
        Assert.Equal((80, true), (Map.Owner.OpenLocation, Find("b_magicSphere") != null));

        CutsceneCaller.Run("d_sheep", Call("gift"));
        WaitUntil(() => calls.Contains("gift"));
        // The gift's callback comes while the new sheep is still the map's moving object.
        Assert.True(Map.Objects.MovingObject is { NewCreated: true, Identifier: "d_sheep" });
    }

    [Fact]
    public void A_reward_s_ground_clears_and_its_building_fades_in_while_an_open_reward_window_is_drawn_to_it()
    {
        // The window gets a second to open before the scene begins, or its absence later would
        // prove nothing.
        DialogsManager.Show<QuestRewardWindow>();
        Pass(1);
        var balloon = Find(MoveFlyingShip.Building)!;
        // The reward stands on the balloon's own cell, which is also the one to be cleared, so the
        // building can only come after the balloon has gone.
        var answer = new CollectionCompositeItemDescription
        {
            BuildingReward = new() { Id = "d_wishTree", Position = new(balloon.X, balloon.Y), PremiumCoinsCount = 3 },
            IsCleanTerritory = true,
            CleanTerritoryPositions = [new(balloon.X, balloon.Y)],
        };
        // Zero means "not called yet" for both times, which is what the waits below look for.
        double start = Scene.Clock.Now, middle = 0, final = 0;
        CutsceneCaller.Run(answer, () => middle = GameTime(), () => final = GameTime());
        WaitUntil(() => middle > 0);
        Assert.Equal((false, false, true), (balloon.IsAlive, DialogsManager.IsAnyWindowActive(), Find("d_wishTree")!.Alpha < 0.2f));
        // No prize shows 0.3 seconds after the middle callback, but after 0.5 seconds one does.
        Pass(0.3);
        Assert.DoesNotContain(Game.Town.Prizes.All, IsFalling); // it is seen before they leap out of it
        Pass(0.2);
        Assert.Contains(Game.Town.Prizes.All, IsFalling);
        WaitUntil(() => final > 0);
        // Both times count from the start of the scene, so the final callback comes 3 seconds
        // after the middle one.
        Assert.Equal(1.1, middle, tolerance: 0.05);
        Assert.Equal(4.1, final, tolerance: 0.05);
        Assert.Equal((1f, 0), (Find("d_wishTree")!.Alpha, Map.Objects.GetBuildingCount("unavailableCell")));

        static bool IsFalling(TownMap.MapPrizes.Prize prize) => prize.Node.GetInChildren<Sprite>().Any(part => part.Node.IsActiveInScene);

        // Multiplying by the clock's scale keeps the expected seconds the same at whatever speed
        // the test runs.
        double GameTime() => (Scene.Clock.Now - start) * Scene.Clock.Scale;
    }

    [Fact]
    public void A_puzzle_s_building_is_built_once_and_its_cleared_ground_is_filled()
    {
        var reward = new PuzzleRewardDescription
        {
            BuildingInfo = new() { Id = "d_wishTree", Position = new(44, 56) },
            IsCleanTerritory = true,
            DoFillCleanedCells = true,
            CleanTerritoryPositions = [new(45, 57), new(46, 57)],
        };
        CutsceneCaller.Run(reward, null, null);
        WaitUntil(() => Find("d_wishTree") != null);
        // The first run is cut off as soon as the building exists. The second run gets the same
        // reward and must still answer twice, without building another.
        CutOff();
        CutsceneCaller.Run(reward, Call("middle"), Call("final"));
        WaitUntilNoHolds();
        Assert.Equal(["middle", "final"], calls);
        Assert.Equal((1, 12), (Map.Objects.GetBuildingCount("d_wishTree"), Map.Objects.GetBuildingCount("unavailableCell")));
    }

    [Fact]
    public void Decorations_are_renewed_from_the_last_to_the_first_and_an_open_reward_window_is_drawn_in()
    {
        MapObject[] grey = [.. Enumerable.Range(0, 3).Select(i => Map.Objects.Build(Kind("d_bush_broken"), 32 + 2 * i, 60, level: 1))];
        // Subscribed only after the three broken bushes were built, so their own placing is not in
        // the list.
        Map.Happened += (news, thing) => calls.AddRange(news == TownNews.Placed ? [thing.Identifier] : []);
        int dust = State.Player.GameCurrency;
        // The null in the middle leaves its bush alone: of three places only the third and the
        // first are renewed, in that order.
        CutsceneCaller.Restore([Kind("d_bush1"), null, Kind("d_bush3")], grey, Call("done"));
        WaitUntilNoHolds();
        Assert.Equal(["d_bush3", "d_bush1", "done"], calls);

        DialogsManager.Show<QuestRewardWindow>();
        Pass(1);
        // This is the bush that was paired with null above, now renewed by itself.
        CutsceneCaller.Run(Kind("d_bush2"), grey[1], null, null);
        WaitUntilNoHolds();
        Assert.Equal(("d_bush2", dust, false), (calls[^1], State.Player.GameCurrency, DialogsManager.IsAnyWindowActive()));

        MapObjectKind Kind(string identifier) => Map.Content.FindObject(identifier)!;
    }

    [Fact]
    public void The_story_s_upgrade_comes_on_top_of_one_that_the_player_has_paid_for()
    {
        const string Laboratory = "b_laboratory";
        Map.BuildOnFreeGround(Laboratory).Upgrade.Upgrade();
        CutsceneCaller.Run(new PuzzleQuestRewardDescription { BuildingInfo = { Id = Laboratory, IsUpgrade = true } }, Call("raised"));
        WaitUntil(() => calls.Count > 0);
        CutOff();
        // Level 3 holds both steps, the paid one to 2 and the story's to 3, and no upgrade is left
        // running.
        Assert.True(Find(Laboratory) is { CurrentLevel.Level: 3, Upgrade.Upgrading: false });
    }
}
