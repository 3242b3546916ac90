using System.Globalization;
using System.Text;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>The game's texts by term, in each of its languages.</summary>
/// <param name="folder">Holds a CSV file for each language, with a term and its text in each record.</param>
public sealed class Terms(string folder)
{
    /// <param name="Form">The end of the term that goes with a number.</param>
    sealed record Tongue(string Code, string File, CultureInfo Culture, Func<int, string> Form);

    static readonly Tongue[] tongues =
    [
        new("en", "en.csv", Numbers(",", "."), count => count == 1 ? "_one" : "_many"),
        new("ru-RU", "ru.csv", Numbers("\u00A0", ","), count => (count % 10, count % 100) switch
        {
            (_, >= 11 and <= 14) => "_many",
            (1, _) => "_one",
            (>= 2 and <= 4, _) => "_few",
            _ => "_many",
        }),
    ];

    readonly Dictionary<string, string>?[] texts = new Dictionary<string, string>[tongues.Length];
    int current;

    /// <summary>The language has changed. Labels follow by themselves; this is for code that has composed a text.</summary>
    public event Action? Changed;

    public IReadOnlyList<string> Languages { get; } = [.. tongues.Select(tongue => tongue.Code)];

    /// <summary>"en" or "ru-RU". When it is set, only the first two letters count, as in "RU_by"; an unsupported language is ignored.</summary>
    public string Language
    {
        get => tongues[current].Code;
        set
        {
            int wanted = Array.FindIndex(tongues, tongue => value.StartsWith(tongue.Code[..2], StringComparison.OrdinalIgnoreCase));
            if (wanted < 0 || wanted == current) return;
            current = wanted;
            Changed?.Invoke();
        }
    }

    /// <summary>How the current language writes numbers: "N0" gives 1,840 or 1 840.</summary>
    public CultureInfo Culture => tongues[current].Culture;

    /// <summary>Translates a term into the player's language.</summary>
    public static string Text(string term, params ReadOnlySpan<object?> values) => Context.Current.Get<Terms>().Translate(term, values);

    /// <summary>A number as the player's language writes it: 1,840 or 1 840. Texts write theirs in the same way.</summary>
    public static string Number(int number) => number.ToString("N0", Context.Current.Find<Terms>()?.Culture ?? CultureInfo.InvariantCulture);

    /// <summary>A number and what it counts, as in "5 days". The term stands in the lists three times, with _one, _few and _many at its end.</summary>
    public static string Counted(string term, int count) => Text(term + tongues[Context.Current.Get<Terms>().current].Form(count), count);

    public string? Find(string term) => In(current).GetValueOrDefault(term);

    /// <summary>Whether a text is that of the term, in whichever language it was written.</summary>
    public bool IsTextOf(string term, string text) =>
        Find(term) == text || Enumerable.Range(0, tongues.Length).Any(tongue => In(tongue).GetValueOrDefault(term) == text);

    Dictionary<string, string> In(int tongue) => texts[tongue] ??= Read(Path.Combine(folder, tongues[tongue].File));

    public string Translate(string term, params ReadOnlySpan<object?> values)
    {
        if (Find(term) is not { } text)
        {
            Log.Error($"No term '{term}' in {Language}");
            return term;
        }
        return Format(text, values);
    }

    /// <summary>Puts the values into the text's places. A text whose places don't fit them is logged, and returned as it is.</summary>
    public string Format(string text, params ReadOnlySpan<object?> values)
    {
        try
        {
            if (values.Length == 0) return text;
            return string.Format(Culture, text, Array.ConvertAll(values.ToArray(), value => value is int number ? Number(number) : value));
        }
        catch (FormatException)
        {
            Log.Error($"'{text}' has a wrong place for its {values.Length} values");
            return text;
        }
    }

    static CultureInfo Numbers(string thousands, string point)
    {
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        (culture.NumberFormat.NumberGroupSeparator, culture.NumberFormat.NumberDecimalSeparator) = (thousands, point);
        return CultureInfo.ReadOnly(culture);
    }

    static Dictionary<string, string> Read(string file)
    {
        var read = new Dictionary<string, string>();
        foreach (var record in Records(File.ReadAllText(file)).Skip(1)) read[record[0]] = record[1];
        return read;
    }

    /// <summary>Comma-separated values. Between quotation marks stand commas, line breaks, and quotation marks written twice.</summary>
    static IEnumerable<List<string>> Records(string table)
    {
        var record = new List<string>();
        var field = new StringBuilder();
        bool isQuoted = false;
        for (int i = 0; i < table.Length; i++)
        {
            char c = table[i];
            if (isQuoted && c == '"' && i + 1 < table.Length && table[i + 1] == '"') field.Append(table[i++]);
            else if (c == '"') isQuoted = !isQuoted;
            else if (isQuoted || c is not (',' or '\r' or '\n')) field.Append(c);
            else if (c != '\r')
            {
                record.Add(field.ToString());
                field.Clear();
                if (c == ',') continue;
                yield return record;
                record = [];
            }
        }
        if (record.Count == 0) yield break;
        record.Add(field.ToString());
        yield return record;
    }
}

/// <summary>A term as a placeholder value of another term. It is translated with it, so the text stays right when the language changes.</summary>
public readonly record struct Term(string Name)
{
    public override string ToString() => Terms.Text(Name);
}
