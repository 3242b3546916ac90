namespace SparkVale.Harness;

/// <summary>
/// A player's folder as playing has left it. It is played once for the process, by whoever needs it first; tests on other threads
/// wait for that, and each gets a copy: see <see cref="PlayedGame.Start(Profile)"/>.
/// </summary>
public sealed class Profile
{
    readonly Lazy<(Dictionary<string, byte[]> Files, TimeSpan Age)> played;
    readonly bool hasTutorials;

    /// <param name="before">The profile from which it goes on; an empty folder if null.</param>
    /// <param name="play">Gets the started game, which is quit afterwards.</param>
    /// <param name="hasTutorials">A game that starts on it has them too.</param>
    public Profile(Profile? before, Action<PlayedGame> play, bool hasTutorials = false) => (this.hasTutorials, played) = (hasTutorials, new(() =>
    {
        using var game = new PlayedGame { HasTutorials = hasTutorials };
        var birth = game.Wall;
        if (before == null) game.Start();
        else game.Start(before);
        play(game);
        game.Game.Quit();
        return (TempFolder.ReadAll(game.Home.Path), game.Wall - birth);
    }));

    /// <summary>The game's clock goes on by the time that was played, so that nothing in the profile lies in the future.</summary>
    internal void CopyTo(PlayedGame game)
    {
        game.Home.WriteAll(played.Value.Files);
        game.Wall += played.Value.Age;
        game.HasTutorials |= hasTutorials;
    }
}
