/*
 * Handles a citizen's request over several calls: one clicks the popup in the town or drags the
 * land towards it, a later one presses the right solution in the window that opened.
 */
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
            // If the dust falls short, false lets later steps run, and CloseWindow sends the
            // window away.
            return CanAfford(window.Desire!) && bot.TryPress(window.GetButton(window.Desire!.RightSolution!));
        }
        return bot.Game.IsTownAtRest && CharacterHelpDesiresManager.Instance.ActiveDesires.Where(CanAfford)
            .Any(request => bot.TryReach(SpecialCitizensController.Instance.GetCitizen(request.Character)?.PopupHelpDesireTouchInstance));
    }

    /// <summary>
    /// A price equal to the dust in hand still counts as affordable.
    /// </summary>
    static bool CanAfford(CharacterHelpDesire request) => request.RightSolution!.DustPrice <= State.Player.GameCurrency;
}
