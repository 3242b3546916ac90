using static SparkVale.MatchGame.GameFieldControllerStatsKeyGenerator;

namespace SparkVale.MatchGame;

/// <summary>Stands between two neighbouring cells: nothing falls, is swapped or grows across it.</summary>
public sealed class FenceView(CellView first, CellView second, FenceType type) : BoardView
{
    public CellView First => first;
    public CellView Second => second;
    public bool IsDestructible => type == FenceType.Destructible;

    /// <summary>Lies, since its cells stand on one another.</summary>
    public bool IsHorizontal => first.Column == second.Column;

    public override Look Look => new(Kind: (int)type);

    public CellView GetAnotherCell(CellView cell) => cell == first ? second : first;

    public bool Separates(CellView one, CellView other) => one == first && other == second || one == second && other == first;
}

public sealed class FenceController(GameControllerBase game)
{
    readonly List<FenceView> fences = [];

    /// <summary>The cells beside which a fence stands or has stood. Every fall asks for fences, and most cells have none.</summary>
    readonly bool[] isFenced = new bool[GameFieldDescription.Cells];

    public void Init(IEnumerable<FenceDescription> descriptions)
    {
        foreach (var description in descriptions)
        {
            if (description.m_Type == FenceType.None) continue;
            var field = game.GameFieldController;
            var fence = new FenceView(
                field.GetCellView(description.m_FirstElementRow, description.m_FirstElementColumn)!,
                field.GetCellView(description.m_SecondElementRow, description.m_SecondElementColumn)!,
                description.m_Type);
            fences.Add(fence);
            isFenced[fence.First.Index] = isFenced[fence.Second.Index] = true;
            game.GameFieldControllerStats.AddToStatistic(GenerateKey(description.m_Type));
            game.Stage.Add(fence, fence.First, isHidden: false);
        }
    }

    /// <summary>Whether a fence stands between the two.</summary>
    public bool CheckFence(CellView first, CellView second)
    {
        if (!isFenced[first.Index] || !isFenced[second.Index]) return false;
        foreach (var fence in fences)
            if (fence.Separates(first, second)) return true;
        return false;
    }

    /// <summary>A blast takes the fences between two of its cells. Each breaks when the wave is at the one that was hit first.</summary>
    /// <param name="start">The middle, which is not hit itself.</param>
    /// <param name="hit">In the order in which they were hit.</param>
    public void DestroyFences(CellView start, ICollection<CellView> hit)
    {
        foreach (var cell in hit)
        {
            if (cell.IsHole || !isFenced[cell.Index]) continue;
            for (int i = fences.Count - 1; i >= 0; i--)
            {
                if (!CanBeKnockedDown(fences[i], cell)) continue;
                var other = fences[i].GetAnotherCell(cell);
                if (other != start && !hit.Contains(other)) continue;
                var task = Destroy(fences[i], cell);
                if (!cell.CheckingTasksInVisualState(task) && !other.CheckingTasksInVisualState(task)) cell.AddOtherTasks(task);
            }
        }
    }

    /// <summary>The hammer takes all fences around a cell.</summary>
    public void TryKillFence(CellView cell)
    {
        for (int i = fences.Count - 1; i >= 0; i--)
            if (CanBeKnockedDown(fences[i], cell)) Destroy(fences[i], cell);
    }

    public bool HasDestructibleFence(CellView cell) => fences.Exists(fence => CanBeKnockedDown(fence, cell));

    static bool CanBeKnockedDown(FenceView fence, CellView from) => fence.IsDestructible && (fence.First == from || fence.Second == from);

    DamageTask Destroy(FenceView fence, CellView cell)
    {
        fences.Remove(fence);
        game.GameFieldControllerStats.AddDestroyStat("DestroyFence");
        var task = new DamageTask(game, fence, cell,
            fence.IsHorizontal ? "m_fenceHorizontalExposion" : "m_fenceVertialExposion", "DestroyChain")
        { IsGone = true };
        game.TaskManager.AddTask(task);
        return task;
    }
}
