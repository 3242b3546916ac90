/*
 * Turns level records and container contents into views ready for a cell. CreateGameElement
 * settles chance first, then CreateView picks the model and view by type, and Add counts the
 * result and puts it on the stage. Sand makes this path recursive: what it covers goes through
 * CreateContents and CreateGameElement before the sand is built around it. Lamps, bears and sand
 * are also registered with their own controllers as they are built. Nothing here sets ElementView,
 * so the caller must do so with the view it gets back.
 */
using SparkVale.Foundation;

namespace SparkVale.MatchGame;

/// <summary>Makes elements out of their records, counts them and tells the stage. Whoever asked puts them into their cells.</summary>
public sealed class GameObjectsFactory(GameControllerBase game)
{
    /// <summary>None for an empty record, and for a box without a level, or a chip or a secrets box without a colour.</summary>
    /// <param name="isHidden">Until a cue reveals it.</param>
    public GameElementBaseView? CreateGameElement(ElementDescription description, bool isHidden = true)
    {
        // This draw must come first, as it may yield a random colour that the next step still has
        // to resolve. Records drawn already, as when a level loads, pass both steps untouched.
        if (description.m_type == ElementType.RandomElement) description = game.RandomElementController.GetRandomDescription(description);
        if (description.m_type is ElementType.RandomColor or ElementType.RandomColorAndBear)
            description = game.RandomColorsController.Resolve(description);
        if (description.IsNothing) return null;
        // Row and column must lie on the board, since GetCellView gives null outside it.
        var cell = game.GameFieldController.GetCellView(description.m_Row, description.m_Column)!;
        return CreateView(description, cell, isHidden) is { } view ? Add(view, cell, isHidden) : null;
    }

    /// <summary>What a container lets out into its cell.</summary>
    public GameElementBaseView? CreateContents(ElementDescription container, CellView cell, bool isHidden = true) => CreateGameElement(container with
    {
        m_Row = cell.Row,
        m_Column = cell.Column,
        m_type = container.m_storedType,
        m_storedType = ElementType.Empty,
        m_BoxLevel = BoxLevels.None,
        m_sandType = SandType.None,
        m_containerColour = Color.None,
    }, isHidden);

    /// <summary>Simple sand that has grown over a cell.</summary>
    public GameElementBaseView CreateSand(CellView cell, GameElementBaseView? covered) =>
        Add(Sand(SandType.Simple, covered), cell, isHidden: true);

    /// <summary>
    /// Sand that stores a chip runs through here twice: the chip is created, counted and staged
    /// first, then the sand that holds it, so both are in the statistics. The kinds in the last arm
    /// give null, so nothing is counted or staged for them.
    /// </summary>
    GameElementBaseView? CreateView(ElementDescription description, CellView cell, bool isHidden) => description.m_type switch
    {
        ElementType.Color6 => Chip(description.m_colour),
        ElementType.Stone => new GameElementStoneView(game, new()),
        ElementType.Super => new SuperElementView(game, new(description.m_SuperType)),
        ElementType.Balloon => new GameElementBalloonView(game, new()),
        ElementType.Weight => new GameElementWeightView(game, new()),
        ElementType.Lamp => Lamp(),
        ElementType.StarBonus => new BonusStarElementView(game, new()),
        ElementType.Box => new BoxView(game, new(description)),
        ElementType.Granite => new GameElementGraniteView(game, new()),
        ElementType.Diamond => new GameElementDiamondView(game, new()),
        ElementType.Sand => Sand(description.m_sandType, CreateContents(description, cell, isHidden)),
        ElementType.CrystalBall => new GameElementCrystalBallView(game, new()),
        ElementType.Gun => new GameElementGunView(game, new(description.m_gunDescription!)),
        ElementType.PearlBank => new GameElementPearlBankView(game, new(description.m_pearlCount)),
        ElementType.Bee => new GameElementBeeView(game, new(description.m_colour)),
        ElementType.Bear => Bear(),
        ElementType.ChipMoves when LevelRules.IsColor(description.m_colour) =>
            new GameElementChipMovesView(game, new(description.m_colour, description.m_levelChipMoves)),
        ElementType.ChipMoves => throw new ArgumentOutOfRangeException(nameof(description), "A chip that brings moves needs a colour."),
        ElementType.MultilevelStone => new GameElementMultilevelStoneView(game, new(description.m_stoneLevel)),
        ElementType.Flower => new GameElementFlowerView(game, new(description.m_colour, description.m_flowerLevel)),
        ElementType.Gift => new GameElementGiftView(game, new(description)),
        ElementType.SandBank => new GameElementSandBankView(game, new()),
        ElementType.SecretsBox => new GameElementSecretsBoxView(game, new(description)),
        ElementType.Crowd => new GameElementCrowdView(game, new()),
        ElementType.Empty or ElementType.Ice or ElementType.RandomColor or ElementType.RandomColorAndBear or ElementType.RandomElement => null,
    };

    /// <summary>
    /// A missing colour is only logged and the null leaves the cell without an element, whereas a
    /// chip that brings moves throws in the same case.
    /// </summary>
    GameElementColorView? Chip(Color color)
    {
        if (LevelRules.IsColor(color)) return new(game, new(color));
        Log.Error("Tried to create color element with no color");
        return null;
    }

    GameElementLampView Lamp()
    {
        var lamp = new GameElementLampView(game, new());
        game.LampsController.AddLamp(lamp);
        return lamp;
    }

    GameElementBearView Bear()
    {
        var bear = new GameElementBearView(game, new());
        game.BearsController.Add(bear);
        return bear;
    }

    /// <summary>
    /// The covered view must have been through Add already, as only the sand is added afterwards;
    /// null means bare sand. AddSand gives it its place in the list that decides where sand grows
    /// next.
    /// </summary>
    GameElementSandView Sand(SandType type, GameElementBaseView? covered)
    {
        var sand = new GameElementSandView(game, new(type), covered);
        game.SandController.AddSand(sand);
        return sand;
    }

    GameElementBaseView Add(GameElementBaseView view, CellView cell, bool isHidden)
    {
        // Needed before any hit can remove the element, because DeleteFromStatistic throws for a
        // key that was never added.
        game.GameFieldControllerStats.AddToStatistic(view.ElementModel.StatisticKey);
        game.Stage.Add(view, cell, isHidden);
        return view;
    }
}
