/*
 * Plays the demo board and the other test scenes that number keys open, and checks what their
 * effects leave behind. Open brings up the board; Items takes the cells' nodes as they are at that
 * moment, in the order of GameField.Points; PlayOut lets effects finish and checks that the grid
 * is whole. Changes are counted by comparing the nodes before and after.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.DevTools;
using Point = SparkVale.Game.DevTools.GameField.Point;

namespace SparkVale.Game.Tests.DevTools;

public sealed class ShowcaseTests : DeveloperGame
{
    DemoRoot Demo => Scene.Root.GetInChildren<DemoRoot>().Single();
    Node?[] Items => Array.ConvertAll(GameField.Points, Demo.Field.Item);

    void Open()
    {
        Start(Profiles.AtLevel(10));
        Type(Key.Two);
        Advance();
    }

    /// <summary>Every cell has its item in its place, and nothing else lies about but the target and perhaps a waiting star.</summary>
    void PlayOut(int others = 1)
    {
        // Fifty steps of 0.1 are five seconds, for effects still under way to end.
        for (int i = 0; i < 50; i++) Advance(0.1);
        Look();
        Assert.All(GameField.Points, point =>
            Assert.Equal((point.Place, 1), (Motions.Place(Demo.Field.Item(point)!), Demo.Field.Item(point)!.Presence)));
        // With the default of 1 exactly one selector may remain beyond the cells; a waiting star
        // needs others: 2.
        Assert.InRange(Demo.Node.GetInChildren<SpriteRndSelector>().Count() - GameField.Points.Length, 1, others);
    }

    [Fact]
    public void Each_button_changes_the_cells_that_it_should_and_leaves_a_whole_grid()
    {
        Open();
        Pass(0.5);
        Picture("showcase");
        // Buttons that aren't listed must change no cell, as GetValueOrDefault gives 0 for them;
        // Explosion Star is judged apart, by more than one.
        Dictionary<string, int> changed = new()
        {
            ["2 Fall"] = 8,
            ["3.1 collapse and fly"] = 3,
            ["3.2 Destroy Effect"] = 3,
            ["5. Collapse to superchip"] = 5,
            ["8.1 Swap - One way"] = 2,
            ["Explosion Demo"] = 5,
            ["Fill Star"] = 3,
            ["SuperStar"] = 64,
            ["Arrows"] = 1,
            ["Hammer"] = 1,
        };
        foreach (var (name, _) in Demo.Buttons)
        {
            // A row of three, a pod and a chest have to be there, or some button would have
            // nothing to work on.
            while (Demo.Field.FindThreeInARow() is [] || Demo.Field.GetAllItems(DemoKind.Pod) is [] || Demo.Field.GetAllItems(DemoKind.Chest) is [])
                Demo.Field.Refill();
            var before = Items;
            var (pods, chests) = (Demo.Field.GetAllItems(DemoKind.Pod), Demo.Field.GetAllItems(DemoKind.Chest));
            if (name == "Fill Star") ClickNamed(name);
            ClickNamed(name);
            PlayOut();
            // Nodes are compared, not kinds: a swap changes two cells, while a pod that cracks
            // stays the same node and changes none.
            int count = before.Zip(Items).Count(pair => pair.First != pair.Second);
            Assert.True(name == "Explosion Star" ? count > 1 : count == changed.GetValueOrDefault(name), $"'{name}' has changed {count} cells");
            if (name == "6. Destroy pod") Assert.Equal(pods, Demo.Field.GetAllItems(DemoKind.CrackedPod));
            if (name == "7. Open Chest") Assert.Equal(chests, Demo.Field.GetAllItems(DemoKind.MiddleChest));
        }
    }

    [Fact]
    public void Of_two_that_change_places_and_change_back_the_first_passes_over_the_other()
    {
        Open();
        Node first = Demo.Field.Item(new Point(4, 4))!, over = Demo.Field.Item(new Point(4, 5))!, right = Demo.Field.Item(new Point(5, 4))!;
        var (before, home) = (Items, first.Position);
        ClickNamed("8.2 Swap - In Out");
        WaitUntil(() => Vector2.Distance(Motions.Place(first), home) > 70);
        // The partner may be either neighbour. If the one at (4, 5) still stands at its own place,
        // it is the one at (5, 4) that moves.
        var other = Motions.Place(over) == over.Position ? right : over;
        Assert.True(first.Place > other.Place);
        Assert.InRange(Vector2.Distance(Motions.Place(other), home), 0, 6);
        PlayOut();
        Assert.Equal(before, Items);
    }

    [Fact]
    public void What_breaks_is_out_of_sight_as_soon_as_more_pods_or_chests_are_opened()
    {
        Open();
        while (Demo.Field.GetAllItems(DemoKind.Pod) is [] || Demo.Field.GetAllItems(DemoKind.Chest) is []) Demo.Field.Refill();
        Advance();
        int items = Count();
        Demo.DestroyPod();
        Demo.DestroyPod();
        Assert.True(Count() > items);
        // Opening chests has to remove the pieces of the pods at once, which brings the count back
        // to where it began.
        Demo.DestroyChest();
        Advance();
        Assert.Equal(items, Count());

        int Count() => Demo.Node.GetInChildren<SpriteRndSelector>().Count();
    }

    [Fact]
    public void Effects_may_overlap_and_follow_the_chosen_speed_and_the_game_goes_on_afterwards()
    {
        Open();
        var (random, buttons) = (new RandomSource(7), Demo.Buttons);
        for (int i = 0; i < 300; i++)
        {
            buttons[random.Next(buttons.Length)].Play();
            Advance(random.NextFloat() / 10);
        }
        PlayOut(others: 2);

        Demo.ChangeGameSpeed(0.5f);
        Assert.Equal("0.50", Demo.SpeedText);
        var hit = Demo.Field.Item(new Point(3, 4))!;
        Demo.HammerEffect();
        // At half speed 1.6 to 1.8 seconds stand for 0.8 to 0.9 at full speed.
        Assert.InRange(WaitUntil(() => !hit.IsAlive), 1.6, 1.8);

        // Size is one past the last index, so filling there must do nothing and not throw.
        Demo.Field.FillObject(new(GameField.Size, 0));
        Assert.Null(Demo.Field.Item(new(GameField.Size, 0)));

        Demo.SuperStarEffect();
        Type(Key.Two);
        Type(Key.One);
        WaitUntilNoHolds();
        Pass(3);
        Assert.True(IsTownAtRest && !Scene.Root.GetInChildren<DemoRoot>().Any());
    }

    [Fact]
    public void The_other_test_scenes_play_again_and_again_and_leave_nothing_behind()
    {
        Start(Profiles.AtLevel(10));
        foreach (var key in (Key[])[Key.Three, Key.Four, Key.Five, Key.Six])
        {
            Type(key);
            Pass(0.1);
            var shelf = Scene.Root.GetInChildren<MotionShelf>().Single().Node.Find("Stage/Shelf")!;
            Node[] things = [.. shelf.Children.Select(place => place.Children.Single())];
            Pass(0.65);
            Picture($"test-scene-{key}");
            // The first things must all be gone and replaced, yet each place again holds just one,
            // so nothing piles up.
            WaitUntil(() => !things.Any(thing => thing.IsAlive), patience: 5);
            Assert.All(shelf.Children, place => Assert.Single(place.Children));
        }
        Type(Key.One);
        WaitUntilNoHolds();
        Assert.True(IsTownAtRest && !Scene.Root.GetInChildren<MotionShelf>().Any());
    }
}
