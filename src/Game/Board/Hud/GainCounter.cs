using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>A number that changes when what it has gained has flown into it. Gains fly one after the other, each with its own number.</summary>
/// <param name="motion">How a gain flies; its middle is the moment of the change.</param>
/// <param name="gap">Seconds between two flights.</param>
public sealed class GainCounter(TextStyle style, int number, string motion, float gap) : Component, IFrame
{
    readonly Queue<(string Flying, int Number)> effects = [];
    Node words = null!;
    float timer;

    /// <summary>How often it was set. A flight from before then changes nothing any more.</summary>
    int settings;

    /// <summary>What stands there now.</summary>
    public int Shown { get; private set; } = number;

    public Label Label { get; private set; } = null!;

    protected override void OnCreated()
    {
        words = Node.Add(new Node("number"));
        Label = words.Add(new Label(NumberText.Of(() => Shown, shown => shown.ToString()), style));
    }

    /// <summary>At once; what is in the air or waits adds nothing more.</summary>
    public void Set(int number)
    {
        settings++;
        effects.Clear();
        Change(number);
    }

    /// <param name="number">The new number, with the gain.</param>
    /// <param name="flying">What is seen to fly.</param>
    public void Gain(int number, string flying) => effects.Enqueue((flying, number));

    public void OnFrame(float seconds)
    {
        if (effects.Count == 0 || TouchLocker.Night > 0 || (timer -= seconds) >= 0) return; // nobody sees it by night
        timer = gap;
        var (flying, number) = effects.Dequeue();
        Fly(flying, number);
    }

    void Fly(string flying, int number)
    {
        int before = settings;
        var effect = Node.Add(new Node("gain"));
        var label = effect.Add(new Label(flying, style with { Ink = new(SKColors.White, Kit.Plum) }));
        Motions.Play(motion, [effect]).On("MiddleEffect", () =>
        {
            label.Text = $"{number}";
            if (before == settings) Change(number);
        }).OnEnd(effect.Destroy);
    }

    void Change(int number)
    {
        if (number == Shown) return;
        Shown = number;
        Motions.Play("Counter-Change", [words]);
    }
}
