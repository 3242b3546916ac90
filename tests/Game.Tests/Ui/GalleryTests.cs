using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Tests.Ui;

/// <summary>Walks through the gallery of all controls. What it sees stays beside the tests as gallery-*.png.</summary>
public sealed class GalleryTests : IDisposable
{
    readonly SilentSound sound = new();
    readonly Scene scene;
    readonly Painter painter = new(new Pictures(Path.Combine(AppContext.BaseDirectory, "atlas")));

    public GalleryTests()
    {
        scene = Gallery.Open(AppContext.BaseDirectory, sound);
        Context.Current.Get<Log>().Written += (level, text) => Assert.False(level == LogLevel.Error, text);
        Advance(0.1f);
    }

    public void Dispose() => painter.Dispose();

    void Advance(float seconds)
    {
        for (float left = seconds; left > 0; left -= 0.05f) scene.Advance(0.05f);
    }

    void Look(string name)
    {
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));
        painter.Draw(surface.Canvas, scene.Draw);
        using var picture = surface.Snapshot();
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(Path.Combine(AppContext.BaseDirectory, $"gallery-{name}.png"), data.ToArray());
    }

    [Fact]
    public void Keys_sound_sparks_fly_and_windows_open_in_every_language()
    {
        scene.Input.Click(new Vector2(152, 146));
        Assert.Contains("star", sound.Asked);
        scene.Input.Click(new Vector2(960, 610));
        Advance(0.5f);
        Look("sparks");

        var terms = Context.Current.Get<Terms>();
        foreach (string language in terms.Languages)
        {
            terms.Language = language;
            foreach (string name in new[] { Gallery.Controls, Gallery.List, Gallery.Words })
            {
                DialogsManager.GetWindowFSMUI(name).Show();
                Advance(1);
                if (name == Gallery.Words) Look(language);
                scene.Input.Type(Key.Escape);
                Advance(1);
                Assert.False(DialogsManager.IsAnyWindowActive());
            }
        }
        MessageBox.Show(MessageBox.Error.ConnectionProblem, null);
        Advance(1);
        Look("message");
    }
}
