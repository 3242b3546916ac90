/*
 * Runs the game against a server that fails or damages its replies, and checks that play still
 * goes on. Two tests hand the work to FaultTable and ReplyFuzz, while the third first measures an
 * offline start and then holds slow starts against it.
 */
using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Social;
using SparkVale.StandIn;

namespace SparkVale.Game.Tests.Online;

/// <summary>The short forms of "bench server-faults" and "bench reply-fuzz".</summary>
public sealed class FaultTests
{
    [Fact]
    public void Each_request_meets_a_fault_and_the_player_ends_in_their_town()
    {
        using var table = new FaultTable();
        var faults = Enum.GetValues<Fault>();
        // The faults start over when the errands outnumber them: with 4 faults, errand 5 would
        // meet fault 1.
        foreach (var (i, errand) in Errands.All.Index()) table.Run(errand, faults[i % faults.Length]);
    }

    [Fact]
    public void Wounded_replies_are_answered_once() => new ReplyFuzz(seed: 1).Run(700);

    [Fact]
    public void Without_settings_nothing_is_asked_and_a_server_that_dawdles_costs_under_five_seconds()
    {
        // One server serves both games, so its empty request list shows that the offline one asked
        // nothing.
        var server = new LocalServer();
        using var offline = server.Serve(new PlayedGame());
        offline.Settings = new();
        offline.Start(Profiles.AtLevel(10));
        // The clock after an offline start is the measure for the starts below.
        double usual = offline.Scene.Clock.Now;
        Assert.False(SocialService.IsOffered);
        offline.Restart();
        Assert.Empty(server.Requests);
        Assert.Empty(offline.Errors.Warnings);

        foreach (string level in (string[])["a", "b", "c"]) server.Order($"trial/file?type=LEVEL&name={level}.json", [1]);
        server.Order("trial/start?name=Slow");
        foreach (var fault in (Fault[])[Fault.Silent, Fault.Slow])
        {
            // The count of 100 keeps the fault from being used up by the first few requests of the
            // start.
            server.Faults.Set(Faults.All, fault, times: 100);
            using var game = server.Serve(new PlayedGame());
            game.Start(Profiles.AtLevel(10));
            Assert.InRange(game.Scene.Clock.Now, usual, usual + 5);
            Assert.True(State.Player.Synchronized && !DialogsManager.IsAnyWindowActive());
        }
    }
}
