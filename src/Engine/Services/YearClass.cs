namespace SparkVale.Engine;

/// <summary>The machine's performance, as the year in which it would have been a good one. Before 2015 counts as slow.</summary>
public static class YearClass
{
    static readonly Lazy<int> own = new(static () => Of((int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20), Environment.ProcessorCount));

    public static int get() => own.Value;

    /// <param name="memory">In megabytes.</param>
    /// <param name="clock">In megahertz; 0 when the system does not tell.</param>
    public static int Of(int memory, int cores, int clock = 0) => memory switch
    {
        <= 768 => cores <= 1 ? 2009 : 2010,
        <= 1024 => clock < 1300 ? 2011 : 2012,
        <= 1536 => clock < 1800 ? 2012 : 2013,
        <= 2048 => 2013,
        <= 3072 => 2014,
        <= 5120 => 2015,
        _ => 2016,
    };
}
