using static SparkVale.MatchGame.SuperElementType;

namespace SparkVale.MatchGame;

/// <param name="Priority">From 1; the hint prefers the highest.</param>
/// <param name="Size">Cells, the middle included.</param>
/// <param name="Key">Which neighbours belong to it, as in <see cref="PatternsDescription"/>.</param>
public readonly record struct PatternDesc(int Priority, int Size, SuperElementType Reward, int Key);

/// <summary>
/// The shapes that match. The eight neighbours on the cross around a cell are one bit each: from bit 7 down the far left, left, right, far
/// right, far up, up, down and far down one.
/// </summary>
public static class PatternsDescription
{
    /// <summary>The inner neighbours, each with the outer one on its side.</summary>
    static readonly (int Inner, int Outer)[] arms = [(0x40, 0x80), (0x20, 0x10), (0x04, 0x08), (0x02, 0x01)];

    static readonly PatternDesc[] byKey = Describe();

    /// <summary>What each set of neighbours of the same colour makes; size 0 for nothing.</summary>
    static readonly PatternDesc[] byNeighbours = [.. Enumerable.Range(0, 256).Select(neighbours => byKey[FindKey(neighbours)])];

    public static ref readonly PatternDesc Of(int neighbours) => ref byNeighbours[neighbours];

    static PatternDesc[] Describe()
    {
        var patterns = new PatternDesc[256];
        int priority = 0;
        Add(3, None, 0x60, 0x06, 0x0C, 0x30, 0x03, 0xC0);
        Add(4, SmallLightning_v, 0x0E);
        Add(4, SmallLightning_h, 0xE0, 0x70);
        Add(4, SmallLightning_v, 0x07);
        Add(5, FireRing, 0x3C, 0x33, 0xC3, 0xCC, 0x6C, 0x36, 0x63, 0xC6);
        Add(5, BigLightning_v, 0xF0);
        Add(5, BigLightning_h, 0x0F);
        Add(6, FireSpark, 0x3E, 0x73, 0xC7, 0xEC, 0x37, 0xE3, 0xCE, 0x7C);
        Add(7, SphereOfFire, 0xFC, 0x3F, 0xF3, 0xCF);
        return patterns;

        void Add(int size, SuperElementType reward, params ReadOnlySpan<int> keys)
        {
            foreach (int key in keys) patterns[key] = new(++priority, size, reward, key);
        }
    }

    /// <summary>
    /// Keeps the lines of three or more through the middle, and of more neighbours than any shape has those that make the best one.
    /// </summary>
    static int FindKey(int neighbours)
    {
        if (neighbours == 0xFF) return 0xF3;
        int key = 0;
        for (int i = 0; i < arms.Length; i++)
        {
            var (inner, outer) = arms[i];
            if ((neighbours & inner) == 0) continue;
            bool isOuter = (neighbours & outer) != 0;
            if (isOuter || (neighbours & arms[i ^ 1].Inner) != 0) key |= isOuter ? inner | outer : inner;
        }
        return int.PopCount(neighbours) switch
        {
            5 when byKey[key].Size == 0 => DropOneOfFive(key),
            6 or 7 => DropLoose(key),
            _ => key,
        };
    }

    static int DropOneOfFive(int key)
    {
        int best = key;
        foreach (var (inner, outer) in arms)
            if ((key & inner) != 0 && (key & outer) == 0 && byKey[key & ~inner].Priority > byKey[best].Priority) best = key & ~inner;
        return best;
    }

    /// <summary>The left one goes in any case, the others only while the rest is no shape.</summary>
    static int DropLoose(int key)
    {
        foreach (var (inner, outer) in arms)
            if ((key & inner) != 0 && (key & outer) == 0 && (inner == 0x40 || byKey[key].Size == 0)) key &= ~inner;
        return key;
    }
}
