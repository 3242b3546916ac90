using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Ui;

namespace SparkVale.Tutorials;

/// <summary>What tutorials show over the town and its windows, and the two ways in which they take clicks.</summary>
public sealed class TutorialOverlay
{
    public TutorialOverlay(Node layer)
    {
        Fade = layer.Add(new Node("fade")).Add(new TutorialFade());
        layer.Add(new Node("gate")).Add(new Gate(this));
        Arrow = layer.Add(new Node("arrow")).Add(new TutorialArrow());
        Message = layer.Add(new Node("message")).Add(new TutorialMessage(Arrow));

        var anywhere = layer.Add(new Node("tap") { IsActive = false });
        TapArea = anywhere.Add(new Button(default) { onClick = static () => TutorialRunner.Instance.Tap() });
        anywhere.Add(new Shortcut(Key.Space));
        anywhere.Add(new Shortcut(Key.Enter));
        anywhere.Add(new Watch(() => TapArea.Area = TapArea.Scene.View));
    }

    public static TutorialOverlay Instance => Context.Current.Get<TutorialOverlay>();

    public TutorialFade Fade { get; }
    public TutorialArrow Arrow { get; }
    public TutorialMessage Message { get; }

    /// <summary>Takes every click while a script waits for one.</summary>
    public Button TapArea { get; }

    /// <summary>While it is held, clicks and keys reach nothing but what the arrow points at.</summary>
    public Hold OnlyTarget { get; } = new("all but the arrow's target");

    public void Clear()
    {
        Arrow.Hide();
        Message.Hide();
        Fade.FadeOut();
    }

    /// <summary>The bubble pops and the arrow sets out anew, if they are there.</summary>
    public void PointAgain()
    {
        Message.Repeat();
        if (Arrow.IsRunning) Arrow.Continue();
    }

    /// <summary>Clears it without fading.</summary>
    public void ClearAtOnce()
    {
        Clear();
        Arrow.Node.Alpha = Message.Node.Alpha = Fade.Node.Alpha = 0;
    }

    /// <summary>It opens for a message box, and when the target is gone or covered: the player must be able to clear the way.</summary>
    sealed class Gate(TutorialOverlay overlay) : TouchArea(default)
    {
        public override bool Hits(Vector2 at) => overlay.OnlyTarget.IsHeld && !DialogsManager.IsWindowActive(MessageBox.WindowName)
            && (overlay.Arrow is not { IsRunning: true, Target: { } target } || target.Box?.Contains(at.ToPoint()) == false && !IsCovered(target));

        /// <summary>Looks under the gate.</summary>
        bool IsCovered(ArrowTarget target)
        {
            Node.TakesTouches = false;
            bool isCovered = target.IsCovered;
            Node.TakesTouches = true;
            return isCovered;
        }
    }
}
