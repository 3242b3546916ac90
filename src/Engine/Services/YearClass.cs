namespace SparkVale.Engine;

/// <summary>The machine's performance, as the year in which it would have been a good one. Before 2015 counts as slow.</summary>
public static class YearClass
{
    public const int CLASS_UNKNOWN = -1, CLASS_2008 = 2008, CLASS_2009 = 2009, CLASS_2010 = 2010, CLASS_2011 = 2011, CLASS_2012 = 2012,
        CLASS_2013 = 2013, CLASS_2014 = 2014, CLASS_2015 = 2015, CLASS_2016 = 2016;

    /// <summary>The most megahertz and megabytes of each year from 2008 on; more is 2014.</summary>
    static readonly int[] clocks = [528, 620, 1020, 1220, 1520, 2020], memories = [192, 290, 512, 1024, 1536, 2048];

    static readonly Lazy<int> own = new(static () =>
        categorizeByYear2016Method((int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20), Environment.ProcessorCount, clock: 0));

    public static int get() => own.Value;

    /// <param name="memory">In megabytes. Like the others, 0 when the system does not tell.</param>
    /// <param name="clock">In megahertz.</param>
    public static int categorizeByYear2016Method(int memory, int cores, int clock) => memory switch
    {
        <= 0 => categorizeByYear2014Method(memory, cores, clock),
        <= 768 => cores <= 1 ? CLASS_2009 : CLASS_2010,
        <= 1024 => clock < 1300 ? CLASS_2011 : CLASS_2012,
        <= 1536 => clock < 1800 ? CLASS_2012 : CLASS_2013,
        <= 2048 => CLASS_2013,
        <= 3072 => CLASS_2014,
        <= 5120 => CLASS_2015,
        _ => CLASS_2016,
    };

    /// <summary>The median of the years that are known. The clock always has one.</summary>
    public static int categorizeByYear2014Method(int memory, int cores, int clock)
    {
        int[] years =
            [.. new[] { getNumCoresYear(cores), getClockSpeedYear(clock), getRamYear(memory) }.Where(year => year != CLASS_UNKNOWN).Order()];
        return (years[(years.Length - 1) / 2] + years[years.Length / 2]) / 2;
    }

    static int getNumCoresYear(int cores) => cores switch { <= 0 => CLASS_UNKNOWN, 1 => CLASS_2008, <= 3 => CLASS_2011, _ => CLASS_2012 };
    static int getClockSpeedYear(int clock) => CLASS_2008 + clocks.Count(most => clock > most);
    static int getRamYear(int memory) => memory <= 0 ? CLASS_UNKNOWN : CLASS_2008 + memories.Count(most => memory > most);
}
