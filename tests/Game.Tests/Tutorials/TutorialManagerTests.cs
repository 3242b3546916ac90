/*
 * Checks the machinery under the tutorials: which may start, what is stored as played, how scripts
 * wait and end, and how the bubble, arrow, fade and camera behave. Most tests start a profile and
 * then either call Tutorial directly or hand a small script to TutorialRunner.StartInTown under
 * the id Watermill. These scripts stand at the end of the class; each derives from Base, and its
 * Run yields the waits between its steps. The times a test lets pass are matched to the waits in
 * its script, so the two must be changed together. An error that a test provokes is announced to
 * Errors beforehand.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;
using SparkVale.Tutorials;
using SparkVale.Tutorials.Scripts;
using Id = SparkVale.Tutorials.Tutorial.Type;

namespace SparkVale.Game.Tests.Tutorials;

public sealed class TutorialManagerTests : Pupil
{
    /// <summary>
    /// Null when nothing has been stored, which isn't the same as an empty list: removing the
    /// entries one by one leaves an empty list, ResetTutorials() leaves null.
    /// </summary>
    static int[]? Stored => State.Player.Get<int[]>("tutorials");

    /// <summary>
    /// The first story has no quests, the second breaks off in the middle of an object and can't be
    /// parsed.
    /// </summary>
    [Theory]
    [InlineData("""{"quest": []}""")]
    [InlineData("""{"quest": [{"sortNumber": """)]
    public void A_missing_or_broken_story_keeps_the_onboarding_for_later(string story)
    {
        string whole = ShippedData.Text("default_quests.json");
        OverrideContent("default_quests.json", story);
        Errors.Expect("");
        Start();
        new PlayerBot(this).PlayUntil(() => IsTownAtRest && !Game.Features.IsGreeting);
        Assert.Null(Stored);

        // As nothing was stored under the broken story, the restart with the whole one begins with
        // the very first tutorial.
        OverrideContent("default_quests.json", whole);
        Restart();
        Assert.True(Tutorial.IsTutorialActive(Id.MapIntro));
    }

    [Theory]
    [InlineData(3, Id.Puzzle)]
    [InlineData(10, Id.None)]
    public void A_profile_from_before_the_tutorials_keeps_its_town(int level, Id first)
    {
        Start(Profiles.AtLevel(level));
        Pass(1);
        Assert.Equal(first, Tutorial.Instance.InTown);
        Assert.NotNull(Game.Town.Map.Objects.FindExistingObject("b_townHall"));
        // At level 10 no tutorial starts and Decoration counts as played; at level 3 the jigsaw's
        // starts and Decoration is still to come.
        Assert.Equal(first == Id.None, Tutorial.IsTutorialPlayed(Id.Decoration));
    }

    [Fact]
    public void The_played_list_is_kept_in_the_order_of_completion()
    {
        Start(Profiles.AfterIntro);
        Assert.Equal([20, 21], Stored!);
        // A tutorial that is running counts as played although the stored list doesn't have it
        // yet. Cancelling it takes that back.
        Assert.True(Tutorial.IsTutorialPlayed(Id.FirstQuestNew));
        // While one tutorial runs, both ways of starting another are refused.
        Assert.False(Tutorial.StartTutorial(Id.Decoration) || Tutorial.StartInfinityTutorial(Id.StarAlert));

        Tutorial.RestartTutorial();
        Assert.True(Tutorial.IsTutorialActive(Id.FirstQuestNew));
        Tutorial.CancelTutorial();
        Assert.False(Tutorial.IsTutorialActive() || Tutorial.IsTutorialPlayed(Id.FirstQuestNew));

        Tutorial.ResetTutorial(Id.MapIntro);
        Assert.Equal([21], Stored!);
        // Replaces the stored list instead of adding to it: 21 is gone. What is known in memory
        // stays as it was until Init() reads the store again, so MapFlashback still counts as
        // played and Match3IntroBonus doesn't yet.
        Tutorial.CompleteSomeTutorials(Id.Dust, Id.Match3IntroBonus);
        Assert.Equal([10, 40], Stored!);
        Assert.True(Tutorial.IsTutorialPlayed(Id.MapFlashback));
        Assert.False(Tutorial.IsTutorialPlayed(Id.Match3IntroBonus));
        Tutorial.Init();
        Assert.False(Tutorial.IsTutorialPlayed(Id.MapFlashback));
        foreach (var id in (Id[])[Id.Dust, Id.Match3IntroBonus]) Tutorial.ResetTutorial(id);
        Assert.Empty(Stored!);
        Tutorial.ResetTutorials();
        // Removing an id when nothing is stored must not create an empty list.
        Tutorial.ResetTutorial(Id.Dust);
        Assert.Null(Stored);
    }

    [Fact]
    public void A_script_hears_only_signals_that_come_while_it_waits_and_gives_all_back_when_it_fails()
    {
        Start(Profiles.AfterIntro);
        var script = new Failing();
        TutorialRunner.Instance.StartInTown(script, Id.Watermill);
        // Used up by WaitForAnySignal in the script. It isn't kept for the later wait for the same
        // signal, which is why Speedup has to be sent again below.
        Tutorial.Trigger(Tutorial.Signal.Speedup);
        Pass(1);
        Click(new(640, 360)); // too early
        // The script takes a tap 1.5 seconds after its zoom has ended. The click after one second
        // falls into that delay; the one after 2.5 seconds counts.
        Pass(1.5);
        Assert.Equal((0, true), (script.Steps, TownHolds.Carp.IsHeld));
        Click(new(640, 360));
        Pass(1);
        Assert.Equal(1, script.Steps);

        Errors.Expect("on purpose");
        // Lets the script run on to its exception. The signal after it finds no script waiting.
        Tutorial.Trigger(Tutorial.Signal.Speedup);
        Tutorial.Trigger(Tutorial.Signal.Upgrade);
        WaitUntil(() => IsTownAtRest, patience: 2);
        // A script that fails still counts as learnt, so it can't hold up the player, and its
        // holds are given back.
        Assert.True(HasLearnt(Id.Watermill) && !IsBeingTaught && !TownHolds.Carp.IsHeld);
    }

    [Fact]
    public void A_script_without_steps_ends_a_frame_after_it_has_started()
    {
        Start(Profiles.AfterIntro);
        var (runner, told) = (TutorialRunner.Instance, new List<string>());
        // Both listeners read InTown at the time of the event. By the end it is already None, so
        // whoever listens may start the next tutorial.
        runner.OnTutorialStarted += () => told.Add($"{Tutorial.Instance.InTown} has started");
        runner.OnTutorialEnded += () => told.Add($"{Tutorial.Instance.InTown} runs");
        foreach (var script in (Base[])[new Bare(), new Still()])
        {
            // Makes room for the script; whatever the cancelling reports is cleared away before
            // the start.
            Tutorial.CancelTutorial();
            told.Clear();
            runner.StartInTown(script, Id.Watermill);
            // The start is told within the call itself, before any frame has passed.
            Assert.Equal(["Watermill has started"], told);
            Advance();
            Advance();
            Assert.Equal(["Watermill has started", "None runs"], told);
        }
    }

    [Fact]
    public void The_camera_is_free_again_when_it_has_flown_back()
    {
        Start(Profiles.AfterIntro);
        var (camera, script) = (Game.Town.Camera, new Zooming());
        WaitUntil(() => !camera.IsZooming);
        var before = (camera.GetPinch(), camera.GetPosition());
        TutorialRunner.Instance.StartInTown(script, Id.Watermill);
        WaitUntil(() => script.IsReverting);
        Assert.NotEqual(before, (camera.GetPinch(), camera.GetPosition()));
        // The flight back takes between 0.4 and 0.6 seconds. The script goes on for five, so it is
        // the end of the flight and not that of the script that frees the camera.
        Pass(0.4);
        Assert.False(camera.PanEnabled || camera.PinchEnabled);
        Pass(0.2);
        Assert.True(camera.PanEnabled && camera.PinchEnabled);
        Assert.Equal(before, (camera.GetPinch(), camera.GetPosition()));
    }

    [Fact]
    public void One_text_gives_way_to_the_next_and_the_tag_that_asks_for_a_click_stays()
    {
        Start(Profiles.AfterIntro);
        TutorialRunner.Instance.StartInTown(new Talking(), Id.Watermill);
        var message = TutorialOverlay.Instance.Message;
        Pass(0.5);
        Assert.True(message.Node.Alpha is > 0.7f and < 1 && IsTagShown());
        Pass(0.2);
        Click(new(640, 100));
        // A click starts the change of texts: after 0.2 seconds the old one is still there, after
        // 0.4 the new one. The tag must be seen at both times.
        Pass(0.2);
        Assert.True(message.Label!.Text == Terms.Text("ui_play") && IsTagShown(), "The first text is still going");
        Pass(0.2);
        Assert.True(message.Label!.Text == Terms.Text("ui_ok") && IsTagShown());
        Pass(0.3);
        Click(new(640, 100));
        Pass(0.2);
        Assert.True(IsTagShown());
        Pass(0.2);
        Assert.False(IsTagShown());

        Assert.True(Tutorial.StartMatch3Tutorial(Id.DragObject));
        // The tutorials of the town and of a level have a place each, InTown and InMatch3, so the
        // end of one must leave the other's bubble alone.
        WaitUntil(() => Tutorial.Instance.InMatch3 == Id.None);
        Assert.True(message.IsDisplaying, "The tutorial beside a level has taken the town's bubble with it");
        Tutorial.CancelTutorial();
        Assert.Equal(0, message.Node.Alpha);

        bool IsTagShown() => message.Node.GetInChildren<Label>().Any(label => label.Text == Terms.Text("match3.tutorial.press_to_continue"));
    }

    [Fact]
    public void The_bubble_glides_away_from_what_is_pointed_at()
    {
        Start(Profiles.AfterIntro);
        TutorialRunner.Instance.StartInTown(new Pointing(), Id.Watermill);
        var message = TutorialOverlay.Instance.Message;
        Pass(1);
        float start = Left();
        WaitUntil(() => TutorialOverlay.Instance.Arrow.IsRunning);
        Pass(0.2);
        Assert.Equal(start, Left());
        Pass(0.25);
        float way = Left();
        Pass(0.5);
        // Half way the bubble has to be at least 10 units from both its start and its end, which a
        // jump would fail. Going from 300 to 100, it would have to be between 110 and 290.
        Assert.InRange(way, Left() + 10, start - 10);

        float Left() => message.Node.Find("bubble")!.Position.X;
    }

    [Theory]
    [InlineData(ArrowSide.Left, true), InlineData(ArrowSide.Top, true), InlineData(ArrowSide.Right, false)]
    public void A_pupil_notices_an_arrow_that_has_no_room_in_the_window(ArrowSide side, bool hasRoom)
    {
        Start(Profiles.AfterIntro);
        TutorialRunner.Instance.StartInTown(new Offering(side), Id.Watermill);
        // The check that Pupil makes in every frame throws out of Pass, so the exception is caught
        // here and its message examined.
        var fault = Record.Exception(() => Pass(3));
        Assert.Equal(hasRoom, fault == null);
        Assert.True(hasRoom ? TutorialOverlay.Instance.Arrow.IsRunning : fault!.Message.Contains("another side"));
    }

    [Fact]
    public void An_id_without_a_script_is_told_of()
    {
        Start(Profiles.AfterIntro);
        Tutorial.CancelTutorial();
        Errors.Expect("No script for 99: add it to TutorialScripts.");
        Assert.False(Tutorial.StartTutorial((Id)99));
    }

    [Theory]
    [InlineData(true, 1), InlineData(false, 0.65f)]
    public void Night_falls_and_lifts_in_a_quarter_of_a_second_however_dark_it_gets(bool isFullBlack, float darkest)
    {
        Start(Profiles.AfterIntro);
        Tutorial.CancelTutorial();
        var fade = TutorialOverlay.Instance.Fade;
        fade.FadeIn(isFullBlack);
        Pass(0.2);
        // At an even pace 0.2 of 0.25 seconds make 0.8 of the full darkness: 0.8 when it is black,
        // 0.52 when it goes to 0.65. Dividing by the darkest value lets one range serve both.
        Assert.InRange(fade.Node.Alpha / darkest, 0.7f, 0.9f);
        Pass(0.1);
        fade.FadeOut();
        Pass(0.2);
        Assert.InRange(fade.Node.Alpha / darkest, 0.1f, 0.3f);
    }

    [Fact]
    public void The_fence_lets_through_only_the_target_the_arrow_that_presses_it_and_a_message_box()
    {
        Start(Profiles.AfterIntro);
        new PlayerBot(this).PlayUntil(() => Tutorial.IsTutorialActive(Id.Puzzle) && TutorialOverlay.Instance.Arrow.IsRunning);
        var arrow = TutorialOverlay.Instance.Arrow;
        // Compared as a whole list, so any other key that could be clicked would fail it.
        Assert.Equal([Game.Hud.PuzzleKey.Node, arrow.Node], Clickables().Select(found => found.Node));
        MessageBox.Show(MessageBox.Error.Unkown, null);
        Press("ui_ok");
        Pass(1);
        Click(new Vector2(arrow.Box.MidX, arrow.Box.MidY));
        WaitUntil(() => DialogsManager.IsWindowActive(PuzzleWindowUGUI.WindowName));
        new PlayerBot(this).PlayUntil(() => HasLearnt(Id.Puzzle));
    }

    [Fact]
    public void A_levels_lesson_can_be_skipped()
    {
        Start(Profiles.AfterIntro);
        Click(Game.Hud.PlayKey);
        Press("ui_play");
        Press("match3.skip.all.tutorial");
        // No current step means that the skip has ended the whole lesson, not just gone on to its
        // next step.
        Assert.Null(Screen!.Game.TutorialController.CurrentStep);
    }

    /// <summary>
    /// Leaves Run as Base has it, whereas Still overrides it with an empty sequence; both have to
    /// end in the same way.
    /// </summary>
    sealed class Bare : Base;

    sealed class Offering(ArrowSide side) : Base
    {
        protected override IEnumerable<Wait> Run()
        {
            // In an iterator a using lasts over the yields and is released when the sequence ends
            // or is disposed of.
            using var stage = ClearStage();
            yield return WaitForHud();
            yield return OfferButton(Hud[HudPlace.Settings], "ui_play", Tutorial.Signal.TODOWindowOpened, side);
        }
    }

    sealed class Still : Base
    {
        protected override IEnumerable<Wait> Run() => [];
    }

    sealed class Zooming : Base
    {
        public bool IsReverting { get; private set; }

        protected override IEnumerable<Wait> Run()
        {
            yield return ZoomToBuilding(Find("b_fountain")!, zoom: 0.3f);
            RevertZoom();
            // Set once the flight back has been ordered, so the test can measure its time from
            // here.
            IsReverting = true;
            yield return Wait.Seconds(5);
        }
    }

    sealed class Talking : Base
    {
        protected override IEnumerable<Wait> Run()
        {
            // Tell waits for a click before the script goes on; Say, as used in Pointing, goes on
            // at once.
            yield return Tell("ui_play");
            yield return Tell("ui_ok");
            yield return Wait.Seconds(5);
        }
    }

    sealed class Pointing : Base
    {
        protected override IEnumerable<Wait> Run()
        {
            Say("ui_play");
            yield return Wait.Seconds(1.5f);
            // The target is a box given in the units of the message's own node, so that it can be
            // put in the bubble's way without any real object.
            PointAt(ArrowTarget.Of(Overlay.Message.Node, SKRect.Create(280, 600, 60, 60)), ArrowSide.Top);
            yield return Wait.Seconds(5);
        }
    }

    sealed class Failing : Base
    {
        /// <summary>
        /// Goes up when the tap has been accepted, so 0 means that the script is still before or in
        /// that wait.
        /// </summary>
        public int Steps { get; private set; }

        public override Hold[] Held => [TownHolds.Carp];

        protected override IEnumerable<Wait> Run()
        {
            yield return WaitForUnlock();
            // Joins three holds into one, so that a single using gives them all back, also when
            // the exception below ends the script.
            using var stage = Holds.Of(ClearStage(), HoldHands(), HoldTown());
            yield return WaitForAnySignal();
            yield return ZoomToBuilding(Find("b_fountain")!, zoom: 0.3f);
            Overlay.Fade.FadeIn(fullBlack: false, Hud.PlayKey);
            Say("hud_allert_star");
            yield return WaitForTap(delay: 1.5f);
            Steps++;
            yield return WaitForSignal(Tutorial.Signal.Speedup);
            throw new InvalidOperationException("on purpose");
        }
    }
}
