namespace SparkVale.Bench;

/// <summary>One command of the bench. It prints figures and judges nothing, unless it looks for faults.</summary>
public abstract class Measurement
{
    public abstract string Name { get; }

    /// <summary>One line for the list of commands.</summary>
    public abstract string About { get; }

    /// <returns>0, or another number when a fault was found.</returns>
    public abstract int Run(string[] arguments);

    /// <summary>The number at that place of the command line, if it is so long.</summary>
    protected static T Number<T>(string[] arguments, int place, T otherwise) where T : IParsable<T> =>
        arguments.Length > place ? T.Parse(arguments[place], null) : otherwise;

    /// <summary>For as many threads as the command line says at that place; else one for each processor.</summary>
    protected static ParallelOptions SideBySide(string[] arguments, int place) =>
        new() { MaxDegreeOfParallelism = Number(arguments, place, Environment.ProcessorCount) };

    /// <summary>Does something again and again, and prints what it costs this thread once it is warm, and what garbage it makes.</summary>
    protected static void Time(string what, Action action, int times = 200)
    {
        for (int i = 0; i < times / 4 + 1; i++) action();
        double[] took = new double[times];
        long garbage = 0;
        for (int i = 0; i < times; i++)
        {
            double start = ThreadTime.Milliseconds;
            long before = GC.GetAllocatedBytesForCurrentThread();
            action();
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            took[i] = ThreadTime.Milliseconds - start;
        }
        Array.Sort(took);
        Console.WriteLine($"{what,-40} median {took[times / 2]:0.000} ms, at best {took[0]:0.000}, "
            + $"99 % under {took[times * 99 / 100]:0.000}; {garbage / 1024.0 / times:0.0} KB of garbage");
    }
}
