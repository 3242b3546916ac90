/*
 * Plays the stage itself: what the board asks for lands in Cues, and a test answers with Done or
 * Mark when it wants the next thing to happen. Each test opens a board of one row, sets something
 * off, lets the tasks start with ProcessTask and then looks at which cues have come. The seconds
 * of a PauseTask serve as its name, so that a cue can be told by its number.
 */
using SparkVale.MatchGame;

namespace SparkVale.Match3.Tests;

/// <summary>What a cell shows, and when, while waves run over it.</summary>
public sealed class WaveTests : StageTest
{
    [Fact]
    public void A_cell_shows_a_hit_for_each_wave_or_one_after_the_other()
    {
        var game = Open("b");
        var cell = game.GameFieldController.GetCellView(0, 0)!;
        game.TaskManager.AddTask(new PauseTask(game, 9)); // a wave that is on its way
        for (int i = 1; i <= 5; i++)
        {
            var hit = new PauseTask(game, i);
            game.TaskManager.AddTask(hit);
            // Once a hit belongs to a visual state of the cell, it waits for the cell to play it:
            // ProcessTask below starts only the 9.
            cell.AddVisualState().Add(hit);
        }
        game.TaskManager.ProcessTask();
        Expect();
        cell.PlayVisualStates(isOneByOne: true);
        Expect(1);
        // Asked for again while 1 is running, the cell starts nothing yet but remembers it: 2
        // follows when 1 ends, and 3 does not.
        cell.PlayVisualStates(isOneByOne: true);
        Expect(1);
        End(1);
        Expect(2);
        End(2);
        Expect();
        // Now one call is enough for 3 and, when it ends, 4. Stopping keeps 5 from following.
        cell.PlayVisualStates(isOneByOne: false);
        Expect(3);
        End(3);
        Expect(4);
        cell.StopPlayingVisualStates();
        End(4);
        Expect();
        cell.PlayVisualStates(isOneByOne: true);
        Expect(5);
        cell.StopPlayingVisualStates();
        // Hit 5 is still running, so playing again must not start it a second time.
        cell.PlayVisualStates(isOneByOne: true);
        Expect(5);
        End(5);
        End(9);
        Assert.True(game.TaskManager.TryClose());
        Assert.Equal(0, game.TaskManager.Strandings);

        // The 9 is open until the end and was the first to start, so it leads each list.
        void Expect(params float[] hits) => Assert.Equal([9, .. hits], Cues.Where(cue => !cue.IsOver).Select(cue => cue.Seconds));
        void End(float hit) => Cues.Last(cue => cue.Seconds == hit).Done();
    }

    [Fact]
    public void A_blast_lights_up_what_it_hits_but_no_super_chip_and_no_empty_cell()
    {
        var game = Open("_ b o b h x", "goals: 1 box");
        // Emptying the cell of the super chip sets it off; its blast is the one cue that has
        // cells.
        game.GameFieldController.GetCellView(0, 2)!.EmptyCell(isSaveVisualStates: true);
        game.TaskManager.ProcessTask();
        var blast = Cues.Single(cue => cue.Cells.Count > 0);
        Assert.Equal([1, 3], blast.Lit.Select(cell => cell.Column));

        // What it hits is thrown away; the super chip itself bursts where it stands.
        for (int i = 0; i < blast.Cells.Count; i++)
            if (blast.Cells[i].Column <= 3) blast.Mark(new(MarkKind.Cell, i));
        // The empty cell at column 0 gives no effect. That leaves one for the super chip and two
        // with Wave for the chips at columns 1 and 3.
        Assert.Equal(["DestroyObjectEffect", "DestroyObjectEffect-Wave", "DestroyObjectEffect-Wave"],
            Cues.Where(cue => cue.Preset.StartsWith("Destroy")).Select(cue => cue.Preset));
    }

    [Theory, InlineData("b:b o"), InlineData("_:_ o")]
    public void A_fence_falls_when_the_wave_is_beside_it(string board)
    {
        var game = Open(board);
        game.GameFieldController.GetCellView(0, 2)!.EmptyCell(isSaveVisualStates: true);
        game.TaskManager.ProcessTask();
        var blast = Cues.Single(cue => cue.Cells.Count > 0);
        // The fence is between columns 0 and 1. The wave starts at 2, which does not touch it, and
        // brings it down on reaching 1, even if the cells there are empty.
        Reach(2);
        Assert.False(HasFallen());
        Reach(1);
        Assert.True(HasFallen());

        // A mark takes the place of a cell in the blast's own list, not its column, so the column
        // is looked up first.
        void Reach(int column) => blast.Mark(new(MarkKind.Cell, blast.Cells.ToList().FindIndex(cell => cell.Column == column)));
        bool HasFallen() => Cues.Exists(cue => cue.View is FenceView);
    }
}
