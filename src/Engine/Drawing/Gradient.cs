namespace SparkVale.Engine;

/// <summary>Colours between colours.</summary>
public static class Gradient
{
    /// <summary>The colour at a share from 0 to 1 of a row of evenly spread colours.</summary>
    public static SKColor At(ReadOnlySpan<SKColor> colours, float share)
    {
        float place = Math.Clamp(share, 0, 1) * (colours.Length - 1);
        SKColor from = colours[(int)place], to = colours[Math.Min((int)place + 1, colours.Length - 1)];
        return new(Mix(from.Red, to.Red), Mix(from.Green, to.Green), Mix(from.Blue, to.Blue), Mix(from.Alpha, to.Alpha));

        byte Mix(byte a, byte b) => (byte)(float.Lerp(a, b, place % 1) + 0.5f);
    }

    /// <summary>One colour seen through another.</summary>
    public static SKColor Times(this SKColor a, SKColor b) =>
        new((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), (byte)(a.Alpha * b.Alpha / 255));
}
