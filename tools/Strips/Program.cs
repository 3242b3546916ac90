using SparkVale.Engine;
using SparkVale.Strips;

// dotnet run -c Release --project tools/Strips -- [words]     writes the strips whose names hold one of the words; without words all of them
//                                                   sheet [names]    draws levels as they stand at the start
string data = AppContext.BaseDirectory, folder = Path.Combine(Directory.GetCurrentDirectory(), "artifacts/strips");
using var painter = new Painter(new Pictures(Path.Combine(data, "atlas")));
var book = MotionBook.Load(Path.Combine(data, "motion"));
var strip = new Strip(painter, folder);
if (args is ["sheet", .. var levels]) LevelSheet.Write(painter, book, levels, Path.Combine(folder, "levels.png"));
else
    foreach (var (name, scene) in Scenes.All)
        if (args.Length == 0 || args.Any(name.Contains))
        {
            var stand = new Stand(book);
            strip.Write(name, stand, scene(stand));
        }
