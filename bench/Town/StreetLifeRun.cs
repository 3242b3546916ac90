/*
 * Skips to the last shipped level, checks that the houses can be reached, and lets the town live
 * while a player meddles: first for the given minutes in one go, then for a few seconds after each
 * trip to the board. StreetLife gathers the frames by state and the longest stand, which are
 * printed at the end. A shut house ends the run with an exception.
 */
using SparkVale.Citizens;
using SparkVale.Foundation;

namespace SparkVale.Bench;

/// <summary>Looks for people who stand still for good, and for steps that stay blocked.</summary>
sealed class StreetLifeRun : Measurement
{
    const double MeddleEvery = 2, StayInTown = 5;

    public override string Name => "street-life";
    public override string About => "the awake town with a player who builds and clears at random, then trips to the board [MINUTES] [TRIPS] [SEED]";

    public override int Run(string[] arguments)
    {
        var (minutes, trips) = (Number(arguments, 0, 60), Number(arguments, 1, 200));
        using var game = new PlayedGame { Seed = Number(arguments, 2, 1UL) };
        game.Start();
        game.SkipToLevel(ShippedLevels.Count);
        var life = new StreetLife(game);
        var ways = Context.Current.Get<Walkways>();
        // This comes before the meddling, so a house found shut here was shut by the story and not
        // by the random player.
        foreach (var house in game.Game.Town.Map.Objects.MapObjects.Where(thing => thing.HasDoor))
            if (ways.FindApproach(house) is not { } door || !ways.Routes.Find(Walkways.Inside, door, []))
                throw new InvalidOperationException($"The story has built {house} shut");
        life.Live(minutes * 60, MeddleEvery);
        for (int trip = 0; trip < trips; trip++)
        {
            life.TripToTheBoard();
            life.Live(StayInTown, MeddleEvery);
        }
        double all = life.Frames.Values.Sum();
        Console.WriteLine($"{life.People.Count} people, {minutes} minutes, {trips} trips: nobody stood longer than {life.LongestStand:0} s");
        var states = life.Frames.OrderByDescending(state => state.Value);
        // Shares of all frames, the most frequent state first: 300 of 1200 frames print as 25
        // percent.
        Console.WriteLine(string.Join(", ", states.Select(state => $"{state.Key} {state.Value / all:P0}")));
        return 0;
    }
}
