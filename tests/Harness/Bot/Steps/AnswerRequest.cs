using SparkVale.Citizens;
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Game.Player;

namespace SparkVale.Harness;

/// <summary>A helpful player clicks on a request for help that they can afford, and gives what is asked for.</summary>
public sealed class AnswerRequest : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (!bot.IsHelpful) return false;
        if (DialogsManager.IsWindowActive(CharacterHelpDesireInfoWindow.WindowName))
        {
            var window = DialogsManager.Get<CharacterHelpDesireInfoWindow>();
            return CanAfford(window.Desire!) && Click(window.GetButton(window.Desire!.RightSolution!)?.AttachedButton);
        }
        if (!bot.Game.IsTownAtRest) return false;
        foreach (var request in CharacterHelpDesiresManager.Instance.ActiveDesires.Where(CanAfford))
        {
            var citizen = SpecialCitizensController.Instance.GetCitizen(request.Character);
            if (citizen?.PopupHelpDesireTouchInstance is not { IsShown: true, Node: { } popup }) continue;
            if (Click(popup.Get<Engine.Button>())) return true;
            var camera = bot.Game.Game.Town.Camera;
            camera.Look(camera.GetPinch(), citizen.GetCellPosition());
            bot.Game.Advance();
            return Click(popup.Get<Engine.Button>());
        }
        return false;

        bool Click(Engine.Button? button) => button != null && bot.TryClick(Clickable.Of(bot.Game.Scene, button));
    }

    static bool CanAfford(CharacterHelpDesire request) => request.RightSolution!.DustPrice <= State.Player.GameCurrency;
}
