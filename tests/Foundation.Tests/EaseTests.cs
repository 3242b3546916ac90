/*
 * Checks that each EaseType leads to the method of the same name, that numbers outside the enum
 * get a fallback, and that curves pass through points worked out by hand.
 */
namespace SparkVale.Foundation.Tests;

public sealed class EaseTests
{
    [Fact]
    public void There_are_33_eases_and_one_for_every_other_number()
    {
        for (int type = 0; type < 33; type++) Assert.Equal(((EaseType)type).ToString(), Ease.GetEaseFunction((EaseType)type).Method.Name);
        // Assert.Same compares references, so GetEaseFunction must also return one and the same
        // delegate each time it is asked for easeInOutQuad.
        foreach (int type in (int[])[33, 255, -1]) Assert.Same(Ease.GetEaseFunction(EaseType.easeInOutQuad), Ease.GetEaseFunction((EaseType)type));
    }

    /// <summary>
    /// Points are chosen where the formula is easy to work out: easeOutQuart at 0.5 is 1 - 0.5^4 =
    /// 0.9375. The two expo curves do not quite reach their ends: easeInExpo starts at 2^-10 =
    /// 1/1024, and easeOutExpo stops as far short of 1.
    /// </summary>
    [Theory]
    [InlineData(EaseType.clerp, 0.3f, 0.3f)]
    [InlineData(EaseType.spring, 1.4f, 1)]
    [InlineData(EaseType.easeInOutQuad, 0.25f, 0.125f)]
    [InlineData(EaseType.easeInOutQuad, 0.75f, 0.875f)]
    [InlineData(EaseType.easeOutQuart, 0.5f, 0.9375f)]
    [InlineData(EaseType.easeInOutQuint, 0.25f, 1 / 64f)]
    [InlineData(EaseType.easeOutQuint, 0.5f, 31 / 32f)]
    [InlineData(EaseType.easeInOutExpo, 0.25f, 1 / 64f)]
    [InlineData(EaseType.easeOutCirc, 0.4f, 0.8f)]
    [InlineData(EaseType.easeInElastic, 0.5f, -0.015625f)]
    [InlineData(EaseType.easeInExpo, 0, 1 / 1024f)]
    [InlineData(EaseType.easeOutExpo, 1, 1 - 1 / 1024f)]
    [InlineData(EaseType.easeInOutCirc, 0.5f, 0.5f)]
    [InlineData(EaseType.easeInBounce, 0, 0)]
    [InlineData(EaseType.easeInOutBounce, 0.5f, 0.5f)]
    [InlineData(EaseType.easeOutBounce, 0.5f, 0.765625f)]
    [InlineData(EaseType.easeOutBounce, 1, 1)]
    [InlineData(EaseType.easeInBack, 0.5f, -0.0876975f)]
    [InlineData(EaseType.easeOutBack, 0.5f, 1.0876975f)]
    [InlineData(EaseType.easeInOutBack, 0.25f, -0.0996818f)]
    [InlineData(EaseType.easeOutElastic, 0.5f, 1.015625f)]
    [InlineData(EaseType.easeInOutElastic, 0.5f, 0.5f)]
    public void Eases_pass_through_their_points(EaseType type, float time, float way) => Assert.Equal(way, Ease.GetEaseFunction(type)(time), 1e-5f);
}
