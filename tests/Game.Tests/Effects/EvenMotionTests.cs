/*
 * Measures movement frame by frame at several screen rates, so that jerks between the rules' steps
 * and the picture's frames show up. Two tests build a bare scene with a chip or an arrow; the one
 * for the land plays the real town and drags it by hand. They compare positions before and after
 * the scene advances.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Signs;
using SparkVale.Tutorials;

namespace SparkVale.Game.Tests.Effects;

/// <summary>What the rules or a hand move evenly is seen to move evenly, at the rate of any screen.</summary>
public sealed class EvenMotionTests : PlayedGame
{
    /// <summary>The town's clock runs a little fast.</summary>
    const float TownTime = 1.1f;

    [Theory]
    [InlineData(60), InlineData(75), InlineData(120), InlineData(144)]
    public void A_chip_that_falls_never_springs_back(int rate)
    {
        using var errors = new ErrorLog();
        var scene = BareScene.Begin(errors);
        scene.Clock.Scale = TownTime;
        var chip = scene.Root.Add(new Node("chip", 400, 100));
        var picture = chip.Add(new Node("picture"));
        var move = chip.Add(new ElementMove(picture));
        // Falls begin at any moment between two steps of the picture.
        for (int start = 0; start < 12; start++)
        {
            // At least a full second lets the last fall end; the extra frames, one more each time,
            // shift the moment at which the next one begins.
            for (int frame = 0; frame < rate + start; frame++) scene.Advance(1.0 / rate);
            float height = picture.World.Translation.Y;
            move.Fall(chip.Position + new Vector2(0, 76), seconds: 0.1f);
            // A twelfth of a second, 0.092 on the town's clock, ends just before the fall of 0.1
            // does.
            for (int frame = 0; frame < rate / 12; frame++)
            {
                scene.Advance(1.0 / rate);
                float next = picture.World.Translation.Y;
                Assert.True(next >= height, $"frame {frame} of fall {start}: from {height} back to {next}");
                height = next;
            }
        }
    }

    [Theory]
    [InlineData(60), InlineData(75), InlineData(120), InlineData(144)]
    public void The_land_follows_a_steady_hand_evenly(int rate)
    {
        const float Speed = 600;
        Start();
        SkipRankUps();
        WaitUntil(() => IsTownAtRest);
        Game.Town.Camera.Look(3, default);
        Pass(0.1);
        var hand = new Vector2(300, 400);
        Hands.Press(hand);
        List<float> ways = [];
        for (int frame = 0; frame < rate; frame++)
        {
            hand.X += Speed / rate;
            Hands.Move(hand);
            float before = Game.Town.Land.Position.X;
            Advance(1.0 / rate);
            // The first half second is left out, until the land moves steadily.
            if (frame > rate / 2) ways.Add(Game.Town.Land.Position.X - before);
        }
        Hands.Release(hand);
        // The share of the hand's own way: at 60 frames it moves 10 a frame, and the land must
        // move 8.5 to 11.5.
        Assert.All(ways, way => Assert.InRange(way * rate / Speed, 0.85f, 1.15f));
    }

    [Fact]
    public void An_arrow_bobs_on_in_a_game_that_is_left_open_for_weeks()
    {
        using var errors = new ErrorLog();
        var scene = BareScene.Begin(errors);
        var arrow = scene.Root.Add(new Node("arrow")).Add(new TutorialArrow());
        arrow.Highlight(ArrowTarget.Of(scene.Root.Add(new Node("key", 640, 360)), Kit.Around(80, 80)), ArrowSide.Left);
        scene.Clock.Scale = 1e6f;
        for (int day = 0; day < 12; day++) scene.Advance(0.1);
        scene.Clock.Scale = 1;
        float before = arrow.Node.Position.X;
        // About 1.2 million seconds have passed. A float of that size has steps of 0.125, so a
        // sixtieth added to it would be lost.
        for (int frame = 0; frame < 30; frame++) scene.Advance(1 / 60.0);
        Assert.NotEqual(before, arrow.Node.Position.X);
    }
}
