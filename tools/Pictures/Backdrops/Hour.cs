using StoryArt;

namespace BackdropArt;

/// <summary>The light of a backdrop.</summary>
/// <param name="Sky">From the top down to the horizon.</param>
/// <param name="Haze">What far things fade into.</param>
/// <param name="Meadow">The ground where it is lit, and <paramref name="Shade"/> where it is not.</param>
/// <param name="Light">What is left of the colours of houses and trees.</param>
public sealed record Hour(SKColor[] Sky, SKColor Haze, SKColor Meadow, SKColor Shade, Night.Sky Light)
{
    /// <summary>Where the sun or the moon stands.</summary>
    public SKPoint Sun { get; init; }
    public SKColor Glow { get; init; }

    /// <summary>How many stars are out. With any, the light in the sky is the moon.</summary>
    public int Stars { get; init; }

    /// <summary>How much of the moon is in the shade, from 0 to 1.</summary>
    public float Wane { get; init; }

    public required (SKColor Light, SKColor Deep) Clouds { get; init; }

    public static readonly Hour
        Dawn = new(Sky: [Hex(0x7C7CC8), Hex(0xB49CDC), Hex(0xF4B4CC), Hex(0xFFDCC4)],
            Haze: Hex(0xF0C0CC), Meadow: Hex(0x9CC080), Shade: Hex(0x4C7C74), Light: new(.86f, .94f, .84f, .92f, 8))
        {
            Sun = new(1060, 310),
            Glow = Hex(0xFFE0B0),
            Clouds = (Hex(0xFFECE4), Hex(0xE0A8D0)),
        },
        Morning = new(Sky: [Hex(0x4C9CD0), Hex(0x84C8E0), Hex(0xC4E8DC), Hex(0xFFF4CC)],
            Haze: Hex(0xC4E4DC), Meadow: Hex(0xA8CC6C), Shade: Hex(0x488868), Light: new(.92f, .98f, .98f, .94f, 4))
        {
            Sun = new(250, 170),
            Glow = Hex(0xFFF0B0),
            Clouds = (White, Hex(0xC4DCEC)),
        },
        Noon = new(Sky: [Hex(0x3470CC), Hex(0x569CE4), Hex(0x90C8F4), Hex(0xDCF0FC)],
            Haze: Hex(0xB4D8F4), Meadow: Hex(0x94C864), Shade: Hex(0x448458), Light: new(.95f, 1, 1, 1))
        {
            Sun = new(330, -60),
            Glow = Hex(0xFFF8D8),
            Clouds = (White, Hex(0xB8D0F0)),
        },
        Afternoon = new(Sky: [Hex(0x5C90A8), Hex(0xA4B8A8), Hex(0xF4CC8C), Hex(0xFFD880)],
            Haze: Hex(0xF0C890), Meadow: Hex(0xC4B45C), Shade: Hex(0x6C7444), Light: new(.9f, 1.02f, .9f, .74f, 4))
        {
            Sun = new(236, 230),
            Glow = Hex(0xFFD070),
            Clouds = (Hex(0xFFF4D8), Hex(0xE0B490)),
        },
        Sunset = new(Sky: [Hex(0x64489C), Hex(0xA868B4), Hex(0xEC90A0), Hex(0xFFC488)],
            Haze: Hex(0xE498A4), Meadow: Hex(0xA8B864), Shade: Hex(0x446868), Light: new(.92f, 1, .84f, .86f, 6))
        {
            Sun = new(250, 300),
            Glow = Hex(0xFFC070),
            Clouds = (Hex(0xFFE4C8), Hex(0xCC88BC)),
        },
        Twilight = new(Sky: [Hex(0x141850), Hex(0x2C3488), Hex(0x6458B0), Hex(0xE08CA8)],
            Haze: Hex(0x6C5CAC), Meadow: Hex(0x46688C), Shade: Hex(0x1C2850), Light: new(.78f, .66f, .64f, .94f, 10))
        {
            Sun = new(1050, 96),
            Glow = Hex(0xA8B0FF),
            Stars = 420,
            Wane = .8f,
            Clouds = (Hex(0x9C88D0), Hex(0x504898)),
        },
        SmallHours = new(Sky: [Hex(0x0C2038), Hex(0x16405C), Hex(0x2C6C7C), Hex(0x78ACA4)],
            Haze: Hex(0x487C88), Meadow: Hex(0x447C78), Shade: Hex(0x143448), Light: new(.6f, .56f, .76f, .86f, 10))
        {
            Sun = new(250, 110),
            Glow = Hex(0x90D8D0),
            Stars = 130,
            Wane = .5f,
            Clouds = (Hex(0x6C9CA8), Hex(0x28546C)),
        },
        Midnight = new(Sky: [Hex(0x120C34), Hex(0x241A5C), Hex(0x3C3088), Hex(0x6C58B0)],
            Haze: Hex(0x483C8C), Meadow: Hex(0x4C64A0), Shade: Hex(0x1C2050), Light: new(.72f, .64f, .6f, .94f, 12))
        {
            Sun = new(1140, 310),
            Glow = Hex(0xC8B8FF),
            Stars = 300,
            Clouds = (Hex(0x8C80CC), Hex(0x3C3484)),
        };
}
