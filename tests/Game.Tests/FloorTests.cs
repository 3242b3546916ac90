/*
 * Holds the code to the layers drawn in the architecture document. The rows of the table there are
 * numbered from the top, and a folder's floor is the number of the row that names it; just the
 * order matters, not the numbers themselves. Homes reads the sources to learn which folder
 * declares a type, and reflection over the built assembly tells which types it uses. A second test
 * searches the source text for questions about a particular tutorial. A name that stands twice in
 * the table fails while the dictionary is built.
 */
using System.Text.RegularExpressions;

namespace SparkVale.Game.Tests;

/// <summary>The compiled game keeps the floors that the table in docs/architecture.md shows.</summary>
public sealed partial class FloorTests
{
    static readonly string source = Repository.Path("src/Game");

    /// <summary>The floor of each folder, and of each file beside the folders.</summary>
    static readonly Dictionary<string, int> floors = File.ReadLines(Repository.Path("docs/architecture.md"))
        .SkipWhile(line => !line.StartsWith("| floor,", StringComparison.Ordinal)).TakeWhile(line => line != "")
        .SelectMany((row, floor) => Quoted().Matches(row.Split('|')[2]).Select(name => (name.Groups[1].Value, floor))).ToDictionary();

    [Fact]
    public void Nothing_names_a_floor_above_its_own()
    {
        var homes = Homes();
        // Compared in both directions, and before the search below, which looks floors up by
        // folder and would stop with a missing key instead of a helpful message.
        string[] missing = [.. homes.Values.Except(floors.Keys)], gone = [.. floors.Keys.Except(homes.Values)];
        Assert.True(missing.Length == 0, $"Give it a place in the table of floors in docs/architecture.md: {string.Join(", ", missing)}");
        Assert.True(gone.Length == 0, $"The table of floors in docs/architecture.md names what is gone: {string.Join(", ", gone)}");

        // Nested types count as part of their outermost type, and types without a home in the
        // sources are passed over. The comparison is strict: a type on floor 3 may name others on
        // floor 3 or 2, but one on floor 4 is reported.
        var upward =
            from type in typeof(Main).Assembly.GetTypes()
            let user = Outermost(type)
            where homes.ContainsKey(user.FullName!)
            from used in UsedTypes.Of(type).Select(Outermost)
            where homes.TryGetValue(used.FullName ?? "", out string? home) && floors[home] > floors[homes[user.FullName!]]
            where !IsWiring(user, used)
            select $"{homes[user.FullName!]}/{user.Name} names {homes[used.FullName!]}/{used.Name}";
        Assert.False(upward.Any(), $"""
            {string.Join('\n', upward.Distinct().Order())}
            A floor knows only those below it. Let the upper one call, or listen to an event of the lower one; or move the type down.
            """);
    }

    /// <summary>They ask whether something has been taught, or whether any tutorial runs.</summary>
    [Fact]
    public void Only_the_tutorials_know_which_of_them_runs()
    {
        // Looks at folders below the tutorials, except those that share the floor of Player. This
        // goes by text and not by types, because it is the way of asking that counts, not which
        // type is named.
        var asking =
            from file in Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories)
            let name = Path.GetRelativePath(source, file)
            where floors.TryGetValue(name.Split(Path.DirectorySeparatorChar)[0], out int floor) && floor < floors["Tutorials"] && floor != floors["Player"]
            from line in File.ReadLines(file)
            where AsksForRunning().IsMatch(line)
            select $"{name} asks which tutorial runs. Give the script a token of TownHolds in its Held instead: {line.Trim()}";
        Assert.False(asking.Any(), string.Join('\n', asking));
    }

    /// <summary>A feature's entry class gets what it needs from <see cref="Main"/>, which in turn starts the list of features.</summary>
    static bool IsWiring(Type user, Type used) => user.IsAssignableTo(typeof(IFeature)) || user == typeof(Main) && used == typeof(Features);

    /// <summary>
    /// Climbs until no declaring type is left: for C nested in B nested in A it returns A.
    /// </summary>
    static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;

    /// <summary>The folder in which each type is declared, by the type's full name.</summary>
    static Dictionary<string, string> Homes()
    {
        var homes = new Dictionary<string, string>();
        foreach (string file in Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories))
        {
            // The first part of the relative path, without an extension: Ui/Page.cs gives Ui, and
            // Main.cs beside the folders gives Main.
            string home = Path.GetFileNameWithoutExtension(Path.GetRelativePath(source, file).Split(Path.DirectorySeparatorChar)[0]);
            if (home is "bin" or "obj") continue;
            string text = File.ReadAllText(file), space = Namespace().Match(text).Groups[1].Value;
            foreach (Match declared in Declaration().Matches(text))
            {
                // Builds the name as reflection spells it: Pair<K, V> has two parts between commas
                // and becomes Pair`2.
                string arity = declared.Groups[2].Success ? $"`{declared.Groups[2].Value.Split(',').Length}" : "";
                // Assigned and not added, since a partial type is met once in each of its files.
                homes[$"{space}.{declared.Groups[1].Value}{arity}"] = home;
            }
        }
        return homes;
    }

    /// <summary>
    /// Finds comparisons of InTown, calls of IsTutorialActive with an argument, and the method
    /// handed over as a value. A call with empty brackets asks whether any tutorial runs and does
    /// not match.
    /// </summary>
    [GeneratedRegex(@"\bInTown (is|==|!=) |IsTutorialActive\([\w.]|\(Tutorial\.IsTutorialActive\)")]
    private static partial Regex AsksForRunning();

    [GeneratedRegex(@"`(\w+)`")]
    private static partial Regex Quoted();

    [GeneratedRegex(@"^namespace ([\w.]+)", RegexOptions.Multiline)]
    private static partial Regex Namespace();

    /// <summary>
    /// Anchored to the start of a line, so indented, nested declarations are left out; Outermost
    /// leads those to the type found here.
    /// </summary>
    [GeneratedRegex(@"^(?:\w+ )*(?:class|struct|interface|enum|record) (\w+)(<[^>]+>)?", RegexOptions.Multiline)]
    private static partial Regex Declaration();
}
