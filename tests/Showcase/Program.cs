using System.Diagnostics;
using SparkVale.Desktop;
using SparkVale.Engine;

// Everything that screens are made of, to be looked at and touched: dotnet run -c Release --project tests/Showcase
string data = AppContext.BaseDirectory;
var pictures = new Pictures(Path.Combine(data, "atlas"));
using var window = new Window("Spark Vale: showcase", Scene.Size);
pictures.Keep = image => image.ToTextureImage(window.Card, mipmapped: true, budgeted: false);
using var painter = new Painter(pictures);
var sound = new SoundPlayer(Path.Combine(data, "sound"), TimeProvider.System);
using var speaker = new Speaker(sound);
var errors = new ErrorLog();
var scene = Gallery.Open(errors, sound);
errors.Log.Written += (level, text) => Console.Error.WriteLine($"{level}: {text}");

for (long last = Stopwatch.GetTimestamp(); window.Read(scene);)
{
    long now = Stopwatch.GetTimestamp();
    scene.Advance(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
    last = now;
    scene.View = window.View;
    window.Show(canvas => painter.Draw(canvas, scene.Draw));
}
