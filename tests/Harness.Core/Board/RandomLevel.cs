/*
 * Builds random level descriptions, or a plain open board, straight from a seed. Create and Open
 * choose the settings, and Describe then fills cells and elements, lays gifts over them and
 * derives generators, chains, portals and the rest from the finished board. Nearly every choice
 * comes from one Random in a fixed order, so adding or moving a draw changes the levels that
 * existing seeds give. The blockers percentage governs how much beyond plain chips appears.
 */
using SparkVale.MatchGame;

namespace SparkVale.Harness;

/// <summary>Levels that no sane person would draw: every element, blocker and setting, in any mixture that the rules of levels allow.</summary>
public sealed class RandomLevel
{
    const int Rows = GameFieldDescription.Rows, Columns = GameFieldDescription.Columns;

    /// <summary>All but containers and what has an entry of its own.</summary>
    static readonly ElementType[] storable =
    [
        .. Enum.GetValues<ElementType>().Except([ElementType.Empty, ElementType.Box, ElementType.Ice, ElementType.Sand, ElementType.Gun,
            ElementType.Gift, ElementType.SecretsBox]),
    ];

    /// <summary>
    /// Must stay below storable: static fields are set in the order they are written, and this one
    /// reads the other.
    /// </summary>
    static readonly ElementType[] droppable =
    [
        .. storable.Except([ElementType.Granite, ElementType.Diamond, ElementType.PearlBank, ElementType.RandomColorAndBear,
            ElementType.RandomElement, ElementType.Crowd]),
    ];

    readonly Random random;
    readonly int colors, blockers;
    /// <summary>
    /// Both arrays are indexed by row * Columns + column, with row 0 at the bottom.
    /// </summary>
    readonly CellDescription[] cells = new CellDescription[Rows * Columns];
    readonly ElementDescription[] elements = new ElementDescription[Rows * Columns];

    RandomLevel(int seed, int blockers, int colors = 0)
    {
        random = new(seed);
        // Without a given number a level has three to six colours. A given one skips this draw,
        // which shifts all later ones.
        this.colors = colors > 0 ? colors : random.Next(3, 7);
        this.blockers = blockers;
    }

    /// <summary>
    /// Relies on the colours being numbered from 1 without gaps.
    /// </summary>
    IEnumerable<Color> Colors => Enumerable.Range(1, colors).Select(color => (Color)color);

    /// <summary>A full board of chips, 9 x 9, in five colours.</summary>
    public static GameFieldDescription Open(int turns) => new RandomLevel(0, 0, 5).Describe(turns, isOpen: true);

    /// <param name="blockers">How many of a hundred cells hold something else than a chip.</param>
    public static GameFieldDescription Create(int seed, int blockers = -1, int turns = 0, int colors = 0)
    {
        // A second source supplies only the missing blockers and turns, so drawing them does not
        // disturb the level's own sequence. Blockers then fall in 0 to 69 and turns in 5 to 29.
        var random = new Random(seed * 7919 + 1);
        var level = new RandomLevel(seed, blockers >= 0 ? blockers : random.Next(70), colors);
        return level.Describe(turns > 0 ? turns : random.Next(5, 30), isOpen: false);
    }

    GameFieldDescription Describe(int turns, bool isOpen)
    {
        for (int i = 0; i < cells.Length; i++)
        {
            // The open board keeps columns 0 to 8 and turns any further ones into holes; other
            // boards lose about one cell in twenty.
            bool isHole = isOpen ? i % Columns > 8 : Chance(5);
            cells[i] = new() { m_row = i / Columns, m_column = i % Columns, m_type = isHole ? CellType.Hole : CellType.Fill };
            if (Chance(blockers)) cells[i].m_CarpetDescription = new() { m_Level = Any<CarpetLevels>(1) };
            elements[i] = isHole ? new() : At(i, Chance(blockers) ? AnyElement() : new() { m_type = ElementType.RandomColor });
        }
        // Integer division leaves boards below 10 percent without gifts, while 69 percent allows
        // up to six attempts. This has to follow the loop, because PlaceGift reads the finished
        // cells and elements.
        for (int i = random.Next(blockers / 10 + 1); i > 0; i--) PlaceGift();
        int[] free = [.. Enumerable.Range(0, cells.Length).Where(i => !cells[i].IsHole)];
        // The initialisers draw in the order written. Each column gets a generator at its top
        // cell; other free cells get one with a chance of blockers / 20 percent, which is 3 for 69
        // and none below 20, and Distinct drops a top cell chosen twice. Portals that lead to
        // their own entry are dropped. On the open board blockers is zero, so the optional lists
        // stay empty.
        return new()
        {
            m_Cells = cells,
            m_Elements = elements,
            m_Generators = [.. Enumerable.Range(0, Columns).Select(Top).Where(i => i >= 0).Concat(free.Where(_ => Chance(blockers / 20)))
                .Distinct().Select(i => Generator(i, isOpen))],
            m_GlobalGeneratorsSettings = Chance(blockers) ? [Limits()] : [],
            m_Catchers = Chance(blockers) ? [.. cells.Select(Catcher)] : null,
            m_Chains = Some(10, () => Chain(Pick(free), Pick(free))),
            m_Fences = Some(10, AnyFence),
            m_Ice = Some(10, () => Ice(Pick(free))),
            m_Portals = [.. Some(5, () => (Entry: Pick(free), Exit: Pick(free))).Where(way => way.Entry != way.Exit).Select(Portal)],
            m_RandomColors = [.. Colors.Select(color => new RandomColorDescription { m_color = color, m_weight = random.Next(1, 5) })],
            m_RandomElements =
            [
                new() { Description = new() { m_type = ElementType.Stone }, Quantity = 500 },
                new() { Description = new() { m_type = ElementType.Color6, m_colour = Color.Red }, Quantity = 500 },
            ],
            m_levelSettings = new()
            {
                m_Turns = turns,
                _introBonuses = random.Next(3),
                m_LightStarsCount = random.Next(1, 6),
                m_BearCount = 3,
                m_targets = isOpen ? [new() { m_type = TargetBase.Type.Color6, m_color = Color.Red, m_quantity = 100_000 }] : Targets(),
                m_IndexOfTier = random.Next(3),
                m_IsPlaceStarNearTarget = Chance(50),
            },
            m_Tutorial = new() { m_GlobalSettings = new() { m_BonusesActivity = Boosters(isOpen) } },
        };
    }

    /// <summary>
    /// Each cell gets an entry, but only the outermost rows get a catcher, and holes none.
    /// </summary>
    static CatcherDescription Catcher(CellDescription cell) => new()
    {
        m_Row = cell.m_row,
        m_Column = cell.m_column,
        m_HasBottomCatcher = !cell.IsHole && cell.m_row == 0,
        m_HasTopCatcher = !cell.IsHole && cell.m_row == Rows - 1,
    };

    /// <summary>
    /// Both ends are picked independently, so they may lie far apart or be the same cell.
    /// </summary>
    ChainDescription Chain(int first, int second) => new()
    {
        m_Level = Any<ChainLevels>(1),
        m_FirstElementRow = first / Columns,
        m_FirstElementColumn = first % Columns,
        m_SecondElementRow = second / Columns,
        m_SecondElementColumn = second % Columns,
    };

    FenceDescription AnyFence()
    {
        // The limits keep the second cell on the board. From row 2, column 3 it is the one above
        // at (3, 3) when up is 1, or the one to the right at (2, 4) when up is 0.
        int row = random.Next(Rows - 1), column = random.Next(Columns - 1), up = random.Next(2);
        return new()
        {
            m_Type = Any<FenceType>(1),
            m_FirstElementRow = row,
            m_FirstElementColumn = column,
            m_SecondElementRow = row + up,
            m_SecondElementColumn = column + 1 - up,
        };
    }

    IceDescription Ice(int i) => new() { m_Level = Any<IceLevels>(1), m_row = i / Columns, m_column = i % Columns };

    static PortalDescription Portal((int Entry, int Exit) way) => new()
    {
        m_EntryRow = way.Entry / Columns,
        m_EntryColumn = way.Entry % Columns,
        m_ExitRow = way.Exit / Columns,
        m_ExitColumn = way.Exit % Columns,
    };

    /// <summary>
    /// The open board has every bonus active; elsewhere each is missing one time in ten.
    /// </summary>
    TutorialBonusActivityDescription[] Boosters(bool isOpen) =>
    [
        .. from type in Enum.GetValues<BonusActivityModel.BonusType>()
           select new TutorialBonusActivityDescription { m_BonusType = type, m_IsActive = isOpen || !Chance(10), m_RestoreEveryLaunch = true },
    ];

    TargetDescription[] Targets()
    {
        TargetBase.Type[] types = [.. Enum.GetValues<TargetBase.Type>().Where(type => type is not (TargetBase.Type.None or TargetBase.Type.Unicorn))];
        // Gives one or two targets. Pick may also return Color6, so chips are wanted in more than
        // half of the cases.
        return [.. Enumerable.Range(0, random.Next(1, 3)).Select(_ => new TargetDescription
        {
            m_type = Chance(50) ? TargetBase.Type.Color6 : Pick(types), m_color = AnyColor(), m_quantity = random.Next(1, 30),
        })];
    }

    /// <summary>The highest cell of a column; below zero when there is none.</summary>
    int Top(int column)
    {
        // Starts in the last row, which is the highest, and goes down a row at a time. The caller
        // filters out the -1 of a column made only of holes.
        for (int i = cells.Length - Columns + column; i >= 0; i -= Columns)
            if (!cells[i].IsHole) return i;
        return -1;
    }

    /// <summary>
    /// The first step applies from turn 0, a second one from turn 5. Both list a chip of every
    /// colour, so a generator never depends on the random extras alone.
    /// </summary>
    GeneratorDescription Generator(int i, bool isOpen) => new()
    {
        m_Row = i / Columns,
        m_Column = i % Columns,
        m_StepElements = [.. Enumerable.Range(0, isOpen ? 1 : random.Next(1, 3)).Select(step => new GeneratorStepElementDescription
        {
            m_Turn = step * 5,
            m_DropElements =
            [
                .. Colors.Select(ChipDrop),
                .. Some(5, AnyDrop),
            ],
        })],
    };

    static GeneratorDropElementDescription ChipDrop(Color color) =>
        new() { m_Weight = 10, m_ElementType = ElementType.Color6, m_ElementColor = color };

    GeneratorDropElementDescription AnyDrop()
    {
        // The maximum is built on the minimum and so never falls below it: a period of -1 gives a
        // maximum of -1 to 1.
        int period = random.Next(-1, 4);
        return new()
        {
            m_Weight = random.Next(10),
            m_ElementType = Pick(droppable),
            m_ElementColor = AnyColor(),
            m_ElementSuperType = AnySuper(),
            m_chipLevel = Any<ChipMovesLevels>(),
            m_stoneLevel = Any<StoneLevels>(),
            m_flowerLevel = Any<FLowerGrade>(),
            MinDropSteps = period,
            MaxDropSteps = period + random.Next(3),
            ForceOrderId = random.Next(20),
            ContainerDescription = Chance(10) ? new() { ContainerType = ElementType.SecretsBox, ContainerColor = AnyColor() } : null,
        };
    }

    /// <summary>
    /// The caller has already rolled for blockers and Some rolls again, so the settings may be
    /// present with an empty list.
    /// </summary>
    GlobalGeneratorSlotSettings Limits() => new()
    {
        m_DropElements = Some(5, () => new GlobalGeneratorSlotSettingsElement
        {
            m_type = Pick(droppable),
            m_colour = AnyColor(),
            m_SuperType = AnySuper(),
            m_Max = random.Next(-1, 5),
            m_GameMaxDrop = random.Next(-1, 5),
        }),
    };

    ElementDescription AnyElement()
    {
        // Four rolls in ten give a container, the rest something storable. All details are filled
        // in whatever the type, and since storable leaves containers out, none is ever stored in
        // another.
        var element = new ElementDescription
        {
            m_type = random.Next(10) switch
            {
                0 => ElementType.Box,
                1 => ElementType.Sand,
                2 => ElementType.SecretsBox,
                3 => ElementType.Gun,
                _ => Pick(storable),
            },
            m_storedType = Chance(70) ? Pick(storable) : ElementType.Empty,
            m_BoxLevel = Any<BoxLevels>(1),
            m_sandType = Chance(90) ? SandType.Simple : SandType.Generative,
            m_containerColour = AnyColor(),
            m_colour = AnyColor(),
            m_SuperType = AnySuper(),
            m_pearlCount = random.Next(1, 6),
            m_levelChipMoves = Any<ChipMovesLevels>(),
            m_stoneLevel = Any<StoneLevels>(),
            m_flowerLevel = Any<FLowerGrade>(),
            m_gunDescription = new() { Type = Any<GunType>(1), Rotate = Any<GunRotate>(1), TouchColor = AnyColor(), ChargeCount = random.Next(1, 4) },
        };
        // Sand is never left holding a pearl bank; it becomes empty instead.
        if (element.m_type == ElementType.Sand && element.m_storedType == ElementType.PearlBank) element.m_storedType = ElementType.Empty;
        return element;
    }

    void PlaceGift()
    {
        int row = random.Next(1, Rows), column = random.Next(Columns - 1);
        // Runs clockwise from the top left, and the corners below rely on that order. Row 5,
        // column 2 gives (5, 2), (5, 3), (4, 3), (4, 2).
        int[] places = [row * Columns + column, row * Columns + column + 1, (row - 1) * Columns + column + 1, (row - 1) * Columns + column];
        // An attempt that meets a hole or another gift is given up, not repeated, so a board may
        // get fewer gifts than were rolled.
        if (places.Any(i => cells[i].IsHole || elements[i].m_type == ElementType.Gift)) return;
        var corners = places.Select(i => new GiftCellDescription { Row = i / Columns, Column = i % Columns }).ToArray();
        var gift = new GiftDescription
        {
            Colors = [.. Enumerable.Range(0, 5).Select(_ => AnyColor())],
            TopLeftCell = corners[0],
            TopRightCell = corners[1],
            BottomRightCell = corners[2],
            BottomLeftCell = corners[3],
        };
        // The four elements share one gift description, while each carries its own place. Whatever
        // stood there is replaced.
        foreach (int i in places) elements[i] = At(i, new() { m_type = ElementType.Gift, m_giftDescription = gift });
    }

    static ElementDescription At(int i, ElementDescription element) => element with { m_Row = i / Columns, m_Column = i % Columns };

    /// <summary>
    /// One roll decides whether there are any at all, and the second may still give zero. At zero
    /// blockers the list is always empty.
    /// </summary>
    T[] Some<T>(int most, Func<T> make) => [.. Enumerable.Range(0, Chance(blockers) ? random.Next(most + 1) : 0).Select(_ => make())];
    bool Chance(int percent) => random.Next(100) < percent;
    T Pick<T>(T[] list) => list[random.Next(list.Length)];
    /// <summary>
    /// from is an index into the sorted values, not a value itself; 1 leaves out the lowest.
    /// </summary>
    T Any<T>(int from = 0) where T : struct, Enum => Enum.GetValues<T>()[random.Next(from, Enum.GetValues<T>().Length)];
    /// <summary>
    /// Stays within the level's own colours: with four of them it gives 1 to 4.
    /// </summary>
    Color AnyColor() => (Color)random.Next(1, colors + 1);
    SuperElementType AnySuper() => (SuperElementType)random.Next(1, 8);
}
