/*
 * Names colours in lower case from a table indexed by value, so Color must run from 0 without
 * gaps.
 */
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

public static class ColourNames
{
    static readonly string[] names = [.. Enum.GetNames<Color>().Select(name => name.ToLowerInvariant())];

    /// <summary>As pictures and motions write it.</summary>
    public static string Name(this Color colour) => names[(int)colour];
}
