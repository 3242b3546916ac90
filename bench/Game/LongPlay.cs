/*
 * Plays random clicks from a fixed seed by the game's own clock and prints the managed heap and
 * the working set after each ten minutes, so that growth shows from line to line.
 */
namespace SparkVale.Bench.Game;

/// <summary>Whether the game grows while it is played: random clicks on everything for an hour of its time.</summary>
sealed class LongPlay : Measurement
{
    public override string Name => "memory";
    public override string About => "what the game holds after each ten minutes of an hour that is played at once [MINUTES]";

    public override int Run(string[] arguments)
    {
        int minutes = Number(arguments, 0, 60);
        using var clicker = new Clicker(1);
        using var recording = new Recording();
        var scene = clicker.Scene;
        // Only full tens are reported: 65 minutes end with the line for 60.
        for (int minute = 10; minute <= minutes; minute += 10)
        {
            while (scene.Clock.Now < minute * 60)
            {
                clicker.Storm(clicks: 10);
                recording.Draw(scene);
            }
            clicker.Sound.Asked.Clear();
            // Finalizers run between two collections, so that what they release is gone before it
            // is counted.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            long objects = GC.GetTotalMemory(forceFullCollection: true);
            Console.WriteLine($"after {minute} minutes {objects / 1e6:0.0} MB of objects, {Environment.WorkingSet / 1e6:0} MB in all");
        }
        return 0;
    }
}
