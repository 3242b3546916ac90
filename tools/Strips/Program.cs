using SparkVale.Strips;

// dotnet run -c Release --project tools/Strips -- [words]     writes the strips whose names hold one of the words; without words all of them
//                                                   sheet [names]    draws levels as they stand at the start
string folder = Path.GetFullPath("artifacts/strips");
if (args is ["sheet", .. var levels]) LevelSheet.Write(levels, Path.Combine(folder, "levels"));
else
    foreach (var (name, scene) in Scenes.All)
        if (args.Length == 0 || args.Any(name.Contains))
        {
            var stand = new Stand();
            Strip.Write(Path.Combine(folder, name), stand, scene(stand));
        }
