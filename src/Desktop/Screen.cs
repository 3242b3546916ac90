using SparkVale.Engine;

namespace SparkVale.Desktop;

/// <summary>The window, with the pictures on its GPU and the painter that draws them.</summary>
sealed class Screen : IDisposable
{
    readonly Painter painter;

    public Window Window { get; }
    public Pictures Pictures { get; }

    /// <param name="place">What <see cref="Window.Place"/> was at the end of the last run.</param>
    public Screen(string title, int[]? place = null)
    {
        // Read while the window opens.
        var reading = Task.Run(() =>
        {
            var all = new Pictures(Path.Combine(AppContext.BaseDirectory, "atlas"));
            all.Load("start");
            all.Load("interface");
            return all;
        });
        Window = new(title, Scene.Size, place ?? []);
        try { Pictures = reading.GetAwaiter().GetResult(); }
        catch
        {
            Window.Dispose();
            throw;
        }
        Pictures.MakeTexture = Window.MakeTexture;
        painter = new(Pictures, new Stills(Window.MakeSurface, TimeProvider.System));
    }

    public void Show(Scene scene)
    {
        scene.View = Window.View;
        Show(scene.Draw);
    }

    public void Show(Action<Painter> frame)
    {
        Draw(frame);
        Window.Swap();
    }

    /// <summary>Hands a frame to the GPU without showing it yet.</summary>
    public void Draw(Action<Painter> frame) => Window.Draw(canvas => painter.Draw(canvas, frame));

    public void Dispose()
    {
        painter.Dispose(); // first, as its pictures are on the window's GPU
        Window.Dispose();
    }
}
