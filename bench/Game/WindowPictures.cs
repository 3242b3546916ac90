namespace SparkVale.Bench.Game;

/// <summary>A picture of every window, as the test of all windows sees it.</summary>
public sealed class WindowPictures : Measurement
{
    public override string Name => "gallery";
    public override string About => "FOLDER [NAME]: a picture of each window, or of those with NAME in their name, in each language; lists faults";

    public override int Run(string[] arguments)
    {
        var samples = WindowGallery.Samples
            .Where(sample => sample.ToString().Contains(arguments.ElementAtOrDefault(1) ?? "", StringComparison.OrdinalIgnoreCase)).ToArray();
        if (arguments.Length == 0 || samples.Length == 0)
        {
            Console.WriteLine($"{Name} {About}\n  {string.Join("\n  ", WindowGallery.Samples)}");
            return 2;
        }
        string folder = Path.GetFullPath(arguments[0]);
        string[] faults = [.. samples.SelectMany(sample => WindowGallery.Languages.SelectMany(language =>
            WindowGallery.Check(sample, language, game => game.Picture(Path.Combine(folder, $"{sample}-{language}")))))];
        foreach (string fault in faults) Console.WriteLine(fault);
        Console.WriteLine($"{Name}: {samples.Length} samples in {folder}, {faults.Length} faults");
        return faults.Length == 0 ? 0 : 1;
    }
}
