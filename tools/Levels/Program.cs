using SparkVale.Levels;
using SparkVale.MatchGame;
var faults = new List<LevelFault>();
var level = LevelText.Read(args[0], File.ReadAllText(args[0]), faults);
faults.ForEach(Console.WriteLine);
if (level != null)
{
    string json = LevelFile.Write(level);
    Console.WriteLine(json);
    Console.WriteLine(LevelFile.TryRead("x", json, out _, out var f));
    Console.WriteLine(f);
}
