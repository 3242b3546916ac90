namespace SparkVale.MatchGame;

/// <summary>Super chips that go off give energy; enough of it places a bonus star on the board.</summary>
public sealed class StarBonusController(GameControllerBase game)
{
    readonly Queue<PlaceStarBonusTask> placeStarsQueue = new();
    int superCellCount, superCellReward;

    /// <summary>Whether the level has a meter.</summary>
    public bool IsEnabled { get; private set; }

    /// <summary>What a star costs.</summary>
    public int BonusStarEnergy { get; private set; }

    /// <summary>Stars land beside chips that a goal asks for.</summary>
    public bool IsPlaceStarNearTarget { get; private set; }

    /// <summary>What the rules have; the meter shows it a little later.</summary>
    public int LogicEnergyValue { get; private set; }

    /// <summary>What the meter has been told of it; no rule reads it.</summary>
    public int ViewEnergyValue
    {
        get;
        private set
        {
            field = value;
            OnUpdateEnergy?.Invoke();
        }
    }

    /// <summary>The meter is told what to show, which may be the same as before.</summary>
    public event Action? OnUpdateEnergy;

    public bool IsLogicStateFull => IsEnabled && LogicEnergyValue >= BonusStarEnergy;

    public void Init(LevelSettingsDescription settings, IEnumerable<TutorialBonusActivityDescription> activities)
    {
        IsEnabled = activities.LastOrDefault(activity => activity.m_BonusType == BonusActivityModel.BonusType.Star)?.m_IsActive ?? false;
        IsPlaceStarNearTarget = settings.m_IsPlaceStarNearTarget;
        BonusStarEnergy = GameConfig.BonusStarTiers[settings.m_IndexOfTier];
    }

    /// <summary>The level is over, and nothing is saved up any more.</summary>
    public void OffStarBonus() => IsEnabled = false;

    /// <summary>A super chip goes off.</summary>
    public void AddReward(int starPoints)
    {
        if (!IsEnabled) return;
        superCellCount++;
        superCellReward += starPoints;
    }

    /// <summary>Turns what super chips have earned together into energy; its flight waits in the visual state, if there is one.</summary>
    public void CalculateReward(CellView cell, VisualState? state)
    {
        if (!IsEnabled || superCellReward == 0) return;
        var coefficients = GameConfig.SuperCellCoefficients;
        int energy = superCellReward * coefficients[Math.Min(superCellCount, coefficients.Length) - 1];
        (superCellCount, superCellReward) = (0, 0);
        LogicEnergyValue += energy;
        var flight = new FlySmallStarToBonusStar(game, cell, energy);
        game.TaskManager.AddTask(flight);
        state?.Add(flight);
    }

    /// <summary>Energy has arrived at the meter.</summary>
    public void ShowEnergy(int energy) => ViewEnergyValue = Math.Min(ViewEnergyValue + energy, LogicEnergyValue);

    /// <summary>Pays for stars and places them, as many as there are energy and cells; they leave the meter one after another.</summary>
    public void PlaceStars(List<CellView> candidates)
    {
        game.Random.Shuffle(candidates);
        foreach (var cell in candidates)
        {
            if (!IsLogicStateFull) return;
            Place(cell, isSuspended: placeStarsQueue.Count > 0);
            LogicEnergyValue -= BonusStarEnergy;
        }
    }

    /// <summary>Places one that costs nothing and waits for no other.</summary>
    public void PlaceOnField(CellView cell) => Place(cell, isSuspended: false);

    /// <summary>A star leaves the meter, which then fills for the next one, or shows what is left.</summary>
    public void OnStartFly()
    {
        placeStarsQueue.Dequeue();
        if (placeStarsQueue.TryPeek(out var next)) next.WaitForMeter();
        else ViewEnergyValue = LogicEnergyValue;
    }

    /// <summary>After a fault: whatever was on its way to the meter or from it has arrived.</summary>
    public void FinishFlights()
    {
        placeStarsQueue.Clear();
        ViewEnergyValue = LogicEnergyValue;
    }

    void Place(CellView cell, bool isSuspended)
    {
        cell.EmptyCell(true);
        var star = game.GameObjectsFactory.CreateGameElement(new() { m_type = ElementType.StarBonus, m_Row = cell.Row, m_Column = cell.Column })!;
        cell.ElementView = star;
        var task = new PlaceStarBonusTask(game, star, cell, isSuspended);
        placeStarsQueue.Enqueue(task);
        game.TaskManager.AddTask(task);
    }

    /// <summary>Where a star could be swapped with a chip at once.</summary>
    /// <param name="isFindTargetColor">Only beside chips that a goal asks for.</param>
    public List<CellView> FindVictimWithColorNear(bool isFindTargetColor, ICollection<CellView>? except = null) =>
        [.. FreeCells(except).Where(cell => (cell.IsCellEmpty || cell.Element!.CanStarFallOnThisElement)
            && FindPartner(cell, isFindTargetColor) != null)];

    /// <summary>A chip with which a star in this cell could be swapped.</summary>
    /// <param name="isFindTargetColor">Only one that a goal asks for.</param>
    public CellView? FindPartner(CellView star, bool isFindTargetColor)
    {
        foreach (var (up, right) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
            if (game.GameFieldController.GetCellView(star.Row + up, star.Column + right) is { Element: GameElementColor } chip
                && !game.BlockerController.IsCellUnderBlocker(chip) && !game.FenceController.CheckFence(star, chip)
                && (!isFindTargetColor || game.TargetController.IsColorTarget(chip))) return chip;
        return null;
    }

    /// <summary>Anywhere else: in place of chips, else of stones, else in empty cells.</summary>
    public List<CellView> FindVictim(ICollection<CellView>? except = null)
    {
        var free = FreeCells(except).ToLookup(cell => cell.Element switch
        {
            null => 2,
            GameElementColor or GameElementCrystalBall { Type: CrystalBallType.Colored } => 0,
            { CanStarFallOnThisElement: true } => 1,
            _ => 3,
        });
        return [.. Enumerable.Range(0, 3).Select(rank => free[rank]).FirstOrDefault(cells => cells.Any()) ?? []];
    }

    /// <summary>All that a bonus star takes when it meets this colour.</summary>
    public List<CellView> FindRemoveElement(Color color) =>
        [.. game.GameFieldController.Cells.Where(cell => cell.Element?.GetColorForMatch() == color)];

    IEnumerable<CellView> FreeCells(ICollection<CellView>? except) => game.GameFieldController.Cells
        .Where(cell => !cell.IsHole && !game.BlockerController.IsCellUnderBlocker(cell) && except?.Contains(cell) != true);
}
