using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>The ring that fills with energy until a bonus star leaves it for the board. A spark turns with the end of its filling.</summary>
public sealed class CircleSlider(StarBonusController star) : Component, IFrame
{
    /// <summary>Of a whole ring in a second.</summary>
    const float Speed = 1.5f;

    /// <summary>From the middle of the ring to the middle of its groove.</summary>
    const float Radius = 34;

    /// <summary>The colour of the spark, from empty to full.</summary>
    static readonly SKColor[] gradient = [new(0x70, 0xC8, 0xFF), new(0xFF, 0x80, 0xD0), new(0xFF, 0xE0, 0x60)];

    Sprite spark = null!;
    Playing? sparkling;

    /// <summary>How full it is seen to be, from 0 to 1.</summary>
    public float Value { get; private set; }

    public bool IsFullViewState => Value >= 1;

    /// <summary>Stands at the top and makes one clockwise turn from empty to full.</summary>
    public Node Handle { get; } = new("handle");

    protected override void OnCreated()
    {
        Node.Add(new Ring(() => Value));
        Node.Add(new Node("star")).Put("bonus-star", 0, 0, 0.5f);
        spark = Node.Add(Handle).Put("fx-core", 0, -Radius, 0.5f);
        Handle.Put("fx-spark-4", 0, -Radius, 0.7f);
    }

    /// <summary>A star leaves it for the board.</summary>
    public void LetGo() => Motions.Play("BonusPanelExplosion-Star", [Node]);

    public void OnFrame(float seconds)
    {
        float goal = Math.Clamp(star.ViewEnergyValue / (float)star.BonusStarEnergy, 0, 1);
        Value = Value < goal ? Math.Min(goal, Value + Speed * seconds) : Math.Max(goal, Value - Speed * seconds);
        (Handle.Turn, Handle.IsActive, spark.Tint) = (Value * 360, Value > 0, Gradient.At(gradient, Value));
        if ((Value < goal || IsFullViewState) && sparkling is not { IsOver: false })
            sparkling = Motions.Play("ImageEffect-StarSlider", [Node, spark.Node]);
    }
}
