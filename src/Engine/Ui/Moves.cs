/*
 * Picks the motion for each change of a window or button and plays it through the Motions of the
 * current context, looked up at each call. Open and Close pass on a callback, by which
 * WindowAnimationController learns that a motion has ended and takes its next state.
 */
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>The motions and sounds of windows and buttons.</summary>
static class Moves
{
    public static void Open(WindowAnimationController window, bool isHeard, Action done)
    {
        // Node names alone decide the group: title, large green key, frame or the rest. A frame is
        // left out of the groups, so it gets no motion of its own.
        var parts = window.Page.Children;
        Node[] Those(Func<Node, bool> which) => [.. parts.Where(which)];
        Motions.Play("Window.ShowWindow",
            [window.Window, Those(IsTitle), Those(part => !IsTitle(part) && !IsKey(part) && !IsFrame(part)), Those(IsKey)])
            .Sounding(isHeard ? null : "")
            .OnReport(done);
    }

    public static void Close(WindowAnimationController window, Action done)
    {
        // Set before the motion starts, so that a closing window takes no clicks;
        // WindowAnimationController.Show sets it back.
        window.Window.TakesTouches = false;
        Motions.Play("Window.HideWindow", [window.Window]).OnReport(done);
    }

    /// <summary>
    /// From matters only on the way to Hovered, isSilent only for a press.
    /// </summary>
    public static void Change(Node key, ButtonState from, ButtonState to, bool isSilent) => Motions.Play(to switch
    {
        ButtonState.Pressed => isSilent ? "Button.PressSilently" : "Button.Press",
        ButtonState.Hovered => from == ButtonState.Pressed ? "Button.Release" : "Button.Hover",
        _ => "Button.Leave",
    }, [key]);

    public static void Refuse(Node key) => Motions.Play("Button.Refuse", [key]);

    public static void Sound(string name) => Motions.Sound(name, 0);

    /// <summary>Whether the Enter key clicks it: the large green one, of which a window has one, unless that costs something.</summary>
    public static bool GoesOn(Button button) => IsKey(button.Node) && !button.Costs;

    static bool IsTitle(Node part) => part.Name == "title";
    static bool IsKey(Node part) => part.Name == "key/green-large";
    static bool IsFrame(Node part) => part.Name == "ui/window" || part.Name.EndsWith("-round", StringComparison.Ordinal);

    static Motions Motions => Context.Current.Get<Motions>();
}
