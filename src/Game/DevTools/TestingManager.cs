using SparkVale.Foundation;

namespace SparkVale.Game.DevTools;

/// <summary>Two settings that a test scene may keep. The game itself reads neither.</summary>
public sealed class TestingManager
{
    public static TestingManager Instance => Context.Current.Get<TestingManager>();

    public bool IsExitWindowNeedToTesting { get; set; }
    public int StartPlayerLifes { get; set; }
}
