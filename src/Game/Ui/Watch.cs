using SparkVale.Engine;

namespace SparkVale.Game.Ui;

/// <summary>Keeps something up to date in each frame.</summary>
sealed class Watch(Action look) : Component, IFrame
{
    public void OnFrame(float seconds) => look();
}
