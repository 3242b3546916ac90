using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Tutorials;

namespace SparkVale.TownMap.Signs;

/// <summary>A floating bubble with an icon, which takes clicks: the base of informers and of the bubbles of quests and citizens.</summary>
/// <param name="scale">1 is the size of a quest's bubble.</param>
public class Bubble(string name, string icon, float scale = 1, int order = SignOrder.Bubble) : Sign(name, new(Wide * scale, High * scale), order)
{
    const float Wide = 84, High = 100;

    /// <summary>From the bubble's tip to the middle of its icon, and the icon's width.</summary>
    protected const float IconY = -53, IconWidth = 45;

    /// <summary>From its tip to where a badge hangs.</summary>
    protected static readonly Vector2 Shoulder = new(24, -82);

    /// <summary>May be changed while the bubble is shown.</summary>
    public string Icon { get; set; } = icon;

    /// <summary>Words on a small field at its shoulder, such as "1/3". Set before it is shown.</summary>
    public Words? Badge { get; set; }

    /// <summary>Without it the bubble lets clicks through to what lies behind it.</summary>
    public Action? Clicked { get; set; }

    /// <summary>For a bubble that the player must find. Set before it is shown.</summary>
    public PopupVisible? PopupVisible { get; set; }

    /// <summary>The bubble's picture, with its place at the tip: for motions, and as a target for what flies into it.</summary>
    public Node? Body { get; private set; }

    protected virtual string Picture => Icon;
    protected virtual bool TakesClicks => Clicked != null;

    /// <summary>Seconds in which an informer fades in.</summary>
    protected virtual float ComingTime => 0.5f;

    /// <summary>It answers a click with a hop and the sound of every button. Without that, its owner sees to the answer.</summary>
    protected virtual bool HopsWhenClicked => true;

    protected override void Build(Node node)
    {
        var body = Body = node.Put("ui/quest", 0, Size.Height / 2 - 4, scale).Node;
        var picture = body.Put(Picture, 0, IconY);
        picture.Width = IconWidth;
        if (Badge is { } badge) body.Badge(badge, Shoulder.X, Shoulder.Y);
        var button = node.Add(new Button(new(-Size.Width / 2, -Size.Height / 2, Size.Width / 2, Size.Height / 2)) { IsSilent = !HopsWhenClicked });
        node.Add(new UISimpleButton { NotFsmAction = Click });
        node.Add(new Watch(() => (picture.Picture, button.IsEnabled) = (Picture, TakesClicks)));
        node.Add(new GivingWay(this));
        if (PopupVisible != null) node.Add(PopupVisible.Watching(this));
        if (IsInformer) Hop(body);
        else Play("Popup.Idle", [body, picture.Node]);
    }

    void Hop(Node body)
    {
        Play("Informer.Hop", [body]);
        Tween.Value(ComingTime).From(0.25f).To(1).OnUpdate(alpha => body.Alpha = alpha).Start(body);
    }

    void Click()
    {
        if (HopsWhenClicked) Play("Popup.pop_touch", [Body!]);
        Clicked?.Invoke();
    }

    static void Play(string motion, ReadOnlySpan<Role> roles) => Context.Current.Get<Motions>().Play(motion, roles);

    /// <summary>
    /// It fades where it would lie over what the player looks at or has in hand; under the HUD, of which it would seem a part; and beyond the
    /// edge. In a tutorial, which may point at it, only the first counts.
    /// </summary>
    sealed class GivingWay(Bubble bubble) : Component, IFrame
    {
        const float FadeTime = 0.15f;

        public void OnFrame(float seconds)
        {
            bool isClear = !Uncovered.Meets(Node.OnCanvas(Kit.Around(bubble.Size.Width, bubble.Size.Height)))
                && (Tutorial.IsTutorialActive() || bubble.Post!.Board.IsInSight(Node.WorldPosition, Scene.View));
            Node.Alpha = Math.Clamp(Node.Alpha + (isClear ? 1 : -1) * Scene.Clock.RealDelta / FadeTime, 0, 1);
            Node.TakesTouches = Node.Alpha > 0 && !bubble.IsLeaving; // or a double click would count twice
        }
    }
}
