using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>How strong the player's computer is.</summary>
/// <param name="yearClass">See <see cref="YearClass"/>.</param>
public sealed class DeviceAdapter(int yearClass)
{
    readonly int yearClass = yearClass;

    public static int DeviceYearClass() => Context.Current.Get<DeviceAdapter>().yearClass;

    /// <summary>It gets fewer frames and the low set of effects.</summary>
    public static bool IsLowDevice() => DeviceYearClass() < YearClass.CLASS_2015;
}
