using SparkVale.Foundation;

namespace SparkVale.TownMap;

/// <summary>What things with one picture do besides standing there; "manners" in objects.json explains each word.</summary>
/// <param name="Shakes">The motion of what a click lets fall.</param>
public sealed record MapObjectManner(bool Sways = false, bool Shines = false, bool IsSmall = false, string? Shakes = null)
{
    static readonly MapObjectManner plain = new();

    /// <param name="manners">Of all pictures.</param>
    internal static MapObjectManner Read(Table? manners, string[] frames)
    {
        if (manners == null || frames is not [var look, ..]) return plain;
        string name = look.EndsWith(MapObjectLevel.Cursed) ? look : look.Split(':')[0];
        return manners.Get<Table?>(name, null) is not { } data ? plain
            : new(data.GetBool("sways"), data.GetBool("shines"), data.GetBool("isSmall"), data.Get<string?>("shakes", null));
    }
}
