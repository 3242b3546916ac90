/*
 * Reads the drawn board into cells, elements, fences, chains, carpet and ice, and turns cell names
 * such as "c5" into rows and columns. ReadBoard has to run first: it sets the drawing that the
 * layers and the cell names are measured against, and the arrays that carpet and gifts are written
 * into. Rows count from 0 at the bottom, and a cell's index is row * Columns + column, with the
 * game's full width even when the drawing is narrower. Faults leave as UnclearException, which Try
 * turns into a report.
 */
using SparkVale.MatchGame;

namespace SparkVale.Levels;

// The drawn board, its layers, and the names of its cells.
public sealed partial class LevelText
{
    void ReadBoard(List<(int, string)> block)
    {
        drawing = new Drawing(block);
        var elements = new ElementDescription[GameFieldDescription.Cells];
        // Both arrays hang on the level before the loop starts, because AddCarpet and ElementAt
        // reach them through it.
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
            if (!letters.TryGetValue(letter, out string? meaning))
            {
                // Reported, not thrown, so that one run lists the unknown letters of the whole
                // board. The cell keeps its blank element, and the fault keeps the level from
                // being returned.
                Report(drawing.LineOf(row), "board", $"the letter {letter} has no meaning; say \"{letter} = element\"");
                continue;
            }
            // The meaning is parsed anew for each cell, so cells with the same letter do not share
            // one element that the next line would overwrite.
            var (element, carpet, ice) = ReadMeaning(meaning);
            (element.m_Row, element.m_Column) = (row, column);
            elements[i] = element;
            if (carpet > 0) AddCarpet(i, carpet);
            if (ice > 0) AddIce(i, ice);
        }
        // Gifts need their neighbours, so they wait until the loop has filled in the elements.
        ShareGifts();

        var fences = new List<FenceDescription>();
        // A digit between two cells is a chain of that many layers, so '2' gives '2' - '0' = 2.
        // The four other marks are fences: | and - cannot be destroyed, : and ~ can.
        foreach (var (mark, first, second) in drawing.Between())
            if (char.IsAsciiDigit(mark)) AddChain(first, second, mark - '0');
            else if (mark is '|' or '-' or ':' or '~')
                fences.Add(new()
                {
                    m_Type = mark is '|' or '-' ? FenceType.Indestructible : FenceType.Destructible,
                    m_FirstElementRow = first.Row,
                    m_FirstElementColumn = first.Column,
                    m_SecondElementRow = second.Row,
                    m_SecondElementColumn = second.Column,
                });
            else throw new UnclearException($"cells stand at every second place; there is a {mark} between two of them");
        level.m_Fences = fences.Count > 0 ? [.. fences] : null;
        sources["m_Fences"] = sources["m_Chains"] = drawing.LineOf(drawing.Rows - 1);
    }

    /// <summary>One that cannot be drawn, as it hangs aslant.</summary>
    void ReadChain(Words words) => AddChain(Cell(words.Take("a cell")), Cell(words.Take("a cell")), words.Number("a number of layers", 1, 3));

    void AddChain((int Row, int Column) first, (int Row, int Column) second, int layers) => level.m_Chains =
    [
        .. level.m_Chains ?? [],
        new()
        {
            m_Level = (ChainLevels)layers,
            m_FirstElementRow = first.Row,
            m_FirstElementColumn = first.Column,
            m_SecondElementRow = second.Row,
            m_SecondElementColumn = second.Column,
        },
    ];

    /// <summary>What a letter stands for: an element, and how much carpet and ice it has.</summary>
    static (ElementDescription Element, int Carpet, int Ice) ReadMeaning(string meaning)
    {
        var words = new Words(meaning);
        var element = Vocabulary.Element(words);
        int carpet = 0, ice = 0;
        // Carpet and ice may come in either order, and a level left out stays 0. Any other word
        // goes to End, whose exception is the way out of the loop.
        while (!words.IsOver)
            if (words.TryTake("carpet")) carpet = words.Number("a level", 1, 3);
            else if (words.TryTake("ice")) ice = words.Number("a level", 1, 2);
            else words.End();
        return (element, carpet, ice);
    }

    /// <summary>
    /// Replaces what the cell had. The "carpets" layer is read after the board, so its depth wins
    /// over the one in the letter's meaning.
    /// </summary>
    void AddCarpet(int cell, int depth) => level.m_Cells![cell].m_CarpetDescription = new() { m_Level = (CarpetLevels)depth };

    void AddIce(int cell, int depth) =>
        level.m_Ice = [.. level.m_Ice ?? [], new() { m_row = cell / Columns, m_column = cell % Columns, m_Level = (IceLevels)depth }];

    /// <summary>Each square of four gift cells is one gift; all four know its corners.</summary>
    void ShareGifts()
    {
        // Runs from the top row down and from left to right, so the first gift cell without
        // corners is the top left of its square. The other three then get the same description,
        // and its filled TopLeftCell makes the loop pass over them. Row 0 and the last column are
        // left out, as no square can begin there.
        for (int row = drawing!.Rows - 1; row > 0; row--)
            for (int column = 0; column < drawing.Columns - 1; column++)
            {
                if (ElementAt(row, column) is not { m_type: ElementType.Gift, m_giftDescription: { TopLeftCell: null } gift }) continue;
                (gift.TopLeftCell, gift.TopRightCell) = (new() { Row = row, Column = column }, new() { Row = row, Column = column + 1 });
                (gift.BottomLeftCell, gift.BottomRightCell) =
                    (new() { Row = row - 1, Column = column }, new() { Row = row - 1, Column = column + 1 });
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
            // The last line drawn is row 0, so the block is read from its end.
            string text = block[block.Count - 1 - row].Text;
            for (int place = 0; place < text.Length; place++)
            {
                if (text[place] is ' ' or '.' or '#') continue;
                // Cells stand at every second place from Left: with Left 4, place 8 is column 2,
                // and place 9 is refused as it lies between two cells.
                int column = (place - drawing!.Left) / 2;
                if (!char.IsAsciiDigit(text[place]) || (place - drawing.Left) % 2 != 0 || drawing[row, column] == ' ')
                    throw new UnclearException($"the {text[place]} in \"{text.Trim()}\" stands at no cell of the board");
                add(row * Columns + column, text[place] - '0');
            }
        }
    }

    Drawing Board() => drawing ?? throw new UnclearException("needs a board without faults");

    /// <summary>"c5" is the third column from the left, the fifth row from below, as drawn.</summary>
    (int Row, int Column) Cell(string name)
    {
        // For "c5", 'c' - 'a' gives column 2 and the 5 becomes row 4. A capital letter comes out
        // below 0 and is refused.
        int column = name[0] - 'a';
        if (column < 0 || column >= Board().Columns || !int.TryParse(name.AsSpan(1), out int row) || row < 1 || row > Board().Rows)
            throw new UnclearException($"\"{name}\" is no cell of the board, a1 to {(char)('a' + Board().Columns - 1)}{Board().Rows}");
        return (row - 1, column);
    }

    /// <summary>"c" is the highest or lowest cell of a column, "c5" that cell.</summary>
    (int Row, int Column) End(string name, bool lowest)
    {
        if (name.Length > 1) return Cell(name);
        // The added 1 only lets Cell check the column letter; the row comes from EndOf.
        var (_, column) = Cell(name + "1");
        return (Math.Max(0, EndOf(column, lowest)), column);
    }

    int EndOf(int column, bool lowest)
    {
        // A column of nothing but holes gives -1 instead of an exception from Min or Max, and
        // callers that go through the columns skip it by asking for 0 or more.
        var rows = Enumerable.Range(0, Board().Rows).Where(row => Board()[row, column] != ' ').DefaultIfEmpty(-1);
        return lowest ? rows.Min() : rows.Max();
    }
}
