using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.TownMap;

/// <summary>One look of a kind of thing: what it shows, who lives there and what the prices say.</summary>
/// <param name="Frames">The pictures through which it can be turned; one for most things, none for what is never seen.</param>
/// <param name="Citizens">Numbers of the people who live in it from this level on.</param>
public sealed record MapObjectLevel(int Level, string[] Frames, int[] Citizens, Cost Cost, Cost DestroyCost)
{
    /// <summary>The end of a picture's name.</summary>
    internal const string Cursed = ":cursed";

    /// <summary>The curse lies on it.</summary>
    public bool IsCursed { get; } = Frames is [var look, ..] && look.EndsWith(Cursed);

    public MapObjectManner Manner { get; init; } = new();

    public MapObjectNavigationGrid NavigationGrid { get; init; } = new([]);

    /// <summary>Null where the level stores nothing.</summary>
    public StorageLevel? Storage { get; init; }
}

/// <summary>The room for resources that a level adds. The additional room counts once for each earlier instance of the kind.</summary>
public sealed record StorageLevel(int BaseStorage, int AdvancedStorage, int BaseStorageAdditional, int AdvancedStorageAdditional)
{
    public Resources.Storage Of(int instance) =>
        new(BaseStorage + BaseStorageAdditional * instance, AdvancedStorage + AdvancedStorageAdditional * instance);

    internal static StorageLevel? Read(Table level) => !level.Has("baseStorage") ? null : new(
        level.GetInt("baseStorage"), level.GetInt("advancedStorage"),
        level.GetInt("baseStorageAdditional"), level.GetInt("advancedStorageAdditional"));
}
