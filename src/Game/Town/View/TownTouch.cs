using System.Numerics;
using SparkVale.Engine;
using SparkVale.Game.Ui;

namespace SparkVale.TownMap;

/// <summary>The pointer on the town: it clicks map objects, carries the one in hand, also by an arrow, and pulls the land elsewhere.</summary>
public sealed class TownTouch : TouchArea, IFrame
{
    /// <summary>So near to the edge a carried thing pulls the land along, with so many points a second.</summary>
    const float Edge = 70, PullSpeed = 520;

    /// <summary>Seconds after a talk in which a click was still meant for its last line: it selects nothing. The land can be pulled before.</summary>
    const float LastLine = 1;

    readonly Town town;
    double spokenAt = double.MinValue;
    (Pointer Hand, MapObject Thing, Vector2 Grip)? carry;

    /// <summary>A location under its veil has been tapped.</summary>
    public event Action<int>? LocationTapped;

    /// <summary>Nothing but ground has been tapped.</summary>
    public event Action? GroundTapped;

    public TownTouch(Town town) : base(new(-10_000, -10_000, 10_000, 10_000))
    {
        this.town = town;
        Pressed = OnPress;
        DragBegun = OnDragBegin;
        Dragged = OnDrag;
        Released = OnRelease;
        DragEnded = OnRelease;
        Clicked = OnClick;
        Wheeled = (hand, notches) =>
        {
            if (!IsDeaf(hand)) town.Camera.OnScroll(notches);
        };
    }

    /// <summary>While something is carried, other fingers leave the land alone.</summary>
    bool FingerIsDown => carry is { Thing.Move.Moving: true };

    MapObjectsController Objects => town.Map.Objects;

    /// <summary>A click would reach what stands there.</summary>
    public bool TakesClicks => Scene.Clock.Now >= spokenAt + LastLine;

    public override bool IsClickable(Pointer pointer) => TakesClicks && ObjectAt(pointer.Position) is { DisableEvents: false } thing
        && (thing == Objects.MovingObject || thing.Select.Answers);

    /// <summary>What takes no events hides the land from the pointer, too.</summary>
    bool IsDeaf(Pointer hand) => ObjectAt(hand.Position) is { DisableEvents: true };

    void OnPress(Pointer hand)
    {
        if (IsDeaf(hand) || FingerIsDown) return;
        if (carry == null && Objects.MovingObject is { DisableEvents: false } thing
            && (ObjectAt(hand.Position) == thing || MovingMarks.IsOnArrow(thing, hand.On(town.Land))))
        {
            carry = (hand, thing, Ground.OfCell(thing.Move.X, thing.Move.Y) - hand.On(town.Land));
            town.Camera.Halt();
        }
        else town.Camera.OnPress(hand);
    }

    void OnDragBegin(Pointer hand)
    {
        if (carry is { } held && held.Hand == hand)
        {
            if (!held.Thing.Move.Moving) held.Thing.Move.Pick(lift: true);
            if (held.Thing.Move.Moving) return;
            carry = null; // it can't be moved any more
        }
        if (!IsDeaf(hand) && !FingerIsDown) town.Camera.OnPress(hand); // it may have begun on an eagle or a sign
    }

    void OnDrag(Pointer hand)
    {
        if (carry is not { } held || held.Hand != hand) return;
        var (x, y) = Map.World2CellPosition(MapPanZoom.KeepInSight(Ground.ToWorld(hand.On(town.Land) + held.Grip)));
        held.Thing.Move.Drag(x, y);
    }

    public void OnFrame(float seconds)
    {
        if (TownHolds.Scenes.IsHeld && !TouchLocker.IsOpen) spokenAt = Scene.Clock.Now;
        if (carry is not { Thing.Move.Moving: true } held) return;
        var (at, view) = (held.Hand.Position, Scene.View);
        var pull = new Vector2(Beyond(at.X, view.Left, view.Right), Beyond(at.Y, view.Top, view.Bottom));
        if (pull == default) return;
        town.Camera.Push(pull * PullSpeed * seconds);
        OnDrag(held.Hand);

        static float Beyond(float at, float from, float to) =>
            Math.Clamp((at - to + Edge) / Edge, 0, 1) - Math.Clamp((from + Edge - at) / Edge, 0, 1);
    }

    void OnRelease(Pointer hand)
    {
        town.Camera.OnRelease(hand);
        if (carry is not { } held || held.Hand != hand) return;
        carry = null;
        // Where it does not fit it stays in hand, to be taken further.
        if (held.Thing is not { NewCreated: false, Move: { Moving: true, Placeable: true } move }) return;
        // A hand that is still pressed was made to let go by the game.
        int cutOff = hand.IsPressed ? 0 : move.CountCutOff();
        if (cutOff == 0) move.Drop();
        else MessageBox.Show(held.Thing.NameTerm, new("ui_panel_remove_way", 0, cutOff), "ui_no", "ui_panel_move", () => move.Drop(),
            () => move.Drop(cutsOff: true), rightTone: Tone.Rose);
    }

    void OnClick(Pointer hand)
    {
        if (!TakesClicks) return;
        if (ObjectAt(hand.Position) is { } thing) thing.Select.OnClick();
        else
        {
            var (x, y) = Ground.CellAt(hand.On(town.Land));
            if (town.Map.Content.Plan.LocationOf(x, y) is var location && location > town.Map.Owner.OpenLocation)
            {
                LocationTapped?.Invoke(location);
                return;
            }
            if (Objects.MovingObject is not { NewCreated: true }) Objects.CancelMovingAndSelection();
            GroundTapped?.Invoke();
        }
    }

    /// <summary>
    /// What stands under a hand, the nearest to the viewer first. What is carried is above all others; the room around its arrows lies below
    /// them, unless it can't stay where it is.
    /// </summary>
    internal MapObject? ObjectAt(Vector2 canvas)
    {
        var at = town.Land.ToLocal(canvas);
        var carried = Objects.MovingObject;
        if (carried != null && Covers(carried, carried.Move.X, carried.Move.Y, at)) return carried;
        if (carried is { Move.Placeable: false } && MovingMarks.IsNearArrow(carried, at)) return carried;
        MapObject? found = null;
        foreach (var thing in Objects.MapObjects)
        {
            if (!thing.Kind.Selectable || thing.IsInClosedLocation || found != null && thing.Depth >= found.Depth) continue;
            if (Covers(thing, thing.X, thing.Y, at)) found = thing;
        }
        return found ?? (carried != null && MovingMarks.IsNearArrow(carried, at) ? carried : null);
    }

    /// <summary>A thing takes the ground of its cells and what its picture covers above it.</summary>
    bool Covers(MapObject thing, int x, int y, Vector2 at)
    {
        var kind = thing.Kind;
        var front = Ground.OfCell(x - 0.5f, y - 0.5f);
        Vector2 left = Ground.OfCell(x - 0.5f, y + kind.Rows - 0.5f), right = Ground.OfCell(x + kind.Columns - 0.5f, y - 0.5f);
        if (at.X <= left.X || at.X >= right.X) return false;
        var side = at.X < front.X ? left : right;
        float ground = float.Lerp(front.Y, side.Y, (at.X - front.X) / (side.X - front.X));
        var foot = Ground.OfCell(x, y);
        float height = kind.IsFlat ? 0 : town.Picture.HeightOf(thing, at.X - foot.X);
        float back = left.Y + right.Y - ground; // the far edge of the block's ground
        return at.Y <= ground && at.Y >= Math.Min(back, foot.Y - height);
    }
}
