using SparkVale.Engine;
using SparkVale.TownMap.Buildings;

namespace SparkVale.Harness;

/// <summary>A helpful bot clicks on the bubble of a master house, then on one of the skins, and closes the window.</summary>
public sealed class ChangeSkin : IBotStep
{
    bool hasChosen;

    public bool Act(PlayerBot bot)
    {
        if (!bot.IsHelpful) return false;
        var game = bot.Game;
        if (DialogsManager.IsWindowActive(SelectElementSkinWindow.WindowName)) return hasChosen ? bot.TryPress("ui_ok") : hasChosen = Choose(bot);
        hasChosen = false;
        return game.IsTownAtRest && !game.IsStoryWaiting
            && bot.TryClickInformer(game.Game.Town.Map.Objects.MapObjects
                .FirstOrDefault(thing => thing.Building is MasterHouse { Informer: not null }));
    }

    /// <summary>Any skin that is open and not worn.</summary>
    static bool Choose(PlayerBot bot)
    {
        var others = DialogsManager.Get<SelectElementSkinWindow>().OtherSkins().ToArray();
        return others.Length == 0 || bot.TryClick(Clickable.Of(bot.Game.Scene, others[bot.Random.Next(others.Length)].Get<Button>()!));
    }
}
