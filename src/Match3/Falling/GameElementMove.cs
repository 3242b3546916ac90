namespace SparkVale.MatchGame;

public enum CandidateType { Down, Down_Left, Down_Right, Up }

/// <summary>How elements fall: straight down first, then one slide at a time.</summary>
public sealed class GameElementMove(GameControllerBase game)
{
    /// <summary>Lets everything over an empty cell drop by one. From the bottom up, so that a whole column moves together.</summary>
    public void AllDropDown(FallingStep step)
    {
        step.Open.Clear();
        foreach (var to in game.GameFieldController.Cells)
            if (IsOpen(step, to) && !TryDropInto(step, to)) step.Open.Add(to);
    }

    /// <summary>The same after a slide, which lets nothing drop but what was above it.</summary>
    public void DropDownAbove(FallingStep step, CellView left)
    {
        var cell = left;
        while (!step.IsBlocked(cell) && TryDropInto(step, cell)) cell = Above(cell)!;
        int place = step.Open.FindIndex(open => open.Index > cell.Index);
        step.Open.Insert(place < 0 ? step.Open.Count : place, cell);
    }

    /// <summary>The lowest slide that is possible to this side: the cell that it has left, or null when there is none.</summary>
    public CellView? AllDropLeftRightDown(FallingStep step, CandidateType type)
    {
        int side = type == CandidateType.Down_Left ? 1 : -1;
        foreach (var to in step.Open)
        {
            if (!IsOpen(step, to) || game.GeneratorController.IsCellIsGeneratorCell(to)
                || game.GameFieldController.GetCellView(to.Row + 1, to.Column + side) is not { } from
                || !CanMove(step, from, to) || IsCornerFenced(from, to)) continue;
            Move(step, from, to, type);
            return from;
        }
        return null;
    }

    /// <summary>Lets all that can rise go up by one. From the top down, so that a whole column moves together. No fall does this.</summary>
    public void AllMoveUp(FallingStep step)
    {
        foreach (var from in Enumerable.Reverse(game.GameFieldController.Cells))
            if (from.Element is { CanMoveDown: true } && Above(from) is { } to && IsOpen(step, to) && IsWayFree(step, from, to))
                Move(step, from, to, CandidateType.Up);
    }

    /// <summary>Whether no empty cell lies to the right of where a slide would end. No fall asks this.</summary>
    public bool CanDropLeftOrRight(CandidateType type, CellView candidate) => type is not (CandidateType.Down_Left or CandidateType.Down_Right)
        || game.GameFieldController.GetCellView(candidate.Row, candidate.Column + 1) is not { IsHole: false, IsCellEmpty: true };

    /// <summary>Keeps slides out of the empty cells that something will drop into: those below, and those that a portal leads to.</summary>
    public void BlockColumn(FallingStep step, CellView cell)
    {
        step.Exits.Clear();
        BlockBelow(step, cell);
    }

    void BlockBelow(FallingStep step, CellView cell)
    {
        BlockTeleport(step, cell);
        for (int row = cell.Row - 1; game.GameFieldController.GetCellView(row, cell.Column) is { IsHole: false, IsCellEmpty: true } below; row--)
        {
            step.Block(below);
            BlockTeleport(step, below);
        }
    }

    void BlockTeleport(FallingStep step, CellView cell)
    {
        // Portals may lead in a ring.
        if (game.PortalsController.GetExit(cell) is not { IsCellEmpty: true } exit || step.Exits.Contains(exit)) return;
        step.Exits.Add(exit);
        step.Block(exit);
        BlockBelow(step, exit);
    }

    CellView? Above(CellView cell) => game.GameFieldController.GetCellView(cell.Row + 1, cell.Column);

    bool TryDropInto(FallingStep step, CellView to)
    {
        if (Above(to) is not { } from || !CanMove(step, from, to)) return false;
        Move(step, from, to, CandidateType.Down);
        return true;
    }

    static bool IsOpen(FallingStep step, CellView cell) => cell is { IsCellEmpty: true, IsHole: false } && !step.IsBlocked(cell);

    bool CanMove(FallingStep step, CellView from, CellView to) => from.Element is { CanDropDown: true } && IsWayFree(step, from, to);

    bool IsWayFree(FallingStep step, CellView from, CellView to) =>
        !step.IsBlocked(from) && !game.BlockerController.IsCellUnderBlocker(from) && !game.FenceController.CheckFence(from, to);

    /// <summary>A slide goes around a corner: down and then aside, or aside and then down.</summary>
    bool IsCornerFenced(CellView from, CellView to)
    {
        return IsFenced(game.GameFieldController.GetCellView(to.Row, from.Column))
            && IsFenced(game.GameFieldController.GetCellView(from.Row, to.Column));

        bool IsFenced(CellView? corner) =>
            corner != null && (game.FenceController.CheckFence(from, corner) || game.FenceController.CheckFence(corner, to));
    }

    void Move(FallingStep step, CellView from, CellView to, CandidateType type)
    {
        step.Block(to);
        step.Added.Add(to);
        game.TaskManager.AddTask(new MoveObjectByLineTask(game, from.ElementView!, from, to));
        (from.ElementView, to.ElementView) = (null, from.ElementView);
        if (type == CandidateType.Down) BlockColumn(step, to);
    }
}
