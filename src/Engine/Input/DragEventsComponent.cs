using System.Numerics;

namespace SparkVale.Engine;

/// <summary>Tells its listeners where on the canvas its node is dragged, and may move the node along.</summary>
public sealed class DragEventsComponent : TouchArea
{
    public DragEventsComponent(SKRect area, bool isCanvas = true) : base(area)
    {
        IsCanvas = isCanvas;
        if (isCanvas) (DragBegun, DragEnded) = (BeginDragHandler, EndDragHandler);
        else (Pressed, Released) = (BeginDragHandler, EndDragHandler);
        Dragged = DoDragHandler;
    }

    public event Action<DragEventsComponent, Vector2>? BeginDragEvent, DragEvent, EndDragEvent;

    /// <summary>A part of the interface is dragged once the pointer moves; a thing in the world from the press on.</summary>
    public bool IsCanvas { get; }

    /// <summary>The node follows the pointer.</summary>
    public bool DefaultMove { get; set; }

    void BeginDragHandler(Pointer pointer) => BeginDragEvent?.Invoke(this, pointer.Position);
    void EndDragHandler(Pointer pointer) => EndDragEvent?.Invoke(this, pointer.Position);

    void DoDragHandler(Pointer pointer)
    {
        DragEvent?.Invoke(this, pointer.Position);
        if (DefaultMove) Node.WorldPosition = pointer.Position;
    }
}
