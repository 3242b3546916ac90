using System.Numerics;

namespace SparkVale.Game.Board;

/// <summary>Small things that drift over a backdrop.</summary>
/// <param name="Speed">Points per second.</param>
/// <param name="Top">They keep below this height of the canvas, and above <paramref name="Bottom"/>.</param>
/// <param name="Glows">It is light that comes and goes; else it is solid and tumbles.</param>
public sealed record Motes(string Picture, int Count, float Size, Vector2 Speed, float Top, float Bottom, SKColor Tint, bool Glows);

/// <summary>A backdrop by the name of its picture, and the slow life in it.</summary>
/// <param name="Clouds">Their opacity.</param>
public sealed record Scenery(string Name, float Clouds, params Motes[] Motes)
{
    static readonly Motes
        fireflies = new("fx-core", 30, 13, new(4, -3), 430, 760, new(0xFF, 0xE0, 0x80), Glows: true),
        pollen = new("fx-core", 24, 9, new(9, -2), 200, 740, new(0xFF, 0xFF, 0xE0), Glows: true),
        stars = new("fx-spark-4", 22, 24, default, -120, 340, new(0xFF, 0xF6, 0xE0), Glows: true),
        lanterns = new("fx-core", 16, 26, new(2, -9), -160, 600, new(0xFF, 0x98, 0x40), Glows: true),
        petals = new("fx-petal", 22, 14, new(16, 15), -160, 880, SKColors.White, Glows: false),
        leaves = new("fx-leaf-2", 14, 17, new(19, 17), -160, 880, SKColors.White, Glows: false);

    public static readonly Scenery
        FeastSquare = new("feast-square", 0.75f, fireflies), OrchardRow = new("orchard-row", 0.8f, petals),
        QuietNight = new("quiet-night", 0.45f, stars, lanterns, fireflies);

    /// <summary>The same before the clock has its nightcap.</summary>
    public static readonly Scenery EarlyNight = QuietNight with { Name = "early-night" };

    /// <summary>In the order of the story's puzzles.</summary>
    public static readonly Scenery[] All =
    [
        FeastSquare, new("mill-bank", 0.85f, pollen, leaves with { Count = 6 }), OrchardRow,
        new("market-rise", 0.9f, pollen), new("button-street", 0.75f, leaves), new("star-hill", 0.4f, stars with { Count = 40 }),
        new("quiet-end", 0.5f, stars, fireflies), QuietNight,
    ];

    public string Picture => $"backdrop/{Name}";
    public string Atlas => $"backdrop-{Name}";
}
