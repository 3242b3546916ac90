/*
 * Reads what falls into the board and what may leave it: drops, limits, portals and catchers.
 * Portals, limits and drops gather in lists while the entries are read, whereas catchers go
 * straight into the level. PlaceGenerators runs once after the entries, since a line for certain
 * cells must change what the lines for all have set, wherever it stands in the text. Drop and
 * Limit each parse one item of a list and refuse words they do not know.
 */
using SparkVale.MatchGame;

namespace SparkVale.Levels;

// What comes from above, and what leaves below.
public sealed partial class LevelText
{
    /// <summary>
    /// For "drops c e5 from 10" the cells are c and e5 and the turn is 10. No cells means all
    /// generators, and without "from" the turn is 0. The names stay text here; PlaceGenerators
    /// looks them up and reports a bad one at this line.
    /// </summary>
    void ReadDrops(Words name, Words words, int line)
    {
        var cells = new List<string>();
        int turn = 0;
        while (!name.IsOver)
            if (name.TryTake("from")) turn = name.Number("a turn", 0, 1000);
            else cells.Add(name.Take("a column"));
        drops.Add(([.. cells], turn, words.TryTake("nothing") ? [] : words.TakeList(Drop), line));
    }

    void ReadPortal(Words words, int line)
    {
        var (entryRow, entryColumn) = Cell(words.Take("a cell"));
        var (exitRow, exitColumn) = Cell(words.Take("a cell"));
        // Taken before the portal is added, so the count is the index that it will have in the
        // level.
        sources[$"m_Portals[{portals.Count}]"] = line;
        portals.Add(new() { m_EntryRow = entryRow, m_EntryColumn = entryColumn, m_ExitRow = exitRow, m_ExitColumn = exitColumn });
    }

    static GeneratorDropElementDescription Drop(Words words)
    {
        var element = Vocabulary.Element(words);
        var drop = new GeneratorDropElementDescription
        {
            m_ElementType = element.m_type,
            m_ElementColor = element.m_colour,
            m_ElementSuperType = element.m_SuperType,
            m_chipLevel = element.m_levelChipMoves,
            m_stoneLevel = element.m_stoneLevel,
            m_flowerLevel = element.m_flowerLevel,
            m_Weight = words.NumberOr(1, "a weight", 0, 1000),
        };
        while (!words.IsOver)
            if (words.TryTake("every"))
            {
                // "every 3 to 5" gives 3 and 5, a plain "every 3" gives 3 and 3. The first number
                // is the lower bound of the second, so the range cannot run backwards. Reach.Check
                // wants a drop without a period, or one "at 1", in each step of a generator.
                drop.MinDropSteps = words.Number("a period", 1, 100);
                drop.MaxDropSteps = words.TryTake("to") ? words.Number("a period", drop.MinDropSteps, 100) : drop.MinDropSteps;
            }
            else if (words.TryTake("at")) drop.ForceOrderId = words.Number("a step", 1, 100);
            else if (words.TryTake("in"))
                drop.ContainerDescription = new() { ContainerType = ElementType.SecretsBox, ContainerColor = Vocabulary.TakeColor(words) };
            else words.End();
        return drop;
    }

    /// <summary>
    /// Every column has a generator in its highest cell that drops the level's colours. Lines for all change that, lines for certain
    /// cells change it once more, and may add generators in other places.
    /// </summary>
    void PlaceGenerators()
    {
        // Maps a cell to its steps, and a turn to what drops from then on. The inner dictionary is
        // sorted, so the steps come out in the order of their turns however the lines were
        // written.
        var cells = new Dictionary<(int Row, int Column), SortedDictionary<int, GeneratorDropElementDescription[]>>();
        for (int column = 0; column < drawing!.Columns; column++)
            if (EndOf(column, lowest: false) is var row and >= 0) cells[(row, column)] = [];
        if (level.m_RandomColors is { } colors)
            foreach (var steps in cells.Values) steps[0] = Array.ConvertAll(colors, DropOf);

        // Lines without cells sort first, and OrderBy keeps the text's order otherwise, so for the
        // same cell and turn the later line wins. With "drops from 10" and "drops c from 10",
        // column c takes the second list at turn 10 and the others the first; all keep their
        // colours from turn 0.
        foreach (var (names, turn, list, line) in drops.OrderBy(drop => drop.Cells.Length > 0))
            Try(line, "drops", () =>
            {
                // The keys are copied, as the loop may remove generators. An empty list removes
                // the generator, and a cell that has none yet gets one. Generators named by one
                // line share the same list of drops, so changing it in one would change the
                // others.
                foreach (var cell in names.Length == 0 ? [.. cells.Keys] : Array.ConvertAll(names, name => End(name, lowest: false)))
                    if (list.Length == 0) cells.Remove(cell);
                    else if (cells.TryGetValue(cell, out var steps)) steps[turn] = list;
                    else cells[cell] = new() { [turn] = list };
            });
        // Without "colours" a generator may have been given no step at all; such a one is left
        // out.
        level.m_Generators = [.. cells.Where(cell => cell.Value.Count > 0).Select(cell => new GeneratorDescription
        {
            m_Row = cell.Key.Row, m_Column = cell.Key.Column,
            m_StepElements = [.. cell.Value.Select(step => new GeneratorStepElementDescription { m_Turn = step.Key, m_DropElements = step.Value })],
        })];
        sources["m_Generators"] = drops.Count > 0 ? drops[0].Line : sources.GetValueOrDefault("m_RandomColors", 1);
    }

    static GeneratorDropElementDescription DropOf(RandomColorDescription color) =>
        new() { m_ElementType = ElementType.Color6, m_ElementColor = color.m_color, m_Weight = color.m_weight };

    void ReadLimits(Words name, Words words)
    {
        int turn = name.TryTake("from") ? name.Number("a turn", 0, 1000) : 0;
        limits.Add(new() { m_turnToApply = turn, m_DropElements = words.TakeList(Limit) });
    }

    static GlobalGeneratorSlotSettingsElement Limit(Words words)
    {
        var element = Vocabulary.Element(words);
        if (!GeneratorController.CanLimit(element.m_type)) throw new UnclearException($"no limit can hold back a {element.m_type}");
        // Both maxima begin at -1, which the text cannot say as its numbers start at 0, so a
        // maximum left out stays distinct from a maximum of 0.
        var limit = new GlobalGeneratorSlotSettingsElement
        {
            m_type = element.m_type,
            m_colour = element.m_colour,
            m_SuperType = element.m_SuperType,
            m_chipMovesLevel = element.m_levelChipMoves,
            m_Max = -1,
            m_GameMaxDrop = -1,
        };
        while (!words.IsOver)
            if (words.TryTake("board")) limit.m_Max = words.Number("a number", 0, 108);
            else if (words.TryTake("level")) limit.m_GameMaxDrop = words.Number("a number", 0, 9999);
            else words.End();
        return limit;
    }

    void ReadCatchers(Words words, Action<CatcherDescription> set, bool lowest)
    {
        // Made once, with an entry for each cell in the order of m_Cells. "catchers" and
        // "top-catchers" both write into it, so neither wipes out the other and their order does
        // not matter.
        level.m_Catchers ??= Array.ConvertAll(level.m_Cells!, cell => new CatcherDescription { m_Row = cell.m_row, m_Column = cell.m_column });
        var places = new List<(int Row, int Column)>();
        if (words.TryTake("all"))
            for (int column = 0; column < Board().Columns; column++)
                if (EndOf(column, lowest) is var row and >= 0) places.Add((row, column));
        while (!words.IsOver) places.Add(End(words.Take("a column"), lowest));
        foreach (var (row, column) in places) set(level.m_Catchers[row * Columns + column]);
    }
}
