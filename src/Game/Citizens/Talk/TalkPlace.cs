using System.Numerics;

namespace SparkVale.Citizens;

/// <summary>Where a speech bubble hangs: over its speaker's head or below their feet, and how far aside.</summary>
readonly record struct TalkPlace(bool IsBelow, float Aside)
{
    const float Step = 5, Air = 8;

    /// <summary>How far the tail may leave the speaker when the cloud can't slide along it any further.</summary>
    const float Loose = 60;

    /// <summary>Points across and down at which a cloud is looked at: closer together than anything that could hide it is wide.</summary>
    const int Across = 5, Down = 3;

    /// <summary>The first place in which all of the bubble can be read: better aside than below, and as near as may be.</summary>
    /// <param name="boxAt">The cloud on the canvas.</param>
    /// <param name="isInSight">A point of the canvas is in the window, and nothing lies over it.</param>
    /// <returns>Null if there is none.</returns>
    public static TalkPlace? Find(Func<TalkPlace, SKRect> boxAt, Func<Vector2, bool> isInSight)
    {
        float most = boxAt(default).Width / 2 + Loose;
        foreach (bool isBelow in (ReadOnlySpan<bool>)[false, true])
            for (float aside = 0; aside <= most; aside += Step)
                foreach (float side in (ReadOnlySpan<float>)[aside, -aside])
                    if (new TalkPlace(isBelow, side) is var place && IsReadable(boxAt(place), isInSight)) return place;
        return null;
    }

    public static bool IsReadable(SKRect box, Func<Vector2, bool> isInSight)
    {
        box.Inflate(Air, Air);
        for (int i = 0; i < Across * Down; i++)
            if (!isInSight(new(box.Left + box.Width * (i % Across) / (Across - 1), box.Top + box.Height * (i / Across) / (Down - 1)))) return false;
        return true;
    }
}
