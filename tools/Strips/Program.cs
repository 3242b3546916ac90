using SparkVale.Engine;
using SparkVale.Strips;

// dotnet run -c Release --project tools/Strips -- [words]     writes the strips whose names hold one of the words; without words all of them
string data = AppContext.BaseDirectory, folder = Path.Combine(Directory.GetCurrentDirectory(), "artifacts/strips");
using var painter = new Painter(new Pictures(Path.Combine(data, "atlas")));
var strip = new Strip(painter, folder);
foreach (var (name, scene) in Scenes.All)
    if (args.Length == 0 || args.Any(name.Contains))
    {
        var stand = new Stand(MotionBook.Load(Path.Combine(data, "motion")));
        strip.Write(name, stand, scene(stand));
    }
