using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.TownMap;
using SparkVale.TownMap.Shop;

namespace SparkVale.Harness;

/// <summary>A helpful player lets the to-do list show each broken object, mends it the cheapest way, and takes the chest.</summary>
public sealed class FinishToDoList : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (!bot.IsHelpful) return false;
        if (CharacterLocationDesiresManager.Instance.ActiveDesire is not { State: < CharacterDesireState.Rewarded } list) return false;
        var (town, hud) = (bot.Game.Game.Town, bot.Game.Game.Hud);
        string? broken = list.Entries.FirstOrDefault(entry => !entry.IsComplete)?.BuildingId;
        string? mended = broken == null ? null : Cheapest(town, broken);
        if (broken != null && mended == null) return false; // it plays on for more dust

        if (DialogsManager.IsWindowActive(CharacterLocationDesireInformationWindow.WindowName))
        {
            var window = DialogsManager.Get<CharacterLocationDesireInformationWindow>();
            return Click(window.TakeRewardButton ?? window.GetItem(list.PossibleBuildings.FindIndex(line => !line.IsComplete))?.ShowDecorationButton);
        }
        if (!bot.Game.IsTownAtRest) return false;
        if (broken == null || town.Map.Objects.SelectedObject?.Identifier != broken) return Click(hud[HudPlace.ToDoList].Button);
        if (!Click(hud.BottomPanel.GetButton(mended!))) bot.Game.Advance(); // the panel is still coming, and no later step may send it away
        return true;

        bool Click(UISimpleButton? button) => button != null && bot.TryClick(Clickable.Of(bot.Game.Scene, button.AttachedButton));
    }

    /// <summary>Null when the player can afford none.</summary>
    static string? Cheapest(Town town, string broken) => town.Map.Content.FindObject(broken)?.PossibleUpgrades
        .Select(id => new DecorationDescription(town, town.Map.Content.FindObject(id)!))
        .Where(choice => choice is { IsLocked: false, IsAffordable: true, Count: not 0 }).MinBy(choice => choice.Cost.Amount)?.Kind.Identifier;
}
