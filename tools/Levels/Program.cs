using SparkVale.Levels;

return args switch
{
    ["build", var from, var to] => LevelFolder.Build(from, to),
    ["check", .. var names] => LevelFolder.Check(names),
    _ => Help(),
};

static int Help()
{
    Console.Error.WriteLine("""
        levels check [NAME ...]     names every fault of the levels in content/levels, or of certain ones
        levels build FROM TO        turns a folder of level texts into the game's level files
        """);
    return 2;
}
