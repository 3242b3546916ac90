using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Player;

/// <summary>The first picture, with a bar that fills up and a tip to read meanwhile. It goes once the town can be seen.</summary>
public sealed class SplashScreen
{
    const int Tips = 14;

    readonly Node node;
    float progress;

    public SplashScreen(Scene scene)
    {
        node = scene.Get(Layer.Splash).Add(new Node("Splash"));
        node.Add(new TouchArea(SKRect.Create(Scene.Size)));
        node.Put("scene/start", 0, 0).Node.Add(new Cover());
        node.Put("scene/title-en", 640, 128);
        int tip = new RandomSource((ulong)DateTime.UnixEpoch.Subtract(scene.Clock.UtcNow).Ticks).Next(Tips);
        node.Edged($"splash_screen_tip_{tip}", 640, 632, 21, 1100, Kit.Plum);
        node.Bar(SKRect.Create(440, 660, 400, 28), () => progress, "amber", new(() => $"{MathF.Round(progress * 100)} %"));
    }

    /// <summary>From 0 to 1.</summary>
    public float Progress { set => progress = Math.Clamp(value, 0, 1); }

    public void SelfDelete() => node.Destroy();
}
