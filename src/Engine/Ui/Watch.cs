namespace SparkVale.Engine;

/// <summary>Calls an action in each frame, to keep something up to date.</summary>
public sealed class Watch(Action look) : Component, IFrame
{
    public void OnFrame(float seconds) => look();
}
