/*
 * Keeps three saved lists of text under separate keys of the player's GameState: done levels,
 * finished events and seen dialogs. None of them looks at the others, so finishing an event checks
 * no levels. A mark is simply the presence of an id in its list.
 */
namespace SparkVale.Game.Player;

/// <summary>The player's progress in the dated events, by their ids.</summary>
public sealed class GameEventsState(GameState state)
{
    readonly SavedList levels = new(state, "user_complete_event_levels");
    readonly SavedList finished = new(state, "user_finish_events");
    readonly SavedList dialogs = new(state, "user_finish_dialog");

    public void AddCompleteLevel(string eventId, string levelName) => levels.Add($"{eventId}_{levelName}");
    public bool IsCompleteLevel(string eventId, string levelName) => levels.Has($"{eventId}_{levelName}");
    /// <summary>
    /// An empty list of names counts as complete.
    /// </summary>
    public bool IsEventCompleteAllLevel(string eventId, List<string> levelNames) => levelNames.TrueForAll(name => IsCompleteLevel(eventId, name));
    /// <summary>
    /// Must build the same joined text as AddCompleteLevel, or nothing matches: level "3" of event
    /// "7" stands as "7_3".
    /// </summary>
    public void ClearCompleteLevels(string eventId, List<string> levelNames) => levels.Remove(levelNames.Select(name => $"{eventId}_{name}"));

    /// <summary>Its chest has been taken.</summary>
    public void AddFinishEvent(string eventId) => finished.Add(eventId);

    public bool IsFinishEvent(string eventId) => finished.Has(eventId);

    /// <summary>Its opening dialog has been played.</summary>
    public void AddFinishDialog(string eventId) => dialogs.Add(eventId);

    public bool IsCompleteDialog(string eventId) => dialogs.Has(eventId);

    public void ClearAllData()
    {
        levels.Clear();
        dialogs.Clear();
        finished.Clear();
    }
}
