/*
 * Follows the collected letters from being found to the building that an assembled answer gives.
 * Letters are revealed through the collections manager, which also says whether an answer can be
 * assembled, while the map shows whether its building is being carried or already stands. The
 * tests cut off or restart the game between these steps to see what has been kept. Some replace
 * configuration files, which has to happen before the start or restart that reads them.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Collections;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap;

namespace SparkVale.Game.Tests.Quests;

public sealed class CollectionTests : PlayedGame
{
    static GameCollectionsManager Collections => GameQuestsSingleton.Instance.GameCollectionsManager;

    Map Map => Game.Town.Map;
    MapObject House => Map.Objects.FindExistingObject(CollectionerHouse.Id)!;

    static void Find(params int[] letters) => Array.ForEach(letters, number => Collections.RevealNewCollectionItem($"letter_{number}"));

    [Fact]
    public void The_woken_house_tells_of_an_answer_which_counts_when_it_is_put_down_and_is_given_once()
    {
        Start(Profiles.AtLevel(10));
        Find(3, 1, 2);
        // The letters were found as 3, 1, 2 but are kept in the order of their ids.
        Assert.Equal(["letter_1", "letter_2", "letter_3"],
            State.Player.UsedSingleItemsCollections.GetAll<Table>("data").Select(letter => letter.GetText("id")));
        // Having an answer ready is not enough: the informer appears after the house has been
        // upgraded, and it must still come after the restart.
        Assert.Null(House.Building.Informer);
        House.Upgrade.Upgrade();
        House.Upgrade.FinishNow();
        Advance();
        Restart();
        House.Building.OnInformerClicked();
        Assert.NotNull(House.Building.Informer);
        Press("ui_collections_assemble");
        WaitUntil(() => Map.Objects.MovingObject != null);
        // Cut off while the bench is still being carried. The answer must not be used up yet, or
        // the player would lose it without having a building.
        CutOff();
        Assert.True(Collections.CanAssembleAny);

        House.Building.OnInformerClicked();
        new PlayerBot(this).PlayUntil(() => !Collections.CanAssembleAny);
        Assert.Null(House.Building.Informer);
        CutOff();
        // One bench stands and one prize is counted, so putting it down again after the cut has
        // not given it twice.
        Assert.Equal((1, 1), (Map.Objects.GetBuildingCount("d_watchBench"), Collections.GetBuildingPrizeAmount("d_watchBench")));
        // Assembling does not consume letters: the three that were found still count 1 each.
        Assert.Equal([1, 1, 1, 0, 0, 0, 0], Collections.CurrentCollectionSingleItems.Select(letter => letter.Count));
    }

    [Fact]
    public void An_answer_that_finds_no_room_says_so_and_waits()
    {
        Start(Profiles.AtLevel(10));
        Find(3, 1, 2);
        // The loop builds bushes until GetSpace finds no place for another one, which leaves no
        // room for the bench either.
        var weed = Map.Content.FindObject("d_bush1")!;
        while (Map.Cells.GetSpace(weed, 45, 66, 20) is var (x, y)) Map.Objects.Build(weed, x, y, level: 1);
        DialogsManager.Show<CollectionsWindow>();
        Press("ui_collections_assemble");
        WaitUntil(() => AlertMessage.All.Count > 0);
        Pass(1);
        Picture("answer-without-room");
        Assert.Equal((null, true), (Map.Objects.MovingObject, Collections.CanAssembleAny));

        // ToArray fixes the list before the loop removes its objects from the map, since the query
        // reads the very collection that is being changed.
        var (bench, gone) = (Map.Content.FindObject("d_watchBench")!, Map.Objects.MapObjects.Where(thing => thing.Kind == weed).ToArray());
        foreach (var thing in gone) Map.Objects.Remove(thing);
        // Another such bench, wherever it comes from, assembles nothing.
        Assert.True(Map.BuildingProcess.Confirm(Map.BuildingProcess.StartGift(bench)!));
        Assert.True(Collections.CanAssembleAny);
    }

    [Fact]
    public void Empty_configurations_are_logged_and_their_keys_stay_away()
    {
        string[] names = ["default-collections", "default-Dailysettings", "default_events", "default_finisher", "default-coinssettings"];
        // Each file is an empty object, so it can be parsed but holds none of the expected data.
        // That is a warning naming the file, not an error.
        foreach (string name in names) OverrideContent(name + ".json", "{}");
        Start(Profiles.AtLevel(10));
        Assert.All(names, name => Assert.Contains(Errors.Warnings, line => line.Contains(name)));
        House.Upgrade.Upgrade();
        House.Upgrade.FinishNow();
        // Each pair is an object on the map and the key that its panel must not offer without a
        // configuration.
        foreach (var (thing, key) in new[] { (House, "collections"), (Map.Objects.FindExistingObject("d_heartPond")!, "daily") })
        {
            thing.Select.Select();
            Pass(1);
            Assert.Null(Game.Hud.BottomPanel.GetButton(key));
        }
    }

    [Fact]
    public void A_letter_found_without_a_configuration_is_kept_and_a_reward_may_rise_at_its_own_place()
    {
        // A lone bracket cannot be parsed, so this file causes an error, which has to be expected
        // before the start.
        OverrideContent("default-collections.json", "[");
        Errors.Expect("default-collections");
        Start(Profiles.AtLevel(10));
        // The same letter is found twice while no description of it exists. Both finds must be
        // there when a configuration arrives, hence the count of 2 after the restart.
        Find(1, 1);
        // The place is looked up on the running map, so that the configuration written below names
        // cells where the letterbox fits.
        var (x, y) = Map.Cells.GetSpace(Map.Content.FindObject("d_letterbox")!, 45, 66, 20)!.Value;
        // The ids repeat after seven: items 0, 7, 14 and 21 are all letter_1. The 25 items must
        // give three children in the scroll list.
        string letters = string.Join(",", Enumerable.Range(0, 25)
            .Select(i => $$"""{"id": "letter_{{i % 7 + 1}}", "sortid": {{i}}, "descid": "letter_1_desc"}"""));
        OverrideContent("default-collections.json", $$"""
            {"data": {"singleItems": [{{letters}}], "compositeItems": [{"id": "a", "sortid": 1, "descid": "answer_lamp_desc", "parts": ["letter_1"],
                "building": {"id": "d_letterbox", "positionX": {{x}}, "positionY": {{y}} } }] } }
            """);
        Restart();
        Assert.Equal(2, Collections.GetSingleItem("letter_1")!.Count);

        DialogsManager.Show<CollectionsWindow>();
        Assert.Equal(3, DialogsManager.Get<CollectionsWindow>().Page.GetInChildren<ScrollList>().Single().Content.Children.Count);
        ClickNamed("letter_1");
        Click(DialogsManager.Get<CollectionItemInfoWindow>().Fsm.CloseKey!);
        Press("ui_collections_assemble");
        WaitUntil(() => !Collections.CanAssembleAny);
        CutOff();
        // The letterbox stands at the position from its configuration, without having been put
        // down by hand.
        Assert.Equal(("d_letterbox", false), (Map.Cells[x, y]?.Identifier, Collections.CanAssembleAny));
    }

    [Fact]
    public void The_window_browses_the_answers_and_says_what_is_missing()
    {
        Start(Profiles.AtLevel(10));
        Find(1);
        DialogsManager.Show<CollectionsWindow>();
        var (window, answers) = (DialogsManager.Get<CollectionsWindow>(), Collections.CurrentCollectionCompositeItems);
        // With letter 1 found, the window opens on the second answer, not on the first.
        Assert.Same(answers[1], window.Selected);
        window.ShiftCompositeItemsDown();
        // The first step down leads from answers[1] to answers[0] and this one changes nothing, so
        // a single step up is enough to return.
        window.ShiftCompositeItemsDown();
        window.ShiftCompositeItemsUp();
        Assert.Same(answers[1], window.Selected);
        window.ShiftCompositeItemsDown();
        Assert.Same(answers[0], window.Selected);

        Press("ui_collections_assemble");
        Assert.True(IsSaid(Terms.Text("alert_collection_assemble_is_not_complete", answers[0].Parts.Count, 2)));
        ClickNamed("letter_7");
        Assert.True(IsSaid(Terms.Text("alert_collection_item_is_not_found")));
        // The same letter has two views here: views[0] is the one on the shelf and views[1] the
        // part within the answer.
        var views = window.Page.GetInChildren<CollectionSingleItem>().Where(view => view.Description.Id == answers[0].Parts[0]).ToArray();
        Click(views[1]); // the part lights up its item on the shelf
        WaitUntil(() => Tween.IsRunning(views[0].Node));
        WaitUntil(() => !Tween.IsRunning(views[0].Node));
        Click(views[1]);
        WaitUntil(() => Tween.IsRunning(views[0].Node));
        // The window is hidden while the shelf item is still lit up, and that animation must end
        // with it.
        window.Hide();
        Advance();
        Assert.False(Tween.IsRunning(views[0].Node));

        bool IsSaid(string text) => Clickable.Says(Scene.Root, text);
    }
}
