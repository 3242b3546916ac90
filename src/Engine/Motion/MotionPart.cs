/*
 * Holds the data of a motion's parts and of particle sprays, and makes it ready for playing.
 * `MotionPart.Prepare` resolves names against the motion and the book, converts some values in
 * place and derives `Last` and `EndsAtRest`; `Spray.Prepare` builds its pictures and shades. Both
 * must run before playing: `Motions` then schedules by roles and times, `MotionLayer` draws the
 * pictures from the curves, and `Particles` draws its random values from the spray's ranges.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace SparkVale.Engine;

/// <summary>What happens to one role of a motion: its node moves, a picture is shown, particles fly, or another motion is played.</summary>
public sealed class MotionPart
{
    // What: one of these, or a picture that plays.
    public string? Move { get; set; }
    public string? Show { get; set; }
    public string? Spray { get; set; }
    public string? Play { get; set; }

    // Where and when
    public string? At { get; set; }
    public string? To { get; set; }
    public string? From { get; set; }
    public float[]? Vary { get; set; }
    public float Headroom { get; set; }
    public float Start { get; set; }
    public float Each { get; set; }
    /// <summary>
    /// Caps the stagger of `Each`: with `Each` 0.1, `Most` 5 and 10 items, the last starts after
    /// 0.1 * 9 * 0.5 = 0.45 seconds, not 0.9.
    /// </summary>
    public int Most { get; set; } = int.MaxValue;
    public bool Outermost { get; set; }
    public bool Follow { get; set; }
    /// <summary>
    /// Delays the start until the motion's wave reaches the item, so the motion must have a wave.
    /// </summary>
    public bool Waits { get; set; }
    public string Layer { get; set; } = "top";

    // How it looks
    public float Size { get; set; }
    public string? Tint { get; set; }
    public string? Colour { get; set; }
    public bool Add { get; set; }
    /// <summary>
    /// Spread evenly round a circle from `First`: 4 copies stand 90 degrees apart, and `Out` sets
    /// their distance from the middle.
    /// </summary>
    public int Copies { get; set; } = 1;
    public float First { get; set; }
    public bool Along { get; set; }
    /// <summary>
    /// Stretches the picture from the start to the target and replaces `Turn`; without `Way` it
    /// sits halfway.
    /// </summary>
    public bool Reach { get; set; }

    // How it moves
    public Curve? X { get; set; }
    public Curve? Y { get; set; }
    public Curve? Out { get; set; }
    public Curve? Way { get; set; }
    public Curve? Bend { get; set; }
    public Curve? Lift { get; set; }
    public Curve? Push { get; set; }
    public Curve? Scale { get; set; }
    public Curve? Wide { get; set; }
    public Curve? High { get; set; }
    public Curve? Turn { get; set; }
    public Curve? Alpha { get; set; }
    public Curve? White { get; set; }
    public Curve? Dark { get; set; }
    public Curve? Mix { get; set; }
    public Curve? Face { get; set; }
    public Curve? Scroll { get; set; }
    public float Drift { get; set; }

    /// <summary>Its index among the motion's parts.</summary>
    internal int Number { get; private set; }

    internal int AtRole { get; private set; }
    /// <summary>
    /// -1 means that the part names no target.
    /// </summary>
    internal int ToRole { get; private set; } = -1;
    internal int FromRole { get; private set; } = -1;
    internal Spray? Particles { get; private set; }
    internal Motion? Inner { get; private set; }
    internal Variants? Pictures { get; private set; }
    Shade[] shades = [];

    /// <summary>When its last curve has come to its end.</summary>
    internal float Last { get; private set; }

    /// <summary>Its curves end at their neutral values, so it leaves the node as it was.</summary>
    internal bool EndsAtRest { get; private set; }

    /// <summary>
    /// A new curve must be listed here too, or `Last` and `EndsAtRest` will ignore it.
    /// </summary>
    [JsonIgnore]
    public IEnumerable<(string Name, Curve Curve)> Curves =>
        new (string, Curve?)[]
        {
            ("x", X), ("y", Y), ("out", Out), ("way", Way), ("bend", Bend), ("lift", Lift), ("push", Push), ("scale", Scale), ("wide", Wide),
            ("high", High), ("turn", Turn), ("alpha", Alpha), ("white", White), ("dark", Dark), ("mix", Mix), ("face", Face), ("scroll", Scroll),
        }.Where(pair => pair.Item2 != null)!;

    /// <summary>Its tint at a time: the first one, unless it mixes them.</summary>
    internal SKColor TintAt(float time, Glaze glaze) => Mix == null ? shades[0].Of(glaze) : Shade.Mix(shades, glaze, Mix.At(time));

    /// <summary>
    /// Call it once only: `First` is negated in place, so a second call would undo that.
    /// </summary>
    internal void Prepare(Motion motion, MotionBook book)
    {
        // `Show` and `Play` together count as one, since the picture then becomes the temporary
        // node that the inner motion moves.
        if ((Move != null ? 1 : 0) + (Show ?? Play) switch { null => 0, _ => 1 } + (Spray != null ? 1 : 0) != 1)
            throw new JsonException($"{motion.Name}: a part moves, shows, sprays or plays one thing");
        Number = Array.IndexOf(motion.Parts, this);
        AtRole = (Move ?? At) is { } at ? motion.Role(at) : 0;
        if (To != null) ToRole = motion.Role(To);
        if (From != null) FromRole = motion.Role(From);
        if (Spray != null) Particles = book.Sprays.GetValueOrDefault(Spray) ?? throw new JsonException($"{motion.Name}: there is no spray '{Spray}'");
        if (Play != null) Inner = book[Play];
        if (Show != null) Pictures = new(Show.Split('|'), book);
        // Without a tint there is still one shade, which `TintAt` relies on.
        shades = [.. (Tint?.Split('|') ?? [null!]).Select(Shade.Parse)];
        Y = Y?.Turned();
        Lift = Lift?.Turned();
        Turn = Turn?.Turned();
        First = -First;
        // Without curves this is 0, and a picture is drawn only before `Last`, so it needs a curve
        // to be seen.
        Last = Curves.Select(pair => pair.Curve.Length).DefaultIfEmpty().Max();
        // Factors rest at 1, shifts at 0, and a turn at whole rounds: 720 is at rest, 90 is not.
        EndsAtRest = Curves.All(pair => pair.Name switch
        {
            "scale" or "wide" or "high" or "alpha" => pair.Curve.End == 1,
            "turn" => pair.Curve.End % 360 == 0,
            _ => pair.Curve.End == 0,
        });
    }
}

/// <summary>A recipe for particles. Each pair is a range; curves run over a particle's life, from 0 to 1.</summary>
public sealed class Spray
{
    public required string[] Pictures { get; init; }
    /// <summary>
    /// Shrinks as the pool fills: at half full, 8 becomes 8 * 1.6 * 0.5 = 6.4, rounded to 6.
    /// </summary>
    public int Count { get; set; } = 8;
    public float Over { get; set; }
    public required float[] Life { get; init; }
    public float[] Angle { get; set; } = [0, 360];
    public float[] Speed { get; set; } = [0, 0];
    public float[] From { get; set; } = [0, 0];
    /// <summary>
    /// Full width and height around the start, so a particle is shifted by at most half of each.
    /// </summary>
    public float[]? Box { get; set; }
    public float Gravity { get; set; }
    public float Drag { get; set; }
    public required float[] Size { get; init; }
    public float[] Turn { get; set; } = [0, 360];
    public float[] Spin { get; set; } = [0, 0];
    public bool Aim { get; set; }
    public string[]? Tint { get; set; }
    public bool Add { get; set; }
    public Curve? Grow { get; set; }
    public Curve? Alpha { get; set; }
    /// <summary>
    /// Blends from the free path at 0 to the part's target at 1.
    /// </summary>
    public Curve? Pull { get; set; }
    public Curve? Mix { get; set; }
    public VectorField? Field { get; set; }
    public bool Twin { get; set; }

    internal Variants Variants { get; private set; } = null!;
    internal Shade[] Shades { get; private set; } = [];

    internal void Prepare(MotionBook book)
    {
        Variants = new(Pictures, book);
        Shades = [.. (Tint ?? [null!]).Select(Shade.Parse)];
    }
}
