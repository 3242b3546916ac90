/*
 * Lets new elements in at generator cells during a fall, by settings and limits that change with
 * the turn. Init has to come first, as it marks the cells and builds the slots. Regenerate then
 * shuffles and restarts the slots for a fall, and GenerateForOneStep walks them in that order.
 * Each slot draws its own element by weight, after the elements whose limit is reached have been
 * flagged here.
 */
namespace SparkVale.MatchGame;

/// <summary>Fills the board from above, as the level says.</summary>
public sealed class GeneratorController(GameControllerBase game)
{
    readonly List<GeneratorModel> slots = [];
    readonly bool[] hasGenerator = new bool[GameFieldDescription.Cells];
    /// <summary>
    /// Drops by key over all falls; nothing here lowers a count.
    /// </summary>
    readonly Dictionary<string, int> generated = [];
    GlobalGeneratorSlotSettings[] globalSettings = [];

    public void Init(IEnumerable<GeneratorDescription> generators, GlobalGeneratorSlotSettings[] limits)
    {
        globalSettings = limits;
        foreach (var generator in generators)
        {
            var cell = game.GameFieldController.GetCellView(generator.m_Row, generator.m_Column)!;
            // A generator without step elements gets no slot and drops nothing, but its cell is
            // still marked below, which keeps slides out of it.
            if (generator.m_StepElements is { Length: > 0 } settings) slots.Add(new(cell, settings));
            hasGenerator[cell.Index] = true;
        }
    }

    public bool IsCellIsGeneratorCell(CellView cell) => hasGenerator[cell.Index];

    /// <summary>A new fall begins: the generators take another order, in which none keeps its place.</summary>
    public void Regenerate()
    {
        for (int i = slots.Count - 1; i > 0; i--)
        {
            // The draw stays below i, so slot i has to swap with an earlier one; a draw that could
            // equal i would let a slot stay.
            int j = game.Random.Next(i);
            (slots[i], slots[j]) = (slots[j], slots[i]);
        }
        foreach (var slot in slots) slot.Restart(game.Random);
    }

    /// <summary>Each generator with an empty cell lets one element in, if it has any to give.</summary>
    public void GenerateForOneStep(FallingStep step)
    {
        foreach (var slot in slots)
        {
            var cell = slot.Cell;
            if (!cell.IsCellEmpty || step.IsBlocked(cell)) continue;
            // Has to precede the draw, which gives flagged elements weight 0. It runs anew for
            // each slot, so that a drop from an earlier slot in this step already counts. An
            // element whose ForceOrderId equals the step comes even when flagged.
            CompareMaxCount(slot.CurrentSettings);
            if (slot.TakeNext(game.Random) is not { } element) continue;
            slot.UpdateSettings(game.CurrentTurn);
            if (game.GameObjectsFactory.CreateGameElement(element.Drop.Describe(cell.Row, cell.Column)) is not { } view) continue;
            generated[element.Key] = generated.GetValueOrDefault(element.Key) + 1;
            cell.ElementView = view;
            step.HasNew = true;
            step.Block(cell);
            step.Added.Add(cell);
            game.TaskManager.AddTask(new MoveObjectByLineTask(game, view, null, cell));
        }
    }

    /// <summary>Notes of which elements the board, or the level, has had enough.</summary>
    void CompareMaxCount(GeneratorSlotSettings settings)
    {
        if (globalSettings.Length == 0) return;
        GlobalGeneratorSlotSettings? current = null;
        // The latest start that is not after the current turn wins: of starts 0, 5 and 10, turn 7
        // takes 5. Of equal starts the first stays.
        foreach (var limits in globalSettings)
            if (limits.m_turnToApply <= game.CurrentTurn && (current == null || limits.m_turnToApply > current.m_turnToApply)) current = limits;
        if (current == null) return;
        if (!ReferenceEquals(settings.Limits, current))
            foreach (var element in settings.DropElements) element.Limit = FindLimit(current, element.Drop);
        settings.Limits = current;
        foreach (var element in settings.DropElements)
            element.IsMaxCount = element.Limit is { } limit
                && (IsReached(limit.m_Max, game.GameFieldControllerStats.GetCountFromStatistic(element.Key))
                    || IsReached(limit.m_GameMaxDrop, generated.GetValueOrDefault(element.Key)));
    }

    static GlobalGeneratorSlotSettingsElement? FindLimit(GlobalGeneratorSlotSettings settings, GeneratorDropElementDescription drop)
    {
        foreach (var limit in settings.m_DropElements ?? [])
            if (IsLimitOf(drop, limit)) return limit;
        return null;
    }

    /// <summary>
    /// A limit of -1 is none, 0 is reached from the start, and 3 as soon as the count is 3.
    /// </summary>
    static bool IsReached(int limit, int count) => limit != -1 && count >= limit;

    /// <summary>A limit on anything else is of no effect.</summary>
    public static bool CanLimit(ElementType type) => type is ElementType.Color6 or ElementType.ChipMoves or ElementType.Flower or ElementType.Super
        or ElementType.Stone or ElementType.Balloon or ElementType.Weight or ElementType.CrystalBall or ElementType.MultilevelStone
        or ElementType.SandBank;

    static bool IsLimitOf(GeneratorDropElementDescription drop, GlobalGeneratorSlotSettingsElement limit) =>
        drop.m_ElementType == limit.m_type && CanLimit(limit.m_type) && limit.m_type switch
        {
            ElementType.Color6 or ElementType.ChipMoves or ElementType.Flower => drop.m_ElementColor == limit.m_colour,
            ElementType.Super => drop.m_ElementSuperType == limit.m_SuperType,
            _ => true,
        };
}
