using System.Numerics;

namespace SparkVale.Engine;

/// <summary>
/// Skia prepares outlined or small text anew for each scale and each fraction of a pixel, keeps every version, and searches through
/// them all in each frame. So text that bobs or pulses moves in steps too fine to be seen, and finds its versions again.
/// </summary>
static class TextPlace
{
    const float ScaleSteps = 128, StepsPerPixel = 4;

    /// <param name="canvas">From the canvas to pixels.</param>
    /// <returns>From the text to pixels.</returns>
    public static SKMatrix Snap(Matrix3x2 place, SKMatrix canvas)
    {
        var stepped = new Matrix3x2(Step(place.M11), Step(place.M12), Step(place.M21), Step(place.M22), place.M31, place.M32);
        var whole = canvas.PreConcat(stepped.ToMatrix());
        return whole with { TransX = Step(whole.TransX, StepsPerPixel), TransY = Step(whole.TransY, StepsPerPixel) };
    }

    static float Step(float value, float steps = ScaleSteps) => MathF.Round(value * steps) / steps;
}
