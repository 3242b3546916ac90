using System.Text.RegularExpressions;
using SparkVale.MatchGame;
using static SparkVale.MatchGame.BonusActivityModel;

namespace SparkVale.Levels;

/// <summary>Turns a level as people write it into the level that the game reads. content/levels/README.md describes the text.</summary>
public sealed partial class LevelText
{
    const int Columns = GameFieldDescription.Columns, TierWithoutStars = 9;

    /// <summary>A line that sets something, and the indented lines below it.</summary>
    sealed record Entry(int Line, string Key, string Value, List<(int Line, string Text)> Block);

    readonly string file;
    readonly List<LevelFault> faults;
    readonly Dictionary<string, int> sources = [];

    readonly Dictionary<char, string> letters = new(Vocabulary.Letters);
    readonly GameFieldDescription level = new() { m_Cells = [], m_Elements = [], m_Generators = [], m_GlobalGeneratorsSettings = [], m_levelSettings = new() { m_LightStarsCount = 3 } };
    readonly List<(string[] Cells, int Turn, string Drops, int Line)> drops = [];
    readonly List<GlobalGeneratorSlotSettings> limits = [];
    readonly List<PortalDescription> portals = [];
    readonly List<TutorialStepDescription> steps = [];
    readonly List<StarMonitorSettingsDescription> monitors = [];
    readonly Dictionary<BonusType, TutorialBonusActivityDescription> activity = [];
    Drawing? drawing;

    LevelText(string file, List<LevelFault> faults) => (this.file, this.faults) = (file, faults);

    /// <summary>Null, and at least one more fault, when something is wrong.</summary>
    public static GameFieldDescription? Read(string file, string text, List<LevelFault> faults)
    {
        var reader = new LevelText(file, faults);
        int before = faults.Count;
        reader.ReadEntries(text);
        if (faults.Count > before) return null;
        var found = LevelRules.Check(reader.level);
        if (found.Count == 0) found = [.. Reach.Check(reader.level)];
        foreach (var (field, reason) in found) faults.Add(new(file, reader.LineOf(field), field, reason));
        return faults.Count > before ? null : reader.level;
    }

    void ReadEntries(string text)
    {
        var entries = Split(text);
        // Letters first, then the board, then what names its cells: the author may write them in any order.
        foreach (var entry in entries.OrderBy(entry => entry.Key.Length == 1 ? 0 : entry.Key == "board" ? 1 : 2))
            Try(entry.Line, entry.Key, () => Read(entry));
        foreach (var twice in entries.Where(entry => entry.Key is not ("lesson" or "star" or "portal") && !entry.Key.Contains(' ')).GroupBy(entry => entry.Key).Where(group => group.Count() > 1))
            Report(twice.Last().Line, twice.Key, "stands there twice");
        if (drawing == null)
        {
            if (faults.Count == 0) Report(1, "board", "is missing");
            return;
        }
        Try(1, "drops", PlaceGenerators);
        level.m_GlobalGeneratorsSettings = [.. limits];
        level.m_Portals = portals.Count > 0 ? [.. portals] : null;
        level.m_Tutorial = new()
        {
            m_Steps = steps.Count > 0 ? [.. steps] : null,
            m_Monitors = monitors.Count > 0 ? [.. monitors] : null,
            m_GlobalSettings = new() { m_BonusesActivity = [.. Enum.GetValues<BonusType>().Select(ActivityOf)] },
        };
    }

    List<Entry> Split(string text)
    {
        var entries = new List<Entry>();
        string[] lines = text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].TrimEnd();
            if (line.Contains('\t')) Report(i + 1, "line", "has a tab; use spaces");
            else if (line.StartsWith('#') || line == "") continue;
            else if (line[0] == ' ' && entries.Count > 0) entries[^1].Block.Add((i + 1, line));
            else if (LetterLine().Match(line) is { Success: true } letter) entries.Add(new(i + 1, letter.Groups[1].Value, letter.Groups[2].Value, []));
            else if (KeyLine().Match(line) is { Success: true } key) entries.Add(new(i + 1, key.Groups[1].Value, key.Groups[2].Value, []));
            else Report(i + 1, "line", $"\"{line}\" is neither \"name: value\" nor \"letter = element\"");
        }
        return entries;
    }

    [GeneratedRegex(@"^(\S) = (.+)$")]
    private static partial Regex LetterLine();

    [GeneratedRegex(@"^([^:]{2,}?)\s*:\s*(.*)$")]
    private static partial Regex KeyLine();

    void Read(Entry entry)
    {
        var (line, key, value, block) = entry;
        var words = new Words(value);
        var settings = level.m_levelSettings!;
        var name = new Words(key);
        if (key.Length == 1)
        {
            if (" #|-:~123".Contains(key[0])) throw new UnclearException("this letter has another meaning on the board");
            ReadMeaning(value);
            letters[key[0]] = value;
            return;
        }
        switch (name.Take("a name"))
        {
            case "board": ReadBoard(block); break;
            case "carpets": ReadLayer(block, (cell, depth) => level.m_Cells![cell].m_CarpetDescription = new() { m_Level = (CarpetLevels)depth }); break;
            case "ice": ReadLayer(block, (cell, depth) => AddIce(cell, depth)); break;
            case "moves": settings.m_Turns = words.TryTake("unlimited") ? 0 : words.Number("a number of moves", 1, 999); break;
            case "goals":
                sources["m_levelSettings.m_targets"] = line;
                settings.m_targets = [.. Words.List(value).Select(Goal)];
                return;
            case "colours":
                sources["m_RandomColors"] = line;
                level.m_RandomColors = [.. Words.List(value).Select(color => Last(color, new RandomColorDescription { m_color = Vocabulary.TakeColor(color), m_weight = color.NumberOr(1, "a weight", 0, 1000) }))];
                return;
            case "bag":
                sources["m_RandomElements"] = line;
                level.m_RandomElements = [.. Words.List(value).Select(element => Last(element, new RandomElementDescription { Quantity = element.Number("a number", 0, 108), Description = Vocabulary.Element(element) }))];
                return;
            case "drops": ReadDrops(name, value, line); return;
            case "limits": ReadLimits(name, value); return;
            case "portal":
                var (entryRow, entryColumn) = Cell(words.Take("a cell"));
                var (exitRow, exitColumn) = Cell(words.Take("a cell"));
                sources[$"m_Portals[{portals.Count}]"] = line;
                portals.Add(new() { m_EntryRow = entryRow, m_EntryColumn = entryColumn, m_ExitRow = exitRow, m_ExitColumn = exitColumn });
                break;
            case "catchers": ReadCatchers(words, catcher => catcher.m_HasBottomCatcher = true, lowest: true); break;
            case "top-catchers": ReadCatchers(words, catcher => catcher.m_HasTopCatcher = true, lowest: false); break;
            case "suns": settings.m_LightStarsCount = words.Number("a number of suns", 1, 20); break;
            case "bears": settings.m_BearCount = words.Number("a number of bears", 0, 108); break;
            case "stars":
                settings.m_IndexOfTier = words.Number("a price", 0, 6);
                settings.m_IsPlaceStarNearTarget = words.TryTake("near-goals");
                activity[BonusType.Star] = new() { m_IsActive = true };
                break;
            case "rewards": Switch(words, "a reward", Vocabulary.Rewards); break;
            case "boosters": Switch(words, "a booster", Vocabulary.Boosters); break;
            case "best": settings.m_MostEffectiveIntroBonus = words.Take("a starting booster", Vocabulary.StartingBoosters); break;
            case "boosters-at": settings._introBonuses = words.Number("a move", 0, 100); break;
            case "points": activity[BonusType.Points] = new() { m_IsActive = !words.TryTake("off") }; break;
            case "lesson": ReadLesson(name, words, block, line); break;
            case "star-lesson":
                monitors.Add(new()
                {
                    m_GameStepId = name.Number("a turn", 0, 100), m_CreateFade = true, m_Dialog = new() { m_LocalizationId = words.Take("a term") },
                });
                monitors[^1].m_Dialog!.m_PreviewText = monitors[^1].m_Dialog!.m_LocalizationId;
                break;
            default: throw new UnclearException("is no setting of a level");
        }
        name.End();
        words.End();
        if (block.Count > 0 && key is not ("board" or "carpets" or "ice") && !key.StartsWith("lesson", StringComparison.Ordinal))
            throw new UnclearException("has no lines below it");
    }

    static T Last<T>(Words words, T value)
    {
        words.End();
        return value;
    }

    void ReadBoard(List<(int, string)> block)
    {
        drawing = new Drawing(block);
        var elements = new ElementDescription[GameFieldDescription.Cells];
        level.m_Cells = new CellDescription[GameFieldDescription.Cells];
        level.m_Elements = elements;
        for (int i = 0; i < elements.Length; i++)
        {
            int row = i / Columns, column = i % Columns;
            char letter = drawing[row, column];
            level.m_Cells[i] = new() { m_row = row, m_column = column, m_type = letter == ' ' ? CellType.Hole : CellType.Fill };
            elements[i] = new();
            if (letter == ' ') continue;
            sources[$"m_Elements[{i}]"] = sources[$"m_Cells[{i}]"] = drawing.LineOf(row);
            if (!letters.TryGetValue(letter, out string? meaning)) throw new UnclearException($"the letter {letter} has no meaning; say \"{letter} = element\"");
            var (element, carpet, ice) = ReadMeaning(meaning);
            (element.m_Row, element.m_Column) = (row, column);
            elements[i] = element;
            if (carpet > 0) level.m_Cells[i].m_CarpetDescription = new() { m_Level = (CarpetLevels)carpet };
            if (ice > 0) AddIce(i, ice);
        }
        ShareGifts();

        var fences = new List<FenceDescription>();
        var chains = new List<ChainDescription>();
        foreach (var (mark, first, second) in drawing.Between())
            if (char.IsAsciiDigit(mark))
                chains.Add(new()
                {
                    m_Level = (ChainLevels)(mark - '0'),
                    m_FirstElementRow = first.Row, m_FirstElementColumn = first.Column, m_SecondElementRow = second.Row, m_SecondElementColumn = second.Column,
                });
            else if (mark is '|' or '-' or ':' or '~')
                fences.Add(new()
                {
                    m_Type = mark is '|' or '-' ? FenceType.Indestructible : FenceType.Destructible,
                    m_FirstElementRow = first.Row, m_FirstElementColumn = first.Column, m_SecondElementRow = second.Row, m_SecondElementColumn = second.Column,
                });
            else throw new UnclearException($"cells stand at every second place; there is a {mark} between two of them");
        level.m_Fences = fences.Count > 0 ? [.. fences] : null;
        level.m_Chains = chains.Count > 0 ? [.. chains] : null;
        sources["m_Fences"] = sources["m_Chains"] = drawing.LineOf(drawing.Rows - 1);
    }

    /// <summary>What a letter stands for: an element, and how much carpet and ice it has.</summary>
    static (ElementDescription Element, int Carpet, int Ice) ReadMeaning(string meaning)
    {
        var words = new Words(meaning);
        var element = Vocabulary.Element(words);
        int carpet = 0, ice = 0;
        while (!words.IsOver)
            if (words.TryTake("carpet")) carpet = words.Number("a level", 1, 3);
            else if (words.TryTake("ice")) ice = words.Number("a level", 1, 2);
            else words.End();
        return (element, carpet, ice);
    }

    void AddIce(int cell, int depth) =>
        level.m_Ice = [.. level.m_Ice ?? [], new() { m_row = cell / Columns, m_column = cell % Columns, m_Level = (IceLevels)depth }];

    /// <summary>Each square of four gift cells is one gift; all four know its corners.</summary>
    void ShareGifts()
    {
        for (int row = drawing!.Rows - 1; row > 0; row--)
            for (int column = 0; column < drawing.Columns - 1; column++)
            {
                if (ElementAt(row, column) is not { m_type: ElementType.Gift, m_giftDescription: { TopLeftCell: null } gift }) continue;
                (gift.TopLeftCell, gift.TopRightCell) = (new() { Row = row, Column = column }, new() { Row = row, Column = column + 1 });
                (gift.BottomLeftCell, gift.BottomRightCell) = (new() { Row = row - 1, Column = column }, new() { Row = row - 1, Column = column + 1 });
                foreach (var cell in new[] { gift.TopRightCell, gift.BottomLeftCell, gift.BottomRightCell })
                    ElementAt(cell.Row, cell.Column).m_giftDescription = gift;
            }
    }

    ElementDescription ElementAt(int row, int column) => level.m_Elements![row * Columns + column];

    /// <summary>A second drawing of the same board that only says how much of something each cell has.</summary>
    void ReadLayer(List<(int, string Text)> block, Action<int, int> add)
    {
        if (Board().Rows != block.Count) throw new UnclearException($"must have the board's {Board().Rows} rows, not {block.Count}");
        for (int row = 0; row < block.Count; row++)
        {
            string text = block[block.Count - 1 - row].Text;
            for (int place = 0; place < text.Length; place++)
            {
                if (text[place] is ' ' or '.' or '#') continue;
                int column = (place - drawing!.Left) / 2;
                if (!char.IsAsciiDigit(text[place]) || (place - drawing.Left) % 2 != 0 || drawing[row, column] == ' ')
                    throw new UnclearException($"the {text[place]} in \"{text.Trim()}\" stands at no cell of the board");
                add(row * Columns + column, text[place] - '0');
            }
        }
    }

    static TargetDescription Goal(Words words)
    {
        var goal = new TargetDescription { m_quantity = words.Number("a number", 1, 9999) };
        string kind = words.Take("a goal");
        if (Vocabulary.Colors.TryGetValue(kind, out var color)) (goal.m_type, goal.m_color) = (TargetBase.Type.Color6, color);
        else goal.m_type = Words.Find(kind, "a colour or a goal", Vocabulary.Goals);
        return Last(words, goal);
    }

    void ReadDrops(Words name, string value, int line)
    {
        var cells = new List<string>();
        int turn = 0;
        while (!name.IsOver)
            if (name.TryTake("from")) turn = name.Number("a turn", 0, 1000);
            else cells.Add(name.Take("a column"));
        drops.Add(([.. cells], turn, value, line));
    }

    static GeneratorDropElementDescription Drop(Words words)
    {
        var element = Vocabulary.Element(words);
        var drop = new GeneratorDropElementDescription
        {
            m_ElementType = element.m_type, m_ElementColor = element.m_colour, m_ElementSuperType = element.m_SuperType,
            m_chipLevel = element.m_levelChipMoves, m_stoneLevel = element.m_stoneLevel, m_flowerLevel = element.m_flowerLevel,
            m_Weight = words.NumberOr(1, "a weight", 0, 1000),
        };
        while (!words.IsOver)
            if (words.TryTake("every"))
            {
                drop.MinDropSteps = words.Number("a period", 1, 100);
                drop.MaxDropSteps = words.TryTake("to") ? words.Number("a period", drop.MinDropSteps, 100) : drop.MinDropSteps;
            }
            else if (words.TryTake("at")) drop.ForceOrderId = words.Number("a step", 1, 100);
            else if (words.TryTake("in")) drop.ContainerDescription = new() { ContainerType = ElementType.SecretsBox, ContainerColor = Vocabulary.TakeColor(words) };
            else words.End();
        return drop;
    }

    /// <summary>
    /// Every column has a generator in its highest cell that drops the level's colours. Lines for all change that, lines for certain
    /// cells change it once more, and may add generators in other places.
    /// </summary>
    void PlaceGenerators()
    {
        var colors = level.m_RandomColors?.Select(color => new GeneratorDropElementDescription { m_ElementType = ElementType.Color6, m_ElementColor = color.m_color, m_Weight = color.m_weight });
        var cells = Enumerable.Range(0, drawing!.Columns).Where(column => EndOf(column, lowest: false) >= 0)
            .ToDictionary(column => (Row: EndOf(column, lowest: false), Column: column), _ => new SortedDictionary<int, GeneratorDropElementDescription[]>());
        if (colors != null)
            foreach (var steps in cells.Values) steps[0] = [.. colors];

        foreach (var (names, turn, list, line) in drops.OrderBy(drop => drop.Cells.Length > 0))
            Try(line, "drops", () =>
            {
                var places = names.Length == 0 ? cells.Keys.ToList() : names.Select(name => End(name, lowest: false)).ToList();
                foreach (var place in places)
                {
                    if (list == "nothing") cells.Remove(place);
                    else
                    {
                        if (!cells.TryGetValue(place, out var steps)) cells[place] = steps = [];
                        steps[turn] = [.. Words.List(list).Select(Drop)];
                    }
                }
            });
        level.m_Generators = [.. cells.Where(cell => cell.Value.Count > 0).Select(cell => new GeneratorDescription
        {
            m_Row = cell.Key.Row, m_Column = cell.Key.Column,
            m_StepElements = [.. cell.Value.Select(step => new GeneratorStepElementDescription { m_Turn = step.Key, m_DropElements = step.Value })],
        })];
        sources["m_Generators"] = drops.Count > 0 ? drops[0].Line : sources.GetValueOrDefault("m_RandomColors", 1);
    }

    void ReadLimits(Words name, string value)
    {
        int turn = name.TryTake("from") ? name.Number("a turn", 0, 1000) : 0;
        name.End();
        limits.Add(new() { m_turnToApply = turn, m_DropElements = [.. Words.List(value).Select(Limit)] });
    }

    static GlobalGeneratorSlotSettingsElement Limit(Words words)
    {
        var element = Vocabulary.Element(words);
        var limit = new GlobalGeneratorSlotSettingsElement
        {
            m_type = element.m_type, m_colour = element.m_colour, m_SuperType = element.m_SuperType, m_chipMovesLevel = element.m_levelChipMoves,
            m_Max = -1, m_GameMaxDrop = -1,
        };
        while (!words.IsOver)
            if (words.TryTake("board")) limit.m_Max = words.Number("a number", 0, 108);
            else if (words.TryTake("level")) limit.m_GameMaxDrop = words.Number("a number", 0, 9999);
            else words.End();
        return limit;
    }

    void ReadCatchers(Words words, Action<CatcherDescription> set, bool lowest)
    {
        level.m_Catchers ??= [.. Enumerable.Range(0, GameFieldDescription.Cells).Select(cell => new CatcherDescription { m_Row = cell / Columns, m_Column = cell % Columns })];
        var places = words.TryTake("all")
            ? Enumerable.Range(0, Board().Columns).Where(column => EndOf(column, lowest) >= 0).Select(column => (EndOf(column, lowest), column)).ToList() : [];
        while (!words.IsOver) places.Add(End(words.Take("a column"), lowest));
        foreach (var (row, column) in places) set(level.m_Catchers[row * Columns + column]);
    }

    void Switch(Words words, string what, Dictionary<string, BonusType> kinds)
    {
        foreach (var kind in kinds.Values) activity[kind] = new();
        if (words.TryTake("all"))
            foreach (var kind in kinds.Values) activity[kind].m_IsActive = true;
        else if (words.TryTake("none")) return;
        while (!words.IsOver)
        {
            var booster = activity[words.Take(what, kinds)];
            booster.m_IsActive = true;
            booster.m_RestoreEveryLaunch = words.TryTake("refilled");
            booster.m_ShowTutorial = words.TryTake("taught-by");
            if (booster.m_ShowTutorial) booster.m_TutorialLocalizationKey = words.Take("a term");
        }
    }

    /// <summary>Every level says all twelve: what is left out would stay as the level before had it.</summary>
    TutorialBonusActivityDescription ActivityOf(BonusType kind)
    {
        if (!activity.TryGetValue(kind, out var setting)) setting = new() { m_IsActive = kind != BonusType.Star };
        if (kind == BonusType.Star && !setting.m_IsActive) level.m_levelSettings!.m_IndexOfTier = TierWithoutStars;
        return setting with { m_BonusType = kind };
    }

    void ReadLesson(Words name, Words words, List<(int, string)> block, int line)
    {
        string term = words.Take("a term");
        sources[$"m_Tutorial.m_Steps[{steps.Count}]"] = line;
        var step = new TutorialStepDescription { m_GameStepId = $"{name.Number("a turn", 0, 100)}", m_CreateFade = true };
        var cells = new List<TutorialHighlightedCellDescription>();
        var panels = new List<TutorialGameStepElementHighlightedObjectType>();
        var arrows = new List<TutorialSingleArrowDescription>();
        var swaps = new List<TutorialDoubleArrowDescription>();
        (float X, float Y)? box = null;
        foreach (var (_, text) in block)
        {
            var hint = new Words(text);
            switch (hint.Take("a hint"))
            {
                case "swap":
                    var (first, second) = (Cell(hint.Take("a cell")), Cell(hint.Take("a cell")));
                    swaps.Add(new() { m_FirstElementX = first.Column, m_FirstElementY = first.Row, m_SecondElementX = second.Column, m_SecondElementY = second.Row });
                    cells.Add(new() { m_CellRow = first.Row, m_CellColumn = first.Column });
                    cells.Add(new() { m_CellRow = second.Row, m_CellColumn = second.Column });
                    break;
                case "touch": AddCells(HighlightedCellType.Active); break;
                case "show": AddCells(HighlightedCellType.Blocked); break;
                case "arrow":
                    var side = hint.Take("a side", Vocabulary.Sides);
                    var (row, column) = Cell(hint.Take("a cell"));
                    arrows.Add(new() { m_Side = side, m_RowToPoint = row, m_ColumnToPoint = column });
                    break;
                case "panel": panels.Add(hint.Take("a part of the screen", Vocabulary.Panels)); break;
                case "tap": step.m_PressToContinue = true; break;
                case "bright": step.m_CreateFade = false; break;
                case "box": box = (hint.Number("a percentage", 0, 100) / 100f, hint.Number("a percentage", 0, 100) / 100f); break;
                default: throw new UnclearException($"\"{text.Trim()}\" is no hint: swap, touch, show, arrow, panel, tap, bright, box");
            }
            hint.End();

            void AddCells(HighlightedCellType kind)
            {
                while (!hint.IsOver)
                {
                    var (row, column) = Cell(hint.Take("a cell"));
                    cells.Add(new() { m_CellType = kind, m_CellRow = row, m_CellColumn = column });
                }
            }
        }
        bool canGoOn = step.m_PressToContinue || cells.Exists(cell => cell.m_CellType == HighlightedCellType.Active)
            || panels.Contains(TutorialGameStepElementHighlightedObjectType.BombBonus);
        if (!canGoOn) throw new UnclearException("nobody could go on: it needs a swap, a touch or a tap");
        // The words stand where the cells they speak of are not.
        bool isLow = cells.Count == 0 || cells.Average(cell => cell.m_CellRow) * 2 >= Board().Rows - 1;
        var (x, y) = box ?? (0.5f, isLow ? 0.2f : 0.8f);
        step.m_Dialog = new() { m_LocalizationId = term, m_PreviewText = term, m_PercentX = x, m_PercentY = y };
        step.m_HighlightedCells = [.. cells];
        step.m_HighlightedObjects = [.. panels];
        step.m_SingleArrows = [.. arrows];
        step.m_DoubleArrows = [.. swaps];
        steps.Add(step);
    }

    Drawing Board() => drawing ?? throw new UnclearException("needs a board without faults");

    /// <summary>"c5" is the third column from the left, the fifth row from below, as drawn.</summary>
    (int Row, int Column) Cell(string name)
    {
        int column = name[0] - 'a';
        if (column < 0 || column >= Board().Columns || !int.TryParse(name.AsSpan(1), out int row) || row < 1 || row > Board().Rows)
            throw new UnclearException($"\"{name}\" is no cell of the board, a1 to {(char)('a' + Board().Columns - 1)}{Board().Rows}");
        return (row - 1, column);
    }

    /// <summary>"c" is the highest or lowest cell of a column, "c5" that cell.</summary>
    (int Row, int Column) End(string name, bool lowest)
    {
        if (name.Length > 1) return Cell(name);
        var (_, column) = Cell(name + "1");
        return (Math.Max(0, EndOf(column, lowest)), column);
    }

    int EndOf(int column, bool lowest)
    {
        var rows = Enumerable.Range(0, Board().Rows).Where(row => Board()[row, column] != ' ').DefaultIfEmpty(-1);
        return lowest ? rows.Min() : rows.Max();
    }

    void Try(int line, string field, Action read)
    {
        try { read(); }
        catch (UnclearException unclear) { Report(line, field, unclear.Message); }
    }

    void Report(int line, string field, string reason) => faults.Add(new(file, line, field, reason));

    /// <summary>The line that a field of the finished level comes from.</summary>
    int LineOf(string field) => sources.Where(source => field.StartsWith(source.Key, StringComparison.Ordinal)).OrderBy(source => source.Key.Length).LastOrDefault().Value is var line and > 0 ? line : 1;
}
