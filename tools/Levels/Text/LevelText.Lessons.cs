/*
 * Reads the lessons, boosters and rewards of a level. Switch fills the activity table for one
 * group of kinds while the entries are read; ActivityOf turns the table into the final list after
 * the last entry, with defaults for kinds that no line named. ReadLesson makes one tutorial step
 * from a "lesson" line and the hints indented below it, and adds it only when the player has a way
 * to go on.
 */
using SparkVale.MatchGame;
using static SparkVale.MatchGame.BonusActivityModel;

namespace SparkVale.Levels;

// What the level teaches, and which boosters and rewards it has.
public sealed partial class LevelText
{
    void Switch(Words words, string what, Dictionary<string, BonusType> kinds)
    {
        // Naming a group resets the whole of it, so a "boosters" line with one booster leaves the
        // others as new settings, and the defaults in ActivityOf no longer apply to them.
        foreach (var kind in kinds.Values) activity[kind] = new();
        if (words.TryTake("all"))
            foreach (var kind in kinds.Values) activity[kind].m_IsActive = true;
        else if (words.TryTake("none")) return;
        // Also runs after "all", so single boosters can still get details. "refilled" has to stand
        // before "taught-by", and the term is only read after the latter.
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
        // A kind that no line named is on, except for these two.
        if (!activity.TryGetValue(kind, out var setting)) setting = new() { m_IsActive = kind is not (BonusType.Star or BonusType.FirstLevelBonus) };
        // Changes the level's settings as a side effect, so it must run before the rules are
        // checked; the "stars" line may set only 0 to 6 here.
        if (kind == BonusType.Star && !setting.m_IsActive) level.m_levelSettings!.m_IndexOfTier = TierWithoutStars;
        // The copy gets its kind here, as the settings in the table are stored without one.
        return setting with { m_BonusType = kind };
    }

    void ReadLesson(Words name, Words words, List<(int, string)> block, int line)
    {
        string term = words.Take("a term");
        // The count is the index that this step will have, as it is added at the very end.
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
                    // X is the column and Y the row, the other way round from the pairs that Cell
                    // returns.
                    swaps.Add(new()
                    {
                        m_FirstElementX = first.Column,
                        m_FirstElementY = first.Row,
                        m_SecondElementX = second.Column,
                        m_SecondElementY = second.Row,
                    });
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
                // Percentages become fractions, the first for X: "box 25 80" gives 0.25 and 0.8.
                case "box": box = (hint.Number("a percentage", 0, 100) / 100f, hint.Number("a percentage", 0, 100) / 100f); break;
                default: throw new UnclearException($"\"{text.Trim()}\" is no hint: swap, touch, show, arrow, panel, tap, bright, box");
            }
            // A hint must use up its line; words left over are a fault.
            hint.End();

            void AddCells(HighlightedCellType kind)
            {
                // Takes as many cells as the line names. With none it adds nothing, so a bare
                // "touch" does not count as a way to go on.
                while (!hint.IsOver)
                {
                    var (row, column) = Cell(hint.Take("a cell"));
                    cells.Add(new() { m_CellType = kind, m_CellRow = row, m_CellColumn = column });
                }
            }
        }
        // Cells that are only shown are Blocked and do not count. A highlighted BombBonus panel is
        // enough by itself.
        bool canGoOn = step.m_PressToContinue || cells.Exists(cell => cell.m_CellType == HighlightedCellType.Active)
            || panels.Contains(TutorialGameStepElementHighlightedObjectType.BombBonus);
        if (!canGoOn) throw new UnclearException("nobody could go on: it needs a swap, a touch or a tap");
        // The words stand where the cells they speak of are not.
        bool isLow = cells.Count == 0 || cells.Average(cell => cell.m_CellRow) * 2 >= Board().Rows - 1;
        // A "box" hint wins. Otherwise, on a board of 9 rows, cells in row 6 give 12 >= 8 and put
        // the words low at 0.2, while cells in row 1 give 2 and put them at 0.8. Without cells
        // they stand low.
        var (x, y) = box ?? (0.5f, isLow ? 0.2f : 0.8f);
        step.m_Dialog = new() { m_LocalizationId = term, m_PreviewText = term, m_PercentX = x, m_PercentY = y };
        step.m_HighlightedCells = [.. cells];
        step.m_HighlightedObjects = [.. panels];
        step.m_SingleArrows = [.. arrows];
        step.m_DoubleArrows = [.. swaps];
        steps.Add(step);
    }
}
