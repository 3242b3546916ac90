using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>
/// A board drawn with letters: a letter for each cell at every second place, marks of fences and chains between them. Between two
/// rows there may be a line of marks only.
/// </summary>
sealed class Drawing
{
    const string Marks = "|-:~123";

    readonly List<(int Line, string Text)> rows = [];
    readonly List<(int Row, string Text)> gaps = [];

    /// <summary>Where the text of column 0 begins.</summary>
    public int Left { get; }

    public int Rows => rows.Count;
    public int Columns { get; }

    public Drawing(IEnumerable<(int Line, string Text)> lines)
    {
        foreach (var line in lines)
            if (line.Text.All(mark => mark == ' ' || Marks.Contains(mark))) gaps.Add((rows.Count, line.Text));
            else rows.Add(line);
        if (rows.Count is 0 or > GameFieldDescription.Rows)
            throw new UnclearException($"a board has 1 to {GameFieldDescription.Rows} rows, not {rows.Count}");
        Left = rows.Min(row => row.Text.Length - row.Text.TrimStart().Length);
        Columns = (rows.Max(row => row.Text.TrimEnd().Length) - Left + 1) / 2;
        if (Columns > GameFieldDescription.Columns)
            throw new UnclearException($"a board has at most {GameFieldDescription.Columns} columns, not {Columns}");
    }

    /// <summary>Row 0 is the lowest.</summary>
    public int LineOf(int row) => rows[rows.Count - 1 - row].Line;

    /// <summary>A blank where there is no cell.</summary>
    public char this[int row, int column] =>
        row < Rows && column < Columns && At(rows[Rows - 1 - row].Text, 2 * column) is var letter and not '#' ? letter : ' ';

    /// <summary>The marks between neighbours, each with the lower or left cell and its neighbour.</summary>
    public IEnumerable<(char Mark, (int Row, int Column) First, (int Row, int Column) Second)> Between()
    {
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
                if (At(rows[Rows - 1 - row].Text, 2 * column + 1) is var mark and not ' ') yield return (mark, (row, column), (row, column + 1));
        foreach (var (rowsAbove, text) in gaps)
            for (int place = 0; place < text.Length - Left; place++)
            {
                char mark = At(text, place);
                if (mark == ' ') continue;
                if (place % 2 > 0) throw new UnclearException($"the mark {mark} between two rows must stand below a cell");
                yield return (mark, (Rows - 1 - rowsAbove, place / 2), (Rows - rowsAbove, place / 2));
            }
    }

    char At(string text, int place) => Left + place < text.Length ? text[Left + place] : ' ';
}
