/*
 * Turns the share of a movement's time that has passed into the share of its way, by one curve for
 * each EaseType. GetEaseFunction hands out delegates from a table that is filled once and indexed
 * by the enum's value. Many curves come from one In shape: Out turns it about the middle, and
 * InOut joins half of each through Both. Spring, back and elastic curves overshoot, so a result
 * can lie outside 0 to 1. Only spring clamps its input; the others expect 0 to 1.
 */
namespace SparkVale.Foundation;

/// <summary>
/// Each name must be that of one public static method of Ease, and the values must run from 0
/// without gaps, because they are the places in its table.
/// </summary>
public enum EaseType
{
    linear, clerp, spring,
    easeInQuad, easeOutQuad, easeInOutQuad, easeInCubic, easeOutCubic, easeInOutCubic,
    easeInQuart, easeOutQuart, easeInOutQuart, easeInQuint, easeOutQuint, easeInOutQuint,
    easeInSine, easeOutSine, easeInOutSine, easeInExpo, easeOutExpo, easeInOutExpo,
    easeInCirc, easeOutCirc, easeInOutCirc, easeInBounce, easeOutBounce, easeInOutBounce,
    easeInBack, easeOutBack, easeInOutBack, easeInElastic, easeOutElastic, easeInOutElastic,
}

/// <summary>How far a movement has come, for the share of its time that has passed. Both go from 0 to 1.</summary>
public static class Ease
{
    /// <summary>
    /// With the first, Back dips about 0.1 below 0. With the second it dips about 0.2, which Both
    /// halves to 0.1 again.
    /// </summary>
    const float Overshoot = 1.70158f, BothOvershoot = 2.5949094f;

    /// <summary>
    /// A name without its method throws here, in the static initializer, and then no function of
    /// Ease can be used.
    /// </summary>
    static readonly Func<float, float>[] functions =
        [.. Enum.GetNames<EaseType>().Select(name => typeof(Ease).GetMethod(name)!.CreateDelegate<Func<float, float>>())];

    /// <summary>Always the same function for the same type; a type that doesn't exist gives <see cref="easeInOutQuad"/>.</summary>
    public static Func<float, float> GetEaseFunction(EaseType type) =>
        functions[(uint)type < (uint)functions.Length ? (int)type : (int)EaseType.easeInOutQuad];

    public static float linear(float value) => value;
    public static float clerp(float value) => value;

    public static float spring(float value)
    {
        // Above 1, left would be negative and its power of 2.2 NaN. At 0.5 the result is already
        // about 1.05; at 1, left is 0 and the result is 1.
        float v = Math.Clamp(value, 0, 1), left = 1 - v;
        return (MathF.Sin(v * MathF.PI * (0.2f + 2.5f * v * v * v)) * MathF.Pow(left, 2.2f) + v) * (1 + 1.2f * left);
    }

    public static float easeInQuad(float value) => value * value;
    public static float easeOutQuad(float value) => -value * (value - 2);
    public static float easeInOutQuad(float value) => Both(value, easeInQuad);

    public static float easeInCubic(float value) => value * value * value;
    public static float easeOutCubic(float value) => 1 - easeInCubic(1 - value);
    public static float easeInOutCubic(float value) => Both(value, easeInCubic);

    public static float easeInQuart(float value) => value * value * value * value;
    public static float easeOutQuart(float value) => 1 - easeInQuart(1 - value);
    public static float easeInOutQuart(float value) => Both(value, easeInQuart);

    public static float easeInQuint(float value) => value * value * value * value * value;
    public static float easeOutQuint(float value) => 1 - easeInQuint(1 - value);
    public static float easeInOutQuint(float value) => Both(value, easeInQuint);

    public static float easeInSine(float value) => 1 - MathF.Cos(value * MathF.PI / 2);
    public static float easeOutSine(float value) => MathF.Sin(value * MathF.PI / 2);
    public static float easeInOutSine(float value) => -0.5f * (MathF.Cos(MathF.PI * value) - 1);

    /// <summary>
    /// Starts at 2 to the power of -10, about 0.001, and not at 0; easeOutExpo ends as far below 1.
    /// </summary>
    public static float easeInExpo(float value) => MathF.Pow(2, 10 * (value - 1));
    public static float easeOutExpo(float value) => 1 - MathF.Pow(2, -10 * value);
    public static float easeInOutExpo(float value) => Both(value, easeInExpo);

    /// <summary>
    /// Beyond 1 the root would be of a negative number, which gives NaN.
    /// </summary>
    public static float easeInCirc(float value) => 1 - MathF.Sqrt(1 - value * value);
    public static float easeOutCirc(float value) => MathF.Sqrt(1 - (value - 1) * (value - 1));
    public static float easeInOutCirc(float value) => Both(value, easeInCirc);

    public static float easeInBounce(float value) => 1 - easeOutBounce(1 - value);

    public static float easeOutBounce(float value)
    {
        // Four parabolas, each lower than the last.
        var (low, height) = value switch
        {
            < 0.36363637f => (0, 0),
            < 0.72727275f => (0.54545456f, 0.75f),
            _ when value < 2.5 / 2.75 => (0.8181818f, 0.9375f),
            _ => (0.95454544f, 0.984375f),
        };
        // For 0.5 low is 0.545 and height 0.75, which gives about 0.766. Neighbouring parabolas
        // meet at 1, so there is no jump between them.
        return 7.5625f * (value - low) * (value - low) + height;
    }

    public static float easeInOutBounce(float value) => Both(value, easeInBounce);

    public static float easeInBack(float value) => Back(value, Overshoot);
    public static float easeOutBack(float value) => 1 - Back(1 - value, Overshoot);
    public static float easeInOutBack(float value) => Both(value, half => Back(half, BothOvershoot));

    /// <summary>
    /// The ends are returned as they are, because Swing has not quite died down there: at 0 it
    /// would leave about -0.0005.
    /// </summary>
    public static float easeInElastic(float value) => value is 0 or 1 ? value : -Swing(value - 1, value - 1);
    public static float easeOutElastic(float value) => value is 0 or 1 ? value : Swing(-value, value) + 1;

    public static float easeInOutElastic(float value)
    {
        // Runs from -1 to 1. Swing(0, 0) is -1, so both branches meet at 0.5 in the middle.
        float half = 2 * value - 1;
        return value is 0 or 1 ? value : half < 0 ? -0.5f * Swing(half, half) : 0.5f * Swing(-half, half) + 1;
    }

    /// <summary>The first half as it is, the second half turned about the middle.</summary>
    static float Both(float value, Func<float, float> easeIn) => value < 0.5f ? 0.5f * easeIn(2 * value) : 1 - 0.5f * easeIn(2 - 2 * value);

    /// <summary>
    /// Below 0 until value reaches overshoot / (overshoot + 1), about 0.63 for Overshoot; 1 at the
    /// end.
    /// </summary>
    static float Back(float value, float overshoot) => value * value * ((overshoot + 1) * value - overshoot);

    /// <summary>Swings three times and a bit in one second, a quarter of a swing late.</summary>
    static float Swing(float strength, float time) => MathF.Pow(2, 10 * strength) * MathF.Sin((time - 0.075f) * 2 * MathF.PI / 0.3f);
}
