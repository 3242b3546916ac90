using SparkVale.Engine;
using SparkVale.Game.Collections;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;

namespace SparkVale.Harness;

/// <summary>In Percival's window assembles what is ready, and puts the answer down where it is offered.</summary>
public sealed class AnswerLetters : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (bot.Game.Screen != null) return false;
        var collections = GameQuestsSingleton.Instance.GameCollectionsManager;
        if (DialogsManager.IsWindowActive(CollectionsWindow.WindowName)) return collections.CanAssembleAny && bot.TryPress("ui_collections_assemble");
        return bot.Game.Game.Town.Map.Objects.MovingObject is { NewCreated: true } held
            && collections.GetCompositeItemWithBuildingPrize(held.Identifier) != null
            && bot.TryPress((held.GetHUD("Build") as BuildKeys)?.YesButton);
    }
}
