using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>Turns away from what is selected or in hand, as a lesson waits until its panel is gone.</summary>
public sealed class PutDown : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        var objects = bot.Game.Game.Town.Map.Objects;
        if (!Tutorial.IsTutorialActive() || objects.SelectedObject == null || !bot.IsLeftAlone()) return false;
        objects.CancelMovingAndSelection();
        return true;
    }
}
