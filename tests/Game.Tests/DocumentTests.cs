/*
 * Looks up the names that a document mentions in the code and data of the repository.
 * What_is_named_exists strips examples from the page, gathers names from code spans and keys from
 * quotes, and fails with a list of those that the text in everything doesn't contain. The docs
 * folder isn't searched, so a page can't vouch for itself.
 */
using System.Text.RegularExpressions;

namespace SparkVale.Game.Tests;

/// <summary>The documents name what is there. So whoever renames a thing learns what the documents say of it.</summary>
public sealed partial class DocumentTests
{
    static readonly string[] folders = ["src", "tests", "tools", "bench", "content"];

    /// <summary>
    /// Read once, on first use, for both pages. File names are added to the contents, so a name
    /// borne only by a file counts as known.
    /// </summary>
    static readonly Lazy<string> everything = new(() => string.Join('\n', folders
        .SelectMany(folder => Directory.EnumerateFiles(Repository.Path(folder), "*", SearchOption.AllDirectories))
        .Where(file => Path.GetExtension(file) is ".cs" or ".json" or ".csv" && !Built().IsMatch(file))
        .SelectMany(file => (string[])[Path.GetFileNameWithoutExtension(file), File.ReadAllText(file)])));

    [Theory]
    [InlineData("architecture.md")]
    [InlineData("decisions.md")]
    public void What_is_named_exists(string document)
    {
        string text = Example().Replace(File.ReadAllText(Repository.Path($"docs/{document}")), "");
        var known = Word().Matches(everything.Value).Select(word => word.Value).ToHashSet();
        var names = Code().Matches(text).SelectMany(code => Name().Matches(code.Value)).Select(name => name.Value);
        var keys = Key().Matches(text).Select(key => key.Value);
        // Names must match a whole word, while keys may hold spaces and so are sought anywhere in
        // the text.
        var unknown = names.Where(name => !known.Contains(name)).Concat(keys.Where(key => !everything.Value.Contains(key)));
        string gone = string.Join(", ", unknown.Distinct());
        Assert.True(gone == "", $"""
            docs/{document} names what nothing is called: {gone}.
            If you have renamed it, read there whether it has to keep its name; else bring the page up to date.
            """);
    }

    [GeneratedRegex(@"[/\\](bin|obj|out)[/\\]")]
    private static partial Regex Built();

    /// <summary>A block of code, or a pigeon in a sentence.</summary>
    [GeneratedRegex(@"```.*?```|Pigeon\w+", RegexOptions.Singleline)]
    private static partial Regex Example();

    [GeneratedRegex("`[^`\n]+`")]
    private static partial Regex Code();

    /// <summary>
    /// At least four characters: Node is checked, Key is not.
    /// </summary>
    [GeneratedRegex(@"(?<![\w…])[A-Z]\w{3,}\b(?!\.(md|txt))")]
    private static partial Regex Name();

    /// <summary>What stands in quotes; an ellipsis is for what changes.</summary>
    [GeneratedRegex("(?<=\")[^\"\n…]+(?=\"(,|;| |\\.|\\)))")]
    private static partial Regex Key();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();
}
