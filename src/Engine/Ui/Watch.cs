namespace SparkVale.Engine;

/// <summary>Keeps something up to date in each frame.</summary>
public sealed class Watch(Action look) : Component, IFrame
{
    public void OnFrame(float seconds) => look();
}
