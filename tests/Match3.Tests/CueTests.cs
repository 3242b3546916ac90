/*
 * Checks which cues the game asks for, in what order, and what the rules have already counted
 * while a cue is still running. A test opens a small level, changes it through a controller, and
 * calls ProcessTask to start what waits. Cues then holds what is running until End or a mark
 * answers it. TryClose tells whether the work is over, and has to be true before another round
 * begins.
 */
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

/// <summary>What the board asks to be shown, on a stage that answers only when it is told to.</summary>
public sealed class CueTests : StageTest
{
    /// <summary>Ends what is shown, and names it.</summary>
    string End()
    {
        // The list is copied and emptied before anything is answered, so that a cue started by an
        // answer stays in Cues for the next End.
        Cue[] ended = [.. Cues];
        Cues.Clear();
        foreach (var cue in ended) InstantStage.Answer(cue);
        return string.Join(' ', ended.Select(cue => cue.Preset));
    }

    /// <summary>
    /// Each string after the element is what one End must name. The box shows both its levels in
    /// one string, the lamp needs two rounds, and ice of level 2 shows only its last cue.
    /// </summary>
    [Theory]
    [InlineData("I = red ice 2", "I", "m_iceKill")]
    [InlineData("", "Q", "m_graniteKill")]
    [InlineData("", "D", "_diamondExplosionSecondLevel")]
    [InlineData("", "r2r", "m_chainHorizontalBreakEffect")]
    [InlineData("e = nothing carpet 3", "e", "m_carpet1")]
    [InlineData("x = box 2", "x", "m_chest1 m_chestKill")]
    [InlineData("e = gun east blue 3", "e", "Gun.Hit Gun.Hit")]
    [InlineData("", "L", "Lamp.LevelUp", "Lamp.LevelUp")]
    public void Two_hits_at_once_are_seen_together_one_by_one_or_only_as_the_last(string letter, string element, params string[] shown)
    {
        var game = Open($"{element} b", $"goals: 9 blue\n{letter}");
        // Both hits come before ProcessTask, so the game has them together when it decides what to
        // show.
        for (int i = 0; i < 2; i++) game.BlockerController.ChangeBlockersLevels(game.GameFieldController.Cells[0], isSaveVisualStates: false);
        game.TaskManager.ProcessTask();
        Assert.Equal(shown, shown.Select(_ => End()));
        // True only if the expected rounds were enough; a further cue would leave the task open.
        Assert.True(game.TaskManager.TryClose());
    }

    [Fact]
    public void A_box_counts_for_its_goal_before_the_blast_has_reached_it()
    {
        var game = Open("h x b x", "goals: 2 box");
        game.GameFieldController.Cells[0].EmptyCell(isSaveVisualStates: true);
        game.TaskManager.ProcessTask();
        Assert.DoesNotContain(Cues, cue => cue.Preset == "m_chestKill");
        // One of the two boxes is already on the goal's visible count, although no box has been
        // asked to break yet.
        Assert.Equal(1, game.TargetController.Targets[0].CountView);
    }

    [Fact]
    public void A_balloon_rises_out_of_sight_and_a_weight_flies_to_its_goal()
    {
        var game = Open("A O", "goals: 1 balloon, 1 weight\ntop-catchers: a\ncatchers: b\nA = balloon");
        game.CatchersController.CheckCatchers();
        game.TaskManager.ProcessTask();
        // Both leave in one check and one round, the balloon with its own effect and the weight
        // with a flight.
        Assert.Equal("KillByTaskManager.Balloon FlyEffect-Element", End());
        Assert.True(game.TargetController.IsTargetsCompleted);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_ball_that_is_hit_while_it_fills_is_full_at_once(bool isSeenToFill)
    {
        var game = Open("c b", "goals: 1 ball");
        var cell = game.GameFieldController.Cells[0];
        cell.ElementView!.Touch(new(1, cell, TouchType.TouchByColor6, Color.Red));
        if (isSeenToFill) game.TaskManager.ProcessTask();
        // Touch asks for this cue by itself: it is there even in the case where ProcessTask has
        // not run yet.
        Assert.Equal("_redFill", Cues.Single().Preset);
        game.BlockerController.ChangeBlockersLevels(cell, isSaveVisualStates: false);
        game.TaskManager.ProcessTask();
        // Only the flight is left to end. The filling has gone from Cues without the test
        // answering it, so the hit did not wait for it.
        Assert.Equal("FlyEffect-Element", End());
    }

    [Fact]
    public void Each_wave_shows_what_it_has_done_to_a_carpet()
    {
        var game = Open("h e b", "goals: 1 carpet\ne = ring carpet 3");
        game.GameFieldController.Cells[0].EmptyCell(isSaveVisualStates: true);
        game.TaskManager.ProcessTask();
        // Ends one round after another until the task closes, collecting the names in the order in
        // which they were shown.
        string shown = "";
        while (!game.TaskManager.TryClose()) shown += End() + " ";
        // The carpet starts at 3, and each of two waves takes one level, so 2 is shown before 1
        // and neither is skipped.
        Assert.Equal(["m_carpet2", "m_carpet1"], shown.Split(' ').Where(preset => preset.Contains("carpet")));
    }

    [Fact]
    public void Those_of_a_crowd_who_are_hit_with_the_last_do_not_spin_first()
    {
        var game = Open("C C C b");
        // First one of the three is hit alone and spins. Then all three are hit before
        // ProcessTask, and the round must hold the end of the crowd with no spin in it.
        foreach (int count in (int[])[1, 3])
        {
            foreach (var cell in game.GameFieldController.Cells[..count])
                game.BlockerController.ChangeBlockersLevels(cell, isSaveVisualStates: false);
            game.TaskManager.ProcessTask();
            Assert.Equal(count == 1 ? "Crowd.Spin" : "Crowd.Destroy", End());
            Assert.True(game.TaskManager.TryClose());
        }
    }

    /// <summary>The goal asks for the sand that came, too.</summary>
    [Theory, InlineData(1, "", 0), InlineData(2, "_sandKillExplosion", 1)]
    public void A_sand_bank_that_is_hit_twice_loses_its_sand_as_soon_as_the_glass_is_gone(int hits, string shown, int counted)
    {
        var game = Open("B b", "goals: 1 sand");
        var cell = game.GameFieldController.Cells[0];
        for (int i = 0; i < hits; i++) game.BlockerController.ChangeBlockersLevels(cell, isSaveVisualStates: false);
        game.TaskManager.ProcessTask();
        var melting = Cues.Single();
        // The melting cue is taken out without being ended, so that the later End names only what
        // its Progress mark has set off.
        Cues.Clear();
        melting.Mark(new(MarkKind.Progress));
        Assert.True(game.TaskManager.TryClose());
        var goal = game.TargetController.Targets[0];
        // After one hit the sand stays, uncounted, and fills the cell. After two it is gone,
        // counted once, and the cell is empty.
        Assert.Equal((shown, counted, 2, counted == 1), (End(), goal.CountView, goal.Required, cell.IsCellEmpty));
    }
}
