using SparkVale.Engine;
using SparkVale.Game.Collections;
using SparkVale.Quests;

namespace SparkVale.Harness;

/// <summary>In Percival's window assembles what is ready, and puts the answer down where it is offered.</summary>
public sealed class AnswerLetters : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (bot.Game.Screen != null) return false;
        var collections = GameQuestsSingleton.Instance.GameCollectionsManager;
        if (DialogsManager.IsWindowActive(CollectionsWindow.WindowName)) return collections.CanAssembleAny && bot.TryPress("ui_collections_assemble");
        return bot.Game.Game.Town.Map.Objects.MovingObject is { NewCreated: true } held && collections.GetCompositeItemWithBuildingPrize(held.Identifier) != null
            && bot.TryClick(bot.Game.Clickables().Find(IsYes));
    }

    static bool IsYes(Clickable button) => button.Node.GetInChildren<Sprite>().Any(sprite => sprite.Picture == "sign/tick");
}
