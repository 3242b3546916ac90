/*
 * Puts the game's requests to its server through failures. ServerFaults runs each errand against
 * each Fault in a FaultTable, then runs errands whose replies ReplyFuzz has wounded; ReplyFuzzing
 * leaves all its work to ReplyFuzz.Run. Neither compares anything itself: a failure has to arrive
 * as an exception, and the closing lines are reached only without one.
 */
using SparkVale.StandIn;

namespace SparkVale.Bench;

sealed class ServerFaults : Measurement
{
    public override string Name => "server-faults";
    public override string About => "every request against every fault, in the whole game; then so many with wounded replies [HOW MANY] [SEED]";

    public override int Run(string[] arguments)
    {
        int wounded = Number(arguments, 0, 100);
        ulong seed = Number(arguments, 1, 1UL);
        var faults = Enum.GetValues<Fault>();
        foreach (var errand in Errands.All)
        {
            using var table = new FaultTable(seed);
            foreach (var fault in faults) table.Run(errand, fault);
        }
        Console.WriteLine($"{Errands.All.Count} methods against {faults.Length} faults: each ended in the player's own town, with nothing held");

        using var hostile = new FaultTable(seed);
        var fuzz = new ReplyFuzz(seed);
        // A test level is meant to replace the profile, and a damaged trial is reported as an error.
        var errands = Errands.All.Where(errand => errand.Method is not ("load_level" or "load_ab_file")).ToArray();
        for (int i = 0; i < wounded; i++)
        {
            // The errands take turns: with 40 of them, round 41 is the second errand again.
            var errand = errands[i % errands.Length];
            // Set anew before each run, because the table is shared by all rounds. Replies to
            // other methods pass unchanged, so the wound hits just the errand under test.
            hostile.Server.Tamper = (request, reply) => request.Method == errand.Method ? new(fuzz.Wound(reply.Body)) : reply;
            hostile.Run(errand, $"wounded reply {i} of seed {seed}");
        }
        Console.WriteLine($"{wounded} errands with wounded replies: the same");
        return 0;
    }
}

sealed class ReplyFuzzing : Measurement
{
    public override string Name => "reply-fuzz";
    public override string About => "gives every reader of the server's replies damaged and hostile ones [HOW MANY CALLS] [SEED]";

    public override int Run(string[] arguments)
    {
        int count = Number(arguments, 0, 100_000);
        // Without a seed the clock gives one, so runs differ; pass a seed to repeat one.
        ulong seed = Number(arguments, 1, (ulong)DateTime.UtcNow.Ticks);
        Console.WriteLine($"{count} calls of seed {seed} with {new ReplyFuzz(seed).Run(count)} replies: each answered once, and no error");
        return 0;
    }
}
