using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>A thing that does not stand there all of a sudden.</summary>
sealed class Appearing : Component, IFrame
{
    const float Seconds = 0.25f;

    protected override void OnEnabled() => Node.Alpha = 0;

    public void OnFrame(float seconds) => Node.Alpha = Math.Min(1, Node.Alpha + seconds / Seconds);
}
