namespace SparkVale.Engine;

/// <summary>Flowing water and light are never quite even: a few times a second their speed turns towards another one.</summary>
/// <param name="most">The furthest that the speed gets from its mean, to either side.</param>
sealed class Drift(uint seed, float most)
{
    static readonly float[] seconds = [0.2f, 0.5f];

    readonly float[] speeds = [-most, most];
    Dice dice = new(seed);
    float start, length, speed, next, way;

    /// <summary>The way that this adds up to. Time only goes on.</summary>
    public float At(float time)
    {
        while (time >= start + length)
        {
            way += Way(length);
            start += length;
            speed = next;
            next = dice.Roll(speeds);
            length = dice.Roll(seconds);
        }
        return way + Way(time - start);
    }

    float Way(float since) => length == 0 ? 0 : since * (speed + (next - speed) * since / (2 * length));
}
