using SparkVale.Game.Player;
using SparkVale.MatchGame;
using GameConfig = SparkVale.Game.Player.GameConfig;

namespace SparkVale.Harness;

/// <summary>
/// How many lives the player must have. A level takes one with its first move and gives it back when it is won, and while some are missing
/// time brings one after the other. Unlimited ones don't count.
/// </summary>
sealed class LifeBook
{
    const int Most = GameConfig.MaxLifeCount;

    /// <summary>Seconds by which a life may come too early or too late.</summary>
    const double Tolerance = 2;

    int lives = Most;

    /// <summary>When the next life has begun to come.</summary>
    double since;

    bool isUnlimited = true;
    GameController? level;
    bool isBegun, isWon;

    /// <summary>After each frame.</summary>
    /// <param name="isGift">There may be more lives than that.</param>
    /// <exception cref="InvalidOperationException">A life is gone, or came from nowhere.</exception>
    public void Watch(GameController? played, bool isGift)
    {
        if (!State.Player.Synchronized) return; // the game is starting: what has come meanwhile is counted afterwards
        var energy = State.Player.EnergyState;
        double now = State.Player.Time.RealTime;
        int due = lives;
        if (played != level)
        {
            level = played;
            isBegun = isWon = false;
        }
        if (played is { IsZeroTurn: false } && !isBegun) (isBegun, due) = (true, due - 1);
        if (played is { IsLevelWin: true } && !isWon) (isWon, due) = (true, isBegun ? due + 1 : due);

        int found = energy.GetCurrentEnergy(), come = Come(now + Tolerance);
        if (!isUnlimited && !energy.IsEnergyInfinity)
        {
            // After hours in one frame they come back in as many frames.
            var (least, most) = (Math.Min(Most, due + Math.Min(1, Come(now - Tolerance))), isGift ? Most : Math.Min(Most, due + come));
            if (found < least || found > most)
                throw new InvalidOperationException($"The player has {found} lives, and should have {least}{(most > least ? $" to {most}" : "")}");
        }
        since = found == Most ? now : since + Math.Clamp(found - due, 0, come) * GameConfig.LifeRestoreTime;
        (lives, isUnlimited) = (found, energy.IsEnergyInfinity);
    }

    /// <summary>How many lives have come until then.</summary>
    int Come(double time) => (int)Math.Clamp((time - since) / GameConfig.LifeRestoreTime, 0, Most);

    /// <summary>Returns what turns the book back to this page.</summary>
    public Action Bookmark()
    {
        var page = (lives, since, isUnlimited);
        return () => (lives, since, isUnlimited) = page;
    }
}
