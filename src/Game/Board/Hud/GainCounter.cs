using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Board;

/// <summary>A number that changes when what it has gained has flown into it. Gains that come together follow one another.</summary>
/// <param name="motion">How a gain flies; its middle is the moment of the change.</param>
/// <param name="gap">Seconds between two gains.</param>
public sealed class GainCounter(TextStyle style, int number, string motion, float gap) : Component, IFrame
{
    readonly Queue<(int Number, string Gain)> gains = new();
    Node words = null!;
    float wait;

    /// <summary>What stands there now.</summary>
    public int Shown { get; private set; } = number;

    protected override void OnCreated()
    {
        words = Node.Add(new Node("number"));
        words.Add(new Label(() => Shown.ToString(), style));
    }

    /// <summary>At once.</summary>
    public void Set(int number)
    {
        gains.Clear();
        if (number != Shown) Change(number);
    }

    /// <param name="gain">What is seen to fly.</param>
    public void Gain(int number, string gain) => gains.Enqueue((number, gain));

    public void OnFrame(float seconds)
    {
        if ((wait -= seconds) > 0 || TouchLocker.Night > 0 || !gains.TryDequeue(out var next)) return; // nobody sees it by night
        wait = gap;
        Fly(next.Number, next.Gain);
    }

    void Fly(int number, string gain)
    {
        var flying = Node.Add(new Node("gain"));
        flying.Add(new Label(gain, style with { Ink = new(SKColors.White, Kit.Plum) }));
        Play(motion, flying).On("MiddleEffect", () => Change(number)).OnEnd(flying.Destroy);
    }

    void Change(int number)
    {
        Shown = number;
        Play("Counter-Change", words);
    }

    static Playing Play(string motion, Node thing) => Context.Current.Get<Motions>().Play(motion, [thing]);
}
