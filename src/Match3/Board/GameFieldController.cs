namespace SparkVale.MatchGame;

/// <summary>The board: 9 rows of 12 cells. Row 0 is the lowest, column 0 the left one.</summary>
public sealed class GameFieldController
{
    public const int Rows = GameFieldDescription.Rows, Columns = GameFieldDescription.Columns;

    readonly GameControllerBase game;

    /// <summary>Row by row.</summary>
    public CellView[] Cells { get; } = new CellView[Rows * Columns];

    public GameFieldController(GameControllerBase game)
    {
        this.game = game;
        for (int i = 0; i < Cells.Length; i++) Cells[i] = new(game, i / Columns, i % Columns);
    }

    /// <summary>Null outside the board.</summary>
    public CellView? GetCellView(int row, int column) =>
        GameFieldDescription.IsOnBoard(row, column) ? Cells[row * Columns + column] : null;

    /// <summary>Where the element stands; null for one that is in or under something.</summary>
    public CellView? FindCell(GameElementBaseView view) => Array.Find(Cells, cell => cell.ElementView == view);

    public int GetGameCellsCount() => Cells.Count(cell => !cell.IsHole);
    public bool IsGameFieldWithoutColorElements() => !Array.Exists(Cells, cell => cell.Element is GameElementColor);

    /// <summary>How far the whole board is moved so that its cells stand in the middle, in cells to the right and up.</summary>
    public (float Right, float Up) AlignGameField() =>
        ((GetRightColumnHoles() - GetLeftColumnHoles()) / 2f, (GetTopRowHoles() - GetBottomRowHoles()) / 2f);

    public bool IsColumnHole(int column) => Array.TrueForAll(Cells, cell => cell.Column != column || cell.IsHole);
    public bool IsRowHole(int row) => Array.TrueForAll(Cells, cell => cell.Row != row || cell.IsHole);

    // How many columns or rows without any cell there are, from that side of the board.
    public int GetLeftColumnHoles() => Enumerable.Range(0, Columns).TakeWhile(IsColumnHole).Count();
    public int GetRightColumnHoles() => Enumerable.Range(0, Columns).Reverse().TakeWhile(IsColumnHole).Count();
    public int GetTopRowHoles() => Enumerable.Range(0, Rows).Reverse().TakeWhile(IsRowHole).Count();
    public int GetBottomRowHoles() => Enumerable.Range(0, Rows).TakeWhile(IsRowHole).Count();

    /// <summary>Builds everything that the level's file describes. The file has been checked by <see cref="LevelFile"/>.</summary>
    public void LoadLevel(GameFieldDescription level)
    {
        var settings = level.m_levelSettings!;
        game.TargetController.InitializeController(settings.m_targets!);
        var activities = level.m_Tutorial?.m_GlobalSettings?.m_BonusesActivity ?? [];
        game.StarBonusController.Init(settings, activities);
        game.Matcher.PreparePatterns(activities);
        game.LampsController.LightStarsCount = settings.m_LightStarsCount;
        game.RandomElementController.Init(level.m_RandomElements ?? []);
        game.RandomColorsController.InitGlobalSettings(level);
        game.GeneratorController.Init(level.m_Generators!, level.m_GlobalGeneratorsSettings!);
        game.PortalsController.Init(level.m_Portals ?? []);
        game.CatchersController.Init(level.m_Catchers ?? []);

        foreach (var cell in Cells) PrepareCell(cell, level.m_Cells![cell.Index]);
        var chips = PlaceElements(level.m_Elements!);
        game.IceController.Init(level.m_Ice ?? []);
        game.BlockerController.Init(level.m_Chains ?? []);
        game.FenceController.Init(level.m_Fences ?? []);
        if (!game.PossibleMatchController.HasPossibleMatches()) game.RandomColorsController.Recolor(chips.FindAll(CanSwapCell), isHidden: false);
    }

    void PrepareCell(CellView cell, CellDescription description)
    {
        cell.IsHole = description.IsHole;
        if (description.Carpet == CarpetLevels.None) return;
        cell.CarpetView = new(game, new(description.Carpet));
        game.GameFieldControllerStats.AddToStatistic(cell.CarpetView.StatisticKey);
        game.Stage.Add(cell.CarpetView, cell, isHidden: false);
    }

    /// <summary>First what is certain, then what is left to chance, so that chance can keep clear of matches.</summary>
    /// <returns>The cells with random chips.</returns>
    List<CellView> PlaceElements(ElementDescription[] elements)
    {
        var chips = new List<CellView>();
        var drawn = elements.Select(element =>
            element.m_type == ElementType.RandomElement ? game.RandomElementController.GetRandomDescription(element) : element);
        foreach (var element in drawn.OrderBy(element => element.m_type switch
        {
            ElementType.RandomColor => 1,
            ElementType.RandomColorAndBear => 2,
            _ => 0,
        }))
        {
            if (element.IsNothing) continue;
            var cell = GetCellView(element.m_Row, element.m_Column)!;
            var found = element.m_type is ElementType.RandomColor or ElementType.RandomColorAndBear
                ? game.RandomColorsController.Resolve(element, isMatchAvoided: true) : element;
            cell.ElementView = game.GameObjectsFactory.CreateGameElement(found, isHidden: false);
            if (element.m_type == ElementType.RandomColor) chips.Add(cell);
        }
        return chips;
    }

    /// <summary>Whether what stands there may change its place in a shuffle.</summary>
    bool CanSwapCell(CellView cell) => cell.Element is { CanShuffled: true } && !game.BlockerController.IsCellUnderBlocker(cell);

    /// <summary>Exchanges what can be shuffled and collects the tasks that show it.</summary>
    /// <param name="isRedrawn">Chips come back in other colours, as changing places has brought no move.</param>
    public void StartShuffleField(bool isRedrawn)
    {
        const float DelayPerCell = 0.01f;
        var cells = Cells.Where(CanSwapCell).ToList();
        var before = cells.ConvertAll(cell => cell.ElementView);
        if (isRedrawn) game.RandomColorsController.Recolor(cells.FindAll(cell => cell.Element is GameElementColor), isHidden: true);
        else Exchange(cells);
        for (int i = 0; i < cells.Count; i++)
        {
            // They leave in the order in which they stood.
            int from = before.IndexOf(cells[i].ElementView);
            game.TaskManager.AddTask(new ShuffleElementTask(game, cells[i], (from < 0 ? i : from) * DelayPerCell));
        }
    }

    /// <summary>Everything in the first half changes places with something in the second; what brings no move need not be seen.</summary>
    void Exchange(List<CellView> cells)
    {
        const int Tries = 30;
        int half = cells.Count / 2;
        int[] first = [.. Enumerable.Range(0, half)];
        for (int i = 0; i < Tries; i++)
        {
            game.Random.Shuffle(first);
            for (int to = 0; to < half; to++)
            {
                var (one, other) = (cells[first[to]], cells[cells.Count - half + to]);
                (one.ElementView, other.ElementView) = (other.ElementView, one.ElementView);
            }
            if (game.Matcher.FindMatch() != null || game.PossibleMatchController.HasPossibleMatches()) return;
        }
    }
}
