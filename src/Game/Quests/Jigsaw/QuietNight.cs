using SparkVale.Game.Player;

namespace SparkVale.Quests;

/// <summary>The story ends in the dark: dusk comes with its last quest, night with that quest's reward, and morning with the epilogue.</summary>
public sealed class QuietNight(GameQuestsManager story)
{
    const string Puzzle = "loc07", Yawn = "loc07q05";
    const float Day = 0, Dusk = 0.6f, Night = 1;

    public float Depth()
    {
        if (State.Current.IsAlien || story.CurrentPuzzle?.ID != Puzzle) return Day;
        if (story.CurrentState >= PuzzleState.NeedDigging) return Night;
        if (story.CurrentQuest is not { ID: Yawn } quest) return Day;
        return quest.State > QuestState.Rewarding || quest.State >= QuestState.Completed && State.Player.WasCurrentQuestRewarded ? Night : Dusk;
    }
}
