/*
 * Runs DressRehearsal on a copy of the saved game, through Task.Run, and checks that the game
 * itself stays as it was. The first test compares level, coins and saved files before and after;
 * the second begins from empty storage.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Game.Tests;

/// <summary>The copy of the game that is played ahead of the player's.</summary>
public sealed class DressRehearsalTests : PlayedGame
{
    [Theory]
    [InlineData(1, GameConfig.MaxLifeCount)]
    [InlineData(12, 0)]
    public async Task It_plays_the_next_level_and_changes_nothing(int level, int lives)
    {
        Start(Profiles.AtLevel(level));
        State.Player.EnergyState.ChangeEnergy(lives, forceDropTimer: false);
        Pass(1.5); // the quiet town has written down which day it is
        // Settle comes first, so that no late write of the game's own can look like a change.
        Assert.True(Prefs.Settle());
        var (files, coins, now) = (TempFolder.ReadAll(Home.Path), State.Player.PremiumCurrency, Wall);
        var copy = Prefs.CopyGameState(Context.Current.Get<IFiles>());
        Assert.True(await Task.Run(() => DressRehearsal.Run(copy, () => now), TestContext.Current.CancellationToken));
        Pass(1);
        Assert.Equal((level, coins), (State.Player.Level, State.Player.PremiumCurrency));
        Assert.Equal(files, TempFolder.ReadAll(Home.Path));
    }

    [Fact]
    public Task It_knows_what_to_do_with_a_new_player() =>
        Task.Run(() => DressRehearsal.Run(new MemoryFiles(), () => new(2030, 3, 1)), TestContext.Current.CancellationToken);
}
