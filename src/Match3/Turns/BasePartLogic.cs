namespace SparkVale.MatchGame;

/// <summary>A phase of a turn: plays commands one after another and waits for what they leave behind.</summary>
public abstract class BasePartLogic(GameControllerBase game)
{
    protected readonly GameControllerBase game = game;

    public abstract IEnumerator<Step> Play();

    public static implicit operator Step(BasePartLogic phase) => new(phase.Play());

    public static bool IsAllElementsColor6(IEnumerable<CellView?> cells) => cells.All(cell => cell?.Element is GameElementColor);

    /// <summary>The cells whose super chip is under no blocker, row by row.</summary>
    public static List<CellView> CalculateSuperCells(GameControllerBase game) => [.. game.GameFieldController.Cells.Where(cell =>
        cell.Element?.GetElementType() == ElementType.Super && !game.BlockerController.IsCellUnderBlocker(cell))];

    /// <summary>Removes a match. With a super chip to come, what was removed waits for it.</summary>
    protected IEnumerator<Step> RemoveMatch(MatchResult match)
    {
        yield return new DeleteElementsCommand(game, match.MatchedCells, isNeedTouch: true);
        yield return new CreateSuperByElementsCommand(game, match);
        yield return Step.RunTasks;
    }

    /// <summary>Puts a new super chip into an empty cell; what was there before gathers into it.</summary>
    public static void CreateSuperCell(GameControllerBase game, CellView cell, SuperElementType type, List<GameElementBaseView> gathered)
    {
        var chip = CreateSuperElement(game, cell, type);
        cell.ElementView = chip;
        game.TaskManager.AddTask(new CreateSuperCellTask(game, chip, cell, gathered));
    }

    public static GameElementBaseView CreateSuperElement(GameControllerBase game, CellView cell, SuperElementType type) =>
        game.GameObjectsFactory.CreateGameElement(
            new() { m_type = ElementType.Super, m_SuperType = type, m_Row = cell.Row, m_Column = cell.Column }, isHidden: true)!;
}
