using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine;

/// <summary>Marks what no message, tooltip or bubble may hide, such as a window's title or the key that closes it.</summary>
/// <param name="area">In the node's coordinates.</param>
public sealed class Uncovered(SKRect area) : Component
{
    const float Gap = 6;

    sealed class Marks : List<Uncovered>;

    public SKRect Area { get; set; } = area;

    /// <summary>All that are shown now.</summary>
    public static IReadOnlyList<Uncovered> All => Marked;

    static Marks Marked => Context.Current.Get(static () => new Marks());

    /// <summary>On the canvas.</summary>
    public SKRect Box => Node.OnCanvas(Area);

    /// <summary>Something at this point of the canvas that reaches so far would hide one of them.</summary>
    public static bool Meets(Vector2 point, float reach) => Meets(new SKRect(point.X - reach, point.Y - reach, point.X + reach, point.Y + reach));

    /// <summary>Something in this box would.</summary>
    public static bool Meets(SKRect box)
    {
        foreach (var mark in Marked)
            if (mark.Box.IntersectsWith(box)) return true;
        return false;
    }

    /// <summary>Where a text may lie: up or down from where it would, by as little as it takes to hide none of them.</summary>
    /// <param name="text">Its box on the canvas.</param>
    /// <param name="others">What else stays free, such as what the text speaks of.</param>
    public static SKRect KeepFree(SKRect text, params SKRect[] others)
    {
        var view = Context.Current.Get<Scene>().View;
        SKRect[] free = [.. others, .. Marked.ConvertAll(mark => mark.Box)];
        float[] tops = [text.Top, .. free.Select(box => box.Top - Gap - text.Height), .. free.Select(box => box.Bottom + Gap)];
        return tops.OrderBy(top => MathF.Abs(top - text.Top)).Select(top => SKRect.Create(text.Left, top, text.Width, text.Height))
            .FirstOrDefault(place => place.Top >= view.Top && place.Bottom <= view.Bottom && !free.Any(box => box.IntersectsWith(place)), text);
    }

    protected override void OnEnabled() => Marked.Add(this);
    protected override void OnDisabled() => Marked.Remove(this);
}
