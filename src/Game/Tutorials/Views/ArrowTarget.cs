using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.TownMap.Signs;

namespace SparkVale.Tutorials;

/// <summary>What a tutorial points at: a button, a HUD element, a sign, or any box of a node. It is followed wherever it moves.</summary>
/// <param name="find">Asked in each frame: where it is on the canvas, or null while it can't be seen.</param>
public sealed class ArrowTarget(Func<SKRect?> find)
{
    /// <inheritdoc cref="ArrowTarget" path="/param"/>
    public SKRect? Box => find();

    /// <summary>What the arrow must not lie on: where that is on the canvas.</summary>
    public Func<SKRect>? Subject { get; init; }

    /// <summary>It is a button, and something else lies over it, such as a window.</summary>
    public bool IsCovered => Button is { IsReachable: false };

    /// <summary>What a click on it presses.</summary>
    public Button? Key => Button ?? sign?.Node?.GetInChildren<Button>().FirstOrDefault();

    Button? Button { get; init; }
    Sign? sign;

    public static implicit operator ArrowTarget(UISimpleButton button) => Of(button.AttachedButton);

    public static implicit operator ArrowTarget(Sign sign) =>
        new(() => sign.IsShown ? BoxOf(sign.Node!, Kit.Around(sign.Size.Width, sign.Size.Height)) : null) { sign = sign };

    public static implicit operator ArrowTarget(HudElement element) =>
        element.Node.GetInChildren<Button>(inactiveToo: true).FirstOrDefault() is { } button
            ? Of(button)
            : new(() => element.IsInSight ? element.Box : null);

    public static ArrowTarget Of(TouchArea area) => new(() => BoxOf(area.Node, area.Area)) { Button = area as Button };

    /// <param name="box">In the node's coordinates.</param>
    public static ArrowTarget Of(Node node, SKRect box) => new(() => BoxOf(node, box));

    /// <summary>Motions of the node itself are left out: the arrow must not tremble when a button is hovered over.</summary>
    static SKRect? BoxOf(Node node, SKRect box)
    {
        if (!node.IsActiveInScene) return null;
        var from = node.Parent!.ToWorld(node.Position + node.Scale * new Vector2(box.Left, box.Top));
        var to = node.Parent.ToWorld(node.Position + node.Scale * new Vector2(box.Right, box.Bottom));
        return new SKRect(from.X, from.Y, to.X, to.Y).Standardized;
    }
}
