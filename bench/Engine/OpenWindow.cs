using SparkVale.Engine;

namespace SparkVale.Bench;

/// <summary>What a frame costs the main thread while a window with a long list is open over a screen full of keys.</summary>
sealed class OpenWindow : Measurement
{
    public override string Name => "window";
    public override string About => "a frame with a window open over many keys";

    public override int Run(string[] args)
    {
        var scene = Gallery.Open();
        using var recording = new Recording();
        DialogsManager.GetWindowFSMUI(Gallery.List).Show();
        for (int i = 0; i < 60; i++) scene.Advance(1 / 60.0);
        Time("moving", () => scene.Advance(1 / 60.0), 1000);
        Time("drawing", () => recording.Draw(scene), 500);
        return 0;
    }
}
