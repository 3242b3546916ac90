/*
 * Plays the onboarding once to learn its moments, then once more for each pair of mishap and
 * moment, with a new game on the same seed. Play brings that game to the moment, lets the mishap
 * happen and has a bot finish the onboarding. It returns the faults as text, and Run counts and
 * prints those that are not empty.
 */
using SparkVale.Foundation;

namespace SparkVale.Bench.Game;

/// <summary>The tests let one player meet the same mishap again and again. Here each moment has a new player of its own.</summary>
sealed class OnboardingMishaps : Measurement
{
    public override string Name => "mishaps";
    public override string About => "[MISHAP | all] [SEED] [EVERY]: a quit, a cut, a storm or a skip at each moment of the onboarding";

    public override int Run(string[] arguments)
    {
        ulong seed = Number(arguments, 1, 1UL);
        int every = Number(arguments, 2, 1), failed = 0;
        using var first = new Pupil { Seed = seed };
        first.Launch();
        string[] moments = [.. first.Moments()];
        // EVERY thins the joined list, not each mishap's own: with 10 moments and EVERY 3, the
        // second mishap starts at its moment 2, which is number 12.
        var cases = (from mishap in Mishaps.All.Keys
                     where arguments.Length == 0 || arguments[0] == "all" || arguments[0] == mishap
                     from index in Enumerable.Range(0, moments.Length)
                     select (mishap, index)).Where((_, number) => number % every == 0).ToArray();

        Parallel.ForEach(cases, new() { MaxDegreeOfParallelism = 3 }, one =>
        {
            if (Play(seed, one.mishap, one.index) is not { Length: > 0 } fault) return;
            // Three players run at once and share this counter.
            Interlocked.Increment(ref failed);
            Console.WriteLine($"{one.mishap} at {one.index} ({moments[one.index]}): {fault}");
        });
        Console.WriteLine($"{cases.Length} players, {moments.Length} moments, {failed} faults");
        return failed == 0 ? 0 : 1;
    }

    static string Play(ulong seed, string mishap, int moment)
    {
        using var game = new Pupil { Seed = seed };
        try
        {
            game.Launch();
            // Walking through the moments is what plays the game; it stops at the wanted one.
            _ = game.Moments().ElementAt(moment);
            // Each moment has its own repeatable chance: seed 2 at moment 15 gives 2015.
            Mishaps.All[mishap](game, new RandomSource(seed * 1000 + (ulong)moment));
            new PlayerBot(game).PlayUntil(() => game.IsOnboarded);
            return string.Join(", ", Mishaps.Faults(game));
        }
        catch (Exception exception)
        {
            // A crash counts as a fault of this case, and the other players go on.
            return exception.Message;
        }
    }
}
