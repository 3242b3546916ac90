using SparkVale.Engine;
using SparkVale.Quests;
using SparkVale.TownMap.Signs;
using static SparkVale.TownMap.MapPanZoom;

namespace SparkVale.Tutorials.Scripts;

// Speaking and pointing. Point first and speak then: the bubble keeps clear of the arrow's target.
public abstract partial class Base
{
    bool tap;

    /// <summary>Who speaks in the bubble.</summary>
    protected virtual CitizenName Speaker => CitizenName.Councillor;

    /// <summary>The term of a numbered text, such as "130.20".</summary>
    protected static string Step(string number) => $"Tutorial/tutorial_step_{number}";

    /// <summary>Shows the bubble until the next text, or until <see cref="Hush"/>.</summary>
    /// <param name="item">A picture beside the text.</param>
    protected void Say(string term, string? item = null) => Overlay.Message.Show(Speaker, () => Terms.Text(term), item);

    /// <summary>Says it, and waits for a click anywhere. The bubble stays.</summary>
    protected Wait Tell(string term, string? item = null)
    {
        Say(term, item);
        return WaitForTap(TutorialMessage.MessageAppearTime);
    }

    /// <param name="side">Where the arrow stands.</param>
    /// <param name="deltaX">Shifts it.</param>
    protected void PointAt(ArrowTarget target, ArrowSide side, float deltaX = 0, float scale = 1) =>
        Overlay.Arrow.Highlight(target, side, deltaX, scale: scale);

    /// <summary>Takes arrow, bubble and fade away.</summary>
    protected void Hush() => Overlay.Clear();

    /// <summary>
    /// Until the token is given back, clicks and keys reach nothing but what the arrow points at. While there is no arrow, wait only for
    /// a click on the bubble or for what ends by itself.
    /// </summary>
    protected IDisposable OnlyTarget() => Overlay.OnlyTarget.Take(Reason);

    /// <summary>
    /// Asks the player for something until it is done. The prompt shows while it can be done, gives way to windows, levels and whatever
    /// else makes that impossible, and comes back after them.
    /// </summary>
    /// <param name="show">Points and speaks. Called each time the prompt comes.</param>
    /// <param name="hesitation">Seconds for which the player may find it out alone, each time.</param>
    /// <param name="begun">Called before them.</param>
    protected Wait Prompt(Action show, Func<bool> whenever, Func<bool> until, float hesitation = 0, Action? begun = null)
    {
        return Wait.Run(Steps());

        IEnumerable<Wait> Steps()
        {
            while (true)
            {
                yield return Wait.Until(() => until() || whenever());
                if (!until()) begun?.Invoke();
                if (hesitation > 0) yield return WaitAtMost(hesitation, IsOver);
                if (until()) break;
                if (!whenever()) continue;
                show();
                yield return Wait.Until(IsOver);
                Hush();
            }
        }

        bool IsOver() => until() || !whenever();
    }

    /// <summary>The player has clicked on the overlay.</summary>
    public void Tap() => tap = true;

    /// <summary>Takes every click, and ends with the first one after the delay.</summary>
    protected Wait WaitForTap(float delay = 0)
    {
        return Wait.Run(Steps());

        IEnumerable<Wait> Steps()
        {
            var area = Overlay.TapArea;
            try
            {
                area.Node.IsActive = true;
                area.Area = Scene.View;
                Overlay.Message.AsksForClick = true;
                if (delay > 0) yield return Wait.Seconds(delay);
                tap = false;
                yield return Wait.Until(() => tap);
            }
            finally
            {
                (area.Node.IsActive, Overlay.Message.AsksForClick) = (false, false);
            }
        }
    }

    /// <summary>Plays a dialog that can't be skipped.</summary>
    protected static Wait PlayDialog(params DialogMessage[] lines) => PlayDialog(DialogType.Tutorial, showSkip: false, lines);

    protected static Wait PlayDialog(DialogType type, bool showSkip, params DialogMessage[] lines) =>
        Wait.Run(CutSceneManager.Instance.Play(type, new() { Dialog = [.. lines] }, showSkip));

    /// <summary>A line that takes the place of the one before.</summary>
    protected static DialogMessage Line(CitizenName who, string term, MapPanZoomDescription? camera = null) => new(who, term, zoom: camera);

    /// <summary>Where the camera flies during a line, in a second.</summary>
    protected static MapPanZoomDescription Over(int x, int y, float zoom) => new() { PositionX = x, PositionY = y, Zoom = zoom, Duration = 1 };
}
