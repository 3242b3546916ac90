using SparkVale.Quests;

namespace SparkVale.Harness;

/// <summary>
/// Clicks on the popup of a quest whose levels are won, or of a jigsaw that is complete. If it is out of reach, the follow button leads there;
/// in a hurry the camera is put over it.
/// </summary>
public sealed class ClickStoryPopup : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (!bot.Game.IsStoryWaiting || !bot.Game.IsTownAtRest) return false;
        var (quests, town) = (GameQuestsSingleton.Instance, bot.Game.Game.Town);
        var (tavern, giver) = (quests.QuestObjects.GetPuzzleObject(), quests.QuestObjects.GetCurrentQuestObject());
        (StoryPopup? popup, var place) = quests.QuestsManager.CurrentState == PuzzleState.NeedDigging
            ? (tavern?.PopupPuzzleTouchInstance, tavern?.GetCellPosition())
            : ((StoryPopup?)giver?.PopupQuestTouchInstance, giver?.GetCellPosition());
        if (bot.IsQuick) town.Map.Objects.CancelMovingAndSelection();
        if (popup is not { IsShown: true, Node: { } node }) return false;
        if (bot.TryClick(Clickable.Of(bot.Game.Scene, node.Get<Engine.Button>()!))) return true;
        if (!bot.IsQuick) return bot.TryPress(bot.Game.Game.Hud.FollowButton.Key);
        town.Camera.Look(town.Camera.GetPinch(), place!.Value);
        return false;
    }
}
