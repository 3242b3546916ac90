/*
 * Plays a town at level 20 and checks the bottom panel, whose keys appear for the selected map
 * object. A test selects an object by click or by Select, reads or clicks the keys, and then looks
 * at the dialogs, the map or the player's state for the effect. In the first class the constructor
 * starts the game and begins to collect tutorial signals, so that its tests share this setup. The
 * second class starts its own game, because it must replace the town's object data first.
 */
using SparkVale.Engine;
using SparkVale.Game.Collections;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.Tutorials;
using SparkVale.Tutorials.Scripts;

namespace SparkVale.Game.Tests.Houses;

public sealed class PanelKeyTests : PlayedGame
{
    /// <summary>
    /// Compared as a whole list by the flowerbed test, so a further signal raised on the way would
    /// fail it.
    /// </summary>
    readonly List<Tutorial.Signal> signals = [];

    public PanelKeyTests()
    {
        Start(Profiles.AtLevel(20));
        SkipRankUps();
        // Subscribed after the start and the skipped rank-ups, so that signals raised by those
        // stay out of the list.
        Tutorial.Instance.Signalled += signals.Add;
    }

    MapObject Find(string identifier) => Game.Town.Map.Objects.FindExistingObjectInOpenLocations(identifier)!;

    /// <summary>
    /// Returns the names of the active keys in child order, joined by spaces; an empty string means
    /// that no key is left. With a tutorial given, its holds last for this one selection and are
    /// released on return.
    /// </summary>
    string KeysOf(string identifier, Base? during = null)
    {
        // Clears what an earlier call left, so that the answer belongs to this selection alone.
        Game.Hud.BottomPanel.PutBack();
        using var held = Holds.Of([.. (during?.Held ?? []).Select(hold => hold.Take("test"))]);
        Find(identifier).Select.Select();
        return string.Join(' ', Game.Hud.BottomPanel.Node.Children.Where(key => key.IsActive).Select(key => key.Name));
    }

    [Fact]
    public void Tutorials_hide_the_keys_that_would_lead_out_of_them()
    {
        Assert.Equal("info puzzle", KeysOf("b_tavern"));
        Assert.Equal("", KeysOf("b_tavern", new ToDoList()));
        Assert.Equal("info garden", KeysOf("b_waterMill"));
        Assert.Equal("", KeysOf("b_waterMill", new RewardHouses()));
        Assert.Equal("info flowerbed1 flowerbed2 remove", KeysOf("flowerbed_broken"));
        // This tutorial takes away only part of the row: info and remove go, the two skins stay.
        Assert.Equal("flowerbed1 flowerbed2", KeysOf("flowerbed_broken", new Decoration()));

        // The call before left the panel under a tutorial's holds. Selecting again without one
        // brings the puzzle key back for the click.
        KeysOf("b_tavern");
        Click(Game.Hud.BottomPanel.GetButton("puzzle")!);
        Assert.True(DialogsManager.IsWindowActive("PuzzleWindow"));
        Assert.Null(Game.Town.Map.Objects.SelectedObject);
    }

    [Fact]
    public void A_sleeping_location_has_a_page_when_the_story_has_a_puzzle_for_it()
    {
        var (darkness, panel) = (Game.Town.Darkness, Game.Hud.BottomPanel);
        var last = Game.Town.Map.Content.Plan.Locations.MaxBy(location => location.Id)!;
        // The copy differs from the last location only in its Id, so the missing info key must
        // come from that Id and not from the other data.
        darkness.SelectLocation(last with { Id = 10 }); // the outskirts
        Assert.Null(panel.GetButton("info"));
        darkness.SelectLocation(last);
        Click(panel.GetButton("info")!);
        var labels = DialogsManager.Get<SparkVale.TownMap.Panels.LocationInfoUUI>().Node.GetInChildren<Label>();
        Assert.Contains(labels, label => label.Text == Terms.Text(last.NameTerm));
    }

    [Fact]
    public void The_tray_of_the_keys_has_a_way_out()
    {
        ClickObject(Find("flowerbed_broken"));
        var tray = Game.Hud.BottomPanel.Node.Parent!.Find("Tray")!;
        Game.Hud.BottomPanel.Show();
        // Stops shortly after the first Show, so that the second one has a fade to begin again.
        // One frame later the alpha must be back at 0.
        Pass(0.1);
        Game.Hud.BottomPanel.Show(); // it fades in anew
        Advance();
        Assert.Equal(0, tray.Alpha);
        // Single also demands that the tray has exactly one such button. Clicking it has to end
        // the selection, and the tray goes with it.
        Click(tray.GetInChildren<UISimpleButton>().Single());
        Assert.Null(Game.Town.Map.Objects.SelectedObject);
        Assert.False(tray.IsActive);
    }

    [Fact]
    public void Keys_and_name_of_what_was_looked_at_fade_and_take_no_clicks()
    {
        var house = Find("b_tavern");
        ClickObject(house);
        Pass(1);
        // The nodes are kept before PutBack, because afterwards GetButton and GetHUD answer null
        // while the nodes are still fading.
        Node[] shown = [Game.Hud.BottomPanel.GetButton("info")!.Node.Parent!, house.GetHUD("Info")!.Node!];
        Game.Hud.BottomPanel.PutBack();
        Pass(0.1);
        // After 0.1 s both are half gone, and after 0.3 s in all they must be dead.
        Assert.All(shown, node => Assert.InRange(node.Alpha, 0.1f, 0.9f));
        Assert.DoesNotContain(Clickables(), target => Clickable.PathOf(target.Node).Contains("Going"));
        Assert.Equal((null, null), (Game.Hud.BottomPanel.GetButton("info"), house.GetHUD("Info")));
        Pass(0.2);
        Assert.All(shown, node => Assert.False(node.IsAlive));
    }

    [Fact]
    public void A_mended_flowerbed_changes_its_skin_for_nothing()
    {
        var grey = Find("flowerbed_broken");
        ClickObject(grey);
        Click(Game.Hud.BottomPanel.GetFirstUpgradeButton()!);
        Assert.Equal([Tutorial.Signal.BuildingSelected, Tutorial.Signal.Restorate], signals);
        WaitUntilNoHolds();

        // Taken after the mending, so that its price does not count. The change of skin must leave
        // both values as they are.
        var before = (State.Player.GameCurrency, State.Player.Prestige);
        // Looked up by its cell, which stays the same whichever object stands there after the
        // mending.
        ClickObject(Game.Town.Map.Cells[grey.X, grey.Y]!);
        Click(Game.Hud.BottomPanel.GetButton("flowerbed2")!);
        WaitUntilNoHolds();
        Assert.Equal("flowerbed2", Game.Town.Map.Cells[grey.X, grey.Y]!.Identifier);
        Assert.Equal(before, (State.Player.GameCurrency, State.Player.Prestige));
    }
}

public sealed class CollectionKeyTests : PlayedGame
{
    [Fact]
    public void What_a_collection_gives_is_never_sold_as_a_way_to_mend()
    {
        string kinds = ShippedData.Text("town/objects.json");
        // Makes the letterbox the only thing the broken flowerbed can become, and limits it to
        // one. The patterns must match the shipped text to the character, since Replace leaves a
        // text without a match as it is. The override comes before Start so that the game loads
        // it.
        OverrideContent("town/objects.json", kinds.Replace("""["flowerbed1", "flowerbed2"]""", """["d_letterbox"]""")
            .Replace("""{"identifier": "d_letterbox",""", """{"identifier": "d_letterbox", "maxCount": 1,"""));
        Start(Profiles.AtLevel(20));
        var (grey, dust) = (Game.Town.Map.Objects.FindExistingObjectInOpenLocations("flowerbed_broken")!, State.Player.GameCurrency);
        var collections = SparkVale.Quests.GameQuestsSingleton.Instance.GameCollectionsManager;
        ClickObject(grey);
        Click(Game.Hud.BottomPanel.GetFirstUpgradeButton()!);
        // With the collection not yet revealed, the key only raises an alert.
        Assert.Single(AlertMessage.All);

        // Once its items are revealed, the same key leads to the collection that has the letterbox
        // as its reward.
        foreach (var letter in collections.CurrentCollectionSingleItems) collections.RevealNewCollectionItem(letter.Id);
        Click(Game.Hud.BottomPanel.GetFirstUpgradeButton()!);
        Assert.Equal("d_letterbox", DialogsManager.Get<CollectionsWindow>().Selected!.BuildingReward.Id);
        // Neither click may cost dust or replace the broken flowerbed.
        Assert.Equal((dust, true), (State.Player.GameCurrency, grey.IsAlive));
    }
}
