using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

public enum Stir { Loop, Smoke, Pennant, Spray, Pond, Pigeons }

/// <summary>A moving part that several levels of a map object show alike.</summary>
/// <param name="At">From the far corner of the footprint, in double cells: to the lower right, to the lower left, and up.</param>
public sealed record MapObjectSharedLevels(int[] Levels, Stir Shows, Vector3 At, float Size, SKColor Colour)
{
    internal static MapObjectSharedLevels Read(Table data) => new(
        [.. data.GetAll<double>("levels").Select(level => (int)level)],
        Enum.Parse<Stir>(data.GetText("shows"), ignoreCase: true),
        data.GetAll<double>("at").ToArray() is [var x, var y, var z] ? new((float)x, (float)y, (float)z) : default,
        data.Has("size") ? (float)data.GetNumber("size") : 1,
        data.Has("colour") ? SKColor.Parse(data.GetText("colour")) : SKColors.White);

    /// <summary>Under scaffolding and in a closed location nothing moves.</summary>
    public bool IsActive(MapObject thing) =>
        Levels.Contains(thing.CurrentLevel.Level) && !thing.Upgrade.Upgrading && (thing.NewCreated || !thing.IsInClosedLocation);
}
