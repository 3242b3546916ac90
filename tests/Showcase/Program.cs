using System.Diagnostics;
using SparkVale.Desktop;
using SparkVale.Engine;

// Everything that screens are made of, to be looked at and touched: dotnet run -c Release --project tests/Showcase
string data = AppContext.BaseDirectory;
using var screen = new Screen("Spark Vale: showcase");
var sound = new SoundPlayer(Path.Combine(data, "sound"), TimeProvider.System);
using var speaker = new Speaker(sound);
var errors = new ErrorLog();
var scene = Gallery.Open(errors, sound);
errors.Log.Written += (level, text) => Console.Error.WriteLine($"{level}: {text}");

var pacer = new FramePacer();
for (long last = Stopwatch.GetTimestamp(); screen.Window.Read(scene);)
{
    long now = Stopwatch.GetTimestamp();
    scene.Advance(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
    last = now;
    screen.Show(scene);
    speaker.Open();
    pacer.Wait(screen.Window.RefreshRate);
}
