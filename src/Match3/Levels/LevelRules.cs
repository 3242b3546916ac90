/*
 * Tests a deserialized level against the rules of the game and collects breaches as pairs of field
 * path and reason. Check makes an instance for one level, and its methods share that level and the
 * growing list of faults. CheckBoard must come first and pass, because later steps look up m_Cells
 * and m_Elements by row and column without testing the lists again. CheckElement judges elements
 * alike on the board, out of generators and in the random bag. A broken rule is recorded through
 * small helpers such as Expect, Known and Each, and checking goes on where it can.
 */
using static SparkVale.MatchGame.GameFieldDescription;

namespace SparkVale.MatchGame;

/// <summary>What a level must be for the board to be built and played. Whatever passes here cannot fail or hang later.</summary>
public sealed class LevelRules
{
    const int MostInBag = 1000, Tiers = 10;

    /// <summary>Of ice, chains, fences and portals, each: more than any board has room for.</summary>
    const int MostBlockers = 4 * Cells;

    readonly GameFieldDescription level;
    /// <summary>
    /// Grows in the order of the checks, which matters because LevelFile.TryRead reports only the
    /// first entry.
    /// </summary>
    readonly List<(string Field, string Reason)> faults = [];

    /// <summary>
    /// Private, so that an instance comes only from Check and its faults belong to a single run.
    /// </summary>
    LevelRules(GameFieldDescription level) => this.level = level;

    /// <summary>All faults, the first ones first in the file's order of importance. The fields are named as in the file, "m_Ice[3].m_row".</summary>
    public static IReadOnlyList<(string Field, string Reason)> Check(GameFieldDescription level)
    {
        var rules = new LevelRules(level);
        rules.CheckBoard();
        // The steps below index the board's lists with a null-forgiving operator; a missing or
        // short list would make them throw.
        if (rules.faults.Count > 0) return rules.faults;
        rules.CheckBlockers();
        rules.CheckGenerators();
        rules.CheckChance();
        rules.CheckSettings();
        rules.CheckTutorial();
        return rules.faults;
    }

    /// <summary>
    /// Works in three stages, each leaving early on a fault: the lists exist at full length, then
    /// cells and catchers are in place, then the elements are judged against those cells.
    /// </summary>
    void CheckBoard()
    {
        NeedsWholeBoard("m_Cells", level.m_Cells, required: true);
        NeedsWholeBoard("m_Elements", level.m_Elements, required: true);
        NeedsWholeBoard("m_Catchers", level.m_Catchers, required: false);
        Expect(level.m_Generators != null, "m_Generators", "is missing");
        Expect(level.m_GlobalGeneratorsSettings != null, "m_GlobalGeneratorsSettings", "is missing");
        if (faults.Count > 0) return;

        foreach (var (path, cell) in Each("m_Cells", level.m_Cells))
        {
            // A hole may carry any row and column, since it is found by its index alone.
            if (!cell.IsHole) InPlace(path, cell.m_row, cell.m_column);
            Known(path + ".m_CarpetDescription.m_Level", cell.Carpet);
        }
        foreach (var (path, catcher) in Each("m_Catchers", level.m_Catchers))
            if (catcher.m_HasTopCatcher || catcher.m_HasBottomCatcher) InPlace(path, catcher.m_Row, catcher.m_Column);
        // IsFill reads the cell's entry, so no entry may be null before the elements are checked.
        if (faults.Count > 0) return;

        foreach (var (path, element) in Each("m_Elements", level.m_Elements))
        {
            if (element.IsNothing) continue;
            InPlace(path, element.m_Row, element.m_Column);
            Expect(IsFill(element.m_Row, element.m_Column), path, "stands in a hole");
            CheckElement(path, element);
        }
    }

    /// <summary>
    /// Checks the kind itself, then what only a container or a gift has. The path is that of the
    /// record, whether it lies in m_Elements, in the bag or in a generator's drops.
    /// </summary>
    void CheckElement(string path, ElementDescription element)
    {
        CheckKind(path, element.m_type, element);
        switch (element.m_type)
        {
            case ElementType.Box:
                Known(path + ".m_BoxLevel", element.m_BoxLevel);
                CheckStored(path, element);
                break;
            case ElementType.Sand:
                Expect(element.m_sandType is SandType.Simple or SandType.Generative, path + ".m_sandType", "must be 1 or 2");
                CheckStored(path, element);
                // These come on top of what CheckStored refuses for every container.
                Expect(element.m_storedType is not (ElementType.Gun or ElementType.PearlBank), path + ".m_storedType", "cannot lie under sand");
                break;
            case ElementType.SecretsBox:
                Known(path + ".m_containerColour", element.m_containerColour);
                CheckStored(path, element);
                Expect(element.m_storedType != ElementType.Gun, path + ".m_storedType", "cannot lie in a secrets box");
                break;
            case ElementType.Gift:
                CheckGift(path, element);
                break;
        }
    }

    /// <summary>
    /// The stored element has no record of its own: its kind is in m_storedType and its details are
    /// in the container's fields. A box with a bee inside therefore needs a valid m_colour on the
    /// box. Sand and gifts are refused inside, as they need further details themselves.
    /// </summary>
    void CheckStored(string path, ElementDescription element)
    {
        Expect(element.m_storedType is not (ElementType.Sand or ElementType.Gift), path + ".m_storedType", "cannot lie in anything");
        CheckKind(path, element.m_storedType, element);
    }

    /// <summary>
    /// Kind is passed apart from the element because it may be its m_type or its m_storedType; the
    /// details are read from the same record either way.
    /// </summary>
    void CheckKind(string path, ElementType kind, ElementDescription element)
    {
        Expect(kind >= ElementType.Empty, path + ".m_type", $"{kind:D} is unknown"); // of later kinds nothing is made
        switch (kind)
        {
            case ElementType.Bee or ElementType.ChipMoves or ElementType.Flower:
                Expect(IsColor(element.m_colour), path + ".m_colour", "must be a colour, 1 to 6");
                if (kind == ElementType.ChipMoves) Known(path + ".m_levelChipMoves", element.m_levelChipMoves);
                if (kind == ElementType.Flower) Known(path + ".m_flowerLevel", element.m_flowerLevel);
                break;
            case ElementType.Super:
                Expect(IsSuper(element.m_SuperType), path + ".m_SuperType", "must be a super chip, 1 to 7");
                break;
            case ElementType.MultilevelStone:
                Known(path + ".m_stoneLevel", element.m_stoneLevel);
                break;
            case ElementType.PearlBank:
                Expect(element.m_pearlCount > 0, path + ".m_pearlCount", "must be above 0");
                break;
            case ElementType.Gun:
                // A missing description is judged as a newly made one, so its values go through
                // the same four checks and no null case is needed.
                var gun = element.m_gunDescription ?? new GunDescription();
                Known(path + ".m_gunDescription.Type", gun.Type);
                Expect(gun.Rotate is > GunRotate.None and <= GunRotate.West, path + ".m_gunDescription.Rotate", "must be a direction, 1 to 4");
                Expect(IsColor(gun.TouchColor), path + ".m_gunDescription.TouchColor", "must be a colour, 1 to 6");
                Expect(gun.ChargeCount > 0, path + ".m_gunDescription.ChargeCount", "must be above 0");
                break;
            case ElementType.Lamp:
                // Depends on the level, not on the lamp. Without settings the comparison with null
                // is false, so that counts as a fault too.
                Expect(level.m_levelSettings?.m_LightStarsCount > 0, "m_levelSettings.m_LightStarsCount", "must be above 0 where there are lamps");
                break;
        }
    }

    /// <summary>
    /// A gift covers four cells, and each of them holds an element with the gift's description.
    /// This runs for each of those elements, so all four must agree.
    /// </summary>
    void CheckGift(string path, ElementDescription element)
    {
        var gift = element.m_giftDescription;
        Known(path + ".m_colour", element.m_colour);
        Expect(gift?.Colors is { Length: 5 } colors && colors.All(IsColor), path + ".m_giftDescription.Colors", "must be five colours, 1 to 6");
        // The cells are compared with one another below, so a missing one ends the check here.
        if (gift is not { TopLeftCell: { } first, TopRightCell: { } second, BottomRightCell: { } third, BottomLeftCell: { } fourth })
        {
            faults.Add((path + ".m_giftDescription", "must name its four cells"));
            return;
        }
        GiftCellDescription[] cells = [first, second, third, fourth];
        // Offsets are taken from the top left cell, and rows count upwards. With the top left at
        // row 4, column 2, the others must be (4, 3), (3, 3) and (3, 2), in that order.
        bool isSquare = cells.Select(cell => (cell.Row - first.Row, cell.Column - first.Column)).SequenceEqual([(0, 0), (0, 1), (-1, 1), (-1, 0)]);
        Expect(isSquare, path + ".m_giftDescription", "must cover a square of four cells");
        // The element being checked must itself be one of the four, or a description could point
        // at a gift elsewhere.
        Expect(cells.Any(cell => (cell.Row, cell.Column) == (element.m_Row, element.m_Column)), path, "stands outside the cells of its gift");
        foreach (var cell in cells)
            Expect(IsFill(cell.Row, cell.Column) && IsGiftAt(cell, first), path + ".m_giftDescription", "must have its gift in all four cells");
    }

    /// <summary>
    /// The caller tests IsFill first, which keeps the index in range. An element names one top left
    /// cell, so comparing it with the corner stops two gifts from sharing a cell.
    /// </summary>
    bool IsGiftAt(GiftCellDescription cell, GiftCellDescription corner) => level.m_Elements![cell.Row * Columns + cell.Column]
        is { m_type: ElementType.Gift, m_giftDescription.TopLeftCell: { } itsCorner } && itsCorner == corner;

    void CheckBlockers()
    {
        // Entries that stand for nothing, such as ice of level Kill, do not count towards the
        // limit, and the loops below skip them as well.
        NotTooMany("m_Ice", level.m_Ice, ice => ice.m_Level != IceLevels.Kill);
        NotTooMany("m_Chains", level.m_Chains, chain => chain.m_Level != ChainLevels.None);
        NotTooMany("m_Fences", level.m_Fences, fence => fence.m_Type != FenceType.None);
        NotTooMany("m_Portals", level.m_Portals, _ => true);
        foreach (var (path, ice) in Each("m_Ice", level.m_Ice))
        {
            if (ice.m_Level == IceLevels.Kill) continue;
            Known(path + ".m_Level", ice.m_Level);
            OnFill(path, ice.m_row, ice.m_column);
        }
        foreach (var (path, chain) in Each("m_Chains", level.m_Chains))
        {
            if (chain.m_Level == ChainLevels.None) continue;
            Known(path + ".m_Level", chain.m_Level);
            OnFill(path, chain.m_FirstElementRow, chain.m_FirstElementColumn);
            OnFill(path, chain.m_SecondElementRow, chain.m_SecondElementColumn);
        }
        foreach (var (path, fence) in Each("m_Fences", level.m_Fences))
        {
            if (fence.m_Type == FenceType.None) continue;
            Known(path + ".m_Type", fence.m_Type);
            var (row, column, otherRow, otherColumn) =
                (fence.m_FirstElementRow, fence.m_FirstElementColumn, fence.m_SecondElementRow, fence.m_SecondElementColumn);
            // Neighbours differ by one step in all: (3, 4) and (3, 5) give 1, a diagonal pair
            // gives 2 and a cell with itself 0. The board test comes first and keeps the
            // differences small, as Math.Abs throws on int.MinValue. A fence needs places on the
            // board only, so it may border a hole.
            Expect(IsOnBoard(row, column) && IsOnBoard(otherRow, otherColumn) && Math.Abs(row - otherRow) + Math.Abs(column - otherColumn) == 1,
                path, "must stand between two neighbouring cells");
        }
        foreach (var (path, portal) in Each("m_Portals", level.m_Portals))
        {
            OnFill(path, portal.m_EntryRow, portal.m_EntryColumn);
            OnFill(path, portal.m_ExitRow, portal.m_ExitColumn);
            // An exit equal to the entry is refused even where the cell itself is valid.
            Expect((portal.m_EntryRow, portal.m_EntryColumn) != (portal.m_ExitRow, portal.m_ExitColumn), path, "leads back to its own cell");
        }
    }

    void CheckGenerators()
    {
        Expect(level.Drops.Any(), "m_Generators", "a level needs one that drops something");
        foreach (var (path, generator) in Each("m_Generators", level.m_Generators))
        {
            OnFill(path, generator.m_Row, generator.m_Column);
            // Paths grow with the nesting, as in
            // m_Generators[2].m_StepElements[0].m_DropElements[1].
            foreach (var (stepPath, step) in Each(path + ".m_StepElements", generator.m_StepElements))
                foreach (var (dropPath, drop) in Each(stepPath + ".m_DropElements", step.m_DropElements)) CheckDrop(dropPath, drop);
        }
        foreach (var (path, settings) in Each("m_GlobalGeneratorsSettings", level.m_GlobalGeneratorsSettings))
            foreach (var (dropPath, limit) in Each(path + ".m_DropElements", settings.m_DropElements))
                Expect(limit.m_Max >= -1 && limit.m_GameMaxDrop >= -1, dropPath, "a limit must be -1 for none, or 0 and above");
    }

    /// <summary>
    /// A drop becomes an element through Describe, so that CheckElement can judge it like one on
    /// the board. Row and column 0 do no harm there: only a gift's check reads them, and gifts are
    /// refused before.
    /// </summary>
    void CheckDrop(string path, GeneratorDropElementDescription drop)
    {
        Expect(drop.m_Weight >= 0, path + ".m_Weight", "must be 0 or above");
        // For both periods -1 is the lowest value; int.MaxValue is refused, so one can still be
        // added without overflow.
        Expect(drop is { MinDropSteps: >= -1 and < int.MaxValue, MaxDropSteps: >= -1 and < int.MaxValue },
            path + ".MinDropSteps", "a period must be -1 or above");
        // Weight and periods must be right in any case; what the drop would be matters only if it
        // can come.
        if (!drop.CanCome) return;
        Expect(drop.m_ElementType != ElementType.Color6 || IsColor(drop.m_ElementColor), path + ".m_ElementColor", "must be a colour, 1 to 6");
        // A drop cannot say what these need: a direction, a kind of sand, pearls, four cells.
        if (drop.m_ElementType is ElementType.Gun or ElementType.Sand or ElementType.PearlBank or ElementType.Gift)
            faults.Add((path + ".m_ElementType", "cannot come out of a generator"));
        else
            CheckElement(path, drop.Describe(0, 0));
    }

    /// <summary>
    /// Checks the random colours and the bag of random elements, then compares the bag's size with
    /// the number of places on the board that draw from it.
    /// </summary>
    void CheckChance()
    {
        // With a weight of 0 the colour is not looked at.
        foreach (var (path, color) in Each("m_RandomColors", level.m_RandomColors))
            Expect(color.m_weight == 0 || color.m_weight > 0 && IsColor(color.m_color),
                path, "must be a colour, 1 to 6, with a weight of 0 or above");

        // A long keeps huge quantities from wrapping round to a small sum: 2147483647 twice is
        // 4294967294, where an int would hold -2 and pass the upper limit.
        long inBag = 0;
        foreach (var (path, element) in Each("m_RandomElements", level.m_RandomElements))
        {
            Expect(element.Quantity >= 0, path + ".Quantity", "must be 0 or above");
            inBag += element.Quantity;
            // An entry that puts nothing in the bag may lack a description.
            if (element.Quantity == 0) continue;
            if (element.Description is null || element.Description.m_type is ElementType.RandomElement or ElementType.Gift)
                faults.Add((path + ".Description", "must be an element that fits into one cell"));
            else if (element.Description is { m_type: ElementType.Sand, m_storedType: ElementType.RandomElement })
                faults.Add((path + ".Description", "would draw from the bag again and again"));
            else
                CheckElement(path + ".Description", element.Description);
        }
        // An element draws once, whether it is random itself or a container with a random one
        // inside: three random cells and two such boxes need five in the bag.
        int drawn = level.m_Elements!.Count(element => element is { m_type: ElementType.RandomElement }
            or { m_type: ElementType.Box or ElementType.Sand or ElementType.SecretsBox, m_storedType: ElementType.RandomElement });
        Expect(inBag <= MostInBag, "m_RandomElements", $"must not hold more than {MostInBag} elements");
        Expect(inBag >= drawn, "m_RandomElements", $"holds {inBag} elements for {drawn} cells");
    }

    void CheckSettings()
    {
        var settings = level.m_levelSettings;
        // One pattern covers missing settings, missing goals and a wrong number of them. The
        // return is needed because the lines below read the settings without a null test.
        if (settings is not { m_targets.Length: 1 or 2 })
        {
            faults.Add(("m_levelSettings.m_targets", "a level needs one or two goals"));
            return;
        }
        Known("m_levelSettings.m_Type", settings.m_Type);
        Known("m_levelSettings.m_MostEffectiveIntroBonus", settings.m_MostEffectiveIntroBonus);
        Expect(settings.m_IndexOfTier is >= 0 and < Tiers, "m_levelSettings.m_IndexOfTier", $"must be 0 to {Tiers - 1}");
        foreach (var (path, goal) in Each("m_levelSettings.m_targets", settings.m_targets))
        {
            Known(path + ".m_type", goal.m_type);
            if (goal.IsNothing)
            {
                // An empty goal is allowed only beside a real one. Alone, or next to another empty
                // one, it is a fault.
                Expect(settings.m_targets.Any(other => other is { IsNothing: false }), path + ".m_type", "is no goal that anybody can reach");
                continue;
            }
            Expect(goal.m_type != TargetBase.Type.Color6 || IsColor(goal.m_color), path + ".m_color", "must be a colour, 1 to 6");
            Expect(goal.m_quantity > 0, path + ".m_quantity", "must be above 0");
        }
    }

    /// <summary>
    /// A level may do without a tutorial: each list is reached through null tests, and a null list
    /// has no entries to fault. Only missing entries are looked for, not what the steps contain.
    /// </summary>
    void CheckTutorial()
    {
        foreach (var (path, step) in Each("m_Tutorial.m_Steps", level.m_Tutorial?.m_Steps))
        {
            NoneMissing(path + ".m_SingleArrows", step.m_SingleArrows);
            NoneMissing(path + ".m_DoubleArrows", step.m_DoubleArrows);
            NoneMissing(path + ".m_HighlightedCells", step.m_HighlightedCells);
        }
        NoneMissing("m_Tutorial.m_Monitors", level.m_Tutorial?.m_Monitors);
        NoneMissing("m_Tutorial.m_GlobalSettings.m_BonusesActivity", level.m_Tutorial?.m_GlobalSettings?.m_BonusesActivity);
    }

    /// <summary>
    /// Records a fault and returns, so a caller that relies on the condition afterwards must test
    /// it again or look at the fault count.
    /// </summary>
    void Expect(bool isRight, string field, string reason)
    {
        if (!isRight) faults.Add((field, reason));
    }

    /// <summary>
    /// Deserializing a number into an enum does not prove that a member has that value, so it is
    /// looked up here. The D format prints the number.
    /// </summary>
    void Known<T>(string field, T value) where T : struct, Enum => Expect(Enum.IsDefined(value), field, $"{value:D} is unknown");

    /// <summary>
    /// Null and empty count alike: a fault if the list is required, fine if not. Any other length
    /// must be exactly Cells, as entries are found by row and column.
    /// </summary>
    void NeedsWholeBoard(string field, Array? list, bool required) =>
        Expect(list is null or { Length: 0 } ? !required : list.Length == Cells, field, $"must have {Cells} entries");

    /// <summary>The entries with their places in the file; a missing one is a fault.</summary>
    IEnumerable<(string Path, T Entry)> Each<T>(string field, T?[]? list) where T : class
    {
        // Runs lazily: a missing entry is recorded only when the loop over the result gets to it,
        // so callers should go through to the end. A null list yields nothing. The index counts
        // missing entries too, so paths keep to the file.
        for (int i = 0; i < list?.Length; i++)
            if (list[i] is { } entry) yield return ($"{field}[{i}]", entry);
            else faults.Add(($"{field}[{i}]", "is missing"));
    }

    /// <summary>
    /// Ties an entry's own row and column to its index, which lookups rely on. The path must
    /// therefore end in that index. Without the board test, row 0 with column Columns would pass
    /// for row 1, column 0.
    /// </summary>
    void InPlace(string path, int row, int column) =>
        Expect(IsOnBoard(row, column) && path.EndsWith($"[{row * Columns + column}]", StringComparison.Ordinal),
            path, "its row and column are those of another entry");

    void OnFill(string path, int row, int column) => Expect(IsFill(row, column), path, $"row {row}, column {column} is no cell of the board");

    /// <summary>
    /// Names the first missing entry only. If there is none, the index comes out as -1, but the
    /// text is then dropped.
    /// </summary>
    void NoneMissing(string field, object?[]? list) =>
        Expect(list?.Contains(null) != true, $"{field}[{Array.IndexOf(list ?? [], null)}]", "is missing");

    /// <summary>
    /// OfType leaves out null entries, which Each reports later.
    /// </summary>
    void NotTooMany<T>(string field, T?[]? list, Func<T, bool> counts) where T : class =>
        Expect((list ?? []).OfType<T>().Count(counts) <= MostBlockers, field, $"must not hold more than {MostBlockers}");

    /// <summary>
    /// The board test must stay on the left, as it guards the index. The cells must have passed
    /// CheckBoard's null and length tests.
    /// </summary>
    bool IsFill(int row, int column) => IsOnBoard(row, column) && !level.m_Cells![row * Columns + column].IsHole;

    internal static bool IsColor(Color color) => color is > Color.None and <= Color.White;
    /// <summary>
    /// Both ends are exclusive: None and everything from TwoStarBonus on are refused.
    /// </summary>
    static bool IsSuper(SuperElementType kind) => kind is > SuperElementType.None and < SuperElementType.TwoStarBonus;
}
