/*
 * Opens each chosen window in each language through WindowGallery.Check, which gives back faults
 * and hands the game to a callback while the window can be seen. The callback saves a full picture
 * and adds a half-size one to the sheet of its page. Run prints the faults at the end and returns
 * 1 if there are some, or 2 if there was nothing to do.
 */
namespace SparkVale.Bench.Game;

/// <summary>A picture of every window, as the test of all windows sees it.</summary>
public sealed class WindowPictures : Measurement
{
    /// <summary>So many stand side by side in each overview.</summary>
    const int OnASheet = 15;

    public override string Name => "gallery";
    public override string About => "FOLDER [NAME]: a picture of each window, or of those with NAME in their name, in each language; lists faults";

    public override int Run(string[] arguments)
    {
        // Without a name the filter is empty and fits every sample. It also runs without
        // arguments, as the check for them comes after it.
        var samples = WindowGallery.Samples
            .Where(sample => sample.ToString().Contains(arguments.ElementAtOrDefault(1) ?? "", StringComparison.OrdinalIgnoreCase)).ToArray();
        if (arguments.Length == 0 || samples.Length == 0)
        {
            Console.WriteLine($"{Name} {About}\n  {string.Join("\n  ", WindowGallery.Samples)}");
            return 2;
        }
        string folder = Path.GetFullPath(arguments[0]);
        List<string> faults = [];
        foreach (string language in WindowGallery.Languages)
            foreach (var (page, some) in samples.Chunk(OnASheet).Index())
            {
                using var sheet = new FilmStrip(language, columns: 3);
                // Counts the pictures really taken, which only the callback knows.
                int taken = 0;
                foreach (var sample in some)
                    faults.AddRange(WindowGallery.Check(sample, language, game =>
                    {
                        game.Picture(Path.Combine(folder, $"{sample}-{language}"));
                        sheet.Add(game.Snapshot(zoom: 0.5f), $"{sample}");
                        taken++;
                    }));
                // A sheet of one would only repeat its picture: 31 samples give two sheets, and
                // the last window stands alone.
                if (taken > 1) sheet.Save(Path.Combine(folder, $"all-{language}-{page + 1}"));
            }
        foreach (string fault in faults) Console.WriteLine(fault);
        Console.WriteLine($"{Name}: {samples.Length} samples in {folder}, {faults.Count} faults");
        return faults.Count == 0 ? 0 : 1;
    }
}
