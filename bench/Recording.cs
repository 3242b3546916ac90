using SkiaSharp;
using SparkVale.Engine;

namespace SparkVale.Bench;

/// <summary>Draws frames as the game does, but only notes what the graphics card would be told: its own work is not measured.</summary>
sealed class Recording : IDisposable
{
    readonly SKPictureRecorder recorder = new();

    public Painter Painter { get; } = new(new Pictures(Path.Combine(AppContext.BaseDirectory, "atlas")));

    public void Draw(Scene scene) => Draw(canvas => Painter.Draw(canvas, scene.Draw));

    public void Draw(Action<SKCanvas> frame)
    {
        frame(recorder.BeginRecording(new(0, 0, 1280, 720)));
        recorder.EndRecording().Dispose();
    }

    public void Dispose()
    {
        recorder.Dispose();
        Painter.Dispose();
    }
}
