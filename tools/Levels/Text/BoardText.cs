/*
 * Writes a board as lines of text, top row first, with one letter for each cell. Draw walks the
 * cells and LetterOf picks the letter, either a fixed one or one found in two steps: ByName goes
 * from the value to its word in the vocabulary, and from the word to the letter.
 */
using System.Text;
using SparkVale.MatchGame;

namespace SparkVale.Levels;

/// <summary>Draws a board as it stands with the letters of level texts. What they cannot say has a letter of its own.</summary>
public static class BoardText
{
    /// <summary>
    /// The vocabulary turned round, from word to letter. Each word may have only one letter, or
    /// ToDictionary throws.
    /// </summary>
    static readonly Dictionary<string, char> letters = Vocabulary.Letters.ToDictionary(letter => letter.Value, letter => letter.Key);

    public static string Draw(GameFieldController field)
    {
        var text = new StringBuilder();
        var cells = Array.FindAll(field.Cells, cell => !cell.IsHole);
        int top = cells.Max(cell => cell.Row), right = cells.Max(cell => cell.Column);
        // Rows and columns start at 0 even where the board does not, so a letter's place tells its
        // column: column c stands at 2 * c. The top row has at least one cell, so trimming blanks
        // never empties the builder.
        for (int row = top; row >= 0; row--)
        {
            for (int column = 0; column <= right; column++) text.Append(column > 0 ? " " : "").Append(LetterOf(field.GetCellView(row, column)!));
            while (text[^1] == ' ') text.Length--;
            text.Append('\n');
        }
        return text.ToString();
    }

    /// <summary>
    /// The order counts: TwoStarBonus has to be caught before the arm that looks up super chips by
    /// name.
    /// </summary>
    static char LetterOf(CellView cell) => cell.IsHole ? ' ' : cell.Element switch
    {
        null => '_',
        GameElementColor chip => ByName(Vocabulary.Colors, chip.Color),
        GameElementSuper { SuperElementType: SuperElementType.TwoStarBonus } => '*',
        { } element when element.GetElementType() == ElementType.Super => ByName(Vocabulary.SuperChips, ((GameElementSuper)element).SuperElementType),
        GameElementMultilevelStone stone => letters[$"rock {(int)stone.Level + 1}"],
        BoxModel box => letters[$"box {(int)box.Level}"],
        var element => element.GetElementType() switch
        {
            ElementType.Ice => 'I',
            ElementType.Sand => 'S',
            ElementType.Gun => 'A',
            ElementType.PearlBank => 'P',
            ElementType.Bee => 'e',
            ElementType.Balloon => 'N',
            ElementType.ChipMoves => 't',
            ElementType.Flower => 'F',
            ElementType.Gift => 'G',
            ElementType.SecretsBox => 'Z',
            var type => ByName(Vocabulary.PlainElements, type),
        },
    };

    /// <summary>
    /// When no name has the value, FirstOrDefault gives a pair with a null key, which ends in the
    /// exception just as a missing letter does.
    /// </summary>
    static char ByName<T>(Dictionary<string, T> names, T value) where T : struct, Enum =>
        names.FirstOrDefault(name => name.Value.Equals(value)).Key is { } word && letters.TryGetValue(word, out char letter) ? letter
            : throw new NotSupportedException($"The vocabulary has no word or no letter for {value}");
}
