using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Effects;

/// <summary>
/// The beat of the board: a match ripples outward from the chip that made it, and each step of a cascade runs faster than the last.
/// </summary>
sealed class Cadence(Motions motions)
{
    /// <summary>However many leave together, none hides for longer what comes after it.</summary>
    const float LongestWait = 0.2f;

    readonly MotionRules rules = motions.Book.Rules;

    /// <summary>For each preset its name up to the dash.</summary>
    readonly Dictionary<string, string> kinds = [];

    CellView? origin;
    string preset = "";
    double moment = -1;
    int count;
    bool hasFallen;

    /// <summary>How many matches have followed the player's own.</summary>
    public int Step { get; private set; }

    public float Speed => rules.CascadeSpeed[Math.Min(Step, rules.CascadeSpeed.Length - 1)];

    public void Hear(Cue cue, bool rises)
    {
        if (cue.Preset == "SwapEffect")
        {
            (Step, hasFallen) = (0, false);
            if (cue.IsOnTop) origin = cue.To;
        }
        else if (cue.Preset == EffectsManager.Fall) (hasFallen, origin) = (true, null);
        else if (rises && hasFallen) (Step, hasFallen) = (Step + 1, false);
    }

    /// <summary>Seconds by which a cue waits for those that began at the same time.</summary>
    public float Delay(Cue cue, EffectPreset how)
    {
        if (!kinds.TryGetValue(cue.Preset, out string? kind)) kinds[cue.Preset] = kind = cue.Preset.Split('-')[0];
        if (kind != preset || motions.Now != moment) count = 0;
        (preset, moment) = (kind, motions.Now);
        if (kind == "ExplosionEffect") return rules.LastBlasts * count++;
        if (how.Each > 0) return LongestWait * (1 - MathF.Exp(-how.Each / LongestWait * count++));
        if (cue is not { Preset: "DestroyObjectEffect", To: { } cell, View: not SuperElementView }) return 0;
        if (count++ == 0) origin ??= cell;
        return rules.Ripple * (Math.Abs(cell.Row - origin!.Row) + Math.Abs(cell.Column - origin.Column));
    }
}
