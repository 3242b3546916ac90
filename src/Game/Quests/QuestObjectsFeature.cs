using SparkVale.Foundation;
using SparkVale.Game;
using SparkVale.Game.Player;
using SparkVale.TownMap;

namespace SparkVale.Quests;

/// <summary>Answers each step of the story at once, without a scene.</summary>
public sealed class QuestObjectsFeature : IFeature
{
    const byte FirstLocation = 20;

    public void Install(Main game)
    {
        var story = Context.Current.Get<GameQuestsManager>();
        story.QuestStateChangedCallback += (quest, take) =>
        {
            take?.Invoke();
            if (quest.State != QuestState.Completed) return;
            State.Player.WasCurrentQuestRewarded = true;
            if (quest.Reward.Location <= 0) return;
            State.Player.LastOpenLocationId = (byte)quest.Reward.Location;
            game.Town.Map.OnLocationsChanged();
        };
        story.QuestRewardedCallback += (_, finish) => finish();
        game.Town.Node.Add(new Engine.Watch(() =>
        {
            if (story.CurrentState == PuzzleState.NeedDigging && !Engine.TouchLocker.Locked) Engine.DialogsManager.Show<PuzzleWindowUGUI>();
        }));
        game.Flight.Target = () => game.Town.Map.Objects.FindExistingObject(story.CurrentQuest?.InitBuilding ?? "") is { } building
            ? Map.Cell2WorldPosition(building.X, building.Y) : null;
    }

    public void ProfileReady(GameState shown)
    {
        if (!shown.IsAlien && !Context.Current.Get<GameQuestsManager>().IsPuzzleComplete("loc00")) shown.LastOpenLocationId = FirstLocation;
    }
}
