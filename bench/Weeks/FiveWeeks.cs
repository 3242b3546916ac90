/*
 * Lets a Regular play for each wanted habit, several side by side and all from the same seed, and
 * prints a table row for each. If one habit is named, its balance at the first levels and its
 * flows of coins and dust follow the row. The result is the number of habits that ended in an
 * exception, so 0 means that none did.
 */
namespace SparkVale.Bench.Weeks;

/// <summary>What prices, presents and pauses come to: whether anybody is at a loss for long, or has more than they can use.</summary>
sealed class FiveWeeks : Measurement
{
    public override string Name => "weeks";
    public override string About => "[HABIT | all] [SEED] [THREADS]: five weeks of the calendar in nine ways of playing, and what each has then";

    /// <summary>Levels in which a new player gets to know dust and coins.</summary>
    const int OnboardingAndAfter = 50;

    public override int Run(string[] arguments)
    {
        string wanted = arguments.ElementAtOrDefault(0) ?? "all";
        ulong seed = Number(arguments, 1, 1UL);
        Console.WriteLine("| level · coins · dust · rank at the end of week | 1 | 2 | 3 | 4 | 5 | renown "
            + "| lives lost / given back / times at none | large places |");
        Console.WriteLine("| --- | --- | --- | --- | --- | --- | --- | --- | --- |");
        int faults = 0;
        // A name that no habit has leaves only the heading of the table and the result 0.
        Parallel.ForEach(Habit.All.Where(habit => wanted == "all" || habit.Name == wanted), SideBySide(arguments, 2), habit =>
        {
            using var player = new Regular(habit, seed);
            // Declared outside the try, so that the report of a fault can show the weeks before
            // it: after a fault in week 3, two balances.
            List<string> weeks = [];
            List<int> places = [];
            try
            {
                // Play runs only as far as the next week is asked for, so the values read in this
                // loop are those at the end of that week.
                foreach (int _ in player.Play())
                {
                    weeks.Add(player.Balance);
                    places.Add(player.LargePlaces);
                }
                string lives = $"{player.Lost} / {player.GivenBack} / {player.TimesAtNone}";
                // Habit.All serves as the common lock. It is held for the row and its details
                // together, so that other threads cannot print between them.
                lock (Habit.All)
                {
                    Console.WriteLine($"| {habit.Name} | {string.Join(" | ", weeks)} | {player.Renown} | {lives} | {string.Join(", ", places)} |");
                    // Leaves the work for this habit only; the others go on.
                    if (wanted == "all") return;
                    foreach (string balance in player.Path.Values.Take(OnboardingAndAfter)) Console.WriteLine(balance);
                    foreach (var (name, sum) in player.Flows) Console.WriteLine($"{sum,8:N0} {name}");
                }
            }
            catch (Exception fault)
            {
                Interlocked.Increment(ref faults);
                lock (Habit.All) Console.WriteLine($"{habit.Name}, seed {seed}, after {string.Join(" | ", weeks)}: {fault}");
            }
        });
        return faults;
    }
}
