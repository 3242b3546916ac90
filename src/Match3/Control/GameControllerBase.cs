using SparkVale.Adapters;
using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>
/// The hub of one level: through it every rule reaches every other. A level is a new object, and nothing outlives it.
/// Constructors only keep the hub; what they need of others they ask for later, as the others may not exist yet.
/// </summary>
public abstract class GameControllerBase
{
    public IBoardStage Stage { get; }
    public IDialogAdapter Dialogs { get; }
    public IPlayerAdapter Player { get; }

    /// <summary>Whoever watches the level; none in the game.</summary>
    public ITestAdapter? TestAdapter { get; set; }

    /// <summary>For everything that decides. Looks draw from a source of their own, or a level could not be played again.</summary>
    public RandomSource Random { get; }

    public TaskManager TaskManager { get; } = new();
    public MatchLogic MatchLogic { get; }

    public GameFieldController GameFieldController { get; }
    public GameFieldControllerStats GameFieldControllerStats { get; }
    public GameObjectsFactory GameObjectsFactory { get; }
    public Matcher Matcher { get; }
    public PossibleMatchController PossibleMatchController { get; }
    public MatchHelperController MatchHelperController { get; }
    public GameElementMove GameElementMove { get; }
    public GeneratorController GeneratorController { get; }
    public PortalsController PortalsController { get; }
    public RandomColorsController RandomColorsController { get; }
    public RandomElementController RandomElementController { get; }
    public TargetController TargetController { get; }
    public StarBonusController StarBonusController { get; }

    public TouchController TouchController { get; }
    public BlockerController BlockerController { get; }
    public FenceController FenceController { get; }
    public IceController IceController { get; }
    public SandController SandController { get; }
    public BearsController BearsController { get; }
    public CatchersController CatchersController { get; }
    public LampsController LampsController { get; }
    public GunController GunController { get; }

    public SwapElementsController SwapElementsController { get; }
    public SelectElementController SelectElementController { get; }
    public BonusController BonusController { get; }
    public IntroductoryBonusesController IntroductoryBonusesController { get; }
    public TutorialController TutorialController { get; }
    public ScoreController ScoreController { get; }

    protected GameControllerBase(IBoardStage stage, IDialogAdapter dialogs, IPlayerAdapter player, ulong seed)
    {
        Stage = stage;
        Dialogs = dialogs;
        Player = player;
        Random = new(seed);
        MatchLogic = new(this);
        GameFieldController = new(this);
        GameFieldControllerStats = new(this);
        GameObjectsFactory = new(this);
        Matcher = new(this);
        PossibleMatchController = new(this);
        MatchHelperController = new(this);
        GameElementMove = new(this);
        GeneratorController = new(this);
        PortalsController = new(this);
        RandomColorsController = new(this);
        RandomElementController = new(this);
        TargetController = new(this);
        StarBonusController = new(this);
        TouchController = new(this);
        BlockerController = new(this);
        FenceController = new(this);
        IceController = new(this);
        SandController = new(this);
        BearsController = new(this);
        CatchersController = new(this);
        LampsController = new(this);
        GunController = new(this);
        SwapElementsController = new(this);
        SelectElementController = new(this);
        BonusController = new(this);
        IntroductoryBonusesController = new(this);
        TutorialController = new(this);
        ScoreController = new(this);
    }

    public GameState State { get; protected set; }

    /// <summary>Else it goes on until it is won.</summary>
    public bool HasTurnsLimit { get; protected init; }

    /// <summary>Moves made. Rules that act once a turn compare it with the turn of their last act.</summary>
    public int CurrentTurn { get; protected set; }

    /// <summary>Moves left, arrivals have no say in it; 0 in a level without a limit.</summary>
    public abstract int TurnsLeftLogic { get; }

    /// <summary>Out of moves.</summary>
    public abstract bool IsTurnFinish { get; }

    /// <summary>The move after which the starting boosters come; 0 is before the first.</summary>
    public int StepsToCreateBonuses { get; internal set; }

    /// <summary>Moves left as the counter shows them; no rule reads it.</summary>
    public abstract int TurnLeftView { get; set; }

    /// <summary>A move counts.</summary>
    public abstract void MakeTurn();

    /// <summary>Moves won on the board.</summary>
    public abstract void AddBonusLogicTurn(int turns);

    /// <summary>The counter shows so many moves less than are left.</summary>
    public abstract void DecTurnsTime(int turns);

    /// <summary>The level goes on as if its moves were used up.</summary>
    /// <param name="isForGood">No move can be found on this board, whatever is tried, so more would not help.</param>
    public abstract void GiveUpTurns(bool isForGood = false);

    /// <summary>Goes on with the level as far as the stage allows. Call it after each of its answers.</summary>
    public abstract bool Continue();
}

public enum GameState : byte { Inited, Playing, FinishGame }
