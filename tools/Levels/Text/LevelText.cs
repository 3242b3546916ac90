/*
 * Turns the text of a level into a GameFieldDescription, or into faults that name a line. The
 * static Read makes one reader per text; ReadEntries splits the text, reads letters, then the
 * board, then the rest, and last builds what depends on several entries. Most entries write to the
 * shared level, while drops, limits, portals, lessons and boosters are collected until the end.
 * Only a level read without faults goes on to the goal counts and the rule checks, whose findings
 * are traced back to lines through the sources table.
 */
using System.Text.RegularExpressions;
using SparkVale.MatchGame;
using static SparkVale.MatchGame.BonusActivityModel;

namespace SparkVale.Levels;

/// <summary>Turns a level as people write it into the level that the game reads. content/levels/README.md describes the text.</summary>
public sealed partial class LevelText
{
    /// <summary>
    /// Columns is the width of the game's field and turns a row and column into an index, so it
    /// must not be swapped for the drawing's own width. The tier lies outside the 0 to 6 that a
    /// "stars" line accepts.
    /// </summary>
    const int Columns = GameFieldDescription.Columns, TierWithoutStars = 9;

    /// <summary>A goal's number while nobody has counted yet.</summary>
    public const int All = -1;

    /// <summary>A line that sets something, and the indented lines below it.</summary>
    sealed record Entry(int Line, string Key, string Value, List<(int Line, string Text)> Block);

    /// <summary>Where the game's level has what the text says in one line.</summary>
    static readonly Dictionary<string, string> fieldsOfKeys = new()
    {
        ["goals"] = "m_levelSettings.m_targets",
        ["colours"] = "m_RandomColors",
        ["bag"] = "m_RandomElements",
    };

    readonly string file;
    /// <summary>
    /// Belongs to the caller and may already hold faults of other texts, so success is judged by
    /// whether it grew.
    /// </summary>
    readonly List<LevelFault> faults;
    /// <summary>
    /// Maps the beginning of a field's path to its line. LineOf takes the longest key that fits, so
    /// a fault in "m_Portals[2].m_ExitRow" finds the line of "m_Portals[2]". The closing bracket
    /// keeps [1] from matching [12].
    /// </summary>
    readonly Dictionary<string, int> sources = [];

    /// <summary>
    /// A copy, so that a text can give a letter a new meaning without changing the vocabulary for
    /// the next text.
    /// </summary>
    readonly Dictionary<char, string> letters = new(Vocabulary.Letters);
    /// <summary>
    /// Three suns hold unless a "suns" line says otherwise.
    /// </summary>
    readonly GameFieldDescription level = new() { m_levelSettings = new() { m_LightStarsCount = 3 } };
    /// <summary>
    /// Waits here for PlaceGenerators, which needs all the lines together to put them in order.
    /// </summary>
    readonly List<(string[] Cells, int Turn, GeneratorDropElementDescription[] Drops, int Line)> drops = [];
    readonly List<GlobalGeneratorSlotSettings> limits = [];
    readonly List<PortalDescription> portals = [];
    readonly List<TutorialStepDescription> steps = [];
    readonly List<StarMonitorSettingsDescription> monitors = [];
    /// <summary>
    /// Holds only the kinds that some line has set; ActivityOf takes a missing key as a sign to use
    /// the default.
    /// </summary>
    readonly Dictionary<BonusType, TutorialBonusActivityDescription> activity = [];
    /// <summary>
    /// Null until a board has been read; Board() turns that into a fault for lines that need it.
    /// </summary>
    Drawing? drawing;

    LevelText(string file, List<LevelFault> faults) => (this.file, this.faults) = (file, faults);

    /// <summary>Null, and at least one more fault, when something is wrong.</summary>
    public static GameFieldDescription? Read(string file, string text, List<LevelFault> faults)
    {
        var reader = new LevelText(file, faults);
        int before = faults.Count;
        reader.ReadEntries(text);
        // Stops here because a level with reading faults may lack parts that the checks rely on.
        if (faults.Count > before) return null;
        // Goals for "all" still hold -1 and must get their number before the rules see them. The
        // count looks at the generators too, so it cannot run before ReadEntries has finished.
        Reach.CountAll(reader.level);
        var found = LevelRules.Check(reader.level);
        // Reach and Division only look at a level that keeps the basic rules.
        if (found.Count == 0) found = [.. Reach.Check(reader.level), .. Division.Check(reader.level)];
        foreach (var (field, reason) in found) faults.Add(new(file, reader.LineOf(field), field, reason));
        return faults.Count > before ? null : reader.level;
    }

    /// <summary>A level that the program itself has written.</summary>
    public static GameFieldDescription Read(string text)
    {
        var faults = new List<LevelFault>();
        // Puts all the faults into one exception, a line for each, since this caller has no list
        // to look into.
        return Read("text", text, faults) ?? throw new ArgumentException(string.Join('\n', faults));
    }

    /// <summary>
    /// Each entry runs in its own Try, so a bad one does not hide the faults of those after it. The
    /// sort keeps the text's order within a group, and PlaceGenerators relies on that for drops.
    /// </summary>
    void ReadEntries(string text)
    {
        var entries = Split(text);
        // Letters first, then the board, then what names its cells: the author may write them in any order.
        foreach (var entry in entries.OrderBy(entry => entry.Key.Length == 1 ? 0 : entry.Key == "board" ? 1 : 2))
            Try(entry.Line, entry.Key, () => Read(entry));
        // Portals and chains may repeat, and so may names with a space, such as "drops c" or
        // "lesson 3". Two "moves" lines are reported at the last of them.
        foreach (var same in entries.Where(entry => entry.Key is not ("portal" or "chain") && !entry.Key.Contains(' ')).GroupBy(entry => entry.Key))
            if (same.Count() > 1) Report(same.Last().Line, same.Key, "stands there twice");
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
            // Cutting the end also removes the carriage return of Windows line ends. Leading
            // spaces stay, because places in a drawing are counted from them.
            string line = lines[i].TrimEnd();
            // The order matters: a tab is a fault even in a comment, and # opens a comment only as
            // the first character, so an indented # stays part of a drawing. An empty line does
            // not end a block; indented lines after it still belong to the entry above.
            if (line.Contains('\t')) Report(i + 1, "line", "has a tab; use spaces");
            else if (line.StartsWith('#') || line == "") continue;
            else if (line[0] == ' ' && entries.Count > 0) entries[^1].Block.Add((i + 1, line));
            else if (SettingLine().Match(line) is { Success: true } setting)
                entries.Add(new(i + 1, setting.Groups["name"].Value, setting.Groups["value"].Value, []));
            else Report(i + 1, "line", $"\"{line}\" is neither \"name: value\" nor \"letter = element\"");
        }
        return entries;
    }

    /// <summary>
    /// The name is one character only in the " = " form, as a name before a colon needs at least
    /// two; Read tells letters from settings by that length. The value after a colon may be empty,
    /// as it can be for "board".
    /// </summary>
    [GeneratedRegex(@"^((?<name>\S) = (?<value>.+)|(?<name>[^:]{2,}?)\s*:\s*(?<value>.*))$")]
    private static partial Regex SettingLine();

    void Read(Entry entry)
    {
        var (line, key, value, block) = entry;
        var words = new Words(value);
        var settings = level.m_levelSettings!;
        var name = new Words(key);
        // Noted before the value is read, so that the later checks can find the line.
        if (fieldsOfKeys.TryGetValue(key, out string? field)) sources[field] = line;
        if (key.Length == 1)
        {
            // On the board a space is a hole, | - : ~ are fences and 1 to 3 are the layers of a
            // chain, so a letter must not take these.
            if (" #|-:~123".Contains(key[0])) throw new UnclearException("this letter has another meaning on the board");
            // Parsed only to find faults: a wrong meaning is reported at the letter's own line,
            // and it is not stored.
            ReadMeaning(value);
            letters[key[0]] = value;
            return;
        }
        // The first word of the name picks the setting. Drops, limits and lessons read the rest of
        // the name themselves, such as a turn.
        switch (name.Take("a name"))
        {
            case "board": ReadBoard(block); break;
            case "carpets": ReadLayer(block, AddCarpet); break;
            case "ice": ReadLayer(block, AddIce); break;
            // Unlimited is stored as 0, which a number cannot give, as it starts at 1.
            case "moves": settings.m_Turns = words.TryTake("unlimited") ? 0 : words.Number("a number of moves", 1, 999); break;
            case "goals": settings.m_targets = words.TakeList(Goal); break;
            case "colours": level.m_RandomColors = words.TakeList(RandomColor); break;
            case "bag": level.m_RandomElements = words.TakeList(InBag); break;
            case "drops": ReadDrops(name, words, line); break;
            case "limits": ReadLimits(name, words); break;
            case "portal": ReadPortal(words, line); break;
            case "chain": ReadChain(words); break;
            case "catchers": ReadCatchers(words, catcher => catcher.m_HasBottomCatcher = true, lowest: true); break;
            case "top-catchers": ReadCatchers(words, catcher => catcher.m_HasTopCatcher = true, lowest: false); break;
            case "suns": settings.m_LightStarsCount = words.Number("a number of suns", 1, 20); break;
            case "bears": settings.m_BearCount = words.Number("a number of bears", 0, 108); break;
            case "stars":
                settings.m_IndexOfTier = words.Number("a price", 0, 6);
                settings.m_IsPlaceStarNearTarget = words.TryTake("near-goals");
                // Without this entry ActivityOf treats stars as off and replaces the tier set
                // above.
                activity[BonusType.Star] = new() { m_IsActive = true };
                break;
            case "rewards": Switch(words, "a reward", Vocabulary.Rewards); break;
            case "boosters": Switch(words, "a booster", Vocabulary.Boosters); break;
            case "best": settings.m_MostEffectiveIntroBonus = words.Take("a starting booster", Vocabulary.StartingBoosters); break;
            case "boosters-at": settings._introBonuses = words.Number("a move", 0, 100); break;
            case "points": activity[BonusType.Points] = new() { m_IsActive = !words.TryTake("off") }; break;
            case "lesson": ReadLesson(name, words, block, line); break;
            case "star-lesson":
                string term = words.Take("a term");
                monitors.Add(new()
                {
                    m_GameStepId = name.Number("a turn", 0, 100),
                    m_CreateFade = true,
                    m_Dialog = new() { m_LocalizationId = term, m_PreviewText = term },
                });
                break;
            default: throw new UnclearException("is no setting of a level");
        }
        // Whatever the setting did not use, in its name or in its value, is a fault, so a misspelt
        // extra word is not silently dropped.
        name.End();
        words.End();
        // Lessons are matched by their beginning because the key holds the turn too, as in "lesson
        // 3".
        if (block.Count > 0 && key is not ("board" or "carpets" or "ice") && !key.StartsWith("lesson", StringComparison.Ordinal))
            throw new UnclearException("has no lines below it");
    }

    static TargetDescription Goal(Words words)
    {
        // "all" is kept as -1 until Reach.CountAll puts in the real number.
        var goal = new TargetDescription { m_quantity = words.TryTake("all") ? All : words.Number("a number", 1, 9999) };
        string kind = words.Take("a goal");
        // A colour is tried first and makes a Color6 goal; other words must be in the list of
        // goals.
        if (Vocabulary.Colors.TryGetValue(kind, out var color)) (goal.m_type, goal.m_color) = (TargetBase.Type.Color6, color);
        else goal.m_type = Words.Find(kind, "a colour or a goal", Vocabulary.Goals);
        return goal;
    }

    static RandomColorDescription RandomColor(Words words) =>
        new() { m_color = Vocabulary.TakeColor(words), m_weight = words.NumberOr(1, "a weight", 0, 1000) };

    /// <summary>
    /// The initialisers run in the order written, so the number is read before the element;
    /// swapping them would change what the text has to look like.
    /// </summary>
    static RandomElementDescription InBag(Words words) =>
        new() { Quantity = words.Number("a number", 0, 108), Description = Vocabulary.Element(words) };

    /// <summary>
    /// Only unclear text becomes a fault. Other exceptions pass through, so errors in the program
    /// are not blamed on the author of the level.
    /// </summary>
    void Try(int line, string field, Action read)
    {
        try { read(); }
        catch (UnclearException unclear) { Report(line, field, unclear.Message); }
    }

    void Report(int line, string field, string reason) => faults.Add(new(file, line, field, reason));

    /// <summary>The line that a field of the finished level comes from.</summary>
    int LineOf(string field) => sources.Where(source => field.StartsWith(source.Key, StringComparison.Ordinal))
        .OrderBy(source => source.Key.Length).Select(source => source.Value).LastOrDefault(1);
}
