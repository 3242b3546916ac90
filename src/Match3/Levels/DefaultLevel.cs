using static SparkVale.MatchGame.GameFieldDescription;

namespace SparkVale.MatchGame;

/// <summary>A small board for trying things without a file. It has no goals, and nothing comes from above.</summary>
public static class DefaultLevel
{
    const char Hole = ' ', Stone = 's';

    /// <summary>In the order of <see cref="Color"/>.</summary>
    const string Colors = "?bgrykw";

    /// <summary>From the bottom up.</summary>
    static readonly string[] drawing = [" rwsrk", "rgrbyr", "wbysb", "sbygk"];

    public static GameFieldDescription LoadDefaultEmpty()
    {
        var places = Enumerable.Range(0, Cells).Select(i => (Row: i / Columns, Column: i % Columns)).ToList();
        return new()
        {
            m_Cells = [.. places.Select(at => new CellDescription { m_row = at.Row, m_column = at.Column, m_isHole = Letter(at) == Hole })],
            m_Elements = [.. places.Select(at => Element(Letter(at)) with { m_Row = at.Row, m_Column = at.Column })],
            m_Generators = [],
            m_GlobalGeneratorsSettings = [],
            m_levelSettings = new() { m_targets = [] },
        };
    }

    static char Letter((int Row, int Column) at) => (drawing.ElementAtOrDefault(at.Row) ?? "").PadRight(Columns)[at.Column];

    static ElementDescription Element(char letter) => letter switch
    {
        Hole => new(),
        Stone => new() { m_type = ElementType.Stone },
        _ => new() { m_type = ElementType.Color6, m_colour = (Color)Colors.IndexOf(letter) },
    };
}
