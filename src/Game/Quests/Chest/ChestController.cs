using SparkVale.Engine;

namespace SparkVale.Quests;

/// <summary>Green is the story's, red an event's and blue a to-do list's. The others are bare wood.</summary>
public enum ChestColor { None, Red, Blue, Green, Bronze }

/// <summary>A chest that stands on its node, 220 wide.</summary>
public sealed class ChestController : Component, IDrawn
{
    ChestColor color;

    public bool IsOpen { get; set; }

    public void SetColor(ChestColor paint) => color = paint;

    /// <summary>Plays one of the motions "Chest.…". "Open" lifts the lid at its report, and "Close" shuts it.</summary>
    public Playing SetTrigger(string trigger)
    {
        var playing = Motions.Play($"Chest.{trigger}", [Node]);
        return trigger is "Open" or "Close" ? playing.OnReport(() => IsOpen = trigger == "Open") : playing;
    }

    public void Draw(Painter painter)
    {
        painter.Put(IsOpen ? "ui/chest-open" : "ui/chest");
        if (Paint is { } paint) painter.Put(IsOpen ? "ui/chest-open-paint" : "ui/chest-paint", paint);
    }

    SKColor? Paint => color switch
    {
        ChestColor.Red => new SKColor(0xF0, 0x54, 0x60),
        ChestColor.Blue => new SKColor(0x58, 0x9C, 0xF4),
        ChestColor.Green => new SKColor(0x56, 0xBE, 0x78),
        _ => null,
    };
}

public static class Chests
{
    public static ChestController Chest(this Node on, float x, float y, float size, ChestColor color)
    {
        var chest = on.Add(new Node("chest", x, y) { Scale = new(size) }).Add(new ChestController());
        chest.SetColor(color);
        return chest;
    }
}
