/*
 * Has Mutations read many damaged messages and prints the longest time and the most memory that
 * one took.
 */
namespace SparkVale.Bench;

sealed class Fuzz : Measurement
{
    public override string Name => "fuzz";
    public override string About => "reads damaged and hostile messages [HOW MANY] [SEED]";

    public override int Run(string[] arguments)
    {
        int count = Number(arguments, 0, 500_000);
        // Without an argument the clock gives the seed, so runs differ; the printed seed lets one
        // be repeated.
        ulong seed = Number(arguments, 1, (ulong)DateTime.UtcNow.Ticks);
        var (seconds, memory) = Mutations.Read(count, seed);
        double megabytes = memory / 1024.0 / 1024;
        Console.WriteLine($"{count} messages of seed {seed}: each answered in {seconds * 1000:0.0} ms or less, with {megabytes:0.0} MB or less");
        return 0;
    }
}
