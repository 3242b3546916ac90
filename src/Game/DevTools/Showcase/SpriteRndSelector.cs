using SparkVale.Engine;

namespace SparkVale.Game.DevTools;

/// <summary>What an item of the showcase looks like. The first five are the gems.</summary>
public enum DemoKind { Blue, Green, Red, Yellow, Black, SuperChip, Star = 11, Pod, CrackedPod, LastChest, MiddleChest, Chest, Key }

/// <summary>The picture of an item, and the colour of the shards and sparks that it throws.</summary>
public sealed class SpriteRndSelector(DemoKind kind) : Component, IColoured
{
    public const int Gems = 5;

    readonly Sprite sprite = new(PictureOf(kind));

    public DemoKind Kind { get; private set; } = kind;
    public string Colour => (int)Kind < Gems ? Kind.ToString().ToLowerInvariant() : "gold";

    protected override void OnCreated() => Node.Add(sprite);

    public void SetType(DemoKind other) => (Kind, sprite.Picture) = (other, PictureOf(other));

    static string PictureOf(DemoKind kind) => kind switch
    {
        DemoKind.SuperChip => "fire-ring",
        DemoKind.Star => "bonus-star",
        DemoKind.Pod => "stone-2",
        DemoKind.CrackedPod => "stone-1",
        DemoKind.LastChest => "box-1",
        DemoKind.MiddleChest => "box-2",
        DemoKind.Chest => "box-3",
        DemoKind.Key => "weight",
        _ => $"{kind.ToString().ToLowerInvariant()}_0",
    };
}
