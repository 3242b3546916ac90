using Atlases;
using StoryArt;
using TownArt;
using static GlazeKit.Brush;
using Quarters = TownArt.Quarters;

namespace BackdropArt;

/// <summary>A thing of the town by its name there, with the middle of its ground on the canvas.</summary>
public sealed record Sight(string Name, float X, float Y, float Size, int Level = 1);

/// <summary>
/// What lies behind the board: sky, hills, and the houses of one quarter. It is hazy and low in contrast, so that the board stays in
/// front, and goes on beyond the canvas for windows of other shapes.
/// </summary>
/// <param name="Trees">What grows here.</param>
public sealed record Vista(string Name, Hour Hour, string[] Trees)
{
    static readonly SKRect area = new(-260, -160, 1540, 880);

    public required Sight[] Far { get; init; }
    public required Sight[] Near { get; init; }
    public bool HasRiver { get; init; }
    public bool HasBunting { get; init; }
    public bool HasMist { get; init; }

    /// <summary>The view, and the clouds that the game lets drift over it.</summary>
    public IEnumerable<Picture> Pictures =>
    [
        new($"backdrop/{Name}", area, Paint) { Reach = 0, Tile = true, Scale = 1.25f },
        .. Enumerable.Range(1, 3).Select(i => Picture.Of($"backdrop/{Name}/cloud-{i}", 440, 170, c => Cloud(c, i)) with { Scale = 0.75f }),
    ];

    /// <summary>The files that draw its houses: a change in another quarter leaves it alone.</summary>
    public IEnumerable<string> Sources => Quarters.All.Where(q => q.Plans.Any(p => Far.Concat(Near).Any(sight => sight.Name == p.Name)))
        .Select(q => $"Town/Quarters/{q.File}").Append("Town/Decorations");

    void Paint(SKCanvas c)
    {
        var random = new Random(Name.Length);
        Heavens.Paint(c, Hour, area);
        Hill(c, new(404, 30, 4.4f + Name.Length, 84), Hour.Haze.Mix(Hour.Sky[2], 0.6f), Hour.Sky[3]);
        Hill(c, new(446, 26, 1.7f + Name.Length, 50), Hour.Haze.Mix(Hour.Sky[1], 0.35f), Hour.Haze);
        var woods = new Ridge(492, 14, 4.1f, 44);
        Hazy(c, 0.6f, 1.1f, () =>
        {
            Hill(c, woods, Hour.Meadow, Hour.Shade);
            Stand(c, Wood(woods, 11, 0.22f, random));
        });
        var slope = new Ridge(530, 8, 2.6f, 40);
        Hazy(c, 0.32f, 0.6f, () =>
        {
            Hill(c, slope, Hour.Meadow, Hour.Shade);
            Stand(c, [.. Wood(slope, 34, 0.36f, random).Where(tree => Far.All(house => Abs(house.X - tree.X) > 56)), .. Far]);
        });
        if (HasMist) Mist(c, 560);
        var meadow = new Ridge(606, 6, 0.4f, 56);
        Hazy(c, 0.06f, 0, () =>
        {
            Hill(c, meadow, Hour.Meadow, Hour.Shade);
            c.Speckle(new(area.Left, 606, area.Right, area.Bottom), 2400, 1.1f, Hour.Meadow.Lit(0.3f).Fade(0.5f), Hour.Shade.Fade(0.5f));
            if (HasRiver) River(c, random);
            else Lane(c);
            if (Hour.Stars > 0) // lamps and windows light the ground
                foreach (var sight in Near) c.Shine(sight.X - 10, sight.Y + 14, 240 * sight.Size, Hex(0xFFB060), 0.5f, flat: 0.42f);
            Stand(c, [.. Wood(meadow, 56, 0.72f, random).Where(tree => Abs(tree.X - 640) > 380), .. Beds(random), .. Near]);
        });
        if (HasMist) Mist(c, 720);
        Hazy(c, 0.25f, 1.4f, () =>
        {
            Hill(c, new(768, 7, 1, 26), Hour.Meadow, Hour.Shade);
            Stand(c, Foreground(random));
        }, Hour.Shade);
        if (HasBunting) Heavens.Bunting(c, Hour);
        Night.Forget(Hour.Light);
    }

    /// <summary>The upper edge of a hill: it waves, and rises by <paramref name="Bowl"/> towards the sides of the canvas.</summary>
    readonly record struct Ridge(float Y, float Wave, float Phase, float Bowl)
    {
        public float At(float x) =>
            Y - Wave * Sin(x * 0.006f + Phase) - Wave * 0.4f * Sin(x * 0.017f + Phase * 2) - Bowl * (1 - Cos(Min(PI, Abs(x - 640) / 230))) / 2;
    }

    static void Hill(SKCanvas c, Ridge ridge, SKColor top, SKColor foot)
    {
        var edge = Enumerable.Range(0, 93).Select(i => area.Left - 20 + i * 20).Select(x => (x, ridge.At(x)));
        c.DrawPath(Poly([(area.Left - 20, area.Bottom), .. edge, (area.Right + 20, area.Bottom)]), Down(ridge.Y - 70, ridge.Y + 190, top, foot));
    }

    IEnumerable<Sight> Wood(Ridge ridge, float apart, float size, Random random)
    {
        for (float x = area.Left; x < area.Right; x += apart * (0.5f + random.NextSingle()))
            yield return new(Trees[random.Next(Trees.Length)], x, ridge.At(x) + 6 + random.Next(16), size * (0.8f + 0.4f * random.NextSingle()));
    }

    /// <summary>Flowers and bushes in clumps along the lane.</summary>
    static IEnumerable<Sight> Beds(Random random)
    {
        string[] kinds = ["flowers-warm", "bush-lime", "flowers-cool", "bush-berry", "bush"];
        for (float x = 350; x < 940; x += 110 + random.Next(90))
            for (int i = 0; i < 4; i++)
                yield return new(kinds[random.Next(kinds.Length)], x + random.Next(56), 606 + random.Next(30), 0.45f + 0.35f * random.NextSingle());
    }

    /// <summary>Closes the view below, for tall windows: bushes, and the crowns of trees that stand further down.</summary>
    IEnumerable<Sight> Foreground(Random random)
    {
        for (float x = area.Left; x < area.Right; x += 60 + random.Next(170))
            yield return new(random.Next(3) == 0 ? "flowers-warm" : "bush-berry", x, 786 + random.Next(30), 0.8f + 0.5f * random.NextSingle());
        for (float x = area.Left; x < area.Right + 80; x += 110 + random.Next(70))
            yield return new(Trees[random.Next(Trees.Length)], x, 1010 + random.Next(50), 1.25f + 0.25f * random.NextSingle());
    }

    void Stand(SKCanvas c, IEnumerable<Sight> sights)
    {
        var standing = sights.OrderBy(sight => sight.Y).Select(sight => (sight, Sprite: Night.Thing(sight.Name, Hour.Light, sight.Level))).ToArray();
        foreach (bool isShadow in new[] { true, false })
            foreach (var (sight, sprite) in standing)
                c.At(sight.X, sight.Y, sight.Size, 0, () => sprite.Draw(c, -sprite.N / 2f, -sprite.M / 2f, isShadow));
    }

    /// <summary>Paints something as seen through so much air, and out of focus.</summary>
    void Hazy(SKCanvas c, float haze, float blur, Action paint, SKColor? air = null)
    {
        using var through = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode((air ?? Hour.Haze).Fade(haze), SKBlendMode.SrcATop) };
        c.SaveLayer(blur > 0 ? through.Blur(blur) : through);
        paint();
        c.Restore();
    }

    void Lane(SKCanvas c)
    {
        var lane = Path("M-300,700 C60,720 300,700 560,674 C760,656 900,686 1100,696 C1300,704 1420,716 1580,700");
        c.Dim(Hour.Light, () =>
        {
            c.DrawPath(lane, Line(Hex(0xB89870), 32));
            c.DrawPath(lane, Line(Hex(0xE8CCA0), 27));
            c.Within(lane.Thick(24), () => c.Speckle(new(area.Left, 640, area.Right, 750), 2600, 2.6f, Hex(0xF6E2BC), Hex(0xD4B488)));
        });
    }

    void River(SKCanvas c, Random random)
    {
        var water = Path("M-300,724 C100,740 300,676 600,660 C820,648 960,640 1080,640 C1140,680 1300,690 1580,690 L1580,800 L-300,800Z");
        c.DrawPath(water, Line(Hex(0x8A7450), 7));
        c.DrawPath(water, Down(640, 740, Hour.Sky[2], Hour.Sky[1], Hour.Sky[0]));
        c.Within(water, () =>
        {
            for (int i = 0; i < 240; i++)
            {
                float x = area.Left + random.Next((int)area.Width), y = 644 + random.Next(110);
                c.DrawLine(x, y, x + 10 + random.Next(30), y, Line(White.Fade(0.45f), 1.4f));
            }
        });
    }

    void Mist(SKCanvas c, float y) =>
        c.DrawRect(area.Left, y - 70, area.Width, 140, Down(y - 70, y + 70, Hour.Sky[^1].Fade(0), Hour.Sky[^1].Fade(0.38f), Hour.Sky[^1].Fade(0)));

    /// <summary>Long and thin, with a foot that melts into the sky.</summary>
    void Cloud(SKCanvas c, int seed)
    {
        c.SaveLayer(new SKPaint().Blur(1.6f));
        c.Scale(1, 0.72f);
        Clouds.Heaped(c, 400, seed * 3 + Name.Length, Hour.Clouds.Light, Hour.Clouds.Deep);
        c.DrawPaint(Down(0, 84, White, White.Fade(0)).Mode(SKBlendMode.DstIn));
        c.Restore();
    }
}
