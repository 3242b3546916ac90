/*
 * Holds no scroll position of its own. The thumb's size and place are worked out from the list,
 * presses and drags write the list's position, and OnLayout then draws the thumb from that.
 */
namespace SparkVale.Engine;

/// <summary>Shows which part of a list is visible, and scrolls it. It is hidden while there is nothing to scroll.</summary>
public sealed class ScrollBar : TouchArea, ILayout
{
    const float Shortest = 36;

    readonly ScrollList list;
    readonly bool isAcross;
    readonly SKRect box;
    readonly Panel track, thumb;
    /// <summary>
    /// Distance from the start of the thumb to the pointer, kept through a drag so that the thumb
    /// does not jump.
    /// </summary>
    float grasped;

    public ScrollBar(Node node, ScrollList list, SKRect box) : base(SKRect.Inflate(box, 8, 8))
    {
        this.list = list;
        this.box = box;
        isAcross = box.Width > box.Height;
        string picture = isAcross ? "ui/scroll-across" : "ui/scroll";
        track = node.Add(new Panel(picture, box));
        thumb = node.Add(new Panel(picture + "-thumb", box));
        Pressed = Press;
        DragBegun = static _ => { };
        Dragged = pointer => Move(Along(pointer) - grasped);
    }

    float Room => isAcross ? box.Width : box.Height;
    float Size => Math.Max(Shortest, Room * list.SeenPart);
    /// <summary>
    /// In a room of 200 with a quarter of the list seen, the thumb is 50 long; halfway through the
    /// list it starts at 75.
    /// </summary>
    float Place => (Room - Size) * Math.Clamp(list.Position / Math.Max(1, list.End), 0, 1);

    float Along(Pointer pointer) => isAcross ? pointer.On(Node).X - box.Left : pointer.On(Node).Y - box.Top;

    /// <summary>A press beside the thumb first moves the thumb to the pointer.</summary>
    void Press(Pointer pointer)
    {
        grasped = Along(pointer) - Place;
        if (grasped >= 0 && grasped <= Size) return;
        grasped = Size / 2;
        Move(Along(pointer) - grasped);
    }

    void Move(float place)
    {
        // Otherwise a fling still under way would carry the list on from the new position.
        list.Velocity = 0;
        // The inverse of Place; the lower bound of 1 avoids a division by zero when the thumb
        // fills the track.
        list.Position = Math.Clamp(place / Math.Max(1, Room - Size), 0, 1) * list.End;
    }

    public void OnLayout()
    {
        track.IsEnabled = thumb.IsEnabled = list.End > 0;
        thumb.Box = isAcross
            ? SKRect.Create(box.Left + Place, box.Top, Size, box.Height)
            : SKRect.Create(box.Left, box.Top + Place, box.Width, Size);
    }
}
