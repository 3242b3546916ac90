using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>
/// A number that changes when what it has gained has flown into it. Gains that come within the gap fly as one, so it is never far behind.
/// </summary>
/// <param name="motion">How a gain flies; its middle is the moment of the change.</param>
/// <param name="gap">Seconds between two flights.</param>
public sealed class GainCounter(TextStyle style, int number, string motion, float gap) : Component, IFrame
{
    Node words = null!;
    float wait;

    /// <summary>The number with all that is in the air, and with all that waits too.</summary>
    int sent = number, due = number;

    /// <summary>What stands there now.</summary>
    public int Shown { get; private set; } = number;

    public Label Label { get; private set; } = null!;

    protected override void OnCreated()
    {
        words = Node.Add(new Node("number"));
        Label = words.Add(new Label(NumberText.Of(() => Shown, shown => shown.ToString()), style));
    }

    /// <summary>At once; what is in the air adds nothing more.</summary>
    public void Set(int number)
    {
        sent = due = number;
        Change(number);
    }

    /// <param name="number">The new number, with the gain.</param>
    public void Gain(int number) => (due, sent) = (number, Math.Min(sent, number));

    public void OnFrame(float seconds)
    {
        if ((wait -= seconds) > 0 || TouchLocker.Night > 0 || due == sent) return; // nobody sees it by night
        wait = gap;
        Fly(due, due - sent);
        sent = due;
    }

    void Fly(int number, int gain)
    {
        var flying = Node.Add(new Node("gain"));
        flying.Add(new Label($"+{gain}", style with { Ink = new(SKColors.White, Kit.Plum) }));
        Motions.Play(motion, [flying]).On("MiddleEffect", () => Change(Math.Clamp(number, Math.Min(Shown, sent), sent))).OnEnd(flying.Destroy);
    }

    void Change(int number)
    {
        if (number == Shown) return;
        Shown = number;
        Motions.Play("Counter-Change", [words]);
    }
}
