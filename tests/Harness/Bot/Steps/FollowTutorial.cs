using System.Numerics;
using SparkVale.Engine;
using SparkVale.Tutorials;

namespace SparkVale.Harness;

/// <summary>
/// Clicks when a bubble asks for that, and else on what the arrow points at, once it can be seen whole. If that is out of reach, the
/// player drags the camera there. A decoration that was dragged to where it can't stand is brought back first.
/// </summary>
public sealed class FollowTutorial : IBotStep
{
    const double Glance = 0.1;

    public bool Act(PlayerBot bot)
    {
        if (!bot.Game.IsBeingTaught) return false;
        var overlay = TutorialOverlay.Instance;
        var scene = bot.Game.Scene;
        var camera = bot.Game.Game.Town.Camera;
        if (overlay.TapArea.IsAwake) return overlay.Message.AsksForClick ? bot.TryClick(Clickable.Of(scene, overlay.TapArea)) : Look();
        if (bot.Game.Game.Town.Map.Objects.MovingObject is { NewCreated: true, Move.Placeable: false } held
            && (held.Move.X, held.Move.Y) != (held.X, held.Y))
        {
            held.Move.Drag(held.X, held.Y);
            return true;
        }
        if (overlay.Arrow is not { IsRunning: true, Target.Box: { } box }) return false;
        if (overlay.Arrow.Node.Alpha < 1 || camera.IsZooming) return Look();

        var at = new Vector2(box.MidX, box.MidY);
        if (scene.View.Contains(at.X, at.Y) && scene.Root.Touched(at) is Button { interactable: true } button) return bot.TryClick(new(button, at));
        if (camera.PanEnabled && TouchLocker.IsOpen && !overlay.OnlyTarget.IsHeld) camera.Look(camera.GetPinch(), camera.ToWorld(at));
        return false;

        // No later step may act on its own meanwhile.
        bool Look()
        {
            bot.Game.Advance(Glance);
            return true;
        }
    }
}
