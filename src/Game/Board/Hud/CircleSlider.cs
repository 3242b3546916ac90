using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>The ring of the star energy. A spark turns with the end of its filling.</summary>
public sealed class CircleSlider : Component
{
    /// <summary>From the middle of the ring to the middle of its groove.</summary>
    const float Radius = 34;

    /// <summary>The colour of the spark, from empty to full.</summary>
    static readonly SKColor[] gradient = [new(0x70, 0xC8, 0xFF), new(0xFF, 0x80, 0xD0), new(0xFF, 0xE0, 0x60)];

    Sprite spark = null!;
    Playing? sparkling;

    /// <summary>How full it is, from 0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            Refresh();
        }
    }

    /// <summary>Stands at the top and makes one clockwise turn from empty to full.</summary>
    public Node Handle { get; } = new("handle");

    protected override void OnCreated()
    {
        Node.Add(new Ring(() => Value));
        Node.Add(new Node("star")).Put("bonus-star", 0, 0, 0.5f);
        spark = Node.Add(Handle).Put("fx-core", 0, -Radius, 0.5f);
        Handle.Put("fx-spark-4", 0, -Radius, 0.7f);
        Refresh();
    }

    /// <summary>It glows for a moment, and its handle scatters sparks.</summary>
    public void Sparkle()
    {
        if (sparkling is not { IsOver: false }) sparkling = Motions.Play("ImageEffect-StarSlider", [Node, spark.Node]);
    }

    void Refresh() => (Handle.Turn, spark.Tint) = (Value * 360, Gradient.At(gradient, Value));
}
