/*
 * Stores how far the player is in the finisher: done levels and played dialogs as saved lists, the
 * current id and the started flag as plain values, and earned decorations as a table of counts.
 * All of it goes through one GameState, each part under its own key. Clearing levels or dialogs
 * leaves the other values as they are.
 */
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>The player's progress in the finisher: the night rounds that follow the story.</summary>
public sealed class GameFinisherState(GameState state)
{
    const string Decorations = "user_reward_finisher_decorations", Current = "current_finisher_play_quest_id";
    const string Started = "user_is_start_play_finisher";

    readonly SavedList levels = new(state, "user_complete_finisher_levels");
    readonly SavedList dialogs = new(state, "user_finish_finisher_dialog");

    public string CurrentPlayFinisherId { get => state.Get(Current, ""); set => state.Set(Current, value); }
    public bool IsFinisherStarted { get => state.Get(Started, false); set => state.Set(Started, value); }

    public void AddCompleteLevel(string finisherId, string levelName) => levels.Add($"{finisherId}_{levelName}");
    public bool IsCompleteLevel(string finisherId, string levelName) => levels.Has($"{finisherId}_{levelName}");
    public bool IsFinisherCompleteAllLevel(string finisherId, List<string> levelNames) =>
        levelNames.TrueForAll(name => IsCompleteLevel(finisherId, name));
    public void ClearGameProgress() => levels.Clear();

    /// <summary>Its start dialog has been played.</summary>
    public void AddFinishDialog(string finisherId) => dialogs.Add(finisherId);

    public bool IsCompleteDialog(string finisherId) => dialogs.Has(finisherId);
    public void ClearDialogProgress() => dialogs.Clear();

    /// <summary>One more of this decoration may be built.</summary>
    public void AddReward(string decorationId)
    {
        // Before the first reward this is a fresh table that the profile does not hold, so the Set
        // below is what stores it.
        var counts = state.Get(Decorations, new Table());
        // The old count is read with its floor of zero, so a stored -2 becomes 1, not -1.
        counts[decorationId] = GetRewardDecorCount(decorationId) + 1;
        state.Set(Decorations, counts);
    }

    public int GetRewardDecorCount(string decorationId) => Math.Max(0, state.Get<Table?>(Decorations, null)?.GetInt(decorationId) ?? 0);
}
