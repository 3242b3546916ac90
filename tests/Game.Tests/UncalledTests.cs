/*
 * Searches the compiled game for methods that nothing calls and demands a mention in
 * docs/decisions.md for each. Calls inside the game are read from the method bodies by UsedTypes;
 * those from the desktop program and the tools are found as words in their source. What is left
 * after both, and after leaving out methods that are reached in other ways than by name, is listed
 * in the failure.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.MatchGame;

namespace SparkVale.Game.Tests;

/// <summary>What nothing in the game calls has its reason on the page of decisions, or goes.</summary>
public sealed partial class UncalledTests
{
    /// <summary>
    /// One type stands for each assembly; all types of these assemblies are searched, both as
    /// callers and as callees.
    /// </summary>
    static readonly Type[] game = [.. ((Type[])[typeof(Log), typeof(Cue), typeof(Node), typeof(Main)]).SelectMany(one => one.Assembly.GetTypes())];

    [Fact]
    public void What_nothing_calls_is_named_on_the_page_of_decisions()
    {
        // Methods are compared by module and metadata token, so a call to a constructed generic
        // method matches its definition.
        var called = game.SelectMany(UsedTypes.Calls).ToHashSet();
        // String literals are cut out first, so that a word in a text does not pass for a call.
        // Only the bare name counts here: the same word anywhere in these folders clears every
        // method of that name.
        var beside = ((string[])["src/Desktop", "tools"])
            .SelectMany(folder => Directory.EnumerateFiles(Repository.Path(folder), "*.cs", SearchOption.AllDirectories))
            .SelectMany(file => Word().Matches(Literal().Replace(File.ReadAllText(file), "")));
        // Names in backticks work at three levels: a type's name excuses all its methods, a
        // method's name excuses it in every type, and "Type.Method" excuses that one alone,
        // through Except below.
        var listed = Quoted().Matches(File.ReadAllText(Repository.Path("docs/decisions.md"))).Select(name => name.Value).ToHashSet();
        var known = beside.Select(name => name.Value).Concat(listed).ToHashSet();
        var unknown =
            from type in game
            where !type.IsDefined(typeof(CompilerGeneratedAttribute)) && !listed.Contains(type.Name)
            from method in type.GetMethods(UsedTypes.Own)
            where !called.Contains((method.Module, method.MetadataToken)) && !known.Contains(method.Name) && IsCalledByName(method)
            select $"{type.Name}.{method.Name}";
        string list = string.Join(", ", unknown.Except(listed));
        Assert.True(list == "", $"Nothing calls these. Remove them, or say in docs/decisions.md for whom they stay: {list}");
    }

    /// <summary>Not through a base or an interface, and not by what the compiler makes of an operator, a property or a record.</summary>
    static bool IsCalledByName(MethodInfo method) =>
        !method.IsSpecialName && !method.IsDefined(typeof(CompilerGeneratedAttribute)) && method.GetBaseDefinition() == method
        && (method.DeclaringType is { IsInterface: true } || !method.DeclaringType!.GetInterfaces()
            .Any(one => method.DeclaringType.GetInterfaceMap(one).TargetMethods.Contains(method)));

    [GeneratedRegex("""
        "[^"\n]*"
        """)]
    private static partial Regex Literal();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    /// <summary>
    /// The lookarounds keep the backticks out of the match, and the dot lets "Type.Method" through
    /// as one name.
    /// </summary>
    [GeneratedRegex(@"(?<=`)[\w.]+(?=`)")]
    private static partial Regex Quoted();
}
