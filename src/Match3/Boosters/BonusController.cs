namespace SparkVale.MatchGame;

/// <summary>The two boosters beside the board. One at most is armed; then taps on the board go to it.</summary>
public sealed class BonusController
{
    public enum BonusType { BombBonus, SwapBonus }

    readonly GameControllerBase game;

    public BombBonus BombBonus { get; }
    public SwapBonus SwapBonus { get; }

    /// <summary>Something about the boosters has changed: a count, or which is armed.</summary>
    public event Action? OnChanged;

    public BonusController(GameControllerBase game)
    {
        this.game = game;
        BombBonus = new(game, this);
        SwapBonus = new(game, this);
    }

    public BonusBase? ActiveBonus => BombBonus.IsActive ? BombBonus : SwapBonus.IsActive ? SwapBonus : null;
    public bool IsAnyBonusActive => ActiveBonus != null;

    /// <summary>At the start of a level.</summary>
    public void Prepare()
    {
        BombBonus.Init();
        SwapBonus.Init();
    }

    /// <summary>Nothing is armed any more: the level is over, or its board is shown anew.</summary>
    public void Clear() => ActiveBonus?.Deactivate();

    public void AddBonusCount(BonusType type, int count) => (type == BonusType.BombBonus ? BombBonus : (BonusBase)SwapBonus).Add(count);
    public void ShowAddBonusWindow(BonusType type) => game.Dialogs.ShowBonusStoreDialog(type);

    internal void Changed() => OnChanged?.Invoke();
}

/// <summary>A booster and its button.</summary>
public abstract class BonusBase(GameControllerBase game, BonusController controller,
    BonusController.BonusType type, BonusActivityModel.BonusType activity)
{
    protected readonly GameControllerBase game = game;

    public BonusController.BonusType Type => type;

    /// <summary>Whether the level offers it at all.</summary>
    public bool IsOffered { get; private set; }

    /// <summary>It waits for a cell.</summary>
    public bool IsActive { get; private set; }

    public abstract int Count { get; protected set; }

    /// <summary>The key of the line that tells the player what to do; null while there is nothing to say.</summary>
    public abstract string? Message { get; }

    public virtual void Init() => IsOffered = game.TutorialController.IsBonusAvailable(activity);

    /// <summary>A tap on its button: arms it, puts it away again, or offers some to buy.</summary>
    public virtual void Activate()
    {
        if (IsActive)
        {
            Deactivate();
            return;
        }
        if (!IsOffered || game.State != GameState.Playing) return;
        if (Count <= 0)
        {
            controller.ShowAddBonusWindow(type);
            return;
        }
        controller.ActiveBonus?.Deactivate();
        game.SwapElementsController.CancelClick();
        IsActive = true;
        controller.Changed();
    }

    public virtual void Deactivate()
    {
        IsActive = false;
        controller.Changed();
    }

    /// <summary>Whether a tap on this cell does anything: none is taken for nothing.</summary>
    public abstract bool CanTake(CellView cell);

    /// <summary>A tap on the board while it is armed. It stays so until its work is done.</summary>
    public abstract void Do(CellView cell);

    public void Add(int count) => Count += count;

    protected void TakeOne() => Count--;

    protected void Changed() => controller.Changed();
}

public sealed class BombBonus(GameControllerBase game, BonusController controller)
    : BonusBase(game, controller, BonusController.BonusType.BombBonus, BonusActivityModel.BonusType.SecondLevelBonus)
{
    const string Present = "hammers_given";

    /// <summary>The player's own.</summary>
    public override int Count
    {
        get => game.Player.BombBonusCount;
        protected set => game.Player.BombBonusCount = value;
    }

    public override string? Message => IsActive ? "match3.bonuses.bomb_bonus.msg" : null;

    public override void Init()
    {
        base.Init();
        if (!IsOffered || !game.TutorialController.IsRestoringBonusEveryLaunch(BonusActivityModel.BonusType.SecondLevelBonus)) return;
        // The first hammers are a present. Each later try only makes up what is missing.
        Count = game.Player.HasLearnt(Present) ? Math.Max(Count, GameConfig.BombBonusDefaultCount) : Count + GameConfig.BombBonusDefaultCount;
        game.Player.Learn(Present);
    }

    /// <summary>It is aimed at a board that rests. A lesson about it has done its work when it is taken up.</summary>
    public override void Activate()
    {
        if (game.SwapElementsController.IsLocked) return;
        base.Activate();
        if (IsActive && game.TutorialController.StepType == TutorialGameStepElementHighlightedObjectType.BombBonus)
            game.TutorialController.FinishTutorialStep();
    }

    public override bool CanTake(CellView cell) => !cell.IsHole && cell.Element switch
    {
        null => cell.CarpetView != null,
        GameElementLocked { IsHammerDestroy: true } => cell.CarpetView != null || HasBlocker(cell),
        GameElementSand { Type: SandType.Generative } or GameElementCrowd { Level: not CrowdLevels.Level1 } => HasBlocker(cell),
        GameElementPearlBank => game.TargetController.FindOpenTarget(nameof(ElementType.PearlBank)) != null || HasBlocker(cell),
        var element => element.IsHammerDestroy,
    };

    bool HasBlocker(CellView cell) => game.BlockerController.IsCellUnderBlocker(cell) || game.FenceController.HasDestructibleFence(cell);

    public override void Do(CellView cell)
    {
        if (game.MatchLogic.IsActive || !CanTake(cell)) return;
        TakeOne();
        game.MatchLogic.BombActivate(cell);
        game.Continue();
    }
}

/// <summary>Exchanges what lies in any two cells.</summary>
public sealed class SwapBonus(GameControllerBase game, BonusController controller)
    : BonusBase(game, controller, BonusController.BonusType.SwapBonus, BonusActivityModel.BonusType.FirstLevelBonus)
{
    /// <summary>The first of the two.</summary>
    public CellView? From { get; private set; }

    /// <summary>Lent for this level.</summary>
    public override int Count { get; protected set; } = 1;

    public override string? Message => !IsActive ? null : From == null ? "match3.bonuses.swap_bonus.msg_1" : "match3.bonuses.swap_bonus.msg_2";

    /// <summary>None can be bought.</summary>
    public override void Activate()
    {
        if (IsActive || Count > 0) base.Activate();
    }

    public override bool CanTake(CellView cell)
    {
        if (cell.IsHole || game.BlockerController.IsCellUnderBlocker(cell)) return false;
        if (From != null)
            return cell != From && (cell.Element is not { } other || From.Element?.CanSwapWithViaBonus(other) != false) && !AreAlike(From, cell);
        return cell.Element is GameElementColor or GameElementStone or GameElementSuper or GameElementBonusStar or BoxModel
            or GameElementMultilevelStone { Level: StoneLevels.Level1 };
    }

    public override void Do(CellView cell)
    {
        if (game.MatchLogic.IsActive || !CanTake(cell)) return;
        if (From == null)
        {
            From = cell;
            cell.OnSelect();
            Changed();
            return;
        }
        From.OnDeselect();
        TakeOne();
        game.MatchLogic.SwapByBonus(From, cell);
        game.Continue();
    }

    /// <summary>Their exchange would change nothing: none is taken for that. Of boxes nobody can say so, as they hide what they hold.</summary>
    static bool AreAlike(CellView one, CellView other) => one.Element is not BoxModel && one.Element?.GetElementType() == other.Element?.GetElementType()
        && one.ElementView?.Look == other.ElementView?.Look && one.ElementView?.IsHighlighted == other.ElementView?.IsHighlighted;

    public override void Deactivate()
    {
        From?.OnDeselect();
        From = null;
        base.Deactivate();
    }
}
