using System.Collections.Concurrent;

namespace SparkVale.Harness;

/// <summary>The ready profiles. Each goes on from a fixed earlier one, so it is the same whichever tests have run before.</summary>
public static class Profiles
{
    /// <summary>Levels between two profiles from which others go on.</summary>
    const int Stride = 10;

    static readonly ConcurrentDictionary<int, Profile> byLevel = [];

    /// <summary>In the town with nothing going on; all levels before this one are won.</summary>
    public static Profile AtLevel(int level) => byLevel.GetOrAdd(level, _ =>
        new(level > Stride ? AtLevel((level - 1) / Stride * Stride) : null, game => game.SkipToLevel(level)));
}
