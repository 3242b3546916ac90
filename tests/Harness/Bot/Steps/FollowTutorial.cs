using System.Numerics;
using SparkVale.Engine;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>Clicks when a bubble asks for that, and else on what the arrow points at, once both can be seen whole.</summary>
public sealed class FollowTutorial : IBotStep
{
    public bool Act(PlayerBot bot)
    {
        if (!bot.Game.IsBeingTaught) return false;
        var (overlay, scene) = (TutorialOverlay.Instance, bot.Game.Scene);
        if (overlay.TapArea.IsAwake) return overlay.Message.AsksForClick && bot.TryClick(Clickable.Of(scene, overlay.TapArea));
        if (overlay.Arrow is not { IsRunning: true, Node.Alpha: 1, Target.Box: { } box }) return false;

        var at = new Vector2(box.MidX, box.MidY);
        return scene.View.Contains(at.X, at.Y) && scene.Root.Touched(at) is { Clicked: not null } area and not Button { interactable: false }
            && bot.TryClick(new(area, at));
    }
}
