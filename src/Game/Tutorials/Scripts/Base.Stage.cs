using System.Numerics;
using SparkVale.Desires;
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Ui;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials.Scripts;

// The stage: HUD, hands and camera.
public abstract partial class Base
{
    const float ZoomTime = 0.5f;

    readonly List<HudElement> revealed = [];
    (float Zoom, Vector2 Position, IDisposable Lock)? saved;

    /// <summary>
    /// Clears the stage: the selection ends, HUD and signs go, nobody talks or asks for help. All come back with the token. Unless the
    /// hands are held too, the town still takes clicks.
    /// </summary>
    protected IDisposable ClearStage()
    {
        Hud.StopMapInteractions();
        return Holds.Of(HudAway(), Town.Signs.HideAll(Reason), TownHolds.Talks.Take(Reason), TownHolds.HelpDesires.Take(Reason));
    }

    /// <summary>For a lesson in the town itself: the HUD goes, the story waits, and nobody talks or asks for anything.</summary>
    protected IDisposable QuietTown() => Holds.Of(
        HudAway(), TownHolds.Quests.Take(Reason), TownHolds.Talks.Take(Reason), TownHolds.HelpDesires.Take(Reason),
        CharacterDesiresManager.Instance.MuteDesires(Reason));

    /// <summary>Slides the HUD out, and keeps it there until the token is given back.</summary>
    protected IDisposable HudAway() => ITownHud.Away(Reason);

    /// <summary>Town and HUD take no clicks. Windows, dialogs and the bubble still do.</summary>
    protected IDisposable HoldHands() => TouchLocker.Lock(Reason);

    /// <summary>The map takes no clicks and the camera stays. The HUD, the panel and signs still work.</summary>
    protected IDisposable HoldTown()
    {
        Town.Touch.IsEnabled = false;
        return Holds.Of(Town.Camera.Lock(Reason), new Hold("map").Take(Reason, released: () => Town.Touch.IsEnabled = true));
    }

    /// <summary>Until the HUD has slid in or out.</summary>
    protected Wait WaitForHud() => Wait.Until(() => !Hud.IsHudMoving);

    /// <summary>Slides one element in while the HUD is away.</summary>
    /// <param name="isClickable">It takes clicks once it has arrived.</param>
    protected Wait RevealNewHudElement(HudElement element, bool isClickable = true)
    {
        revealed.Add(element);
        return Wait.Run(Hud.SmoothlyRevealHudElement(
            element, () => element.IsClickable = false, () => element.IsClickable = isClickable, despiteHud: true));
    }

    /// <summary>Slides it out again; this need not be waited for. The script's end does so too.</summary>
    protected Wait HideHudElement(HudElement element)
    {
        revealed.Remove(element);
        var slide = Scene.Routines.Start(Hud, Hud.SmoothlyHideHudElement(element, () => element.IsClickable = false));
        return Wait.Until(() => !slide.IsRunning);
    }

    /// <summary>Gives the stage back before the script's end, and waits until the HUD is in.</summary>
    protected Wait GiveBack(IDisposable stage)
    {
        stage.Dispose();
        return WaitForHud();
    }

    /// <summary>Brings a new button in alone, points at it until its window has sent the signal, and takes all away again.</summary>
    /// <param name="side">Where the arrow stands: towards the middle of the window, or it has no room.</param>
    protected Wait OfferButton(HudElement element, string term, Tutorial.Signal opened, ArrowSide side)
    {
        return Wait.Run(Steps());

        IEnumerable<Wait> Steps()
        {
            yield return RevealNewHudElement(element);
            PointAt(element, side);
            Say(term);
            yield return WaitForSignal(opened);
            Hush(); // the text would lie over the window
            HideHudElement(element);
        }
    }

    /// <summary>Brings the renown's bar in, and lets all the renown that lies about fly to it.</summary>
    protected IEnumerable<Wait> CollectRenown()
    {
        yield return RevealNewHudElement(Hud[HudPlace.Prestige]);
        foreach (var renown in Town.Prizes.All.OfType<TownMap.MapPrizes.Prestige>().ToArray())
        {
            renown.Collect();
            yield return Wait.Seconds(0.08f);
        }
        yield return Wait.Seconds(1);
    }

    /// <summary>Flies the camera to a cell. The flight goes on whether it is waited for or not.</summary>
    protected Wait FlyTo(float x, float y, float zoom, float seconds = 1) => FlyTo(Map.Cell2WorldPosition(x, y), zoom, seconds);

    /// <param name="position">In the town's plane.</param>
    protected Wait FlyTo(Vector2 position, float zoom, float seconds = 1)
    {
        Town.Camera.StopFollowing();
        var flight = Town.Camera.ZoomTo(zoom, position, seconds);
        return Wait.Until(() => !flight.IsRunning);
    }

    /// <summary>At a tutorial's end: back to where the story goes on, with room for two popups between its roof and the HUD.</summary>
    protected Wait FlyToStory(float zoom) =>
        FlyTo(Game.Flight.Target?.Invoke() + TownFlight.Headroom / 2 ?? Town.Camera.GetPosition(), zoom, ZoomTime);

    /// <summary>Flies to a map object, and keeps the camera there until <see cref="RevertZoom"/> or the script's end.</summary>
    /// <param name="zoom">From the nearest view (0) to the farthest (1).</param>
    protected Wait ZoomToBuilding(MapObject thing, float zoom, Vector2 delta = default)
    {
        var camera = Town.Camera;
        var before = saved;
        saved = (camera.GetPinch(), camera.GetPosition(), camera.Lock(Reason));
        before?.Lock.Dispose();
        return FlyTo(thing.Middle + delta, float.Lerp(camera.PinchMin, camera.PinchMax, Math.Clamp(zoom, 0, 1)), ZoomTime);
    }

    /// <summary>Flies the camera back, and frees it there.</summary>
    /// <param name="notRevert">Frees it at once and where it is instead.</param>
    protected void RevertZoom(bool notRevert = false)
    {
        if (saved is not { } before) return;
        if (notRevert) Free();
        else Town.Camera.ZoomTo(before.Zoom, before.Position, ZoomTime).OnComplete(Free);

        void Free()
        {
            before.Lock.Dispose();
            if (saved?.Lock == before.Lock) saved = null;
        }
    }

    protected override void OnDestroyed()
    {
        RevertZoom(notRevert: true);
        foreach (var element in revealed.ToArray())
            if (Hud.IsHudShown) element.IsRevealed = false;
            else HideHudElement(element);
    }
}
