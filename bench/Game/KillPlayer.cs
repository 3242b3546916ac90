/*
 * Changes a player step by step in a cycle of four, so that the right belongings can be worked out
 * from the step number alone. Open loads the player and compares what is there with what is due;
 * Step makes one change and ends the frame. A change in any amount must be matched in the sums of
 * Open.
 */
using SparkVale.Foundation;
using SparkVale.Game.Player;

namespace SparkVale.Bench;

/// <summary>Earns, spends, builds, crafts and comes and goes. What the player owns follows from the number of steps alone.</summary>
sealed class KillPlayer : Kill
{
    const int Kind = (int)BonusType.BombCross;

    public override string Name => "kill-player";
    public override string About => "kills a game that earns, spends and crafts, again and again [HOW OFTEN]";

    protected override int Open(string home)
    {
        BareScene.Begin(BareScene.Ports(new Folder(home), Listen()));
        var player = State.Player;
        int step = player.Get("step", 0);
        var found = (player.GameCurrency, player.QuestStars, player.Get("built", new List<object?>()).Count, player.Bonuses[BonusType.BombCross]);
        // Counts steps from 1. After step 6, kind 0 has come once (4), kind 1 twice (1, 5) and
        // kind 2 twice (2, 6), so the player is due 10 - 6 = 4 coins above the default, one star,
        // two buildings and two bonuses.
        var due = (GameState.DEFAULT_GAMECURRENCY + 10 * Times(step, 0) - 3 * Times(step, 1), Times(step, 0), Times(step, 1), Times(step, 2));
        return found == due ? step : throw new InvalidDataException($"After step {step} the player has {found} and not {due}");
    }

    protected override void Step(int number)
    {
        var player = State.Player;
        // Set in the same frame as the change it stands for; a step stored without its change
        // would fail the comparison in Open.
        player.Set("step", number);
        switch (number % 4)
        {
            case 0:
                player.GameCurrency += 10;
                player.QuestStars++;
                break;
            case 1:
                player.GameCurrency -= 3;
                player.Set("built", new List<object?>(player.Get("built", new List<object?>())) { new Table { ["id"] = "tree", ["row"] = number } });
                break;
            case 2:
                player.Bonuses.Craftings[0].Add(Kind, craftTime: 60);
                // Finishes the craft at once, as Open counts one bonus for each such step,
                // whatever the craft time.
                player.Bonuses.Craftings[0].FinishFirst();
                break;
            default:
                // Adds and spends nothing, so the sums in Open have no term for this kind.
                Context.Current.Get<State>().Pause();
                break;
        }
        Players.EndFrame();
    }

    /// <summary>How many of so many steps were of this kind.</summary>
    static int Times(int steps, int kind) => (steps - kind + 4) / 4 - (kind == 0 ? 1 : 0);
}
