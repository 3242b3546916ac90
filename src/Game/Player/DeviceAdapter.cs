using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>How strong the player's computer is.</summary>
/// <param name="yearClass">See <see cref="YearClass"/>.</param>
public sealed class DeviceAdapter(int yearClass)
{
    const int LowendWidth = 1100, LowendHeight = 768;

    readonly int yearClass = yearClass;

    public static int DeviceYearClass() => Context.Current.Get<DeviceAdapter>().yearClass;

    /// <summary>It gets fewer frames and the low set of effects.</summary>
    public static bool IsLowDevice() => DeviceYearClass() < YearClass.CLASS_2015;

    /// <summary>The same question, judged by the screen's size in pixels alone.</summary>
    public static bool IsLowendDevice(SKSizeI screen) => screen.Width <= LowendWidth || screen.Height <= LowendHeight;
}
