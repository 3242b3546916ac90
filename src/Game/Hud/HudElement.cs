using System.Numerics;
using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Hud;

/// <summary>A button or counter at a place of the HUD. It is there while its rule holds, or while a tutorial shows it.</summary>
public sealed class HudElement
{
    const float AppearTime = 0.2f, CloseUpSpeed = 12;

    readonly Func<bool> isWanted;
    Vector2 home;

    /// <summary>It shrinks away, and no longer counts.</summary>
    bool isGoing;

    internal HudElement(HudPlace place, Node node, Func<bool> isWanted)
    {
        Place = place;
        Row = HudRow.Of(place);
        Size = HudRow.SizeOf(place);
        Node = node;
        this.isWanted = isWanted;
    }

    public HudPlace Place { get; }

    /// <summary>Its middle. Active while it is present, in sight or slid out.</summary>
    public Node Node { get; }

    /// <summary>Its first button.</summary>
    public UISimpleButton Button => Node.GetInChildren<UISimpleButton>(inactiveToo: true).First();

    /// <summary>Each slide of the whole HUD sets this anew.</summary>
    public bool IsClickable { get => Node.TakesTouches; set => Node.TakesTouches = value; }

    public bool IsInSight => Node.IsActiveInScene && !isGoing && Away < 1;

    /// <summary>In sight, and not on its way.</summary>
    public bool IsInPlace => IsInSight && Away == 0;

    /// <summary>What it covers on the canvas.</summary>
    public SKRect Box => SKRect.Create((Node.WorldPosition - Size / 2).ToPoint(), new(Size.X, Size.Y));

    internal HudRow Row { get; }
    internal Vector2 Size { get; }

    /// <summary>From 0 at its place to 1 out of sight.</summary>
    internal float Away { get; set; } = 1;

    /// <summary>Present whatever its rule says.</summary>
    internal bool IsRevealed { get; set; }

    /// <summary>Asks the rule, and moves towards its place in the row.</summary>
    /// <param name="start">Where the element before it ends.</param>
    /// <returns>Where this one ends.</returns>
    internal Vector2 Arrange(Vector2 start, float seconds)
    {
        bool wasPresent = Node.IsActive && !isGoing, isPresent = IsRevealed || isWanted();
        if (isPresent != wasPresent) Turn(isPresent);
        if (!isPresent) return start;

        var length = Row.Direction * Size;
        var place = start + length / 2;
        bool isGliding = wasPresent && Away < 1 && Vector2.Distance(home, place) > 0.5f;
        home = isGliding ? Vector2.Lerp(place, home, MathF.Exp(-CloseUpSpeed * seconds)) : place;
        Node.Position = home + Row.WayOut * Away;
        return start + length;
    }

    /// <summary>In sight it grows or shrinks, also while the whole HUD slides.</summary>
    void Turn(bool isPresent)
    {
        Tween.Stop(Node);
        bool isSeen = Away < 1;
        (isGoing, Node.IsActive) = (isSeen && !isPresent, isSeen || isPresent);
        if (isGoing)
        {
            Node.Settle(AppearTime); // it takes no clicks
            Tween.Scale(Node, AppearTime).To(0, 0).RealTime.OnComplete(() => (isGoing, Node.IsActive) = (false, false)).Start();
        }
        else if (isPresent)
        {
            Node.Scale = isSeen ? default : Vector2.One;
            if (isSeen) Tween.Scale(Node, AppearTime).To(1, 1).Ease(EaseType.easeOutBack).RealTime.Start();
        }
    }
}
