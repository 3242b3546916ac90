/*
 * Plays the gallery of controls with simulated clicks and keys, and asks the silent sound which
 * sounds were requested. The constructor opens the scene and lets it settle; the test then clicks,
 * opens and closes three windows in each language, and ends with a message box. Pictures are saved
 * on the way for people to look at, while the assertions cover only the sound and the closing of
 * windows.
 */
using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.Game.Tests.Ui;

/// <summary>Walks through the gallery of all controls. What it sees stays in artifacts/pictures.</summary>
public sealed class GalleryTests : IDisposable
{
    readonly SilentSound sound = new();
    readonly Scene scene;
    readonly ErrorLog errors = new();

    public GalleryTests()
    {
        scene = Gallery.Open(errors, sound);
        Advance(0.1f);
    }

    public void Dispose() => errors.Dispose();

    void Advance(float seconds)
    {
        // Time passes in whole steps of 0.05, so a smaller remainder still costs a full step:
        // Advance(0.12f) takes three.
        for (float left = seconds; left > 0; left -= 0.05f) scene.Advance(0.05f);
    }

    void Look(string name)
    {
        using var picture = Easel.Draw(scene, scene.View);
        Easel.Save(picture, $"controls-{name}");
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
            // Set before the windows are shown, so that they come up in this language.
            terms.Language = language;
            foreach (string name in new[] { Gallery.Controls, Gallery.List, Gallery.Words })
            {
                DialogsManager.GetWindowFSMUI(name).Show();
                Advance(1);
                // One picture for each language, named after it, since only the window of words is
                // kept.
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
